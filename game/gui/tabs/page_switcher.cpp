/*
 * Shows one page at a time and ties each page to an option through the option's data. A selection
 * comes in as an action, and setCurrentPage() unloads and removes the old page before it fits,
 * adds and loads the new one. The list and the current page hold separate references, so a page
 * that left the list can stay on show.
 */
#include "game/gui/tabs/page_switcher.h"

#include <utility>

#include "game/gui/tabs/options.h"

GUIPageSwitcher* GUIPageSwitcher::create(int width, int height, GUIOptions* selector) {
    return engine::create<GUIPageSwitcher>(width, height, selector);
}

GUIPageSwitcher::GUIPageSwitcher(int width, int height, GUIOptions* selector) {
    setWidthAndHeight(width, height);
    attachPageSelector(selector);
}

// Options are made in addPage() only, so attach the selector before adding the pages that need
// one.
void GUIPageSwitcher::attachPageSelector(GUIOptions* newSelector) {
    selector = newSelector;
    if (selector) selector->setDelegate(this, 0);
}

void GUIPageSwitcher::addPage(GUIPropertyPage* page) {
    pages.push_back(page);
    if (selector) selector->addItem(page->getTitle(), page->getIconName())->setData(page);
    // Works without a selector as well, and doesn't rely on the selection of the first option,
    // which came before its data was set.
    if (!current) setCurrentPage(page);
}

void GUIPageSwitcher::removePage(GUIPropertyPage* page) {
    // The option goes first, because its data is a plain pointer that doesn't keep the page alive.
    // A found option also means that there is a selector.
    if (GUIOptionItem* const option = findOptionByPage(page)) selector->removeItem(option);
    std::erase(pages, page);
}

void GUIPageSwitcher::afterPageRemove() {
    if (!pages.empty()) return;
    removeWidget(current.get(), false);
    current = nullptr;
}

void GUIPageSwitcher::removeAllPages() {
    pages.clear();
    if (selector) selector->clear();
    afterPageRemove();
}

GUIPropertyPage* GUIPageSwitcher::getPageByIndex(unsigned index) const {
    return index < pages.size() ? pages[index].get() : nullptr;
}

GUIOptionItem* GUIPageSwitcher::findOptionByPage(const GUIPropertyPage* page) const {
    for (int i = 0; selector && i < selector->itemsCount(); ++i) {
        GUIOptionItem* const option = selector->itemById(i);
        if (option->getData() == page) return option;
    }
    return nullptr;
}

void GUIPageSwitcher::setCurrentPage(GUIPropertyPage* page) {
    if (current == page) return;
    // The current page is already null while the old one unloads, and the local reference keeps
    // the old one alive until it is removed.
    if (const auto old = std::exchange(current, nullptr)) {
        old->unload();
        removeWidget(old.get(), false);
    }
    current = page;
    if (!page) return;
    page->setWidthAndHeight(getWidth(), getHeight());
    addWidget(page);
    // Comes last, so that the page has its size and its place in the switcher when it loads.
    load();
}

void GUIPageSwitcher::load() {
    // The local reference keeps the page alive until its load() returns.
    const auto page = current;  // it may choose another one
    if (page) page->load();
}

void GUIPageSwitcher::unload() {
    const auto page = current;
    if (page) page->unload();
}

void GUIPageSwitcher::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender != selector || action != SelectionChanged) return;
    const GUIOptionItem* const option = selector->getSelectedItem();
    // The cast is valid only for data stored as a GUIPropertyPage pointer, as addPage() does. When
    // nothing is selected, as after removing the selected option, the page stays.
    if (option) setCurrentPage(static_cast<GUIPropertyPage*>(option->getData()));
}
