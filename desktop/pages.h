#pragma once

#include <functional>
#include <string>

namespace desktop {

/// Web pages open in the system's browser, as a PC has no view for them inside the game. Where none shows
/// them the player reads where the link leads. Call it after a frame.
void showPages(const std::function<bool(const std::string& address)>& browse);

}  // namespace desktop
