#pragma once

#include <functional>
#include <memory>

#include "engine/sprite.h"

namespace engine {

namespace gl {
class Framebuffer;
}

/// A texture that is drawn into, with a stencil. As a node it shows its picture upright. It takes memory when
/// it is first drawn into.
class Canvas : public Node {
public:
    /// Sizes in points; retina doubles the pixels and marks the texture. Null when the context can't make it.
    static Canvas* create(int width, int height, bool retina = false, int format = 1);
    /// The texture alone, painted now and again after each lost surface. paint: holds all that it shows, but
    /// nobody who holds the texture.
    static Texture* paint(int width, int height, bool retina, const std::function<void()>& paint);
    ~Canvas() override;

    /// Everything drawn until end() goes here; (0,0) is the bottom left. May be nested.
    void begin(float r = 0, float g = 0, float b = 0, float a = 0);
    void end();

    /// Upside down against loaded pictures: show it with a negative y scale.
    Texture* texture() const { return source.get(); }
    /// Already mirrored.
    Sprite* sprite() const { return picture.get(); }
    /// RGBA, premultiplied; row 0 is the top row. Autoreleased.
    Picture* readPicture();
    /// Has the texture come back after a lost surface as it is now. It stays in main memory, too: for small
    /// ones.
    void keepPicture();

    /// Its picture went with the surface.
    bool isLost() const;

    /// True between begin() and end() of any canvas.
    static bool isDrawing();
    /// Ends what an exception left open.
    static void endAll();

private:
    Canvas() = default;
    bool init(int width, int height, Texture* texture);
    gl::Framebuffer& target();

    intrusive_ptr<Texture> source;
    intrusive_ptr<Sprite> picture;
    std::unique_ptr<gl::Framebuffer> framebuffer;
    int widthInPoints = 0, heightInPoints = 0;
};

}  // namespace engine
