#pragma once

#include "game/gui/widgets/button_color.h"
#include "game/windows/items/items_panel.h"

class GUIMoney;
class GUIRestingFrame;
class GUISetButton;

/// The chest of a clan's house. In its main house the clan's money lies, too.
class GUIClanChestPanel : public GUIItemsPanel {
public:
    static GUIClanChestPanel* clanChestPanel();
    GUIClanChestPanel();

    void openHouse(long id);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    /// What the player does with the clan's money, by the ids of the buttons.
    enum Mode {
        Choosing = 0,
        PutReal = -128,
        PutMoney = -129,
        TakeReal = -130,
        TakeMoney = -131,
    };

    void fillTreasury();
    void addButton(Mode button, const std::string& caption, ButtonColor color, bool real);
    void setMode(int newMode);
    void move();
    /// An alert tells when it is too little.
    bool checkMoney(long game, long real, bool take) const;

    GUIRestingFrame* choices;
    GUIFrame* entry;
    GUIMoney* amount;
    GUISetButton* confirm;
    int mode = Choosing;
    int shownRights = -1;
};
