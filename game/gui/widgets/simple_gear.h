#pragma once

#include "game/gui/widgets/frame.h"

class GUISprite;

/// The small gear that turns while something loads.
class GUISimpleGear : public GUIFrame {
public:
    /// In degrees per second.
    static GUISimpleGear* simpleGear(float speed = 180);
    explicit GUISimpleGear(float speed);

    void update(float dt) override;
    void setRotateSpeed(float value) { speed = value; }

private:
    GUISprite* back;
    float angle = 0;
    float speed;
};
