#include "game/screens/main/notifications/item_notices.h"

#include <algorithm>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/collections.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/notifications/items_frame.h"
#include "game/windows/character/collections/collection_items.h"
#include "game/windows/character/pers_window.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Alarming{168, 0, 0};

const Bag& bag() { return World::sharedInstance()->user()->bag; }

GUIWidget* createItemCell(long itemTplId, const std::string& place) {
    GUIItemCell* const cell = GUIItemCell::itemCell("static/data/gui/bottom/bottom_cell.png", place);
    cell->setItem(itemTplId);
    cell->setIsEnchantsVisible(false);
    return cell;
}

GUIWidget* createItemCell(const ItemData& item) {
    return item.getArticle() ? createItemCell(item.getArticle()->id, ItemPlace::RepUp) : nullptr;
}

/// A text in the colour of an item's quality.
GUIWidget* createItemText(const std::string& text, const ItemTpl* article) {
    const Quality* const quality =
        article ? World::sharedInstance()->qualities.get(article->quality) : nullptr;
    return createLabel(text, quality ? engine::Rgb(quality->getColor()) : Brown, Font::normalBold());
}

GUIWidget* createName(const ItemTpl* article) {
    return article ? createItemText("\"" + article->title + "\"", article) : nullptr;
}

GUIWidget* createHeadline(const std::string& text, int width) {
    GUILabel* const headline =
        createText(Utils::to_upper_copy(text), width, GUIWidget::Left, Font::normalBold());
    headline->setColor(Alarming);
    return headline;
}

}  // namespace

namespace Modules::Notifications {

BrokenItem::ItemFrame::ItemFrame(const ItemData& item) : Frame("", {}, defaultMaxElapsedUpdateTime()) {
    setKey(keyOf(item.getId()));
    const auto repair = [this, id = item.getId()] {
        const ItemData* const broken = bag().getItem(id);
        broken ? world().gui()->showRepairWindow(*broken, true) : close();
    };
    GUIFrame* const texts =
        createTextColumn({createItemCell(item)}, {createLightButton(TRANSLATE("Починить и надеть"), repair)});
    stack(texts, {createHeadline(TRANSLATE("Предмет полностью сломался"), texts->getWidth()),
                  createName(item.getArticle())});
}

UniqueItem::ItemFrame::ItemFrame(const ItemData& item)
    : Frame("", {}, defaultMaxElapsedUpdateTime()), expireTime(item.getExpireTime()) {
    const auto showBag = [] {
        GUIPersWindow* const window = world().gui()->getPersWindow();
        if (!window) return;
        window->open();
        window->selectFirstTab();
    };
    GUIFrame* const texts =
        createTextColumn({createItemCell(item)}, {createLightButton(TRANSLATE("В рюкзак"), showBag)});
    if (expireTime > 0) timeLabel = createLabel("", Brown, Font::normalBold());
    stack(texts, {createHeadline(TRANSLATE("Вам выпал уникальный предмет"), texts->getWidth()),
                  createName(item.getArticle()), timeLabel});
    showTimeLeft();
}

void UniqueItem::ItemFrame::update(float dt) {
    showTimeLeft();
    Frame::update(dt);
}

void UniqueItem::ItemFrame::showTimeLeft() {
    if (!timeLabel) return;
    const int seconds = int(std::clamp(expireTime - core::services().serverTime(), 0., 1e9));
    if (std::exchange(secondsLeft, seconds) == seconds) return;
    timeLabel->setString(TRANSLATE("Оставшееся время жизни") + ": " + Utils::secondsToStr(seconds, false, 2));
}

ExpiredItem::ItemFrame::ItemFrame(long itemTplId) : Frame("", {}, 60) {
    GUIFrame* const texts =
        createTextColumn({GUISprite::spriteWithName("static/data/gui/icons/notification/i_sandclock.png")},
                         {createItemCell(itemTplId, ItemPlace::BestAmunit)});
    texts->addWidget(createText(TRANSLATE("Закончилось время жизни одного из ваших предметов"),
                                texts->getWidth(), Left, Font::normalBold()));
}

Collections::ItemFrame::ItemFrame(const Collection& collection, const std::vector<long>& marked)
    : Frame("static/data/gui/icons/notification/i_collections.png", {}, 60), marked(marked) {
    setKey("collection " + std::to_string(collection.id));
    GUIFrame* const cells = row(4, Place::Right | Place::Top);
    for (const auto& [position, itemTplId] : collection.items) cells->addWidget(createCell(itemTplId));
    GUIFrame* const texts = createTextColumn({}, {cells});
    setOnContentClick([id = collection.id] { world().gui()->showCollectionWindowUsingCollectionId(id); });
    const std::string news = isCollectionFull(bag(), collection) ? TRANSLATE("Собрана вся коллекция")
                                                                 : TRANSLATE("Получен элемент коллекции");
    stack(texts,
          {createText(news, texts->getWidth(), Left, Font::normal()),
           createItemText(collection.title, World::sharedInstance()->itemTpls.get(collection.targetItem))});
}

GUIWidget* Collections::ItemFrame::createCell(long itemTplId) const {
    GUIItemCell* const cell =
        GUIItemCell::itemCell("static/data/gui/icons/notification/iconbg.png", ItemPlace::Collections);
    cell->setIsTransparent(true);
    const long count = countForCollection(itemTplId);
    const ItemData* const item = count > 0 ? bag().getItemDataByItemTplId(itemTplId, "") : nullptr;
    item ? cell->setItem(*item, int(count)) : cell->setCell(itemTplId);
    if (std::ranges::find(marked, itemTplId) != marked.end()) {
        cell->showOverlay({255, 255, 0});
    } else if (!item) {
        cell->showOverlay({255, 255, 255});
    }
    return cell;
}

void Collections::addNotificationItems(Gui::Notification::ItemsFrame& strip, long itemTplId) {
    for (const auto& [id, collection] : World::sharedInstance()->collections) {
        const auto isPiece = [=](const auto& item) { return item.second == itemTplId; };
        if (std::ranges::none_of(collection.items, isPiece)) continue;
        std::vector<long> marked;
        const auto* const older =
            dynamic_cast<ItemFrame*>(strip.findNotificationItem("collection " + std::to_string(id)));
        if (older) marked = older->getHighlightItemTplIds();
        marked.push_back(itemTplId);
        strip.addNotificationItem(engine::create<ItemFrame>(collection, marked));
    }
}

}  // namespace Modules::Notifications
