#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"
#include "game/windows/character/player_snapshot.h"

struct CollectionType;

namespace Gui::Collections {

class Page;

/// All collections, on a page for each kind.
class Window : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    Window();

    void showOnCollectionTypePage(long collectionTypeId);
    void showUsingCollectionId(long collectionId, bool select);
    /// For its pages.
    void setPropertySheetHeader(const CollectionType& type);

    void onOpen() override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override { goalId = 0; }

protected:
    void fill() override;

private:
    Page* pageOf(long collectionTypeId) const;
    void turnTo(long collectionId, bool select);

    GUIPropertySheet* sheet;
    long goalId = 0;  // the collection that a quest asks for
    PlayerSnapshot player;
};

}  // namespace Gui::Collections
