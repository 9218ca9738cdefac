#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/marked_goal.h"

struct Collection;
struct CollectionType;

namespace Gui::Collections {

class Page;

/// All collections, on a page for each kind.
class Window : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    Window();

    /// Opens on that page.
    void showOnCollectionTypePage(long collectionTypeId);
    /// Turns to it only.
    void setPageUsingCollectionTypeId(long collectionTypeId);
    /// Opens on the collection; select: with an arrow at its prize.
    void showUsingCollectionId(long collectionId, bool select);

    // For its pages.
    void setPropertySheetHeader(const CollectionType& type);
    /// Exchanges it for its prize; not again before the server has answered.
    void collect(const Collection& collection);

    void onOpen() override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;

protected:
    void fill() override;

private:
    Page* pageOf(long collectionTypeId) const;
    void turnTo(long collectionId, bool select);
    void removeSelection();
    void fillCaption(const CollectionType& type);

    GUIPropertySheet* sheet;
    MarkedGoal goal;
};

}  // namespace Gui::Collections
