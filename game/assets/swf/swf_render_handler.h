#pragma once

#include <optional>
#include <vector>

#include "engine/space.h"
#include "swf/render_handler.h"

using swf::TNormalizedRGBA;

/// Draws movies into the current space of the scene.
class SwfRenderHandler : public swf::RenderHandler {
public:
    void set_blend_params(unsigned source, unsigned destination) override;
    void set_multiply_color(const TNormalizedRGBA& colour) override { multiplyColor = colour; }
    void set_simple_rect_for_texture_mode(bool on) override { simpleRect = on; }

    swf::Bitmap* createBitmap(engine::Picture* picture) override;
    swf::Bitmap* create_engine_bitmap(std::string name, engine::Picture* picture) override;

    void PrepareTextures(swf::Movie* movie, engine::Array* textures, bool skipOdd, bool dubFirst) override;
    void RetainTextures(swf::Movie* movie, engine::Array* textures) override;
    bool HasLosslessImages(swf::Movie* movie) override;

    void beginDisplay(const engine::Rgba& background, const swf::Box& stage) override;
    void endDisplay() override;

    void setMatrix(const swf::Matrix& value) override { matrix = value; }
    void setColorTransform(const swf::ColorTransform& value) override;
    void setBlendMode(int mode) override;

    void drawTriangles(const int16_t* coordinates, int vertices) override;
    void drawLineStrip(const int16_t* coordinates, int vertices) override;

    void fillColor(const engine::Rgba& colour) override { fill = {colors.apply(colour), nullptr, {}}; }
    void fillBitmap(swf::Bitmap* bitmap, const swf::Matrix& toPixels) override {
        fill = {{}, bitmap, toPixels};
    }
    void lineColor(const engine::Rgba& colour) override { line = plainColors.apply(colour); }
    void lineWidth(float width) override;

    bool hasStencil() override;
    void beginMask() override;
    void endMask() override;
    void disableMask() override;

private:
    struct Fill {
        engine::Rgba colour;
        /// Null: the colour fills. Only good until the movie is drawn.
        swf::Bitmap* bitmap = nullptr;
        swf::Matrix toPixels;
    };

    // These draw the vertices that GL has been given.
    void drawPlain(const engine::Rgba& colour, unsigned mode, int vertices);
    void drawTextured(unsigned mode, int vertices);
    void drawWholePicture();
    void useBlend(const engine::BlendFunc& function);

    TNormalizedRGBA multiplyColor;
    bool simpleRect = false;
    engine::BlendFunc ownBlend, blend;
    std::optional<engine::Space> space;  // of the stage

    swf::Matrix matrix;
    /// Lines don't take the multiply colour.
    swf::ColorTransform colors, plainColors;
    Fill fill;
    engine::Rgba line;
    std::vector<float> textureCoordinates;

    /// How many masks are open, one stencil bit each; whether the last one is still being drawn.
    int masks = 0;
    bool isMaskOpen = false;
};
