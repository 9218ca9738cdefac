#pragma once

#include <functional>
#include <string>

namespace core {
class Amf;
}

/// What the connection asks of the game above it. The world installs its answers when it starts; until then,
/// and in tests, nobody hears it. Translations are core::services().
struct NetServices {
    NetServices();

    /// The player presses the button, or just closes the window when its title is empty.
    struct Alert {
        std::string title, text;
        std::string buttonTitle{}, buttonColor{};
        int buttonTag = 0;
        bool isBlocking = false;  // nothing else can be done until it is answered
    };
    static constexpr int ReconnectTag = -66;  // ConnectionKeeper::reconnect()
    static constexpr int ReloginTag = -151;   // back to the login screen

    std::function<void(const Alert& alert)> showAlert;
    std::function<void(const std::string& title)> showLoader;
    std::function<void()> hideLoader;

    /// The session has ended: fights and tutorials are over, and downloads start again.
    std::function<void()> onSessionReset;
    /// The server's answer about a purchase: "status" and "transactionId".
    std::function<void(const core::Amf& answer)> onValidateResult;

    /// The game's version and the device's id, sent when the player enters. Default: empty.
    std::function<std::string()> getBundleVersion, getUdid;
};

NetServices& netServices();
