#pragma once

#include <vector>

#include "game/area/travel/paid_route.h"
#include "game/gui/widgets/window.h"

struct Area;
struct Npc;

/// For an item that the main shop doesn't sell: shows who does, and offers to travel there.
class GUIUniqueItemBuyWindow : public GUIWindow2 {
public:
    static GUIUniqueItemBuyWindow* createUniqueItemBuyWindow();
    GUIUniqueItemBuyWindow();

    /// The first of the sellers counts.
    void openWithData(const std::vector<long>& npcIds, long itemTplId);

private:
    GUIFrame* createPlace(const Npc& seller, const Area& area) const;
    GUIWidget* createMoveButton();
    void move();

    GUIFrame* content;
    PaidRoute route;
};
