#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "desktop/window.h"
#include "engine/touch.h"

union SDL_Event;

namespace desktop {

struct Options {
    int width = 1024, height = 768;
    bool offScreen = !Window::hasDisplay();
    /// Nobody looks, except at saved pictures: filling pixels would take most of the time.
    bool unseen = false;
    /// Two pixels for each point; not set: by size, as on a phone.
    std::optional<bool> retina;
    /// Folders or archives, searched in order.
    std::vector<std::string> packages;
    /// Where the game keeps its files.
    std::string home;
    /// Of the device: "de". Empty for its usual one.
    std::string language;

    Options withHome(const std::string& folder) const {
        Options other = *this;
        other.home = folder;
        return other;
    }
};

/// What a phone does for the game: a surface to draw on, fingers, keys, and times when another application is
/// in front. The mouse is a finger; with Ctrl held, a second one mirrors it around the window's middle.
class Host {
public:
    /// Starts the game. Throws std::runtime_error when there is no screen or no Java.
    explicit Host(const Options& options);
    /// Ends it, as if the process had ended.
    ~Host();
    Host(const Host&) = delete;
    Host& operator=(const Host&) = delete;

    /// Passes on what the player did and lets the game draw one frame. False once the window is closed.
    bool frame();
    /// Another application comes to the front, and goes.
    void leave();
    void comeBack(bool surfaceIsLost);
    /// The player puts the soft keyboard away, as with a phone's back key: Escape.
    void hideKeyboard();
    /// Draws the scene once more, without showing it. False when the file can't be written.
    bool savePicture(const std::string& path);

    /// Hears how many milliseconds each frame took the game's thread.
    std::function<void(double)> onFrame;

private:
    void surfaceReady();
    void handle(const SDL_Event& event);
    void handleKey(int key);
    void handleMouse(engine::TouchPhase phase, int x, int y);
    void handleFinger(engine::TouchPhase phase, const SDL_Event& event);

    Window window;
    bool open = true, mirrored = false;
};

/// Milliseconds that this thread has worked; what others do meanwhile doesn't count.
double processorTime();

}  // namespace desktop
