#include "game/windows/economy/auction/auction.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/model/task_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/auction/full_preview_page.h"
#include "game/windows/economy/auction/my_pages.h"

GUIAuction* GUIAuction::createAuctionWindow() { return engine::create<GUIAuction>(); }

GUIAuction::GUIAuction()
    : GUIWindow2(Big),
      searchPage(GUIFullPreviewPage::fullPreviewPage()),
      myLotsPage(GUIMyLotsPage::myLotsPage()) {
    setSuperTitle(TRANSLATE("Аукцион"));
    setDefaultSizeAndPlace();
    setIsHideChat(true);
    setSoundForAction(Opened, "auction.mp3");
    sheet = GUIPropertySheet::propertySheet(engine::Size(float(getClientWidth()), float(getClientHeight())),
                                            false, 0, 0);
    sheet->setPosition(getClientLeft(), getClientBottom(), Place::BottomLeft);
    addWidget(sheet);
    for (GUIPropertyPage* const page : std::initializer_list<GUIPropertyPage*>{
             searchPage, myLotsPage, GUIMyBidsPage::myBidsPage(), GUIMyBuyingPage::myBuyingPage(),
             GUIMySalesPage::mySalesPage()})
        sheet->addPage(page);
}

void GUIAuction::toggle() {
    if (getIsOpen()) return close();
    getParentFrame()->closeStayAloneWidgetsExcept(this);
    openWithItemTplFinding(goal.getFirst());
    open();
}

/// A number pad that the old page has opened goes with it.
void GUIAuction::turnTo(GUIPropertyPage* page) {
    if (sheet->getCurrentPage() != page) World::sharedInstance()->gui()->hideNumpad();
    sheet->selectPage(page);
}

void GUIAuction::openWithLotCreation(const std::string& itemId) {
    turnTo(myLotsPage);
    myLotsPage->switchToCreateMode(itemId);
    open();
}

void GUIAuction::openWithItemTplFinding(long itemTplId) {
    const ItemTpl* const article = World::sharedInstance()->itemTpls.get(itemTplId);
    if (!article) return;
    turnTo(searchPage);
    searchPage->searchByName(article->title);
    open();
}

void GUIAuction::setGoalHilight(const TargetObjectVO& target) { goal.set({target.getId()}); }

/// Whoever opens it says what it opens for.
void GUIAuction::onOpen() {
    goal.skip();
    GUIWindow2::onOpen();
}

void GUIAuction::update(float dt) {
    if (getIsOpen() && goal.isNew()) openWithItemTplFinding(goal.getFirst());
    GUIWindow2::update(dt);
}
