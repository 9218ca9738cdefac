/*
 * Turns the pictures of a movie into GL textures and records where each can be had again when the
 * surface is lost. Each bitmap remembers its file and its id in the movie; readAll reads the whole
 * movie anew and returns the pictures under the same ids. EngineTextureBitmap is given a texture
 * from outside, GlBitmap makes its own.
 */
#include "game/assets/swf/swf_bitmap.h"

#include <atomic>

#include "engine/gl.h"
#include "game/core/image.h"

namespace {
std::atomic<unsigned> bitmaps = 0;  // movies are read on the worker
}

unsigned get_bitmap_count() { return bitmaps; }

void MovieBitmap::comeFrom(const engine::Data& file, const swf::Movie& movie) {
    for (const auto& [id, bitmap] : movie.bitmaps()) {
        if (auto* const own = dynamic_cast<MovieBitmap*>(bitmap.get()))
            own->origin = {.file = file.file(), .read = readAll, .number = id};
    }
}

engine::PictureSource::Pictures MovieBitmap::readAll(engine::Data* file) {
    engine::PictureSource::Pictures pictures;
    const auto movie = swf::readMovie(*file, "");
    // A movie that can't be read gives an empty map.
    if (!movie) return pictures;
    for (const auto& [id, bitmap] : movie->bitmaps()) {
        if (const auto* const own = dynamic_cast<const MovieBitmap*>(bitmap.get()))
            pictures[id] = own->picture;
    }
    return pictures;
}

EngineTextureBitmap::EngineTextureBitmap(std::string name, engine::Picture* picture)
    : MovieBitmap(std::move(name), picture) {
    picture->prepareForTexture();
    ++bitmaps;
}

EngineTextureBitmap::~EngineTextureBitmap() { --bitmaps; }

engine::Texture* EngineTextureBitmap::createTexture() {
    // Has to be asked before the next line, which may make the texture of that name. One that was
    // there already keeps the origin it has.
    const bool isKnown = Image::getTexture(name());
    engine::Texture* texture = Image::createTextureFromImage(picture.get(), name());
    if (!texture) return nullptr;
    if (!isKnown) texture->comesFrom(origin);
    texture->setSmooth(true);
    return texture;
}

void EngineTextureBitmap::setTexture(engine::Texture* texture) {
    source = texture;
    picture = nullptr;
}

// Needs setTexture to have been called, as no texture is made here.
void EngineTextureBitmap::bind() { engine::gl::bindTexture(source->glName()); }

void GlBitmap::bind() {
    if (picture) {
        source = engine::adopt(new engine::Texture);
        source->initWithPicture(picture.get());
        if (!origin.read) origin.kept = picture;  // gradients are small, and in no file
        source->comesFrom(origin);
        // Marks the texture as made, so this block runs once. From now on width() and height() ask
        // the texture, which is why source is set first.
        picture = nullptr;
    }
    engine::gl::bindTexture(source->glName());
}
