#pragma once

#include <optional>
#include <string>

#include "game/events/base_event.h"
#include "game/net/account.h"

namespace Vesko::Login::Event {

/// The answer to a login, to a new account, and to the question for an account's characters.
class ActionLogin : public BaseEvent {
public:
    explicit ActionLogin(const core::Amf& answer);

    FIELDS(ActionLogin)
    FIELD(bool, status)
    FIELD(std::optional<AmfLongMap<User>>, users)
    FIELD(std::string, email)
    /// Why it was refused, in words for the player.
    const std::optional<std::string> error;
    Network::Http::CookieSet cookies;
};

/// The answer to everything that enters a game: with a character, as a guest, with a new account.
class ActionEnter : public BaseEvent {
public:
    explicit ActionEnter(const core::Amf& answer);

    FIELDS(ActionEnter)
    FIELD(bool, status)
    FIELD(std::string, host)
    FIELD(long, port)
    FIELD(std::string, http)
    FIELD(long, env)
    FIELD(long, cid)
    FIELD(std::string, key)
    FIELD(std::string, ccid)
    FIELD(std::string, config)
    FIELD(std::string, swf_path)
    FIELD(std::string, dataFiles)
    FIELD(std::string, email)
    FIELD(std::string, lang)
    FIELD(std::string, info_domain)
    FIELD(std::string, game_domain)
    FIELD(std::string, mobile_domain)
    FIELD(double, init_time)
    FIELD(long, log)
    FIELD(long, bank_off)
    /// Why it was refused, in words for the player.
    const std::optional<std::string> error;
    Network::Http::CookieSet cookies;
};

}  // namespace Vesko::Login::Event
