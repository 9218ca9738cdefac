/*
 * Drives one frame at a time: input comes first, then the scheduled updates, then the drawing of
 * the scene with the swap that shows it, and last the pool is drained. One shared Loop holds the
 * scene, the update list, the touch listener and the time of the last frame. The list and the
 * listener are plain pointers, so a Layer takes itself out of both in its destructor.
 */
#include "engine/loop.h"

#include <algorithm>
#include <utility>

#include "engine/canvas.h"
#include "engine/log.h"
#include "engine/quads.h"
#include "engine/screen.h"
#include "engine/sound.h"
#include "engine/texture.h"

namespace engine {

namespace {
Application* application = nullptr;
}

Layer::Layer() { setContentSize(Screen::shared().windowSize()); }

Layer::~Layer() {
    setTouchEnabled(false);
    Loop::shared().unschedule(this);
}

bool Layer::init() { return true; }

void Layer::setTouchEnabled(bool on) {
    Layer*& listener = Loop::shared().touchLayer;
    if (on) {
        listener = this;
    } else if (listener == this) {
        // A layer that has already lost the touches to a later one must not switch that one off.
        listener = nullptr;
    }
}

void Layer::scheduleUpdate() {
    Loop& loop = Loop::shared();
    // Listed once at most, so asking twice doesn't give two updates a frame.
    if (!loop.isScheduled(this)) loop.scheduled.push_back(this);
}

Loop& Loop::shared() {
    // Allocated and never deleted, so layers that die while the process ends can still reach it.
    static auto& loop = *new Loop;
    return loop;
}

void Loop::run(Node* scene) { root = scene; }

void Loop::pause() {
    if (paused) return;
    paused = true;
    Sound::shared().pause();
    Screen::shared().cancelInput();
    if (Screen::shared().isOpen()) TextureStore::shared().keepPixels();
}

void Loop::resume() {
    if (!paused) return;
    paused = false;
    // The first measured frame after a pause gets dt 0 instead of the whole length of the pause.
    lastFrame.reset();
    Sound::shared().resume();
    TextureStore::shared().dropKeptPixels();
}

void Loop::frame() {
    const auto now = Clock::now();
    const float dt = lastFrame ? std::chrono::duration<float>(now - *lastFrame).count() : 0;
    if (!paused) lastFrame = now;
    frame(dt);
}

void Loop::frame(float dt) {
    if (paused) return;
    Screen::shared().handleInput();
    updateScheduled(dt);
    Canvas::endAll();
    if (Screen::shared().isOpen()) drawScene(dt);
    pool.drain();
}

void Loop::drawAgain() {
    // drawScene() skips a null swap; the pointer is put back for the next real frame.
    const auto show = std::exchange(swap, nullptr);
    drawScene(0);
    swap = show;
}

void Loop::updateScheduled(float dt) {
    // Counted copies: an update may schedule, unschedule or release nodes, which would upset a
    // walk over the list itself. What is added meanwhile waits for the next frame.
    const std::vector<intrusive_ptr<Node>> due(scheduled.begin(), scheduled.end());
    for (const auto& node : due) {
        // Skips a node that an earlier update of this round has unscheduled.
        if (isScheduled(node.get())) guarded("update", [&] { node->update(dt); });
    }
}

void Loop::drawScene(float dt) {
    Screen::shared().beginFrame();
    guarded("intro", [dt] { Screen::shared().drawIntro(dt); });
    // Holds the scene to the end of the drawing, even if run() replaces it meanwhile.
    if (const auto scene = root) {
        guarded("drawing", [&] {
            const QuadCollector collector;
            scene->visit();
        });
    }
    Canvas::endAll();
    if (swap) swap();
}

void Loop::deliver(TouchPhase phase, TouchSet touches) {
    // Keeps the layer alive through its own handler, which may remove it from the scene.
    const intrusive_ptr<Layer> layer(touchLayer);
    if (!layer) return;
    Event event;
    guarded("touch", [&] {
        switch (phase) {
            case TouchPhase::Began: return layer->touchesBegan(&touches, &event);
            case TouchPhase::Moved: return layer->touchesMoved(&touches, &event);
            case TouchPhase::Ended:
            case TouchPhase::Cancelled: return layer->touchesEnded(&touches, &event);
        }
    });
}

bool Loop::isScheduled(const Node* node) const {
    return std::find(scheduled.begin(), scheduled.end(), node) != scheduled.end();
}

void Loop::unschedule(Node* node) { std::erase(scheduled, node); }

void Loop::reset() {
    root = nullptr;
    scheduled.clear();
    touchLayer = nullptr;
    lastFrame.reset();
    paused = false;
    // Comes last, to release also what the dropped scene handed to the pool while it was
    // destroyed.
    pool.drain();
}

Application::Application() { application = this; }

Application::~Application() {
    // If another application has registered since, that one stays.
    if (application == this) application = nullptr;
}

Application* Application::shared() { return application; }

int Application::run() { return instanceReady() && launched() ? 0 : 1; }

}  // namespace engine
