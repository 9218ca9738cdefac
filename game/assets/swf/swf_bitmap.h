#pragma once

#include "engine/texture.h"
#include "swf/player.h"
#include "swf/render_handler.h"

/// How many movie pictures are alive.
unsigned get_bitmap_count();

/// A movie's picture, until it becomes a texture.
class MovieBitmap : public swf::Bitmap {
public:
    MovieBitmap(std::string name, engine::Picture* picture) : Bitmap(std::move(name)), picture(picture) {}

    /// Tells a movie's pictures which file they come back from after a lost surface.
    static void comeFrom(const engine::Data& file, const swf::Movie& movie);

protected:
    engine::intrusive_ptr<engine::Picture> picture;
    engine::intrusive_ptr<engine::Texture> source;
    engine::PictureSource origin;

private:
    static engine::PictureSource::Pictures readAll(engine::Data* file);
};

/// One that becomes a shared texture of the game. Until then it only keeps the picture.
class EngineTextureBitmap : public MovieBitmap {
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
};

/// One that only its movie knows: a lossless picture or a gradient. Its texture is made when it is first
/// drawn.
class GlBitmap : public MovieBitmap {
public:
    explicit GlBitmap(engine::Picture* picture) : MovieBitmap({}, picture) {}

    void bind() override;
    int width() const override { return picture ? picture->width() : source->width(); }
    int height() const override { return picture ? picture->height() : source->height(); }
};
