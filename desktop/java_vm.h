#pragma once

#include <string>
#include <vector>

namespace desktop {

/// The Java VM of this process with the activity's stand-in, which the library calls and is called by.
/// Everything here belongs to the frame thread.
class Activity {
public:
    /// Once for the life of the process; later calls only answer. False without a working Java. The library's
    /// load hook runs meanwhile, as on a phone.
    static bool start();

    /// What the library has asked for since the last time, oldest first: "webViewSetPos(10, 20)".
    static std::vector<std::string> takeCalls();
    /// What a method answers from now on; numbers and flags (0 or 1) as texts.
    static void setAnswer(const std::string& method, const std::string& answer);
    /// Framebuffer pixels that the soft keyboard leaves free.
    static void setVisibleSize(int width, int height);
    /// Hands over prices, purchases and log-ins that have become ready. Once a frame.
    static void deliver();
};

}  // namespace desktop
