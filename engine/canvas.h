#pragma once

#include "engine/sprite.h"

namespace engine {

/// A texture that is drawn into, with a stencil. As a node it shows its picture upright.
class Canvas : public Node {
public:
    /// Sizes in points; retina doubles the pixels and marks the texture. Null when the context can't make it.
    static Canvas* create(int width, int height, bool retina = false, int format = 1);
    ~Canvas() override;

    /// Everything drawn until end() goes here; (0,0) is the bottom left. May be nested.
    void begin(float r = 0, float g = 0, float b = 0, float a = 0);
    void end();

    /// Upside down against loaded pictures: show it with a negative y scale.
    Texture* texture() const { return source.get(); }
    /// Already mirrored.
    Sprite* sprite() const { return picture.get(); }
    /// RGBA, premultiplied; row 0 is the top row.
    Picture* readPicture();

    /// True between begin() and end() of any canvas.
    static bool isDrawing();

private:
    Canvas() = default;
    bool init(int width, int height, bool retina);

    intrusive_ptr<Texture> source;
    intrusive_ptr<Sprite> picture;
    unsigned framebuffer = 0, stencil = 0;
    int widthInPoints = 0, heightInPoints = 0;
};

}  // namespace engine
