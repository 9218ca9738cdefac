#pragma once

#include <string>

#include "game/gui/kit/showing.h"
#include "game/screens/main/hud/user_panel.h"

class GUIArcBar;
class GUIAvatarCircle;
class GUILabel;
class GUIMountPanel;
class GUIProgressBar;
class GUISprite;
class GUIVuroduAvatar;

/// The player's own corner of the top bar: his portrait and health, his dragon and his mount. Outside fights
/// it follows the model; a fight shows his fighter in it.
class GUIPersPanel : public Gui::Showing<GUIFrame>, public GUIUserPanel {
public:
    GUIPersPanel();

    /// His portrait in one picture, which is upside down.
    engine::Texture* getAvatarTexture();
    /// A window needs the room below.
    void setHideMountPanel(bool hide);

    void setBotAvatar(const std::string& picture, long level, long rank) override;
    void setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind) override;
    void setHP(int value) override;
    void setMaxHP(int value) override;
    int getHP() const override { return hp; }
    void setMountHp(int value) override;
    void setMountMaxHp(int value) override;
    GUIBuffFrame* getEffIcons() const override;
    void clearPanel() override;

    void update(float dt) override;

protected:
    void fill() override;

private:
    void addBars();
    void showName();
    void showPortrait();
    void updateHp();
    void refreshVurodu();
    void addVurodu();
    void onFightNews(Evt evt);
    void updateVuroduHp();
    void pulseTrainMark(float dt);

    int inset = 0;  // the width of the portrait's column
    GUIAvatarCircle* avatar;
    GUILabel* nameLabel;
    GUIProgressBar* hpBar = nullptr;
    GUILabel* hpLabel = nullptr;
    GUIMountPanel* mountPanel = nullptr;

    // Null without a dragon.
    GUIArcBar* arcBar = nullptr;
    GUIVuroduAvatar* vuroduAvatar = nullptr;
    GUISprite* trainMark = nullptr;
    float pulse = 0;

    std::string shownNick;
    int hp = 0, maxHp = 0;
    Gui::News fightNews;
};
