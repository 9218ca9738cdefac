#include "swf/movie_reader.h"

#include "swf/shape_reader.h"

namespace swf {

intrusive_ptr<Movie> MovieReader::read(const engine::Data& file, const std::string& name) try {
    Reader reader(file.bytes(), file.size());
    const int kind = reader.u8();
    if (reader.u8() != 'W' || reader.u8() != 'S') throw MovieError("isn't a movie");
    MovieReader result(name);
    result.movie->fileVersion = reader.u8();
    reader.u32();  // the unpacked length: some tools get it wrong

    if (kind == 'F') {
        result.readMovie(reader);
    } else if (kind == 'C') {
        const auto unpacked = engine::adopt(engine::inflate(reader.position(), reader.left()));
        if (!unpacked) throw MovieError("is damaged");
        result.readMovie({unpacked->bytes(), unpacked->size()});
    } else {
        throw MovieError("is packed in an unknown way");
    }
    return std::move(result.movie);
} catch (const FormatError& error) {
    throw MovieError(error.what());
}

void MovieReader::readMovie(Reader reader) {
    movie->stage = reader.box();
    movie->framesPerSecond = reader.u16() / 256.0f;
    const int frames = reader.u16();
    if (verboseParse()) report(movie->name + ": " + std::to_string(frames) + " frames", false);

    // Some tools leave out the closing tag.
    while (reader.left() > 0) {
        auto [tag, content] = TagHeader::read(reader);
        if (tag == Tag::End) break;
        try {
            readTag(tag, content);
        } catch (const FormatError& error) {
            report(movie->name + ": tag " + std::to_string(int(tag)) + " " + error.what(), true);
        }
    }
    movie->mainTimeline = timeline.finish();
    movie->characters = inventory.release();
}

void MovieReader::readTag(Tag tag, Reader& reader) {
    switch (tag) {
        case Tag::BackgroundColor: movie->background = reader.colour(false); return;
        case Tag::JpegTables: return bitmaps.readTables(reader);
        case Tag::ExportedNames:
        case Tag::ClassNames: return readExports(reader);
        case Tag::Shape:
        case Tag::Shape2:
        case Tag::Shape3:
        case Tag::Shape4:
        case Tag::Sprite:
        case Tag::Button:
        case Tag::Button2:
        case Tag::Jpeg:
        case Tag::JpegWithTables:
        case Tag::JpegWithAlpha:
        case Tag::JpegWithAlpha2:
        case Tag::Lossless:
        case Tag::LosslessWithAlpha: return readDefinition(tag, reader);
        default: return timeline.readTag(tag, reader);
    }
}

void MovieReader::readDefinition(Tag tag, Reader& reader) {
    const int id = reader.u16();
    if (inventory.find(id)) throw FormatError("defines a character again");

    switch (tag) {
        case Tag::Shape: return inventory.add(id, ShapeReader(reader, inventory, 1).read());
        case Tag::Shape2: return inventory.add(id, ShapeReader(reader, inventory, 2).read());
        case Tag::Shape3: return inventory.add(id, ShapeReader(reader, inventory, 3).read());
        case Tag::Shape4: return inventory.add(id, ShapeReader(reader, inventory, 4).read());
        case Tag::Sprite: return inventory.add(id, readSprite(reader));
        case Tag::Button: return inventory.add(id, ButtonReader::read(reader, inventory, false));
        case Tag::Button2: return inventory.add(id, ButtonReader::read(reader, inventory, true));
        default: break;
    }
    const auto bitmap = readBitmap(tag, reader, id);
    if (!bitmap) report(movie->name + ": bitmap " + std::to_string(id) + " can't be decoded", true);
    movie->pictures.push_back({id, bitmap});
    inventory.add(id, engine::adopt(new BitmapDefinition(bitmap)));
}

intrusive_ptr<Bitmap> MovieReader::readBitmap(Tag tag, Reader& reader, int id) {
    const std::string texture = movie->textureName(id);
    switch (tag) {
        case Tag::Jpeg: return bitmaps.readJpeg(reader, BitmapReader::SharedTables, texture);
        case Tag::JpegWithTables: return bitmaps.readJpeg(reader, BitmapReader::Plain, texture);
        case Tag::JpegWithAlpha: return bitmaps.readJpeg(reader, BitmapReader::WithAlpha, texture);
        case Tag::JpegWithAlpha2:
            return bitmaps.readJpeg(reader, BitmapReader::WithAlphaAndDeblocking, texture);
        default: return bitmaps.readLossless(reader, tag == Tag::LosslessWithAlpha);
    }
}

intrusive_ptr<SpriteDefinition> MovieReader::readSprite(Reader& reader) {
    reader.u16();  // the frame count: the frames count themselves
    TimelineReader sprite(inventory);
    while (reader.left() > 0) {
        auto [tag, content] = TagHeader::read(reader);
        if (tag == Tag::End) break;
        sprite.readTag(tag, content);
    }
    return sprite.finish();
}

void MovieReader::readExports(Reader& reader) {
    for (int left = reader.u16(); left > 0; --left) {
        const int id = reader.u16();
        movie->exported.emplace_back(reader.text(), id);
        inventory.charge(sizeof(movie->exported.back()) + movie->exported.back().first.size());
    }
}

}  // namespace swf
