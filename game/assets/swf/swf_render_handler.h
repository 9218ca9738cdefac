#pragma once

#include <optional>
#include <vector>

#include "engine/gl.h"
#include "swf/render_handler.h"

using swf::TNormalizedRGBA;

/// Draws movies into the current space of the scene.
class SwfRenderHandler : public swf::RenderHandler {
public:
    void set_blend_params(unsigned source, unsigned destination) override;
    void set_multiply_color(const TNormalizedRGBA& colour) override { multiplyColor = colour; }
    void set_simple_rect_for_texture_mode(bool on) override { simpleRect = on; }

    swf::Bitmap* createEmptyBitmap() override;
    swf::Bitmap* createAlphaBitmap(engine::Picture* picture) override;
    swf::Bitmap* createRgbBitmap(engine::Picture* picture) override;
    swf::Bitmap* createRgbaBitmap(engine::Picture* picture) override;
    swf::Bitmap* create_engine_bitmap(std::string name, engine::Picture* picture) override;
    swf::VideoHandler* createVideoHandler() override;

    void PrepareTextures(swf::Movie* movie, engine::Array* textures, bool skipOdd, bool dubFirst) override;
    void RetainTextures(swf::Movie* movie, engine::Array* textures) override;
    bool HasLosslessImages(swf::Movie* movie) override;

    void beginDisplay(const engine::Rgba& background, const engine::Rect& viewport, float x0, float x1,
                      float y0, float y1) override;
    void endDisplay() override;

    void setMatrix(const swf::Matrix& value) override { matrix = value; }
    void setColorTransform(const swf::ColorTransform& value) override;
    void setBlendMode(int mode) override;

    void drawMeshStrip(const int16_t* coordinates, int vertices) override;
    void drawTriangles(const int16_t* coordinates, int vertices) override;
    void drawLineStrip(const int16_t* coordinates, int vertices) override;

    void fillNone(int style) override { fills[style] = {{0, 0, 0, 0}, nullptr, {}}; }
    void fillColor(int style, const engine::Rgba& colour) override;
    void fillBitmap(int style, swf::Bitmap* bitmap, const swf::Matrix& matrix, bool wrap) override;
    void lineNone() override { line = {0, 0, 0, 0}; }
    void lineColor(const engine::Rgba& colour) override { line = plainColors.apply(colour); }
    void lineWidth(float width) override;
    void drawBitmap(const swf::Matrix& matrix, swf::Bitmap* bitmap, const swf::Box& rect,
                    const swf::Box& part, const engine::Rgba& colour) override;
    void setAntialiased(bool on) override { antialiased = on; }

    bool hasStencil() override;
    void beginMask() override;
    void endMask() override;
    void disableMask() override;

    void setCursor(int) override {}
    bool isVisible(const swf::Box& rect) override;
    void open() override {}

private:
    struct Fill {
        engine::Rgba colour;
        /// Null: the colour fills. Only good until the movie is drawn.
        swf::Bitmap* bitmap = nullptr;
        swf::Matrix matrix;
    };

    void draw(unsigned mode, const int16_t* coordinates, int vertices);
    void drawPlain(const engine::Rgba& colour, unsigned mode, const int16_t* coordinates, int vertices);
    void drawTextured(swf::Bitmap* bitmap, unsigned mode, int vertices);
    void drawPicture(swf::Bitmap* bitmap, const swf::Matrix& toSpace, const swf::Box& rect,
                     const swf::Box& part);
    void useBlend(const engine::BlendFunc& function);

    TNormalizedRGBA multiplyColor;
    bool simpleRect = false, antialiased = false;
    float displayWidth = 0, displayHeight = 0;
    std::optional<engine::gl::SavedMatrix> outside;

    swf::Matrix matrix;
    /// Lines don't take the multiply colour.
    swf::ColorTransform colors, plainColors;
    Fill fills[2];
    engine::Rgba line;
    std::vector<float> textureCoordinates;

    engine::BlendFunc ownBlend, blend;
    /// How many masks are open, one stencil bit each; whether the last one is still being drawn.
    int masks = 0;
    bool isMaskOpen = false;
};

/// Shows the pictures of a video one after the other.
class SwfVideoHandler : public swf::VideoHandler {
public:
    void drawFrame(engine::Picture* picture, const swf::Matrix& matrix, const swf::Box& rect,
                   const engine::Rgba& colour) override;
};
