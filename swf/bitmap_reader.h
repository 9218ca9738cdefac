#pragma once

#include "swf/inventory.h"

namespace swf {

/// Decodes the pictures of one movie.
class BitmapReader {
public:
    BitmapReader(Inventory& inventory) : inventory(inventory) {}

    /// Tables that pictures without own ones share.
    void readTables(Reader& reader);
    enum JpegKind { SharedTables, Plain, WithAlpha, WithAlphaAndDeblocking };
    /// textureName: what the picture is called among the game's textures. Null when it can't be decoded.
    intrusive_ptr<Bitmap> readJpeg(Reader& reader, JpegKind kind, const std::string& textureName);
    /// Pictures that are stored pixel by pixel.
    intrusive_ptr<Bitmap> readLossless(Reader& reader, bool hasAlpha);

private:
    Inventory& inventory;
    std::vector<uint8_t> tables;
};

}  // namespace swf
