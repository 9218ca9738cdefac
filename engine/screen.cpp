#include "engine/screen.h"

#include <algorithm>
#include <cmath>
#include <filesystem>
#include <limits>

#include "engine/canvas.h"
#include "engine/files.h"
#include "engine/film.h"
#include "engine/gl.h"
#include "engine/log.h"
#include "engine/loop.h"
#include "engine/quads.h"
#include "engine/text_field.h"
#include "engine/texture.h"

namespace engine {

namespace {

void enable(GLenum what, bool on) { on ? glEnable(what) : glDisable(what); }

}  // namespace

Screen& Screen::shared() {
    static auto& screen = *new Screen;
    return screen;
}

void Screen::open(int width, int height) {
    pixelWidth = width;
    pixelHeight = height;
    resetGlDefaults();
    Loop::shared();  // from here on this thread has a pool
}

void Screen::close() { *this = Screen(); }

void Screen::setRetinaSupport(bool on) { retinaSupport = on; }

/// A point gets as many pixels as leave room for the game's windows, and no more than the pictures have.
float Screen::density() const {
    constexpr float RoomAcross = 1024, RoomUp = 600, Most = 2, FewestForRetina = 1.5;
    if (forcedRetina) return *forcedRetina ? Most : 1;
    const auto& [shorter, longer] = std::minmax(pixelWidth, pixelHeight);
    const float wanted = std::min({longer / RoomAcross, shorter / RoomUp, Most});
    return retinaSupport && wanted >= FewestForRetina ? wanted : 1;
}

Size Screen::windowSize() const {
    return {std::round(pixelWidth / density()), std::round(pixelHeight / density())};
}

Size Screen::pixelsInPoint() const {
    const Size window = windowSize();
    return {pixelWidth / window.width, pixelHeight / window.height};
}

Point Screen::toScene(const Point& view) const { return {view.x, windowSize().height - view.y}; }
Point Screen::toView(const Point& scene) const { return toScene(scene); }

double Screen::freeDiskSpace() const {
    std::error_code error;
    const auto space = std::filesystem::space(Files::writablePath(), error);
    return error ? std::numeric_limits<double>::quiet_NaN() : static_cast<double>(space.available);
}

void Screen::setDepthTest(bool on) { enable(GL_DEPTH_TEST, on); }

void Screen::resetGlDefaults() {
    for (GLenum off :
         {GL_DEPTH_TEST, GL_STENCIL_TEST, GL_CULL_FACE, GL_LINE_SMOOTH, GL_LIGHTING, GL_DITHER}) {
        glDisable(off);
    }
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glEnable(GL_TEXTURE_2D);
    glTexEnvi(GL_TEXTURE_ENV, GL_TEXTURE_ENV_MODE, GL_MODULATE);
    glEnableClientState(GL_VERTEX_ARRAY);
    glEnableClientState(GL_COLOR_ARRAY);
    glEnableClientState(GL_TEXTURE_COORD_ARRAY);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, 0);
    glLineWidth(1);
    glMatrixMode(GL_MODELVIEW);
}

void Screen::beginFrame() {
    gl::deleteWaitingTextures();
    setScissorTest(false);
    glViewport(0, 0, pixelWidth, pixelHeight);
    glMatrixMode(GL_PROJECTION);
    glLoadIdentity();
    const Size size = windowSize();
    glOrthof(0, size.width, 0, size.height, -1024, 1024);
    glMatrixMode(GL_MODELVIEW);
    Space::change({});
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
}

void Screen::setScissorTest(bool on) {
    scissorOn = on;
    applyScissor();
}

void Screen::setScissor(int x, int y, int width, int height) {
    scissor = {x, y, std::max(width, 0), std::max(height, 0)};
    applyScissor();
}

void Screen::applyScissor() {
    if (Canvas::isDrawing()) return;
    flushQuads();
    enable(GL_SCISSOR_TEST, scissorOn || !seen);
    if (!seen) {
        glScissor(0, 0, 0, 0);
    } else if (scissorOn) {
        glScissor(scissor[0], scissor[1], scissor[2], scissor[3]);
    }
}

void Screen::setSeen(bool on) {
    seen = on;
    if (isOpen()) applyScissor();
}

void Screen::restore() {
    TextureStore::shared().reloadAll();
    resetGlDefaults();
    for (const auto& function : restorers) function();
    TextureStore::shared().paintAll();
}

void Screen::accept(Input input) {
    if (!Loop::shared().isPaused()) inputs.push_back(std::move(input));
}

void Screen::touch(TouchPhase phase, int id, float x, float y) { accept(Fingers{phase, {id, {x, y}}}); }
void Screen::type(const std::string& utf8) { accept(utf8); }
void Screen::press(Key key) { accept(key); }

void Screen::cancelInput() {
    inputs.clear();
    for (const Touch& finger : down) inputs.push_back(Fingers{TouchPhase::Cancelled, finger});
}

void Screen::handleInput() {
    const auto isMove = [](const Input& input) {
        const auto* fingers = std::get_if<Fingers>(&input);
        return fingers && fingers->phase == TouchPhase::Moved;
    };
    const std::vector<Input> now = std::exchange(inputs, {});
    for (size_t i = 0; i < now.size(); ++i) {
        if (const auto* fingers = std::get_if<Fingers>(&now[i])) {
            handleFingers(*fingers, i + 1 < now.size() && isMove(now[i + 1]));
        } else if (const auto* text = std::get_if<std::string>(&now[i])) {
            handleText(toWide(*text));
        } else {
            handleKey(std::get<Key>(now[i]));
        }
    }
}

void Screen::handleText(const std::wstring& text) {
    if (TextField* field = TextField::attached()) guarded("typing", [&] { field->insert(text); });
}

void Screen::handleKey(Key key) {
    switch (key) {
        case Key::Return: return handleText(L"\n");
        case Key::Tab: return handleText(L"\t");
        case Key::Backspace:
            if (TextField* field = TextField::attached()) guarded("typing", [&] { field->deleteBackward(); });
    }
}

void Screen::startIntroVideo(const std::string& still) {
    if (!intro) intro = adopt(new Film(introPath, still));
}

void Screen::stopIntroVideo() {
    if (!intro) return;
    introEnd = std::async(std::launch::async, [reader = intro->takeReader()]() mutable { reader.reset(); });
    intro = nullptr;
}

void Screen::drawIntro(float dt) {
    if (!intro || !seen) return;
    intro->update(dt);
    intro->visit();
}

void Screen::closeKeyboard() {
    if (TextField* field = TextField::attached()) field->detach();
}

void Screen::handleFingers(const Fingers& input, bool moreMovesFollow) {
    const auto& [phase, touch] = input;
    const auto finger = std::find_if(down.begin(), down.end(),
                                     [id = touch.id](const Touch& other) { return other.id == id; });
    const bool isDown = finger != down.end();
    switch (phase) {
        case TouchPhase::Began:
            if (isDown) return;
            down.push_back(touch);
            return Loop::shared().deliver(phase, {touch});
        case TouchPhase::Moved:
            if (isDown) finger->location = touch.location;
            // Fingers that move together are one report.
            if (down.empty() || moreMovesFollow) return;
            return Loop::shared().deliver(phase, TouchSet(down));
        case TouchPhase::Ended:
        case TouchPhase::Cancelled:
            if (!isDown) return;
            down.erase(finger);
            const Point last = phase == TouchPhase::Ended ? touch.location : Nowhere;
            return Loop::shared().deliver(phase, {{touch.id, last}});
    }
}

Picture* Screen::readPixels() {
    if (!seen) {
        setSeen(true);
        Loop::shared().drawAgain();
        setSeen(false);
    }
    std::vector<uint8_t> pixels(size_t(pixelWidth) * pixelHeight * 4);
    glReadPixels(0, 0, pixelWidth, pixelHeight, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    std::vector<uint8_t> opaque(pixels.size() / 4 * 3);
    uint8_t* to = opaque.data();
    for (int row = pixelHeight - 1; row >= 0; --row) {
        const uint8_t* pixel = &pixels[size_t(row) * pixelWidth * 4];
        for (int x = 0; x < pixelWidth; ++x, pixel += 4) to = std::copy_n(pixel, 3, to);
    }
    auto* picture = create<Picture>();
    picture->initWithImageData(opaque.data(), static_cast<int>(opaque.size()), Picture::Format::Raw,
                               pixelWidth, pixelHeight);
    return picture;
}

bool Screen::savePng(const std::string& path) { return readPixels()->savePng(path); }

}  // namespace engine
