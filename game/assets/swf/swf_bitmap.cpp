#include "game/assets/swf/swf_bitmap.h"

#include "engine/gl.h"
#include "game/core/image.h"

namespace {
unsigned bitmaps = 0;
}

unsigned get_bitmap_count() { return bitmaps; }
void set_bitmap_count(unsigned count) { bitmaps = count; }
void inc_bitmap_count() { ++bitmaps; }
void dec_bitmap_count() { --bitmaps; }

EngineTextureBitmap::EngineTextureBitmap(std::string name, engine::Picture* picture)
    : Bitmap(std::move(name)), picture(picture) {
    inc_bitmap_count();
}

EngineTextureBitmap::~EngineTextureBitmap() { dec_bitmap_count(); }

engine::Texture* EngineTextureBitmap::createTexture() {
    engine::Texture* texture = Image::createTextureFromImage(picture.get(), name());
    if (texture) texture->setSmooth(true);
    return texture;
}

void EngineTextureBitmap::setTexture(engine::Texture* texture) {
    source = texture;
    picture = nullptr;
}

void EngineTextureBitmap::bind() {
    if (source) engine::gl::bindTexture(source->glName());
}

void GlBitmap::bind() {
    if (picture) {
        source = engine::adopt(new engine::Texture);
        source->initWithPicture(picture.get());
        picture = nullptr;
    }
    if (source) engine::gl::bindTexture(source->glName());
}
