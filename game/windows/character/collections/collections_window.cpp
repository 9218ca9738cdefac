#include "game/windows/character/collections/collections_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/screens/main/main_gui.h"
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
    addWidget(sheet, 0, 0, true);
    std::vector<const CollectionType*> types;
    for (const auto& [id, type] : World::sharedInstance()->collectionTypes) types.push_back(&type);
    std::ranges::stable_sort(types, {}, &CollectionType::order);
    for (const CollectionType* const type : types)
        sheet->addPageWithoutLoading(engine::create<Page>(*type, *this));
    follow({EvtUserEntered, EvtBagChanged, EvtItemDropped, EvtUserAttrsChanged});
}

Gui::Collections::Page* Gui::Collections::Window::pageOf(long collectionTypeId) const {
    for (int i = 0; i < sheet->getPagesCount(); ++i) {
        auto* const page = dynamic_cast<Page*>(sheet->getPageByIndex(i));
        if (page && page->getCollectionType().id == collectionTypeId) return page;
    }
    return nullptr;
}

void Gui::Collections::Window::showOnCollectionTypePage(long collectionTypeId) {
    sheet->selectPage(pageOf(collectionTypeId));
    open();
}

void Gui::Collections::Window::showUsingCollectionId(long collectionId, bool select) {
    turnTo(collectionId, select);
    open();
}

void Gui::Collections::Window::turnTo(long collectionId, bool select) {
    const Collection* const collection = World::sharedInstance()->collections.get(collectionId);
    Page* const page = collection ? pageOf(collection->collectionType) : nullptr;
    if (!page) return;
    page->setPageUsingCollectionId(collectionId, select);
    sheet->selectPage(page);
}

/// The quest's page comes up with the window; then the player is free to leave it.
void Gui::Collections::Window::onOpen() {
    if (goalId) turnTo(goalId, true);
    Showing::onOpen();
}

void Gui::Collections::Window::setGoalHilight(const TargetObjectVO& target) {
    const bool isNew = goalId != target.getId();
    goalId = target.getId();
    if (isNew && getIsOpen()) turnTo(goalId, true);
}

void Gui::Collections::Window::fill() {
    if (player.update() || !sheet->getCurrentPage()) sheet->load();
}

void Gui::Collections::Window::setPropertySheetHeader(const CollectionType& type) {
    GUIFrame* const caption = sheet->getCaptionFrame();
    caption->removeAllWidgets();
    caption->setLayout(Row, 10);
    caption->addWidget(createLabel(type.title, Brown, Default::Font::largeBold()), 0, 0, true);
    removeAllWindowButtons();
    const long reputationId = type.repId;
    if (reputationId)
        caption->addWidget(Reputations::Detail::getReputationProgressFrame(reputationId), 0, 0, true);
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
