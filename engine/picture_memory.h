#pragma once

namespace engine {

/// From now on a PNG file that was decoded before is only copied. For a process that starts the game again
/// and again, as tests do: it keeps all pictures to its end.
void keepDecodedPictures();

}  // namespace engine
