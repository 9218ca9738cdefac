#pragma once

#include <functional>
#include <string>

#include "game/core/services.h"

namespace core {
class Amf;
}

/// What the connection asks of the game above it. The world installs its answers when it starts; until then,
/// and in tests, nobody hears it. Translations, alerts and the loader are core::services().
struct NetServices {
    NetServices();

    static constexpr int ReconnectTag = -66;  // ConnectionKeeper::reconnect()
    static constexpr int ReloginTag = -151;   // back to the login screen

    /// The session has ended: fights are over, and downloads start again.
    std::function<void()> onSessionReset;
    /// The server doesn't let the player back in. He can try again, or log in anew.
    std::function<void(const std::string& reason)> onRefusedReturn;
    /// The player asks for something. Call the result right before it comes: then it takes his next tap at
    /// once.
    std::function<std::function<void()>()> awaitEffect;
    /// For what the player wants only once however often he taps: see GUIRootFrame. Default: nobody taps.
    std::function<bool(long& since)> hasTappedOn;
    std::function<bool(long& since)> hasTriedOn;
    /// The server's answer about a purchase: "status" and "transactionId".
    std::function<void(const core::Amf& answer)> onValidateResult;

    /// The game's version and the device's id, sent when the player enters. Default: empty.
    std::function<std::string()> getBundleVersion, getUdid;
};

NetServices& netServices();
