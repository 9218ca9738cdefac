#pragma once

#include <string>
#include <vector>

#include "engine/node.h"
#include "engine/quads.h"
#include "engine/texture.h"

namespace engine {

/// A picture, drawn around its middle. Its size is the untrimmed picture's in texture pixels, also on retina:
/// whoever shows a retina picture halves the scale.
class Sprite : public Node {
public:
    Sprite();
    explicit Sprite(AtlasFrame* frame);
    explicit Sprite(Texture* texture);
    /// Null when the file can't be loaded.
    static Sprite* fromFile(const std::string& path);

    void setFrame(AtlasFrame* frame);
    AtlasFrame* frame() const { return picture.get(); }
    /// Null draws nothing.
    void setTexture(Texture* texture);
    Texture* texture() const { return source.get(); }

    void setColor(const Rgb& colour);
    const Rgb& color() const { return tint; }
    void setOpacity(int opacity);
    int opacity() const { return alpha; }
    enum Corner { BottomLeft, BottomRight, TopLeft, TopRight };
    void setCornerColor(Corner corner, const Rgba& colour);
    void setBlend(const BlendFunc& function);
    const BlendFunc& blend() const { return blending; }
    void setFlipY(bool flip);
    /// Even if its texture shows the nearest pixel.
    void setSmooth(bool on) { smooth = on; }

    void draw() override;

private:
    friend class Batch;
    void place(const Rect& rect, const Size& original, const Point& offset);
    void recolour();
    void show(Texture* texture, const Rect& rect, const Size& original, const Point& offset);

    intrusive_ptr<AtlasFrame> picture;
    intrusive_ptr<Texture> source;
    Vertex corners[4] = {};
    Rgb tint;
    int alpha = 255;
    BlendFunc blending;
    bool flipY = false, smooth = false;
};

/// Many sprites of one texture in one draw call.
class Batch : public Node {
public:
    explicit Batch(Texture* texture = nullptr, int capacity = 16);

    /// The first sprite gives the texture when the batch has none.
    void add(Sprite* sprite);
    void removeAll();
    int count() const { return int(sprites.size()); }
    Texture* texture() const { return source.get(); }
    void setTexture(Texture* texture) { source = texture; }
    /// Holds for all its sprites.
    void setBlend(const BlendFunc& function);
    const BlendFunc& blend() const { return blending; }

    void draw() override;

private:
    intrusive_ptr<Texture> source;
    std::vector<intrusive_ptr<Sprite>> sprites;
    std::vector<Vertex> vertices;
    BlendFunc blending;
};

}  // namespace engine
