#pragma once

#include <array>
#include <functional>
#include <future>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "engine/picture.h"
#include "engine/touch.h"
#include "engine/types.h"

namespace engine {

class Film;

enum class Orientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

/// The surface: its size, coordinates, fingers and keyboard.
class Screen {
public:
    static Screen& shared();

    /// In pixels, with a current GL context.
    void open(int width, int height);
    /// False before the first open(): tells a start from a lost context.
    bool isOpen() const { return pixelWidth != 0; }
    /// Forgets the surface and all settings; a later open() counts as the first.
    void close();
    void setRetinaSupport(bool on);
    void setDepthTest(bool on);
    void resetGlDefaults();

    /// Pictures with two pixels for each point: when supported, and when a point has at least 1.5 of them.
    bool isRetina() const { return density() > 1; }
    /// For the host: overrides the choice by size.
    void forceRetina(bool on) { forcedRetina = on; }
    /// In whole points, as the widgets count. A retina screen has room for 1024 x 600.
    Size windowSize() const;
    /// The same numbers, never the framebuffer's.
    Size windowSizeInPixels() const { return windowSize(); }
    float contentScaleFactor() const { return 1; }
    /// Across and up. They differ by a trace, as the window has whole points.
    Size pixelsInPoint() const;
    /// Landscape surfaces answer Portrait too: nothing is turned.
    Orientation orientation() const { return Orientation::Portrait; }

    /// From the view (y down) to the scene (y up), and back.
    Point toScene(const Point& view) const;
    Point toView(const Point& scene) const;

    bool isSupportedDevice() const { return supportedDevice; }
    /// For the host, which knows what the game can't run on.
    void setSupportedDevice(bool on) { supportedDevice = on; }
    /// Bytes; NaN when unknown.
    double freeDiskSpace() const;

    void setScissorTest(bool on);
    /// In framebuffer pixels; remembered while a canvas is open.
    void setScissor(int x, int y, int width, int height);

    /// For GL objects of the caller's own, which a lost surface takes along: called when all textures are
    /// back.
    void onRestore(std::function<void()> function) { restorers.push_back(std::move(function)); }
    /// Brings everything back in a new context of the same size.
    void restore();

    void closeKeyboard();
    /// The host opens and closes the soft keyboard.
    std::function<void(bool open)> onKeyboard;

    /// A film under the scene, repeated until it is stopped; one that runs goes on. The still picture stands
    /// in for it as long as it can't be played.
    void prepareIntroVideo(const std::string& path) { introPath = path; }
    void startIntroVideo(const std::string& still);
    void stopIntroVideo();

    /// What a person does; handled with the next frame, in order. Touches in points from the top left.
    void touch(TouchPhase phase, int id, float x, float y);
    void type(const std::string& utf8);
    enum class Key { Backspace, Return, Tab };
    void press(Key key);

    /// While nobody looks, a frame is drawn without filling a pixel; only canvases are painted. It is made up
    /// for when its picture is read.
    void setSeen(bool on);
    /// What the last frame drew. Autoreleased.
    Picture* readPixels();
    bool savePng(const std::string& path);

private:
    friend class Loop;
    friend class Canvas;

    struct Fingers {
        TouchPhase phase;
        Touch touch;
    };
    using Input = std::variant<Fingers, std::string, Key>;

    Screen() = default;
    float density() const;
    void beginFrame();
    void drawIntro(float dt);
    void accept(Input input);
    void handleInput();
    void handleFingers(const Fingers& input, bool moreMovesFollow);
    void handleText(const std::wstring& text);
    void handleKey(Key key);
    /// The application leaves: no finger will be seen to rise.
    void cancelInput();
    void applyScissor();

    int pixelWidth = 0, pixelHeight = 0;
    bool retinaSupport = false, supportedDevice = true;
    std::optional<bool> forcedRetina;
    bool seen = true, scissorOn = false;
    std::array<int, 4> scissor{};
    std::vector<Input> inputs;
    std::vector<Touch> down;
    std::vector<std::function<void()>> restorers;
    std::string introPath;
    intrusive_ptr<Film> intro;
    std::future<void> introEnd;
};

}  // namespace engine
