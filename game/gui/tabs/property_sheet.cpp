/*
 * Shows one page at a time below a strip of tabs. Each tab carries a pointer to its page as user
 * data, so the strip's list of tabs is also the sheet's index of pages. A touch on a tab comes
 * back as SelectionChanged and goes to setCurrentPage; selectPage marks the tab itself and then
 * takes the same way. setCurrentPage unloads and closes the old page before load() fills and opens
 * the new one.
 */
#include "game/gui/tabs/property_sheet.h"

#include <utility>

#include "game/gui/kit/look.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace {

// The cast relies on addPageWithoutLoading, which stores a GUIPropertyPage there. No tab gives no
// page, so a wrong index or an empty selection ends as null.
GUIPropertyPage* pageOf(const GUITab* tab) {
    return tab ? static_cast<GUIPropertyPage*>(tab->getTabUserData()) : nullptr;
}

GUIWidget* tabBody(const GUIPropertyPage& page, int labelWidth) {
    GUIFrame* const body = GUIFrame::row(2);
    if (!page.getIconName().empty()) {
        body->addWidget(GUILazySprite::lazySprite(page.getIconName(), page.getRetinaIcon()));
    }
    if (!page.getTitle().empty()) {
        GUILabel* const label = GUILabel::labelWithString(page.getTitle(), Gui::Default::Font::normalBold(),
                                                          labelWidth, GUIWidget::Centre);
        label->setColor(engine::Rgb{64, 32, 0});
        body->addWidget(label);
    }
    // With neither icon nor title there is nothing to take a width from.
    if (body->getWidgetCount() == 0) body->setIsAutoWidth(false)->setWidth(32);
    return body;
}

}  // namespace

GUIPropertyPage::GUIPropertyPage(const std::string& iconName, bool retinaIcon, const std::string& title)
    : iconName(iconName), title(title), retinaIcon(retinaIcon) {
    beginClosed();
}

GUIPropertySheet* GUIPropertySheet::propertySheet(const engine::Size& size, bool withCaption, int leftOffset,
                                                  int rightOffset) {
    return engine::create<GUIPropertySheet>(size, withCaption, leftOffset, rightOffset);
}

GUIPropertySheet::GUIPropertySheet(const engine::Size& size, bool withCaption, int leftOffset,
                                   int rightOffset)
    : tabs(GUITabPanel::tabPanelDefault(int(size.width))), pages(GUIFrame::frame()) {
    setTabPanelButtonOffset(leftOffset, rightOffset);
    tabs->setDelegate(this, 0);
    if (withCaption) caption = GUITabPanel::tabPanelCaptionFrameDefault(int(size.width));
    addWidget(tabs, 100, 0)->addWidget(caption, 99, 1)->addWidget(pages, 1, 2);
    // Runs once the parts exist, because the override passes the widths on to them.
    setWidthAndHeight(int(size.width), int(size.height));
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
}

void GUIPropertySheet::addPage(GUIPropertyPage* page, int labelWidth) {
    addPageWithoutLoading(page, labelWidth);
    if (!current) selectPage(page);
}

void GUIPropertySheet::addPageWithoutLoading(GUIPropertyPage* page, int labelWidth) {
    GUITab* const tab = GUITab::tabWithBody(tabBody(*page, labelWidth));
    tab->setTabUserData(page);
    // The id 0 makes the tab's position its id, which getPageByIndex relies on: the third page
    // gets 2.
    tabs->addTab(tab, 0);
    pages->addWidget(page);
}

void GUIPropertySheet::removePage(GUIPropertyPage* page) {
    GUITab* const tab = tabByPage(page);
    if (!tab) return;
    const bool wasCurrent = current == page;
    // Emptied first, so that setCurrentPage finds no old page to unload when the next one is
    // chosen.
    if (wasCurrent) current = nullptr;
    pages->removeWidget(page, false, true);
    tabs->removeTab(tab);
    // Ids must stay equal to positions. Without page 1 the ids 0, 1, 2 become 0, 2; left so, index
    // 1 would find nothing and the next page added would get a second 2.
    for (int i = 0; i < getPagesCount(); ++i) tabs->getTabs()[i]->setId(i);
    if (wasCurrent) return selectPage(getPageByIndex(0));
    // Its tab was just touched.
    if (!tabs->getSelectedTab()) selectPage(current.get());
}

void GUIPropertySheet::removeAllPages() {
    current = nullptr;
    tabs->removeAllTabs();
    pages->removeAllWidgets(false);
}

int GUIPropertySheet::getPagesCount() const { return tabs->getTabCount(); }
GUIPropertyPage* GUIPropertySheet::getPageByIndex(long index) const {
    return pageOf(tabs->getTabById(index));
}

GUITab* GUIPropertySheet::tabByPage(const GUIPropertyPage* page) const {
    for (const auto& tab : tabs->getTabs()) {
        if (pageOf(tab.get()) == page) return tab.get();
    }
    return nullptr;
}

void GUIPropertySheet::selectPage(GUIPropertyPage* page) {
    const GUITab* const tab = tabByPage(page);
    if (!tab) return;
    // Selecting by code sends no SelectionChanged, hence the direct call that follows.
    tabs->selectTabById(tab->getId());
    setCurrentPage(page);  // which may choose another one or leave
}

void GUIPropertySheet::setCurrentPage(GUIPropertyPage* page) {
    if (current == page) return;
    // The reference in old keeps the page alive until both calls are done, even if it is removed
    // meanwhile.
    if (const auto old = std::exchange(current, nullptr)) {
        old->unload();
        old->close();
    }
    current = page;
    if (!page) return;
    // Before load(), so that onLoad can build for the final size.
    page->setWidthAndHeight(pages->getClientWidth(), pages->getClientHeight());
    load();
}

void GUIPropertySheet::load() {
    // Comes back here through setCurrentPage with a page set. An empty sheet stops in selectPage,
    // which finds no tab.
    if (!current) return selectPage(getPageByIndex(0));
    const auto page = current;  // it may choose another one
    page->load();
    // If onLoad chose another page, this one has already been closed and must not open over it.
    if (page == current) page->open();
}

void GUIPropertySheet::unload() {
    if (!current) return;
    // It stays current, so the next load() brings back the same page.
    const auto page = current;
    page->unload();
    page->close();
}

void GUIPropertySheet::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == tabs && action == SelectionChanged) setCurrentPage(pageOf(tabs->getSelectedTab()));
}

void GUIPropertySheet::setTabPanelButtonOffset(int left, int right) { tabs->setButtonOffset(left, right); }

void GUIPropertySheet::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    tabs->setWidth(getClientWidth());
    if (caption) caption->setWidth(getClientWidth());
    const int used = tabs->getHeight() + (caption ? caption->getHeight() : 0);
    // The pages get what is left: of 400 with tabs of 50 and a caption of 30, that is 320.
    pages->setWidthAndHeight(getClientWidth(), getClientHeight() - used);
    for (const auto& page : pages->getWidgets()) {
        page->setWidthAndHeight(pages->getClientWidth(), pages->getClientHeight());
    }
}
