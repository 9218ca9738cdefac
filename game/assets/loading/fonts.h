#pragma once

/// Reads the fonts beside the frames, so that no page has to wait for them that uses them first.
void readFonts();
