#pragma once

#include <optional>

#include "engine/clock.h"
#include "engine/node.h"
#include "engine/touch.h"

namespace engine {

/// The root of a game's picture: as large as the window, hears of all touches and frames.
class Layer : public Node {
public:
    Layer();
    ~Layer() override;
    /// Called by the game after construction; false when it can't start.
    virtual bool init();

    /// One layer hears of the touches: the last that asked.
    void setTouchEnabled(bool on);
    void scheduleUpdate();

    virtual void touchesBegan(TouchSet*, Event*) {}
    /// Every finger that is down.
    virtual void touchesMoved(TouchSet*, Event*) {}
    virtual void touchesEnded(TouchSet*, Event*) {}
};

/// Runs the frames: touches and keys, updates, drawing, and last the end of what was autoreleased.
class Loop {
public:
    static Loop& shared();

    /// Shows a scene from the next frame on.
    void run(Node* scene);
    Node* scene() const { return root.get(); }
    void setInterval(double seconds) { interval = seconds; }
    double frameInterval() const { return interval; }

    void pause();
    void resume();
    bool isPaused() const { return paused; }

    /// Measures the time since the last frame by itself.
    void frame();
    void frame(float dt);
    /// What the last frame showed, without showing it.
    void drawAgain();
    /// Shows a finished frame: set by the host.
    void (*swap)() = nullptr;

    /// Drops the scene and everything that waits: for tests and the end of the process.
    void reset();

private:
    friend class Layer;
    friend class Node;
    friend class Screen;

    Loop() = default;
    void unschedule(Node* node);
    bool isScheduled(const Node* node) const;
    void deliver(TouchPhase phase, TouchSet touches);
    void updateScheduled(float dt);
    void drawScene(float dt);

    intrusive_ptr<Node> root;
    std::vector<Node*> scheduled;
    Layer* touchLayer = nullptr;
    double interval = 1 / 60.0;
    std::optional<Clock::time_point> lastFrame;
    bool paused = false;
    Pool pool;
};

/// The process's one application. Constructing it registers it.
class Application {
public:
    Application();
    virtual ~Application();
    static Application* shared();

    /// Starts the game and returns; the host drives the frames. 0 when it runs.
    int run();
    virtual bool instanceReady() { return true; }
    virtual bool launched() { return true; }
    virtual void enteredBackground() {}
    virtual void enteredForeground() {}
};

}  // namespace engine
