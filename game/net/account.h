#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"
#include "game/net/cookie.h"

namespace Vesko::Login {

/// A character, as the server lists it after the login.
struct User {
    RECORD(User)
    FIELD(long, uid)
    FIELD(std::string, nick)
    FIELD(long, level)
    FIELD(long, gender)
    FIELD(long, kind)
    FIELD(long, rank)
    FIELD(long, rank2)
    FIELD(long, flags)
    FIELD(long, access)
    FIELD(long, loginTime)
    FIELD(std::string, shard)
    FIELD(std::string, refId)
};

/// Who is logging in: the login screens keep it and save it for the next start.
class Account {
public:
    Account(const std::string& email, const Network::Http::CookieSet& cookies, const AmfLongMap<User>& users)
        : email(email), cookies(cookies), users(users) {}

    const std::string& getEmail() const { return email; }
    void setEmail(const std::string& value) { email = value; }
    const Network::Http::CookieSet& getCookieSet() const { return cookies; }
    /// Cookies that the new ones don't name stay.
    void updateCookieSet(const Network::Http::CookieSet& newer) { cookies.update(newer.list()); }
    const AmfLongMap<User>& getUserAmfLongMap() const { return users; }
    void setUserAmfLongMap(const AmfLongMap<User>& value) { users = value; }

private:
    std::string email;
    Network::Http::CookieSet cookies;
    AmfLongMap<User> users;
};

}  // namespace Vesko::Login
