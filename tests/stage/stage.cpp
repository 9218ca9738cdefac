#include "tests/stage/stage.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <ostream>

#include "desktop/window.h"
#include "engine/files.h"
#include "engine/gl.h"
#include "engine/texture.h"
#include "game/app/end_game.h"
#include "paths.h"

using namespace engine;

namespace {

/// Starting GL takes longer than most tests, so tests of one process and size share it.
std::unique_ptr<desktop::Window> window;

void openWindow(int width, int height) {
    if (window && window->isCurrent() && window->width() == width && window->height() == height) return;
    if (window) TextureStore::shared().keepPixels();
    window.reset();
    window = std::make_unique<desktop::Window>(width, height, true);
    TextureStore::shared().reloadAll();  // also what a host of this process has left
}

/// What every draw() and visit() finds, and has to leave behind.
void expectUsualGlState() {
    const std::map<GLenum, std::pair<const char*, int>> usual = {
        {GL_MATRIX_MODE, {"matrix mode", GL_MODELVIEW}},
        {GL_MODELVIEW_STACK_DEPTH, {"pushed matrices", 1}},
        {GL_BLEND, {"blending", 1}},
        {GL_BLEND_SRC, {"blending of the source", GL_ONE}},
        {GL_BLEND_DST, {"blending of the destination", GL_ONE_MINUS_SRC_ALPHA}},
        {GL_TEXTURE_2D, {"texturing", 1}},
        {GL_VERTEX_ARRAY, {"vertex array", 1}},
        {GL_COLOR_ARRAY, {"colour array", 1}},
        {GL_TEXTURE_COORD_ARRAY, {"texture coordinate array", 1}},
        {GL_ARRAY_BUFFER_BINDING, {"bound array buffer", 0}},
        {GL_DEPTH_TEST, {"depth test", 0}},
        {GL_STENCIL_TEST, {"stencil test", 0}},
        {GL_CULL_FACE, {"culling", 0}},
        {GL_LINE_SMOOTH, {"line smoothing", 0}},
        {GL_LINE_WIDTH, {"line width", 1}},
        {GL_TEXTURE_BINDING_2D, {"texture, bound past the engine", int(gl::boundTexture())}},
    };
    for (const auto& [name, state] : usual) {
        GLint value = -1;
        glGetIntegerv(name, &value);
        EXPECT_EQ(value, state.second) << "something drew and left behind another " << state.first;
    }
    GLint mode = 0;
    glGetTexEnviv(GL_TEXTURE_ENV, GL_TEXTURE_ENV_MODE, &mode);
    EXPECT_EQ(mode, GL_MODULATE) << "something drew and left behind another texture environment";
    EXPECT_EQ(glGetError(), unsigned(GL_NO_ERROR)) << "something drew in a way that GL refuses";
}

}  // namespace

Stage::Stage(int width, int height)
    : folder(std::filesystem::temp_directory_path() / ("vesko-test-" + std::to_string(getpid()))) {
    std::filesystem::create_directories(folder);
    Files::setWritablePath(folder);
    Files::setPackage({PACKAGE_DIR});
    openWindow(width, height);
    Screen::shared().open(width, height);
    Screen::shared().setSeen(false);
    show(create<Layer>());
}

Stage::~Stage() {
    endGame();
    std::filesystem::remove_all(folder);
}

void Stage::frame(float dt) {
    shot = nullptr;
    Loop::shared().frame(dt);
    expectUsualGlState();
}

void Stage::run(float seconds, float dt) {
    for (float time = 0; time < seconds; time += dt) frame(dt);
}

void Stage::touch(TouchPhase phase, Point at, int finger) {
    const Point view = Screen::shared().toView(at);
    Screen::shared().touch(phase, finger, view.x, view.y);
}

Point Stage::middleOf(const Node& node) {
    const Size size = node.getContentSize();
    return node.toWorld({size.width / 2, size.height / 2});
}

void Stage::tapAtOnce(Point at) {
    touch(TouchPhase::Began, at);
    frame();
    touch(TouchPhase::Ended, at);
    settle();
}

void Stage::tap(float x, float y) {
    rest();
    tapAtOnce({x, y});
}

void Stage::tap(const Node* node) {
    ASSERT_NE(node, nullptr) << "nothing to tap";
    const intrusive_ptr<const Node> kept(node);  // time passes
    rest();
    tapAtOnce(middleOf(*node));
}

void Stage::doubleTap(const Node* node) {
    tap(node);
    tapAtOnce(node);
}

void Stage::tapAtOnce(const Node* node) {
    ASSERT_NE(node, nullptr) << "nothing to tap";
    tapAtOnce(middleOf(*node));
}

void Stage::drag(Point from, Point to, int frames) {
    touch(TouchPhase::Began, from);
    frame();
    for (int i = 1; i <= frames; ++i) {
        touch(TouchPhase::Moved, from + (to - from) * (float(i) / frames));
        frame();
    }
    touch(TouchPhase::Ended, to);
    frame();
}

void Stage::pinch(Point middle, float distanceBefore, float distanceAfter, int frames) {
    const auto both = [&](TouchPhase phase, float distance) {
        touch(phase, middle - Point{distance / 2, 0}, 0);
        touch(phase, middle + Point{distance / 2, 0}, 1);
        frame();
    };
    both(TouchPhase::Began, distanceBefore);
    for (int i = 1; i <= frames; ++i) {
        both(TouchPhase::Moved, distanceBefore + (distanceAfter - distanceBefore) * i / frames);
    }
    both(TouchPhase::Ended, distanceAfter);
}

void Stage::type(const std::string& utf8) {
    Screen::shared().type(utf8);
    frame();
}

void Stage::press(Screen::Key key) {
    Screen::shared().press(key);
    frame();
}

const Picture& Stage::picture() {
    if (!shot) shot = Screen::shared().readPixels();
    return *shot;
}

Rgba Stage::pixel(float x, float y) {
    const Picture& frame = picture();
    const int density = Screen::shared().isRetina() ? 2 : 1;
    const int column = int(std::floor(x * density)), row = frame.height() - 1 - int(std::floor(y * density));
    if (column < 0 || column >= frame.width() || row < 0 || row >= frame.height()) {
        ADD_FAILURE() << "no pixel at " << x << ", " << y;
        return {};
    }
    const uint8_t* at = frame.pixels() + (size_t(row) * frame.width() + column) * frame.bytesPerPixel();
    return {at[0], at[1], at[2], 255};
}

std::string Stage::save(const std::string& name) {
    const std::filesystem::path path = std::filesystem::path(SOURCE_DIR) / "build/pictures" / (name + ".png");
    std::filesystem::create_directories(path.parent_path());
    EXPECT_TRUE(picture().savePng(path)) << path;
    return path;
}

void Stage::loseSurface(bool withoutPause) {
    if (!withoutPause) Loop::shared().pause();
    window->renewContext();
    Screen::shared().restore();
    Loop::shared().resume();
}

bool Stage::anyOf(Node& node, const std::function<bool(Node&)>& test) {
    if (test(node)) return true;
    for (const auto& child : node.children()) {
        if (anyOf(*child, test)) return true;
    }
    return false;
}

namespace engine {

void PrintTo(const Point& point, std::ostream* out) { *out << "(" << point.x << ", " << point.y << ")"; }
void PrintTo(const Size& size, std::ostream* out) { *out << size.width << " x " << size.height; }
void PrintTo(const Rect& rect, std::ostream* out) {
    PrintTo(rect.size, out);
    *out << " at ";
    PrintTo(rect.origin, out);
}
void PrintTo(const Rgb& colour, std::ostream* out) {
    *out << "rgb " << int(colour.r) << " " << int(colour.g) << " " << int(colour.b);
}
void PrintTo(const Rgba& colour, std::ostream* out) {
    PrintTo(Rgb{colour.r, colour.g, colour.b}, out);
    if (colour.a != 255) *out << " alpha " << int(colour.a);
}

}  // namespace engine
