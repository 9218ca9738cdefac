#pragma once

#include <string>

#include "game/core/services.h"
#include "game/gui/tabs/property_sheet.h"

class GUIAuctionBag;
class GUIAuctionBasePage;
class GUIAuctionLot;

/// Some of the player's own lots. They are asked for whenever he turns to the page.
class GUIMyDealsPage : public GUIPropertyPage {
public:
    /// mode: as the server names them.
    GUIMyDealsPage(const std::string& title, const std::string& mode);
    void onLoad() override;

private:
    std::string mode;
    GUIAuctionBasePage* lots = nullptr;
};

struct GUIMyBidsPage : GUIMyDealsPage {
    static GUIMyBidsPage* myBidsPage() { return engine::create<GUIMyBidsPage>(); }
    GUIMyBidsPage() : GUIMyDealsPage(TRANSLATE("Мои ставки"), "myBids") {}
};

struct GUIMyBuyingPage : GUIMyDealsPage {
    static GUIMyBuyingPage* myBuyingPage() { return engine::create<GUIMyBuyingPage>(); }
    GUIMyBuyingPage() : GUIMyDealsPage(TRANSLATE("Мои покупки"), "myBuyings") {}
};

struct GUIMySalesPage : GUIMyDealsPage {
    static GUIMySalesPage* mySalesPage() { return engine::create<GUIMySalesPage>(); }
    GUIMySalesPage() : GUIMyDealsPage(TRANSLATE("Мои продажи"), "mySales") {}
};

/// What the player has put up, and beside it his bag, or the lot that he is making from it.
class GUIMyLotsPage : public GUIPropertyPage {
public:
    static GUIMyLotsPage* myLotsPage();
    GUIMyLotsPage();

    // These do nothing unless the page is loaded.
    void switchToCreateMode(const std::string& itemId);
    void switchToSelectMode();
    /// Answers the command's number, or -1 when none was sent.
    long auctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration);

    void onLoad() override;
    void onUnload() override;

private:
    GUIAuctionBasePage* lots = nullptr;
    GUIAuctionBag* bag = nullptr;
    GUIAuctionLot* newLot = nullptr;
};
