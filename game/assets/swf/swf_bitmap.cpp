#include "game/assets/swf/swf_bitmap.h"

#include <atomic>

#include "engine/gl.h"
#include "game/core/image.h"

namespace {
std::atomic<unsigned> bitmaps = 0;  // movies are read on the worker
}

unsigned get_bitmap_count() { return bitmaps; }

EngineTextureBitmap::EngineTextureBitmap(std::string name, engine::Picture* picture)
    : Bitmap(std::move(name)), picture(picture) {
    picture->prepareForTexture();
    ++bitmaps;
}

EngineTextureBitmap::~EngineTextureBitmap() { --bitmaps; }

engine::Texture* EngineTextureBitmap::createTexture() {
    engine::Texture* texture = Image::createTextureFromImage(picture.get(), name());
    if (texture) texture->setSmooth(true);
    return texture;
}

void EngineTextureBitmap::setTexture(engine::Texture* texture) {
    source = texture;
    picture = nullptr;
}

void EngineTextureBitmap::bind() { engine::gl::bindTexture(source->glName()); }

void GlBitmap::bind() {
    if (picture) {
        source = engine::adopt(new engine::Texture);
        source->initWithPicture(picture.get());
        picture = nullptr;
    }
    engine::gl::bindTexture(source->glName());
}
