#pragma once

#include "game/windows/items/items_panel.h"

/// The chest of a room that the player can rent for a while, or buy for good.
class GUIChestPanel : public GUIItemsPanel {
public:
    static GUIChestPanel* chestPanel();
    GUIChestPanel();

    void openHouse(long id);
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    void fillHeader(const House& house);
    void addOffer(int id, const std::string& caption, long price, bool real);
    /// The player has read why when it is too little.
    bool checkMoney(long price, bool real, const std::string& shortage) const;
    void take(bool forGood);

    GUIFrame* offers;
    double rentEnd = 0;    // in server time; 0 when it isn't rented
    int shownOffers = -1;  // how many, from the purchase on
};
