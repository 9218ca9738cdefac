#pragma once

#include <string>

class GUIBuffFrame;
struct UserLooks;

/// What a fight shows of a fighter in the top bar: the player's own panel and that of his opponent.
class GUIUserPanel {
public:
    virtual ~GUIUserPanel() = default;

    virtual void showPanel() {}
    virtual void hidePanel() {}
    virtual void setName(const std::string& /*name*/) {}
    virtual void setBotAvatar(const std::string& picture, long level, long rank) = 0;
    virtual void setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind) = 0;
    virtual void setHP(int value) = 0;
    virtual void setMaxHP(int value) = 0;
    virtual int getHP() const = 0;
    virtual void setMP(int /*value*/) {}
    virtual void setMaxMP(int /*value*/) {}
    virtual void setMountHp(int /*value*/) {}
    virtual void setMountMaxHp(int /*value*/) {}
    /// Where the effects on the fighter are shown.
    virtual GUIBuffFrame* getEffIcons() const = 0;
    virtual void clearPanel() = 0;
};
