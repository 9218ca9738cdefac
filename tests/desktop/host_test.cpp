#include "desktop/host.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include <filesystem>
#include <utility>

#include "desktop/java_vm.h"
#include "engine/jvm.h"
#include "engine/log.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "engine/sprite.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::vector<std::string> events;

void note(const char* what, const Touch& touch) {
    events.push_back(std::string(what) + " " + std::to_string(touch.id) + " at " +
                     std::to_string(int(touch.location.x)) + " " + std::to_string(int(touch.location.y)));
}

struct Ears : Layer {
    void touchesBegan(TouchSet* touches, Event*) override { note("began", touches->any()); }
    void touchesMoved(TouchSet* touches, Event*) override { note("moved", touches->any()); }
    void touchesEnded(TouchSet* touches, Event*) override { note("ended", touches->any()); }
};

struct Game : Application {
    bool launched() override {
        events.push_back("launched");
        Layer* layer = create<Ears>();
        layer->setTouchEnabled(true);
        const Rgba red{255, 0, 0};
        auto* texture = create<Texture>();
        texture->initWithRgba(&red, 1, 1);
        auto* sprite = create<Sprite>(texture);
        sprite->setScale(100);
        layer->addChild(sprite);
        Loop::shared().run(layer);
        return true;
    }
    void enteredBackground() override { Loop::shared().pause(); }
    void enteredForeground() override { Loop::shared().resume(); }
};

void JNICALL surfaceReady(JNIEnv*, jclass, jint width, jint height) {
    Screen& screen = Screen::shared();
    if (screen.isOpen()) return screen.restore();
    screen.open(width, height);
    static Game game;
    game.run();
}

/// Puts a small game in the place of the real one.
void replaceGame() {
    ASSERT_TRUE(desktop::Activity::start());
    JNIEnv* env = Jvm::environment();
    const jclass activity = env->FindClass("engine/BaseActivity");
    JNINativeMethod method{const_cast<char*>("surfaceReady"), const_cast<char*>("(II)V"),
                           reinterpret_cast<void*>(surfaceReady)};
    ASSERT_EQ(env->RegisterNatives(activity, &method, 1), 0);
    env->DeleteLocalRef(activity);
}

Rgb cornerPixel() {
    const Picture* picture = Screen::shared().readPixels();
    const uint8_t* last = picture->pixels() + size_t(picture->width()) * (picture->height() - 1) * 3;
    return {last[0], last[1], last[2]};
}

void push(SDL_Event event) { SDL_PushEvent(&event); }

void click(int x, int y) {
    SDL_Event event{};
    event.button.button = SDL_BUTTON_LEFT;
    event.button.x = x;
    event.button.y = y;
    event.type = SDL_MOUSEBUTTONDOWN;
    push(event);
    event.type = SDL_MOUSEBUTTONUP;
    push(event);
}

}  // namespace

TEST(Host, PlaysTheGameThroughPausesAndLostSurfaces) {
    std::string complaints;
    setLogSink([&](int, const std::string& tag, const std::string& text) {
        complaints += tag + ": " + text + "\n";
    });
    const auto home = std::filesystem::temp_directory_path() / "vesko-host-test";
    replaceGame();
    // The library greets, and nobody has anything to say after that.
    EXPECT_THAT(std::exchange(complaints, {}),
                testing::MatchesRegex("Vesko: In native main JNI_OnLoad, javavm: 0x[0-9a-f]+\n"));
    {
        desktop::Options options;
        options.width = 200;
        options.height = 100;
        options.offScreen = true;
        options.retina = true;
        options.home = home;
        desktop::Host host(options);
        EXPECT_TRUE(host.frame());
        EXPECT_EQ(Screen::shared().windowSize(), (Size{100, 50}));
        EXPECT_EQ(cornerPixel(), (Rgb{255, 0, 0}));

        host.leave();
        click(10, 10);
        host.frame();
        host.comeBack(true);
        host.frame();
        EXPECT_EQ(cornerPixel(), (Rgb{255, 0, 0}));

        click(20, 10);
        host.frame();
        EXPECT_THAT(events, ElementsAre("launched", "began 0 at 10 5", "ended 0 at 10 5"));

        const auto visibleHeight = [] {
            return Jvm::callInt("com/moonharbour/emberwatchsagahd/VeskoActivity", "getVisibleHeight", "()I");
        };
        Screen::shared().onKeyboard(true);
        EXPECT_LT(visibleHeight(), 60);
        SDL_Event escape{SDL_KEYDOWN};
        escape.key.keysym.sym = SDLK_ESCAPE;
        push(escape);
        host.frame();
        EXPECT_EQ(visibleHeight(), 100);
        EXPECT_EQ(std::exchange(complaints, {}), "Vesko: ~~~~~ W, H = 100, 50\n");

        push({SDL_QUIT});
        EXPECT_FALSE(host.frame());
    }
    std::filesystem::remove_all(home);
    setLogSink(nullptr);
    EXPECT_EQ(complaints, "");
}
