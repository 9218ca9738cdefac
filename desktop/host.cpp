/*
 * Runs the game in a desktop window by playing the part of a phone's system. The constructor
 * prepares files, Java and callbacks, then announces a surface, which has to open the screen.
 * After that each call of frame() turns waiting SDL events into touches, keys and text, delivers
 * what is due to the Activity, and lets the loop run one frame. The callbacks reach the window
 * through a pointer shared by the whole process, so only one Host can live at a time.
 */
#include "desktop/host.h"

#include <SDL.h>

#include <ctime>
#include <filesystem>
#include <stdexcept>

#include "desktop/java_vm.h"
#include "engine/clock.h"
#include "engine/files.h"
#include "engine/jvm.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "engine/sound.h"
#include "engine/texture.h"
#include "game/app/end_game.h"

using engine::Loop;
using engine::Screen;
using engine::TouchPhase;

namespace desktop {

namespace {

// The window of the living Host, for callbacks that can't hold a Host themselves. It must be set
// before the first swap or showKeyboard.
Window* shown = nullptr;

/// Here nobody sees it, but it takes the room that it needs on a phone.
void showKeyboard(bool on) {
    // The share of the height left above the keyboard: of 768 pixels, 414 stay visible.
    constexpr float FreeBesideKeyboard = 0.54f;
    const int height = shown->height();
    Activity::setVisibleSize(shown->width(), on ? static_cast<int>(height * FreeBesideKeyboard) : height);
    on ? SDL_StartTextInput() : SDL_StopTextInput();
}

}  // namespace

Host::Host(const Options& options) : window(options.width, options.height, options.offScreen) {
    // Otherwise SDL would also report a finger as a mouse and a mouse as a finger, and one touch
    // would reach the game twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    std::filesystem::create_directories(options.home);
    engine::Files::setPackage(options.packages);
    engine::Files::setWritablePath(options.home);
    engine::TextureStore::shared().reloadAll();
    if (!Activity::start()) throw std::runtime_error("the Java VM doesn't start");
    if (!options.language.empty()) Activity::setAnswer("getLanguage", options.language);

    shown = &window;
    Loop::shared().swap = [] { shown->swap(); };
    if (options.retina) Screen::shared().forceRetina(*options.retina);
    Screen::shared().onKeyboard = showKeyboard;
    // Reports the full window as visible before the surface is announced, and uses the pointer set
    // above.
    showKeyboard(false);
    surfaceReady();
    if (!Screen::shared().isOpen()) throw std::runtime_error("the library doesn't start the game");
    Screen::shared().setSeen(!options.unseen);
}

// The game ends while the window, a member, still exists. The swap callback goes too, because it
// would reach for that window afterwards.
Host::~Host() {
    endGame();
    engine::TextureStore::shared().keepPixels();  // fonts stay for the next game of this process
    Loop::shared().swap = nullptr;
    engine::Sound::shared().close();
}

void Host::surfaceReady() {
    engine::Jvm::callVoid("engine/BaseActivity", "surfaceReady", "(II)V", window.width(), window.height());
}

// Input comes before the frame, so the game answers it in the same one. onFrame hears the time of
// the loop's frame alone, without event handling. The clock then moves on by one frame interval,
// however long the work took.
bool Host::frame() {
    for (SDL_Event event; SDL_PollEvent(&event);) handle(event);
    Activity::deliver();
    const double began = processorTime();
    Loop::shared().frame();
    if (onFrame) onFrame(processorTime() - began);
    engine::Clock::pass(Loop::shared().frameInterval());
    return open;
}

void Host::leave() {
    if (auto* application = engine::Application::shared()) application->enteredBackground();
}

// With a lost surface, the new context must exist and be announced before the application returns
// to the foreground.
void Host::comeBack(bool surfaceIsLost) {
    if (surfaceIsLost) {
        window.renewContext();
        surfaceReady();
    }
    if (auto* application = engine::Application::shared()) application->enteredForeground();
}

// Here the player closes the keyboard, not the game, so the Java side has to be told as well.
void Host::hideKeyboard() {
    showKeyboard(false);
    engine::Jvm::callVoid("engine/BaseActivity", "keyboardClosed", "()V");
}

bool Host::savePicture(const std::string& path) {
    Loop::shared().drawAgain();
    return Screen::shared().savePng(path);
}

void Host::handle(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT: open = false; break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            // Decided at the press and kept until the next one, so letting go of Ctrl during a
            // drag doesn't leave the second finger without its end.
            mirrored = SDL_GetModState() & KMOD_CTRL;
            handleMouse(TouchPhase::Began, event.button.x, event.button.y);
            break;
        case SDL_MOUSEMOTION: handleMouse(TouchPhase::Moved, event.motion.x, event.motion.y); break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            handleMouse(TouchPhase::Ended, event.button.x, event.button.y);
            break;
        case SDL_FINGERDOWN: handleFinger(TouchPhase::Began, event); break;
        case SDL_FINGERMOTION: handleFinger(TouchPhase::Moved, event); break;
        case SDL_FINGERUP: handleFinger(TouchPhase::Ended, event); break;
        case SDL_TEXTINPUT: Screen::shared().type(event.text.text); break;
        case SDL_KEYDOWN: handleKey(event.key.keysym.sym); break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) leave();
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) comeBack(false);
            break;
    }
}

void Host::handleKey(int key) {
    switch (key) {
        case SDLK_BACKSPACE: return Screen::shared().press(Screen::Key::Backspace);
        case SDLK_RETURN:
        case SDLK_KP_ENTER: return Screen::shared().press(Screen::Key::Return);
        case SDLK_TAB: return Screen::shared().press(Screen::Key::Tab);
        case SDLK_ESCAPE: return hideKeyboard();
        // Plays a switch to another application and back in which the surface was lost.
        case SDLK_F5: leave(); return comeBack(true);
    }
}

void Host::handleMouse(TouchPhase phase, int x, int y) {
    Screen& screen = Screen::shared();
    const engine::Size size = screen.windowSize();
    // From window pixels to the screen's own units: if the window is 1024 wide and the screen
    // 2048, x = 512 becomes 1024. The mirrored finger is then measured from the opposite edges.
    const float across = x * size.width / window.width(), down = y * size.height / window.height();
    screen.touch(phase, 0, across, down);
    if (mirrored) screen.touch(phase, 1, size.width - across, size.height - down);
}

void Host::handleFinger(TouchPhase phase, const SDL_Event& event) {
    constexpr int First = 2;  // after the mouse and its mirror
    const engine::Size size = Screen::shared().windowSize();
    // SDL gives finger positions as fractions of the window, from 0 to 1, so the screen's size
    // alone scales them.
    const SDL_TouchFingerEvent& finger = event.tfinger;
    Screen::shared().touch(phase, First + static_cast<int>(finger.fingerId), finger.x * size.width,
                           finger.y * size.height);
}

double processorTime() {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    // Seconds and nanoseconds both become milliseconds: 2 s and 500000 ns give 2000.5.
    return double(time.tv_sec) * 1e3 + double(time.tv_nsec) / 1e6;
}

}  // namespace desktop
