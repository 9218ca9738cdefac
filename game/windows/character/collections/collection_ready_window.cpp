#include "game/windows/character/collections/collection_ready_window.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/windows/items/cells/item_cell.h"

using namespace Gui::Kit;

namespace {

constexpr int Width = 394;
constexpr engine::Rgb Green{0, 102, 0};

}  // namespace

GUICollectionReadyWindow* GUICollectionReadyWindow::createCollectionReadyWindow() {
    return engine::create<GUICollectionReadyWindow>();
}

GUICollectionReadyWindow::GUICollectionReadyWindow() : GUIWindow2(Titled) {
    setTitle(TRANSLATE("Коллекция собрана"));
    setDelaydOpenAfterFight(true);
    setIsForeground(true);  // whoever taps on would bring the window below it in front
    setSoundForAction(Opened, "vesko_collections.mp3");
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    Model::sharedInstance()->addEventListener(EvtCollectionChanged, EventListener::weakFromThis());
}

void GUICollectionReadyWindow::onEvent(Evt, EventDispatcher&, const EventParams& params) {
    onCollectionReady(eventParam<long>(params, "collectionId"));
}

void GUICollectionReadyWindow::onCollectionReady(long id) {
    if (!World::sharedInstance()->collections.get(id)) return;
    collectionId = id;
    open();
}

void GUICollectionReadyWindow::onOpen() {
    if (content) removeWidget(content, true, true);
    content = nullptr;
    const World& world = *World::sharedInstance();
    if (const Collection* const collection = world.collections.get(collectionId)) {
        content = GUIFrame::frame(Width, 0);
        content->setIsAutoHeight(true)->setClientMargin(0, 10, 0, 10);
        content->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column, 10);
        GUIFrame* const banner = GUIFrame::frame(Width, 60);
        GUISprite* const words =
            GUISprite::spriteWithName(world.localizedResource("gui/bigCongratulationTitle.png"));
        words->setPosition(Width / 2, 60, Place::CentreX | Place::Top);
        banner->addWidget(words);
        GUIFrame* const cells = GUIFrame::frame(Width, 0);
        cells->setIsAutoHeight(true)->setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Block, 4);
        for (const auto& [position, id] : collection->items) {
            GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/bottom/bottom_cell.png", "");
            cell->setCell(id);
            cells->addWidget(cell);
        }
        stack(content, {createLabel(TRANSLATE("Вы собрали коллекцию")),
                        createLabel("\"" + collection->title + "\"", Green), banner,
                        createLabel(TRANSLATE("Изъяты следующие элементы")), cells,
                        createGreenButton(TRANSLATE("Закрыть"), [this] { close(); })});
        addWidget(content);
    }
    setPositionToWinCenter(this, Place::Centre);
    GUIWindow2::onOpen();
}
