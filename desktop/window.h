#pragma once

struct SDL_Window;

namespace desktop {

/// The surface that the engine draws on: a window, or memory where there is no display.
class Window {
public:
    /// In pixels. Throws std::runtime_error when there is no OpenGL ES.
    Window(int width, int height, bool offScreen);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    static bool hasDisplay();

    int width() const { return columns; }
    int height() const { return rows; }
    /// A new GL context. Everything in the old one is lost, as on a phone that showed another application.
    void renewContext();
    void swap();
    /// Whether another window has been opened since.
    bool isCurrent() const;

private:
    void makeContext();

    int columns, rows;
    SDL_Window* window = nullptr;
    void* context = nullptr;
};

}  // namespace desktop
