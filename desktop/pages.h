#pragma once

namespace desktop {

/// Web pages open in the system's browser, as a PC has no view for them inside the game. Without one the
/// player reads where the link leads. Call it after a frame.
void showPages(bool hasBrowser);

}  // namespace desktop
