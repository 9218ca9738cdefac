#include "game/windows/character/collections/collections_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/money.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/collections/collection_items.h"
#include "game/windows/character/collections/collections_page.h"
#include "game/windows/character/reputations/reputation_rows.h"

using namespace Gui::Kit;

Gui::Collections::Window::Window() : Showing(Big) {
    setIsStayAlone(true);
    setDefaultSizeAndPlace();
    setIsHideChat(true);
    setSuperTitle(TRANSLATE("Коллекции"));
    setSoundForAction(Opened, "collections.mp3");
    setLayout(Column);
    sheet = GUIPropertySheet::propertySheet({getClientWidth(), getClientHeight()}, true, 0,
                                            getRightButtonsWidth());
    addWidget(sheet);
    std::vector<const CollectionType*> types;
    for (const auto& [id, type] : World::sharedInstance()->collectionTypes) types.push_back(&type);
    std::ranges::stable_sort(types, {}, &CollectionType::order);
    for (const CollectionType* const type : types)
        sheet->addPageWithoutLoading(engine::create<Page>(*type, *this));
    follow({EvtUserEntered, EvtUserAttrsChanged});
}

Gui::Collections::Page* Gui::Collections::Window::pageOf(long collectionTypeId) const {
    for (int i = 0; i < sheet->getPagesCount(); ++i) {
        auto* const page = dynamic_cast<Page*>(sheet->getPageByIndex(i));
        if (page && page->getCollectionType().id == collectionTypeId) return page;
    }
    return nullptr;
}

void Gui::Collections::Window::setPageUsingCollectionTypeId(long collectionTypeId) {
    sheet->selectPage(pageOf(collectionTypeId));
}

// What the player asks for goes before the quest's page, which comes up with the window.

void Gui::Collections::Window::showOnCollectionTypePage(long collectionTypeId) {
    open();
    setPageUsingCollectionTypeId(collectionTypeId);
}

void Gui::Collections::Window::showUsingCollectionId(long collectionId, bool select) {
    open();
    turnTo(collectionId, select);
}

void Gui::Collections::Window::turnTo(long collectionId, bool select) {
    const Collection* const collection = World::sharedInstance()->collections.get(collectionId);
    Page* const page = collection ? pageOf(collection->collectionType) : nullptr;
    if (!page) return;
    page->setPageUsingCollectionId(collectionId, select);
    sheet->selectPage(page);
}

void Gui::Collections::Window::onOpen() {
    sheet->load();
    goal.renew();
    Showing::onOpen();
}

void Gui::Collections::Window::setGoalHilight(const TargetObjectVO& target) {
    goal.set({target.getId()});
    refresh();
}

void Gui::Collections::Window::removeGoalHilight() {
    goal.clear();
    refresh();
}

void Gui::Collections::Window::fill() {
    const bool isNew = goal.takeNew();
    if (isNew || !goal.getFirst()) removeSelection();
    if (isNew) turnTo(goal.getFirst(), true);
    if (const auto* const page = dynamic_cast<Page*>(sheet->getCurrentPage()))
        fillCaption(page->getCollectionType());
}

void Gui::Collections::Window::removeSelection() {
    for (int i = 0; i < sheet->getPagesCount(); ++i) {
        if (auto* const page = dynamic_cast<Page*>(sheet->getPageByIndex(i))) page->removeSelection();
    }
}

void Gui::Collections::Window::collect(const Collection& collection) {
    World& world = *World::sharedInstance();
    const bool isDiscount = collection.id == world.getPaymentSettings().discountCollection;
    if (isDiscount && world.user()->moneyBonus.expireTime > core::services().serverTime()) {
        return world.gui()->showAlert(
            TRANSLATE("Коллекция"),
            TRANSLATE("Невозможно собрать коллекцию, время действия текущего бонуса не истекло"));
    }
    handInCollection(collection.id);
}

void Gui::Collections::Window::fillCaption(const CollectionType& type) {
    GUIFrame* const caption = sheet->getCaptionFrame();
    caption->removeAllWidgets();
    caption->setClientMargin(10, 0, 10, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    GUIFrame* const title = frame();
    title->setIsAutoHeight(true)->setLayout(Column);
    title->addWidget(createLabel(type.title, Brown, Default::Font::largeBold()));
    caption->addWidget(title);
    if (type.repId) caption->addWidget(Reputations::Detail::getReputationProgressFrame(type.repId));
    Gui::Layout::setWidgetWidthToMax(title);
}

void Gui::Collections::Window::setPropertySheetHeader(const CollectionType& type) {
    fillCaption(type);
    removeAllWindowButtons();
    const long reputationId = type.repId;
    const int button = addWindowButton(TRANSLATE("К репутации"), [reputationId] {
        if (reputationId)
            World::sharedInstance()->gui()->openReputationWindowOnCurrentReputationRank(reputationId);
    });
    if (!reputationId) getWindowButtonByIndex(button)->setOpacity(127);
    addWindowButton(TRANSLATE("Подробнее"), [url = type.url] {
        World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Коллекция"), url);
    });
    sheet->setTabPanelButtonOffset(0, getRightButtonsWidth());
}
