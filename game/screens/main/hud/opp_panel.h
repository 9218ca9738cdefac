#pragma once

#include "game/gui/widgets/frame.h"
#include "game/screens/main/hud/user_panel.h"

class GUIAvatarCircle;
class GUILabel;
class GUIProgressBar;

/// The opponent's corner of the top bar, while the player has one.
class GUIOppPanel : public GUIFrame, public GUIUserPanel {
public:
    GUIOppPanel();

    void showPanel() override;
    void hidePanel() override;
    void setName(const std::string& name) override;
    void setBotAvatar(const std::string& picture, long level, long rank) override;
    void setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind) override;
    void setHP(int value) override;
    void setMaxHP(int value) override;
    int getHP() const override { return life.value; }
    void setMP(int value) override;
    void setMaxMP(int value) override;
    GUIBuffFrame* getEffIcons() const override;
    void clearPanel() override;

private:
    struct Gauge {
        int value = 0, maximum = 0;
        GUIProgressBar* bar = nullptr;
        GUILabel* text = nullptr;

        void show() const;
    };

    void addGauge(Gauge& gauge, const std::string& fillSkin, int textX, int textY, int barX, int barY,
                  int edge);

    int inset = 0;  // the width of the portrait's column
    GUILabel* nameLabel;
    GUIAvatarCircle* avatar;
    Gauge life, mana;
};
