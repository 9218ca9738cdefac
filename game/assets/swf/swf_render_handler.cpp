/*
 * Draws movies with the fixed pipeline of OpenGL ES. Between beginDisplay() and endDisplay() the
 * movie sets the matrix, colours, fill and blend mode, and each shape drawn uses what was set
 * last. Textured shapes go through drawTextured(), plain ones and lines through drawPlain(). A
 * mask takes three calls: beginMask() before its shapes, endMask() before the content it cuts,
 * disableMask() after that; masks can nest. The blend pair is cached, so changes during a display
 * must go through useBlend().
 */
#include "game/assets/swf/swf_render_handler.h"

#include <GLES/gl.h>

#include <algorithm>
#include <climits>
#include <cmath>

#include "engine/quads.h"
#include "game/assets/swf/swf_bitmap.h"
#include "swf/player.h"

using namespace engine;

namespace {

constexpr BlendFunc Normal{GL_ONE, GL_ONE_MINUS_SRC_ALPHA};

/// What two factors can express of a movie's blend modes; the others are drawn like the nearest one.
BlendFunc blendOf(int mode, const BlendFunc& normal) {
    // The order gives the values, from Multiply at 3 to HardLight at 14, so a name put in between
    // would shift those after it.
    enum {
        Multiply = 3,
        Screen,
        Lighten,
        Darken,
        Difference,
        Add,
        Subtract,
        Invert,
        Alpha,
        Erase,
        Overlay,
        HardLight
    };
    switch (mode) {
        case Multiply:
        case Darken:
        case Overlay:
        // Source times destination, plus the destination where the source is transparent: an
        // opaque 0.5 over 0.8 gives 0.4, and a fully transparent premultiplied source changes
        // nothing.
        case HardLight: return {GL_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA};
        case Screen:
        case Lighten: return {GL_ONE, GL_ONE_MINUS_SRC_COLOR};
        case Add: return {GL_ONE, GL_ONE};
        case Subtract:
        case Difference: return {GL_ZERO, GL_ONE_MINUS_SRC_COLOR};
        case Invert: return {GL_ONE_MINUS_DST_COLOR, GL_ONE_MINUS_SRC_ALPHA};
        case Alpha: return {GL_ZERO, GL_SRC_ALPHA};
        case Erase: return {GL_ZERO, GL_ONE_MINUS_SRC_ALPHA};
        default: return normal;
    }
}

/// As a reference value, which is cut to the bits that the device has.
constexpr GLint AllBits = INT_MAX;
/// The stencil bits of so many masks; what the device lacks is ignored.
GLuint maskBits(int masks) { return masks < 32 ? (1u << masks) - 1 : ~0u; }

engine::Matrix placeOf(const swf::Matrix& m) { return {m.a, m.b, m.c, m.d, m.tx, m.ty}; }

/// The stage fills the square from -1 to 1.
engine::Matrix placeOf(const swf::Box& stage) {
    // The height is negative when y grows downwards. With top 0 and bottom 100 it is -100, so y is
    // scaled by -0.02 and moved by 1: the top lands on 1 and the bottom on -1.
    const float width = stage.right - stage.left, height = stage.top - stage.bottom;
    return {2 / width,
            0,
            0,
            2 / height,
            -(stage.right + stage.left) / width,
            -(stage.top + stage.bottom) / height};
}

/// The space of the scene leaves textures on and a texture coordinate for each vertex.
class WithoutTexture {
public:
    WithoutTexture() {
        glDisable(GL_TEXTURE_2D);
        glDisableClientState(GL_TEXTURE_COORD_ARRAY);
    }
    ~WithoutTexture() {
        glEnableClientState(GL_TEXTURE_COORD_ARRAY);
        glEnable(GL_TEXTURE_2D);
    }
};

}  // namespace

void SwfRenderHandler::set_blend_params(unsigned source, unsigned destination) {
    ownBlend = {source, destination};
}

swf::Bitmap* SwfRenderHandler::createBitmap(Picture* picture) { return new GlBitmap(picture); }

swf::Bitmap* SwfRenderHandler::create_engine_bitmap(std::string name, Picture* picture) {
    return new EngineTextureBitmap(std::move(name), picture);
}

void SwfRenderHandler::PrepareTextures(swf::Movie* movie, Array* textures, bool skipOdd, bool dubFirst) {
    Texture* last = nullptr;
    bool isOdd = false;
    for (const auto& entry : movie->bitmaps()) {
        auto* bitmap = dynamic_cast<EngineTextureBitmap*>(entry.bitmap.get());
        if (!bitmap) continue;
        // For four engine bitmaps A to D, skipOdd gives the textures A, A, C, C, and dubFirst
        // alone gives A to all. Other kinds of bitmap don't count in the alternation. With
        // dubFirst, a texture that couldn't be created is not shared; the next bitmap tries its
        // own.
        const bool shares = skipOdd ? isOdd : dubFirst && last;
        isOdd = !isOdd;
        if (!shares) {
            last = bitmap->createTexture();
            if (last) textures->add(last);
        }
        bitmap->setTexture(last);
    }
}

void SwfRenderHandler::RetainTextures(swf::Movie* movie, Array* textures) {
    for (const auto& entry : movie->bitmaps()) {
        const auto* bitmap = dynamic_cast<EngineTextureBitmap*>(entry.bitmap.get());
        if (bitmap && bitmap->texture()) textures->add(bitmap->texture());
    }
}

bool SwfRenderHandler::HasLosslessImages(swf::Movie* movie) {
    return std::any_of(movie->bitmaps().begin(), movie->bitmaps().end(), [](const auto& entry) {
        // A failed cast means a bitmap of another kind, such as those from createBitmap().
        return !dynamic_cast<EngineTextureBitmap*>(entry.bitmap.get());
    });
}

void SwfRenderHandler::beginDisplay(const Rgba& background, const swf::Box& stage) {
    space.emplace(placeOf(stage));
    engine::flushQuads();
    // With the array off, glColor sets one colour for the whole shape.
    glDisableClientState(GL_COLOR_ARRAY);
    blend = ownBlend;
    // Called directly, because useBlend() compares only with the cached pair, and the scene may
    // have changed GL's own since the last movie.
    glBlendFunc(blend.source, blend.destination);
    if (background.a == 0) return;

    const Point corners[] = {{stage.left, stage.top},
                             {stage.right, stage.top},
                             {stage.left, stage.bottom},
                             {stage.right, stage.bottom}};
    glVertexPointer(2, GL_FLOAT, 0, corners);
    drawPlain(background, GL_TRIANGLE_STRIP, 4);
}

void SwfRenderHandler::endDisplay() {
    // Gives the scene back the usual blending and the colour array that beginDisplay() switched
    // off.
    useBlend(Normal);
    glEnableClientState(GL_COLOR_ARRAY);
    space.reset();
}

void SwfRenderHandler::setColorTransform(const swf::ColorTransform& value) {
    plainColors = colors = value;
    const float factors[] = {multiplyColor.red, multiplyColor.green, multiplyColor.blue, multiplyColor.alpha};
    for (int i = 0; i < 4; ++i) {
        const float product = value.multiply[i] * factors[i];
        // An infinite factor times 0 is not a number; such products become 0 rather than reach GL.
        colors.multiply[i] = std::isfinite(product) ? product : 0;
    }
}

void SwfRenderHandler::setBlendMode(int mode) { useBlend(blendOf(mode, ownBlend)); }

void SwfRenderHandler::useBlend(const BlendFunc& function) {
    if (blend == function) return;
    blend = function;
    glBlendFunc(blend.source, blend.destination);
}

void SwfRenderHandler::lineWidth(float width) {
    // GL doesn't scale line widths with the matrix, so it is done here. The root of the
    // determinant is one scale for both axes: 2 and 8 give 4. Thinner lines are raised to one
    // pixel.
    const float scale = std::sqrt(std::abs(matrix.a * matrix.d - matrix.b * matrix.c));
    glLineWidth(std::max(1.0f, width * scale / swf::TwipsPerPixel));
}

void SwfRenderHandler::drawLineStrip(const int16_t* coordinates, int vertices) {
    if (isMaskOpen) return;  // only areas mask
    const Space shape(placeOf(matrix));
    engine::flushQuads();
    glVertexPointer(2, GL_SHORT, 0, coordinates);
    drawPlain(line, GL_LINE_STRIP, vertices);
    // Line width is global GL state, so it goes back to GL's default.
    glLineWidth(1);
}

void SwfRenderHandler::drawTriangles(const int16_t* coordinates, int vertices) {
    const Space shape(placeOf(matrix));
    engine::flushQuads();
    glVertexPointer(2, GL_SHORT, 0, coordinates);
    // While a mask is being drawn only the area counts, as colour writes are off, so even a bitmap
    // fill is drawn plain.
    if (isMaskOpen || !fill.bitmap) return drawPlain(fill.colour, GL_TRIANGLES, vertices);

    const float width = fill.bitmap->width(), height = fill.bitmap->height();
    // The sizes are divisors below.
    if (width == 0 || height == 0) return;
    if (simpleRect) return drawWholePicture();

    // Sized anew for each shape, two values per vertex. Pixel 32 of a picture 128 wide becomes the
    // coordinate 0.25.
    textureCoordinates.resize(vertices * 2);
    for (int i = 0; i < vertices * 2; i += 2) {
        const Point pixel = fill.toPixels.apply(coordinates[i], coordinates[i + 1]);
        textureCoordinates[i] = pixel.x / width;
        textureCoordinates[i + 1] = pixel.y / height;
    }
    drawTextured(GL_TRIANGLES, vertices);
}

void SwfRenderHandler::drawWholePicture() {
    const float width = fill.bitmap->width(), height = fill.bitmap->height();
    const swf::Matrix toShape = fill.toPixels.inverse();
    // The picture's corners in the shape's coordinates, in the order of the texture coordinates
    // below. GL keeps only the pointer, so the array must live until the draw call, which
    // drawTextured() makes before this returns.
    const Point corners[] = {toShape.apply(0, 0), toShape.apply(width, 0), toShape.apply(0, height),
                             toShape.apply(width, height)};
    glVertexPointer(2, GL_FLOAT, 0, corners);
    textureCoordinates = {0, 0, 1, 0, 0, 1, 1, 1};
    drawTextured(GL_TRIANGLE_STRIP, 4);
}

void SwfRenderHandler::drawTextured(GLenum mode, int vertices) {
    fill.bitmap->bind();
    glTexCoordPointer(2, GL_FLOAT, 0, textureCoordinates.data());
    const auto& [r, g, b, a] = colors.multiply;
    // The colour is multiplied by alpha to suit a source factor of GL_ONE: full red at alpha 0.5
    // becomes 0.5, 0, 0, 0.5.
    glColor4f(r * a, g * a, b * a, a);
    glDrawArrays(mode, 0, vertices);

    const auto& add = colors.add;
    if (std::all_of(add, add + 4, [](float value) { return value == 0; })) return;
    // The texture colour can only be multiplied by glColor, so offsets need a second pass over the
    // same vertices, added to the first. An offset of 51 adds a fifth of the texture's value.
    const BlendFunc before = blend;
    useBlend({GL_ONE, GL_ONE});
    glColor4f(add[0] / 255, add[1] / 255, add[2] / 255, add[3] / 255);
    glDrawArrays(mode, 0, vertices);
    useBlend(before);
}

void SwfRenderHandler::drawPlain(const Rgba& colour, GLenum mode, int vertices) {
    const WithoutTexture plain;
    const auto channel = [&](int value) {
        // With GL_SRC_ALPHA, GL itself multiplies by alpha; otherwise it is done here, so 200 at
        // alpha 51 becomes 40.
        return GLubyte(blend.source == GL_SRC_ALPHA ? value : value * colour.a / 255);
    };
    glColor4ub(channel(colour.r), channel(colour.g), channel(colour.b), colour.a);
    glDrawArrays(mode, 0, vertices);
}

bool SwfRenderHandler::hasStencil() {
    GLint bits = 0;
    glGetIntegerv(GL_STENCIL_BITS, &bits);
    return bits > 0;
}

void SwfRenderHandler::beginMask() {
    // The bits of the masks already open. With one open, outer is 1 and the new mask gets bit
    // value 2.
    const GLuint outer = maskBits(masks++);
    glEnable(GL_STENCIL_TEST);
    // glClear obeys this mask too, so only the new bit is cleared and the outer masks survive.
    glStencilMask(maskBits(masks) & ~outer);
    glClear(GL_STENCIL_BUFFER_BIT);
    // Passes where all outer bits are set, or everywhere if there are none, so an inner mask can't
    // reach beyond the outer ones.
    glStencilFunc(GL_EQUAL, AllBits, outer);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
    isMaskOpen = true;
}

void SwfRenderHandler::endMask() {
    isMaskOpen = false;
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
    // The content tests the bits but must not write them.
    glStencilMask(0);
    glStencilFunc(GL_EQUAL, AllBits, maskBits(masks));
}

void SwfRenderHandler::disableMask() {
    --masks;
    // Back to the test for the outer masks that remain.
    glStencilFunc(GL_EQUAL, AllBits, maskBits(masks));
    if (masks > 0) return;
    glDisable(GL_STENCIL_TEST);
    // Otherwise later stencil clears and writes would have no effect.
    glStencilMask(~0u);
}
