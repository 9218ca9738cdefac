#pragma once

#include "game/gui/kit/showing.h"
#include "game/screens/main/game_window.h"

class ActionPointer;
class GUIBattleButton;
class GUIBuffFrame;
class GUICustomRichTextView;
class GUILabel;
class GUIMoney;
class GUIOppPanel;
class GUIPersPanel;
class GUITopBuffsPanel;
class GUITopIndicators;

/// The player's money of one kind, with a button that opens the bank.
class GUITopMoney : public GUIFrame {
public:
    explicit GUITopMoney(bool real);

    void setValue(long value);

private:
    bool isReal;
    GUIMoney* amount;
};

/// Where the player is. A touch opens the map.
class GUITopArea : public GUIFrame {
public:
    GUITopArea();

    void refresh();

private:
    GUILabel* areaName;
};

/// The bar at the top of the game screen: player and opponent, progress, money and the ways out; below it the
/// area, or in a fight what the player has done in it; then the buffs. A wing at the right leads to battles.
class GUITopPanel : public Gui::Showing<GUIFrame>, public GameWindow {
public:
    GUITopPanel();

    GUIPersPanel* getPersPanel() const { return persPanel; }
    GUIOppPanel* getOppPanel() const { return oppPanel; }
    GUIBattleButton* getBattleButton() const { return battleButton; }
    /// Where a fight shows the effects on the player's fighter, or on his opponent.
    GUIBuffFrame* getEffIcons(bool own) const;
    /// Off while a window needs the room.
    void setPersBuffsVisible(bool visible);

    void setFightMode(bool fight) override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIFrame* createTopStrip();
    GUIFrame* createMiddleStrip();
    void addWing(int below);
    void showFightStats();
    void resizeIndicators();
    void refreshButtonsColor();

    GUIPersPanel* persPanel = nullptr;
    GUIOppPanel* oppPanel = nullptr;
    GUITopIndicators* indicators = nullptr;
    GUITopMoney* money = nullptr;
    GUITopMoney* moneyReal = nullptr;
    std::vector<GUIWidget*> buttons;  // of the top strip

    GUITopArea* topArea = nullptr;
    GUICustomRichTextView* damageView = nullptr;
    GUICustomRichTextView* killsView = nullptr;
    GUITopBuffsPanel* buffsPanel = nullptr;

    GUIFrame* wing = nullptr;
    GUIBattleButton* battleButton = nullptr;
    ActionPointer* goalPointer = nullptr;
    bool fightMode = false;
};
