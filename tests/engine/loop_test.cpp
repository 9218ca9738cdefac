#include "engine/loop.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/canvas.h"
#include "engine/log.h"
#include "tests/stage/stage.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Writes down what it hears: the phase and each finger with its place in the view.
struct Ears : Layer {
    std::vector<std::string> heard;
    std::function<void()> onTouch = [] {};
    std::function<void(float)> onUpdate = [](float) {};

    Ears() {
        setTouchEnabled(true);
        scheduleUpdate();
    }
    void note(std::string line, const TouchSet& touches) {
        for (const Touch& touch : touches) {
            line += " " + std::to_string(touch.id) + ":" + std::to_string(int(touch.location.x)) + "," +
                    std::to_string(int(touch.location.y));
        }
        heard.push_back(line);
        onTouch();
    }
    void touchesBegan(TouchSet* touches, Event*) override { note("began", *touches); }
    void touchesMoved(TouchSet* touches, Event*) override { note("moved", *touches); }
    void touchesEnded(TouchSet* touches, Event*) override { note("ended", *touches); }
    void update(float dt) override { onUpdate(dt); }
};

struct LoopTest : testing::Test {
    Stage stage{100, 80};
    intrusive_ptr<Ears> ears = create<Ears>();
    LoopTest() { stage.show(ears.get()); }

    std::vector<std::string> heard() { return std::exchange(ears->heard, {}); }
};

struct Mortal : Node {
    explicit Mortal(bool& dead) : dead(dead) {}
    ~Mortal() override { dead = true; }
    bool& dead;
};

}  // namespace

TEST_F(LoopTest, FingersArriveInOrderAndMoveTogether) {
    stage.pinch({50, 40}, 20, 40, 1);
    EXPECT_THAT(heard(), ElementsAre("began 0:40,40", "began 1:60,40", "moved 0:30,40 1:70,40",
                                     "ended 0:30,40", "ended 1:70,40"));
    stage.touch(TouchPhase::Moved, {1, 1});
    stage.touch(TouchPhase::Ended, {1, 1});
    stage.frame();
    EXPECT_THAT(heard(), IsEmpty()) << "no finger was down";

    stage.touch(TouchPhase::Began, {10, 70});
    stage.touch(TouchPhase::Cancelled, {10, 70});
    stage.frame();
    EXPECT_THAT(heard(), ElementsAre("began 0:10,10", "ended 0:-100000,-100000"))
        << "so that nothing is clicked";
}

TEST_F(LoopTest, PauseLiftsFingersAndStopsTime) {
    stage.touch(TouchPhase::Began, {10, 10});
    stage.frame();
    Loop::shared().pause();
    stage.touch(TouchPhase::Ended, {10, 10});
    int updates = 0;
    float last = -1;
    ears->onUpdate = [&](float dt) { ++updates, last = dt; };
    Loop::shared().frame();
    EXPECT_EQ(updates, 0);

    Loop::shared().resume();
    Loop::shared().frame();
    EXPECT_EQ(last, 0) << "the pause is no time in the game";
    Loop::shared().frame();
    EXPECT_GT(last, 0);
    EXPECT_THAT(heard(), ElementsAre("began 0:10,70", "ended 0:-100000,-100000"));
}

TEST_F(LoopTest, WhatIsLetGoInAHandlerLivesToTheEndOfTheFrame) {
    bool dead = false, deadInUpdate = true;
    ears->addChild(create<Mortal>(dead));
    stage.frame();
    ears->onTouch = [&] {
        Node* target = ears->children()[0].get();
        target->retain();
        target->autorelease();
        target->removeFromParent();
    };
    ears->onUpdate = [&](float) { deadInUpdate = dead; };
    stage.touch(TouchPhase::Began, {1, 1});
    stage.frame();
    EXPECT_FALSE(deadInUpdate);
    EXPECT_TRUE(dead);
}

TEST_F(LoopTest, AnExceptionCostsOneFrameAtMost) {
    std::vector<std::string> lines;
    setLogSink([&](int, const std::string&, const std::string& text) { lines.push_back(text); });
    int updates = 0;
    ears->onTouch = [&] {
        Canvas::create(8, 8)->begin();
        throw std::runtime_error("no such button");
    };
    ears->onUpdate = [&](float) { ++updates; };
    const Rgba red{255, 0, 0};
    auto* texture = create<Texture>();
    texture->initWithRgba(&red, 1, 1);
    auto* sprite = create<Sprite>(texture);
    sprite->setScale(100);
    ears->addChild(sprite);

    stage.tap(5, 5);
    setLogSink(nullptr);
    EXPECT_THAT(lines, ElementsAre("touch: no such button", "touch: no such button"));
    EXPECT_EQ(updates, 2);
    EXPECT_EQ(stage.pixel(5, 5), red) << "the canvas that was left open doesn't swallow the screen";
}

TEST_F(LoopTest, OnlyTheLayerThatAskedIsUpdated) {
    struct Clock : Node {
        int ticks = 0;
        void update(float) override { ++ticks; }
    };
    Clock* clock = create<Clock>();
    ears->addChild(clock);
    ears->scheduleUpdate();
    ears->onUpdate = [&](float dt) { clock->update(dt); };
    stage.frame();
    EXPECT_EQ(clock->ticks, 1) << "its owner's update, no second one";
}

TEST_F(LoopTest, RemovedWithCleanupALayerHearsNoMoreFrames) {
    int updates = 0;
    ears->onUpdate = [&](float) { ++updates; };
    const intrusive_ptr<Node> scene = create<Node>();
    stage.show(scene.get());
    scene->addChild(ears.get());
    scene->removeChild(ears.get(), false);
    stage.frame();
    EXPECT_EQ(updates, 1);
    scene->addChild(ears.get());
    scene->removeChild(ears.get(), true);
    stage.frame();
    EXPECT_EQ(updates, 1);
}

TEST(Screen, RetinaMeansTwoPixelsForEachPointAndNothingElse) {
    Stage stage(2048, 1200);
    Screen& screen = Screen::shared();
    EXPECT_FALSE(screen.isRetina());
    screen.setRetinaSupport(true);
    EXPECT_TRUE(screen.isRetina());
    EXPECT_EQ(screen.windowSize(), (Size{1024, 600}));
    EXPECT_EQ(screen.windowSizeInPixels(), screen.windowSize());
    EXPECT_EQ(screen.toScene({10, 5}), (Point{10, 595}));

    const Rgba red{255, 0, 0};
    auto* texture = create<Texture>();
    texture->initWithRgba(&red, 1, 1);
    stage.add(create<Sprite>(texture), 1000, 40)->setScale(2);
    stage.frame();
    EXPECT_EQ(stage.pixel(1000.5, 40.5), red);
    EXPECT_EQ(stage.pixel(1001.5, 40.5), (Rgba{0, 0, 0}));
}

TEST(Screen, EveryPhoneHasRoomForTheWindows) {
    const Stage stage(100, 100);
    Screen& screen = Screen::shared();
    screen.setRetinaSupport(true);
    const std::vector<std::pair<Size, Size>> pointsOf = {
        {{1024, 600}, {1024, 600}},  {{1280, 720}, {1280, 720}},  {{1920, 1080}, {1067, 600}},
        {{2340, 1080}, {1300, 600}}, {{2048, 1536}, {1024, 768}}, {{2560, 1600}, {1280, 800}},
        {{1600, 900}, {1067, 600}},  {{1080, 2400}, {600, 1333}},
    };
    for (const auto& [pixels, points] : pointsOf) {
        screen.open(int(pixels.width), int(pixels.height));
        EXPECT_EQ(screen.windowSize(), points);
    }
}
