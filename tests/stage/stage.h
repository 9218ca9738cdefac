#pragma once

#include <functional>
#include <iosfwd>
#include <string>

#include "engine/loop.h"
#include "engine/picture.h"
#include "engine/screen.h"

/// The engine off screen, at a size in pixels, with an empty layer as its scene.
///
///     Stage stage(1024, 768);
///     auto* button = stage.add(GUISpriteButton::buttonWithName("close.png"), 100, 50);
///     stage.tap(button);
///     EXPECT_EQ(stage.pixel(110, 60), (Rgba{255, 0, 0}));
///
/// All points are in the scene: from the bottom left, y up. What was drawn is that of the last frame. What
/// the test holds without an intrusive_ptr lives to the end of that frame, as in the game.
class Stage {
public:
    explicit Stage(int width, int height);
    virtual ~Stage();
    Stage(const Stage&) = delete;
    Stage& operator=(const Stage&) = delete;

    /// Replaces the empty layer.
    void show(engine::Node* scene) { engine::Loop::shared().run(scene); }
    engine::Node& scene() const { return *engine::Loop::shared().scene(); }
    template <class T>
    T* add(T* node) {
        scene().addChild(node);
        return node;
    }
    template <class T>
    T* add(T* node, float x, float y) {
        if constexpr (requires { node->setPosition(0, 0, 0); }) {
            node->setPosition(int(x), int(y), 36);  // widgets place their left and bottom edges
        } else {
            node->setPosition({x, y});
        }
        return add(node);
    }
    /// The first node of a type, parents before their children; null when there is none.
    template <class T>
    T* find(const std::function<bool(T&)>& fits = [](T&) { return true; }) const {
        T* found = nullptr;
        anyOf(scene(), [&](engine::Node& node) {
            T* candidate = dynamic_cast<T*>(&node);
            if (candidate && fits(*candidate)) found = candidate;
            return found != nullptr;
        });
        return found;
    }

    virtual void frame(float dt = 1 / 60.f);
    /// As many frames as this time needs.
    void run(float seconds, float dt = 1 / 60.f);

    /// Two taps in a row are two clicks: time passes in between.
    void tap(float x, float y);
    /// In the middle of its content.
    void tap(const engine::Node* node);
    void doubleTap(const engine::Node* node);
    /// Without a look: he knows what comes there.
    void tapAtOnce(const engine::Node* node);
    void tapAtOnce(engine::Point at);
    void drag(engine::Point from, engine::Point to, int frames = 10);
    /// Two fingers, side by side around a middle.
    void pinch(engine::Point middle, float distanceBefore, float distanceAfter, int frames = 10);
    /// One finger; takes effect with the next frame.
    void touch(engine::TouchPhase phase, engine::Point at, int finger = 0);
    void type(const std::string& utf8);
    void press(engine::Screen::Key key);

    engine::Rgba pixel(float x, float y);
    const engine::Picture& picture();
    /// Writes build/pictures/NAME.png and answers its path.
    std::string save(const std::string& name);

    /// Everything on the graphics chip is gone. Usually another application was in front meanwhile.
    void loseSurface(bool withoutPause = false);

protected:
    /// Seconds after which a tap is a click of its own.
    static constexpr double BetweenTaps = 1.55;
    /// Lets so much time pass since the last tap.
    virtual void rest() {}
    /// Until who is concerned has heard of a tap.
    virtual void settle() { frame(); }

private:
    static engine::Point middleOf(const engine::Node& node);
    static bool anyOf(engine::Node& node, const std::function<bool(engine::Node&)>& test);

    std::string folder;  // the game's writable one, gone with the stage
    engine::intrusive_ptr<engine::Picture> shot;
};

namespace engine {

void PrintTo(const Point& point, std::ostream* out);
void PrintTo(const Size& size, std::ostream* out);
void PrintTo(const Rect& rect, std::ostream* out);
void PrintTo(const Rgb& colour, std::ostream* out);
void PrintTo(const Rgba& colour, std::ostream* out);

}  // namespace engine
