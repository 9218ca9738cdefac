#pragma once

#include "swf/bitmap_reader.h"
#include "swf/player.h"
#include "swf/timeline_reader.h"

namespace swf {

/// Parses a whole file. What can't be read of it is left out, and the rest goes on.
class MovieReader {
public:
    /// Throws MovieError when the file isn't a movie, ends too early or takes too much memory.
    static intrusive_ptr<Movie> read(const engine::Data& file, const std::string& name);

private:
    explicit MovieReader(const std::string& name) : movie(engine::adopt(new Movie(name))) {}
    void readMovie(Reader reader);
    void readTag(Tag tag, Reader& reader);
    void readDefinition(Tag tag, Reader& reader);
    intrusive_ptr<Bitmap> readBitmap(Tag tag, Reader& reader, int id);
    intrusive_ptr<SpriteDefinition> readSprite(Reader& reader);
    void readExports(Reader& reader);

    intrusive_ptr<Movie> movie;
    Inventory inventory;
    BitmapReader bitmaps{inventory};
    TimelineReader timeline{inventory};
};

}  // namespace swf
