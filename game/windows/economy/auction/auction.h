#pragma once

#include <string>

#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/marked_goal.h"

class GUIFullPreviewPage;
class GUIMyLotsPage;
class GUIPropertyPage;
class GUIPropertySheet;

/// The auction: all that is on sale, and what the player bids, buys and sells there.
class GUIAuction : public GUIWindow2, public GameWindow {
public:
    static GUIAuction* createAuctionWindow();
    GUIAuction();

    /// From the menu. It leads to what the followed quest asks for, if anything.
    void toggle();
    /// Offers that thing of the bag.
    void openWithLotCreation(const std::string& itemId);
    /// An unknown item changes nothing.
    void openWithItemTplFinding(long itemTplId);

    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override { goal.clear(); }
    void onOpen() override;
    void update(float dt) override;

private:
    void turnTo(GUIPropertyPage* page);

    GUIPropertySheet* sheet;
    GUIFullPreviewPage* searchPage;
    GUIMyLotsPage* myLotsPage;
    MarkedGoal goal;
};
