/*
 * Redirects drawing into a texture and shows that texture through a child sprite. begin() puts the
 * GL state it finds on a stack shared by all canvases and end() restores the topmost one, so
 * canvases can nest, but each begin() needs its end(). The texture's storage and the framebuffer
 * are made when first needed, and renewed when they are found gone. For its content to return as
 * well, the texture is given either a function that paints it again or a kept picture.
 */
#include "engine/canvas.h"

#include <algorithm>

#include "engine/gl.h"
#include "engine/screen.h"

namespace engine {

namespace {

/// What begin() changes. The stack of projections may hold only two, so they are copied.
struct Outside {
    GLuint framebuffer = 0;
    GLint viewport[4] = {};
    GLfloat projection[16] = {};
    Matrix space;
};

std::vector<Outside> outsides;

/// Some drivers can't draw into textures.
bool isPossible() {
    // Tried out once, on a small texture; the answer holds for the rest of the process.
    static const bool possible = [] {
        const auto probe = adopt(new Texture);
        probe->initWithRgba(nullptr, 16, 16);
        return gl::Framebuffer(probe->glName(), 16, 16, true).isComplete();
    }();
    return possible;
}

void leave() {
    // Quads still waiting belong to the canvas, and must be drawn while its framebuffer and
    // projection are in force.
    flushQuads();
    const Outside outside = outsides.back();
    outsides.pop_back();
    gl::Framebuffer::bind(outside.framebuffer);
    glViewport(outside.viewport[0], outside.viewport[1], outside.viewport[2], outside.viewport[3]);
    glMatrixMode(GL_PROJECTION);
    glLoadMatrixf(outside.projection);
    glMatrixMode(GL_MODELVIEW);
    Space::change(outside.space);
}

Texture* createTexture(bool retina) {
    auto* const texture = create<Texture>();
    texture->setRetina(retina);
    texture->setDebugName("canvas");
    return texture;
}

Picture* createPicture(const std::vector<uint8_t>& pixels, const Texture& size) {
    auto* const picture = create<Picture>();
    picture->initWithImageData(pixels.data(), static_cast<int>(pixels.size()), Picture::Format::Raw,
                               size.width(), size.height());
    return picture;
}

}  // namespace

Canvas* Canvas::create(int width, int height, bool retina, int /*format: RGBA 8888 for all*/) {
    const auto canvas = adopt(new Canvas);
    if (!canvas->init(width, height, createTexture(retina))) return nullptr;
    // The local reference ends with this function. This second one is given back by autorelease(),
    // so a caller who wants to keep the canvas must retain it.
    canvas->retain();
    canvas->autorelease();
    return canvas.get();
}

Texture* Canvas::paint(int width, int height, bool retina, const std::function<void()>& paint) {
    Texture* const texture = createTexture(retina);
    // Runs now, and again whenever the texture needs its content back. It holds a copy of the
    // function, so whatever that points to must live as long as the texture. The texture itself is
    // captured as a plain pointer, as owning it from within would keep it alive forever.
    const auto paintInto = [=] {
        const auto canvas = adopt(new Canvas);
        if (!canvas->init(width, height, texture)) return false;
        canvas->begin();
        paint();
        canvas->end();
        return true;
    };
    if (!paintInto()) return nullptr;
    texture->comesFrom({.paint = paintInto});
    return texture;
}

Canvas::~Canvas() = default;

bool Canvas::init(int width, int height, Texture* texture) {
    // Sizes are in points, the limit in pixels: with textures of up to 4096 pixels, a retina
    // canvas may have 2048 points.
    const int density = texture->isRetina() ? 2 : 1, most = gl::maxTextureSize() / density;
    if (width <= 0 || height <= 0 || width > most || height > most || !isPossible()) return false;
    widthInPoints = width;
    heightInPoints = height;
    source = texture;
    picture = adopt(new Sprite);
    // GL's first row is the lowest, so the picture would otherwise stand on its head.
    picture->setFlipY(true);
    // A retina canvas of 100 points has a texture of 200 pixels, shown at half size.
    picture->setScale(1.f / density);
    picture->setPosition({width * 0.5f, height * 0.5f});
    setContentSize({float(width), float(height)});
    addChild(picture.get());
    return true;
}

gl::Framebuffer& Canvas::target() {
    // Comes before the framebuffer, which needs the texture's GL name and size.
    if (source->glName() == 0) {
        const int density = source->isRetina() ? 2 : 1;
        source->initWithRgba(nullptr, widthInPoints * density, heightInPoints * density);
        picture->setTexture(source.get());
    }
    if (!framebuffer || !framebuffer->isAlive()) {
        framebuffer =
            std::make_unique<gl::Framebuffer>(source->glName(), source->width(), source->height(), true);
    }
    return *framebuffer;
}

void Canvas::begin(float r, float g, float b, float a) {
    // Quads collected so far belong to the outside, and would otherwise land in the canvas. The
    // outside is also saved before target() is called, since that may create a framebuffer.
    flushQuads();
    Outside outside;
    outside.framebuffer = gl::Framebuffer::bound();
    glGetIntegerv(GL_VIEWPORT, outside.viewport);
    glGetFloatv(GL_PROJECTION_MATRIX, outside.projection);
    outside.space = Space::change({});
    outsides.push_back(outside);

    target().bind();
    // glClear() obeys the scissor, which would leave part of the texture uncleared. It isn't kept
    // in Outside; end() has the screen set it again.
    glDisable(GL_SCISSOR_TEST);
    glViewport(0, 0, source->width(), source->height());
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    // One unit is a point, though the viewport counts pixels, so drawing code needn't know the
    // density.
    glOrthof(0, widthInPoints, 0, heightInPoints, -1024, 1024);
    glMatrixMode(GL_MODELVIEW);
    glClearColor(r, g, b, a);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Canvas::end() {
    if (outsides.empty()) return;
    leave();
    Screen::shared().applyScissor();
}

// Also false before anything was drawn, when there is no framebuffer yet.
bool Canvas::isLost() const { return framebuffer && !framebuffer->isAlive(); }
bool Canvas::isDrawing() { return !outsides.empty(); }

// Goes from the innermost canvas outwards, so what remains is the state before the first begin().
void Canvas::endAll() {
    while (!outsides.empty()) leave();
}

Picture* Canvas::readPicture() {
    const int height = source->height();
    const size_t rowSize = size_t(source->width()) * 4;
    std::vector<uint8_t> pixels = target().read();
    // Turns the rows from bottom-up to top-down by swapping them in pairs. Of five rows, 0 changes
    // with 4 and 1 with 3, while 2 stays.
    for (int low = 0, high = height - 1; low < high; ++low, --high) {
        std::swap_ranges(&pixels[low * rowSize], &pixels[low * rowSize] + rowSize, &pixels[high * rowSize]);
    }
    return createPicture(pixels, *source);
}

// The rows stay bottom-up here, unlike in readPicture(), because they go back into a texture that
// the sprite flips.
void Canvas::keepPicture() { source->comesFrom({.kept = createPicture(target().read(), *source)}); }

}  // namespace engine
