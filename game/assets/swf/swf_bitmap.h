#pragma once

#include "engine/texture.h"
#include "swf/render_handler.h"

/// How many movie pictures are alive.
unsigned get_bitmap_count();

/// A movie's picture that becomes a shared texture of the game. Until then it only keeps the picture.
class EngineTextureBitmap : public swf::Bitmap {
public:
    EngineTextureBitmap(std::string name, engine::Picture* picture);
    ~EngineTextureBitmap() override;

    engine::Texture* texture() const { return source.get(); }
    /// Makes a texture of the own picture, or finds the one of that name. Null when there is none to make.
    engine::Texture* createTexture();
    /// Draws that texture from now on. The picture isn't needed any more.
    void setTexture(engine::Texture* texture);

    void bind() override;
    int width() const override { return source ? source->width() : 0; }
    int height() const override { return source ? source->height() : 0; }

private:
    engine::intrusive_ptr<engine::Picture> picture;
    engine::intrusive_ptr<engine::Texture> source;
};

/// A picture that only its movie knows: a lossless one or a gradient. Its texture is made when it is first
/// drawn.
class GlBitmap : public swf::Bitmap {
public:
    explicit GlBitmap(engine::Picture* picture) : picture(picture) {}

    void bind() override;
    int width() const override { return picture ? picture->width() : source->width(); }
    int height() const override { return picture ? picture->height() : source->height(); }

private:
    engine::intrusive_ptr<engine::Picture> picture;
    engine::intrusive_ptr<engine::Texture> source;
};
