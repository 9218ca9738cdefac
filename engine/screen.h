#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/picture.h"
#include "engine/touch.h"
#include "engine/types.h"

namespace engine {

enum class Orientation { Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

/// The surface: its size, coordinates, fingers and keyboard.
class Screen {
public:
    static Screen& shared();

    /// In pixels, with a current GL context.
    void open(int width, int height);
    /// False before the first open(): tells a start from a lost context.
    bool isOpen() const { return pixelWidth != 0; }
    /// Forgets the surface; a later open() counts as the first.
    void close();
    void setRetinaSupport(bool on);
    void setDepthTest(bool on);
    void resetGlDefaults();

    bool isRetina() const { return retina; }
    /// For the host: overrides the choice by size.
    void forceRetina(bool on);
    Size windowSize() const;
    /// The same numbers, never the framebuffer's.
    Size windowSizeInPixels() const { return windowSize(); }
    float contentScaleFactor() const { return 1; }
    Size framebufferSize() const { return {float(pixelWidth), float(pixelHeight)}; }
    /// Landscape surfaces answer Portrait too: nothing is turned.
    Orientation orientation() const { return Orientation::Portrait; }

    /// From the view (y down) to the scene (y up), and back.
    Point toScene(const Point& view) const;
    Point toView(const Point& scene) const;

    bool isSupportedDevice() const { return true; }
    /// Bytes; NaN when unknown.
    double freeDiskSpace() const;

    void setScissorTest(bool on);
    /// In framebuffer pixels; remembered while a canvas is open.
    void setScissor(int x, int y, int width, int height);

    /// Called after a lost surface, when all textures are back.
    void onRestore(std::function<void()> function);
    /// Restores everything in a new context of the same size.
    void restore();

    void closeKeyboard();
    /// The host opens and closes the soft keyboard.
    std::function<void(bool open)> onKeyboard;

    void prepareIntroVideo(const std::string& path);
    void startIntroVideo();
    void stopIntroVideo();

    /// What a person does; handled with the next frame, in order.
    void touch(TouchPhase phase, int id, float x, float y);
    void type(const std::string& utf8);
    enum class Key { Backspace, Return, Tab };
    void press(Key key);

    /// What the last frame drew; the caller owns it.
    Picture* readPixels() const;
    bool savePng(const std::string& path) const;

private:
    friend class Loop;
    friend class Canvas;
    void handleInput(class Layer* layer);
    void clear();
    void applyScissor();

    struct Input {
        enum { Fingers, Text, KeyPress } kind;
        TouchPhase phase;
        Touch touch;
        std::string text;
        Key key;
    };
    int pixelWidth = 0, pixelHeight = 0;
    bool retinaSupport = false, retina = false, forced = false, forcedRetina = false;
    bool scissorOn = false;
    int scissor[4] = {};
    bool introPlays = false;
    std::vector<Input> inputs;
    std::vector<Touch> down;
    std::vector<std::function<void()>> restorers;
};

}  // namespace engine
