#pragma once

#include <string>

#include "game/gui/widgets/widget.h"

class GUISprite;

/// A disc that fills like a clock, inside a turning gear. Nothing is seen before init().
class GUIProgressIndicator : public GUIWidget {
public:
    /// The pictures lie over one another, the disc between the second and the third.
    bool init(const std::string& gear, const std::string& empty, const std::string& top,
              const engine::Rgb& color);
    /// The one of the login screen.
    bool initLogin();

    /// 0 to 1.
    virtual void setProgress(float value) { progress = value; }
    virtual float getProgress() const { return progress; }
    /// Of the pictures, not of the disc.
    void setColor(const engine::Rgb& color);
    void setIsEnabled(bool enabled) override;

    void update(float dt) override;
    void draw() override;

    /// A gauge: nothing turns, and the disc fills counterclockwise.
    bool staticMode = false;

private:
    GUISprite* gear = nullptr;
    GUISprite* empty = nullptr;
    GUISprite* top = nullptr;
    engine::Rgb discColor;
    float progress = 0;
    float speed = 0;  // turns per second
};
