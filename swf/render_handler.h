#pragma once

#include <cstdint>
#include <string>

#include "engine/containers.h"
#include "engine/picture.h"
#include "swf/geometry.h"

namespace swf {

class Movie;

/// A picture that shapes are filled with.
class Bitmap : public engine::Object {
public:
    explicit Bitmap(std::string name = {}) : title(std::move(name)) {}

    /// Empty for lossless pictures.
    const std::string& name() const { return title; }
    virtual void bind() {}
    /// In pixels; 0 while there is nothing to draw.
    virtual int width() const { return 0; }
    virtual int height() const { return 0; }

private:
    std::string title;
};

/// What the player draws with. For a shape it sets the matrix, the colour transform and the fill, and then
/// hands over the triangles. Coordinates are pairs of x and y in the space that the last matrix maps.
class RenderHandler : public engine::Object {
public:
    /// Used from the next beginDisplay() on; OpenGL's numbers.
    virtual void set_blend_params(unsigned source, unsigned destination) = 0;
    virtual void set_multiply_color(const TNormalizedRGBA& colour) = 0;
    /// Bitmap fills draw their whole picture instead of the shape.
    virtual void set_simple_rect_for_texture_mode(bool on) = 0;

    /// The caller owns what a factory answers.
    virtual Bitmap* createBitmap(engine::Picture* picture) = 0;
    /// For pictures that become shared textures under their name.
    virtual Bitmap* create_engine_bitmap(std::string name, engine::Picture* picture) = 0;

    /// Makes the textures of a movie's named bitmaps and adds them to the list. skipOdd: every second one
    /// shows its predecessor's texture; dubFirst: all show the first one's.
    virtual void PrepareTextures(Movie* movie, engine::Array* textures, bool skipOdd, bool dubFirst) = 0;
    virtual void RetainTextures(Movie* movie, engine::Array* textures) = 0;
    virtual bool HasLosslessImages(Movie* movie) = 0;

    /// The stage, in twips, fills the square from -1 to 1 of the current space.
    virtual void beginDisplay(const engine::Rgba& background, const Box& stage) = 0;
    virtual void endDisplay() = 0;

    virtual void setMatrix(const Matrix& matrix) = 0;
    virtual void setColorTransform(const ColorTransform& transform) = 0;
    /// The blend mode of the file, 0 to 14, for what is drawn next.
    virtual void setBlendMode(int mode) = 0;

    virtual void drawTriangles(const int16_t* coordinates, int vertices) = 0;
    virtual void drawLineStrip(const int16_t* coordinates, int vertices) = 0;

    virtual void fillColor(const engine::Rgba& colour) = 0;
    /// The matrix leads from the shape's coordinates to the bitmap's pixels.
    virtual void fillBitmap(Bitmap* bitmap, const Matrix& matrix) = 0;
    virtual void lineColor(const engine::Rgba& colour) = 0;
    /// In the shape's coordinates.
    virtual void lineWidth(float width) = 0;

    /// False: masks are left out and what they cover is drawn whole.
    virtual bool hasStencil() = 0;
    /// What follows is drawn into the mask. Masks nest.
    virtual void beginMask() = 0;
    /// What follows shows only inside the mask.
    virtual void endMask() = 0;
    virtual void disableMask() = 0;
};

}  // namespace swf
