#pragma once

#include <functional>

#include "game/area/travel/paid_route.h"
#include "game/core/event_dispatcher.h"
#include "game/data/npcs.h"
#include "game/gui/widgets/window.h"

/// For a player who can't walk: tells him why, and offers to take him there for money, together with the item
/// that he needs for it if he has none.
class GUITeleportItemBuyDialog : public GUIWindow2, public EventListener {
public:
    static GUITeleportItemBuyDialog* create();
    GUITeleportItemBuyDialog();

    /// id: an area, or else a way that leads there. The rest is what keeps him from walking.
    void openWithAreaId(long id, bool isArea, bool hasItem, bool isOverloaded, bool isTired);
    /// The item was bought, or not.
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    std::string message() const;
    GUIWidget* createMoveButton();
    void addOffer(const std::function<void(GUIWidget*)>& add);
    void pay();
    void buy();
    void move();

    GUIFrame* content;
    PaidRoute route;
    long areaLinkId = 0;  // 0: he goes to the area, however he gets there
    NpcItem offer;        // of the item; without an id when nobody sells it
    bool hasItem = false, overloaded = false, tired = false;
    bool isBuying = false;   // and not answered yet, though the window may have been closed meanwhile
    bool isLeaving = false;  // as soon as he has it
};
