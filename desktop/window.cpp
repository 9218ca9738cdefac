/*
 * Opens an SDL window, or an off-screen one, with an OpenGL ES 1.1 context that can be exchanged
 * while the window stays. The constructor's order matters: hints before the video system starts,
 * attributes before the window is created. Each step that fails throws with SDL's own message.
 */
#include "desktop/window.h"

#include <SDL.h>

#include <cstdlib>
#include <stdexcept>
#include <string>

namespace desktop {

namespace {

[[noreturn]] void fail(const char* what) {
    throw std::runtime_error(std::string(what) + ": " + SDL_GetError());
}

}  // namespace

bool Window::hasDisplay() { return std::getenv("DISPLAY") || std::getenv("WAYLAND_DISPLAY"); }

Window::Window(int width, int height, bool offScreen) : columns(width), rows(height) {
    if (offScreen) {
        SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");  // nobody would read SDL's quit event: end at once
    }
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) fail("no screen");
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 1);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 1);
    SDL_GL_SetAttribute(SDL_GL_ALPHA_SIZE, 8);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 8);
    // Stays loaded until the process ends: leak reports name memory by the library that it came from.
    static const int loaded = SDL_GL_LoadLibrary(nullptr);
    // The library is loaded by the first window only. Its result is kept, so after a failure later
    // windows throw too, without another try.
    if (loaded != 0) fail("no OpenGL library");
    window = SDL_CreateWindow("Vesko", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                              SDL_WINDOW_OPENGL);
    if (!window) fail("no window");
    makeContext();
}

Window::~Window() {
    SDL_GL_DeleteContext(context);
    SDL_DestroyWindow(window);
}

void Window::makeContext() {
    context = SDL_GL_CreateContext(window);
    if (!context) fail("no OpenGL ES 1.1");
}

// The window survives, but GL names from the old context mean nothing in the new one.
void Window::renewContext() {
    SDL_GL_DeleteContext(context);
    makeContext();
}

// Creating a context makes it current, so a newer Window takes this place from an older one.
bool Window::isCurrent() const { return SDL_GL_GetCurrentContext() == context; }
void Window::swap() { SDL_GL_SwapWindow(window); }

}  // namespace desktop
