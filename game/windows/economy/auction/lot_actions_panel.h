#pragma once

#include <string>

#include "game/events/records/user_data.h"
#include "game/gui/kit/resting_frame.h"

class GUIAuctionBasePage;
class GUIAuctionButton;
class GUIAuctionPlayerButton;
class GUILabel;
class GUIMoney;

/// What the player is going to bid.
class GUIBidField : public GUIFrame {
public:
    static GUIBidField* bidField(int width);
    explicit GUIBidField(int width);

    void setPrice(long price);
    int getPrice() const;

private:
    GUIMoney* money;
};

/// What the player can do with the lot that he has chosen.
class GUILotActionsPanel : public GUIRestingFrame {
public:
    static GUILotActionsPanel* lotActionsPanel(GUIAuctionBasePage* page, const std::string& mode, int width);
    GUILotActionsPanel(GUIAuctionBasePage* page, const std::string& mode, int width);

    /// No lot is chosen. overflow: there are more lots than those in the list.
    void clear(bool overflow);
    void setData(const Lot& newLot);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIAuctionButton* createButton(const std::string& text);
    static bool isMyLot(const Lot& lot);
    bool hasHistory() const;
    void showCleaning(bool visible);

    GUIAuctionBasePage* page;  // holds this one
    std::string mode;
    Lot lot;
    // Each page has some of them; the others are null.
    GUIAuctionPlayerButton* sellerButton = nullptr;
    GUIBidField* bid = nullptr;
    GUIAuctionButton* bidButton = nullptr;
    GUIAuctionButton* buyoutButton = nullptr;
    GUILabel* overflowLabel = nullptr;
    GUIAuctionButton* cleanButton = nullptr;
    GUIAuctionButton* cancelButton = nullptr;
};
