#pragma once

#include <functional>
#include <string>

namespace core {

/// What the core asks of the game above it. The world installs its answers when it starts; until then, and
/// in tests, the defaults answer.
struct Services {
    Services();

    /// A line for the player, in the chat panel. Default: the device's log.
    std::function<void(const std::string& text)> showLine;
    /// The server's clock, in seconds. Default: the device's clock.
    std::function<double()> serverTime;
    /// The text in the player's language. Default: unchanged.
    std::function<std::string(const std::string& text)> translate;
    /// The two-letter code that the device prefers.
    std::function<std::string()> language;

    /// The player presses the button, or just closes the window when its title is empty.
    struct Alert {
        std::string title, text;
        std::string buttonTitle{}, buttonColor{};
        int buttonTag = 0;
        bool isBlocking = false;  // nothing else can be done until it is answered
    };
    std::function<void(const Alert& alert)> showAlert;
    /// Covers the screen while something takes its time. finishTime: when it is over, in server time; 0 when
    /// nobody knows.
    std::function<void(const std::string& title, double finishTime)> showLoader;
    std::function<void()> hideLoader;
};

Services& services();

}  // namespace core

/// A text of the game in the player's language: TRANSLATE("Рюкзак").
template <size_t N>
std::string TRANSLATE(const char (&text)[N]) {
    return core::services().translate(std::string(text));
}
