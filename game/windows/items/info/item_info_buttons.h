#pragma once

#include <string>
#include <vector>

class GUIWidget;

/// What the buttons of the item window do.
enum ItemInfoButton : int {
    ButtonToBag = -24,
    ButtonToBelt = -25,
    ButtonEquip = -26,
    ButtonRepair = -28,
    ButtonToPanel = -31,
    ButtonFromPanel = -32,
    ButtonAutoOn = -33,
    ButtonAutoOff = -34,
    ButtonToMoroksBelt = -69,
    ButtonUse = -76,
    ButtonBuy = -78,
    ButtonDrop = -82,
    ButtonConfirm = -83,
    ButtonDropAll = -84,
    ButtonCancel = -85,
    ButtonUnlike = -89,
    ButtonLike = -90,
    ButtonDropBuff = -101,
    ButtonAuctionLot = -103,
    ButtonDust = -111,
    ButtonSearch = -115,
    ButtonEnchants = -116,
    ButtonRemoveEnchant = -120,
    ButtonAddEnchant = -121,
    ButtonToChest = -124,
    ButtonFromChest = -125,
    ButtonToChestAll = -126,
    ButtonFromChestAll = -127,
    ButtonToTrade = -136,
    ButtonToTradeAll = -137,
    ButtonCollection = -142,
    ButtonBuyFromNpcs = -144,
    ButtonCraft = -147,
    ButtonBestItems = -152,
    ButtonBestEnchants = -153,
};

/// The buttons that the rules have asked for, and their order: the most important green one, all others in
/// yellow, and last the red one.
class ItemInfoButtons {
public:
    enum Color { ColorGreen, ColorYellow, ColorRed };
    struct BtnParams {
        int id;
        std::string title;
        std::string icon;
        Color color;

        bool operator==(const BtnParams&) const = default;
    };

    explicit ItemInfoButtons(const std::string& place) : place(place) {}

    void add(ItemInfoButton id, const std::string& title, const std::string& icon, Color color);
    std::vector<BtnParams> arranged() const;

private:
    int priority(const BtnParams& button, int sequence) const;

    std::string place;
    std::vector<BtnParams> buttons;
};

/// It reports its id to the owner.
GUIWidget* createItemInfoButton(const ItemInfoButtons::BtnParams& params, GUIWidget* owner);
/// Whether a button does what a goal asks for.
bool isActionFitEvent(const std::string& action, int buttonId);
