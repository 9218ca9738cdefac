// Pictures of every kind that the game downloads.
#include "engine/picture.h"
#include "engine/pvr.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    decodePvr(adopt(new Data(bytes, size)).get());
    // One object takes all the decodes, so a later one meets what an earlier one left.
    Picture picture;
    const int length = static_cast<int>(size);
    for (auto format : {Picture::Format::Png, Picture::Format::Jpeg}) {
        picture.initWithImageData(bytes, length, format);
        // For 5 bytes the second buffer starts at 2 and holds 3, ending exactly with the input.
        picture.initWithImageDataEXT(bytes, length, bytes + size / 2, length - length / 2, format, 0, 0, 8);
    }
    return 0;
}
