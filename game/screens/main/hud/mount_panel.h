#pragma once

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUIProgressBar;
class GUIVuroduAvatar;

/// What the player rides, and how it bears up in a fight.
class GUIMountPanel : public GUIFrame {
public:
    GUIMountPanel();

    /// Shows what he rides now; another mount is in full health.
    void refreshMount();
    /// A window needs the room.
    void setForceHide(bool hide);
    void setHp(int value);
    void setMaxHp(int value);
    void restoreHp() { setHp(maxHp); }

private:
    void updateHpBar();

    GUIProgressBar* hpBar;
    GUIVuroduAvatar* avatar;
    GUILabel* titleLabel;
    int hp = 100, maxHp = 100;
    long mountTplId = 0;
    bool forceHide = false;
};
