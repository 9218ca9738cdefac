#pragma once

#include <string>

#include "engine/sprite.h"
#include "game/gui/widgets/widget.h"

/// One picture; the widget is as large as it is. Without a picture it keeps its last size.
class GUISprite : public GUIWidget {
public:
    /// Shows only what is loaded: a picture of an atlas, or a texture by its key.
    static GUISprite* spriteWithName(const std::string& name);
    static GUISprite* spriteWithClientTexture(engine::Texture* texture);

    void update(float dt) override;

    /// Each answers whether a picture is shown, and reports ImageSet. quiet: only when there is one.
    virtual bool setSprite(const std::string& name, bool quiet = false);
    virtual bool setSpriteWithTexture(engine::Texture* texture);
    /// Another picture at the old size, without a report.
    bool applyTexture(engine::Texture* texture);
    bool applyFrame(engine::AtlasFrame* frame);
    engine::Texture* getTexture() const { return picture ? picture->texture() : nullptr; }
    /// Of the picture, unscaled; 0 without one.
    float getSpriteWidth() const;
    float getSpriteHeight() const;

    virtual void setSpriteColor(const engine::Rgb& value);
    const engine::Rgb& getSpriteColor() const { return color; }
    virtual void setSpriteOpacity(int value);
    virtual void setSpriteBlendFunc(const engine::BlendFunc& value);
    const engine::BlendFunc& getSpriteBlendFunc() const { return blend; }
    virtual void setSpriteAntiAlias(bool value);
    /// Negative scales mirror the picture inside the widget.
    virtual void setSpriteScale(float scale);
    virtual void setSpriteScaleX(float scale);
    virtual void setSpriteScaleY(float scale);
    /// Degrees, clockwise, around the middle.
    virtual void setSpriteRotation(float degrees);
    float getSpriteRotation() const { return rotation; }

    // A tint for each corner, until the picture or its colour changes.
    void setBLColor(const engine::Rgba& tint) { setCornerColor(engine::Sprite::BottomLeft, tint); }
    void setBRColor(const engine::Rgba& tint) { setCornerColor(engine::Sprite::BottomRight, tint); }
    void setTLColor(const engine::Rgba& tint) { setCornerColor(engine::Sprite::TopLeft, tint); }
    void setTRColor(const engine::Rgba& tint) { setCornerColor(engine::Sprite::TopRight, tint); }

    /// The picture pulses between half and full opacity.
    void setAnimHilight(bool on);

    /// The second sprite over the first, in the first one's size. Null without both. Upside down, as a canvas
    /// gives it.
    static engine::Texture* mergeSprites(GUISprite* below, GUISprite* above, const engine::BlendFunc& blend);

protected:
    virtual void updateSize();
    virtual void updateColorAndOpacity();
    void applyColor(const engine::Rgb& shown);

private:
    bool show(engine::Sprite* sprite, bool retina);
    /// The picture in its size, without a colour.
    boost::intrusive_ptr<GUISprite> copy() const;
    void report(bool quiet);
    void setCornerColor(engine::Sprite::Corner corner, const engine::Rgba& tint);
    float pointsPerPixel() const;

    engine::intrusive_ptr<engine::Sprite> picture;
    engine::Rgb color;
    engine::BlendFunc blend;
    float scaleX = 1, scaleY = 1, rotation = 0;
    int opacity = 255;
    bool isRetina = false;  // the picture has two pixels in a point
    bool antiAlias = false;
    bool hilight = false;
    float hilightTime = 0;
};

namespace GUIHelper {
/// What the frame shows now, as a picture; null for an empty frame.
GUISprite* renderToSprite(GUIFrame* frame);
}  // namespace GUIHelper
