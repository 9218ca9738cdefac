#pragma once

#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUIArrowScroll;
struct Collection;
struct CollectionType;

namespace Gui::Collections {

class Window;

/// The collections of one kind, some at a time.
class Page : public GUIPropertyPage {
public:
    Page(const CollectionType& type, Window& window);

    const CollectionType& getCollectionType() const { return type; }
    /// Turns to it; select: with an arrow at its prize.
    void setPageUsingCollectionId(long collectionId, bool select);
    /// The arrow goes.
    void removeSelection();

    void onLoad() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void setItemsPage(size_t page);
    int rowsPerPage() const { return getClientHeight() <= 460 ? 1 : 2; }

    const CollectionType& type;
    Window& window;
    std::vector<const Collection*> collections;
    size_t itemsPage = 0;
    long selectedId = 0;
    GUIFrame* rows = nullptr;
    GUIArrowScroll* scroll = nullptr;
};

/// A collection: its items, what else it takes, and the prize.
class PageItem : public Gui::Showing<GUIFrame> {
public:
    PageItem(const Collection& collection, int width, int height, bool isSelected, Window& window);

protected:
    void fill() override;

private:
    std::vector<long> countThings() const;
    long countPrizes() const;
    GUIFrame* createNeeds(bool& isFull) const;
    GUIFrame* createPrize(bool isFull);

    const Collection& collection;
    const bool isSelected;
    Window& window;
    std::vector<long> shown;  // how many of each thing
};

}  // namespace Gui::Collections
