#pragma once

#include <vector>

#include "game/gui/tabs/property_sheet.h"

class GUIOptionItem;
class GUIOptions;

/// Pages that are chosen with options, which the owner puts where he wants them. Only the current page is in
/// the switcher. Pages must be open: the switcher neither opens nor closes them.
class GUIPageSwitcher : public GUIFrame {
public:
    /// selector: may be null, or come later.
    static GUIPageSwitcher* create(int width, int height, GUIOptions* selector);
    GUIPageSwitcher(int width, int height, GUIOptions* selector);
    void attachPageSelector(GUIOptions* selector);

    /// The first page is shown at once.
    void addPage(GUIPropertyPage* page);
    /// The current page stays on show.
    void removePage(GUIPropertyPage* page);
    /// Lets the last page go when no other is left.
    void afterPageRemove();
    void removeAllPages();
    int getPagesCount() const { return int(pages.size()); }
    /// Null outside the switcher.
    GUIPropertyPage* getPageByIndex(unsigned index) const;
    GUIOptionItem* findOptionByPage(const GUIPropertyPage* page) const;

    void setCurrentPage(GUIPropertyPage* page);
    GUIPropertyPage* getCurrentPage() const { return current.get(); }
    void load();
    void unload();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    std::vector<engine::intrusive_ptr<GUIPropertyPage>> pages;
    engine::intrusive_ptr<GUIPropertyPage> current;
    engine::intrusive_ptr<GUIOptions> selector;
};
