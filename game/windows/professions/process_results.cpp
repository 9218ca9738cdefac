#include "game/windows/professions/process_results.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/queues.h"
#include "game/data/spells.h"
#include "game/fight/view/results/negative_damaged_items.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr char Harvest[] = "farmPointGather";
constexpr int Width = 396, Border = 16;
/// What stands above and below the awards: the ribbon, the button, the bars of the screen.
constexpr int OtherHeight = 260;

const Bag& bag() { return world().user()->bag; }

void updateMap(AmfMap<long>& target, const AmfMap<long>& source) {
    for (const auto& [key, count] : source) target[key] += count;
}

}  // namespace

// The awards

GUIAwardsFrame::GUIAwardsFrame(const ProcessResultsData& results, int width)
    : GUIFrame(width, 0), received(results.dropItems), items(GUIListPanel::listPanel(true)), cells(items) {
    setIsAutoHeight(true)->setLayout(Column, 4);
    if (!received.empty()) {
        GUIFrame* const section = createAndAddSubFrame();
        items->setMinListAnchor(Place::Centre);
        items->setListMargin(0, 4, 0, 4);
        items->setWidthAndHeight(section->getClientWidth(), 0);
        section->addWidget(items);
    }
    GUIFrame* gains = nullptr;
    for (const auto& [code, amount] : results.attrs) {
        const Attr* const attr = world().attrs.get(code);
        if (!attr) continue;
        if (!gains) gains = createAndAddSubFrame();
        gains->setClientMargin(0, 8, 0, 8);
        gains->addWidget(createLabel(Vesko::format("%s +%ld", attr->title, amount), Brown, Font::normal()));
    }
    if (results.money) addMoney(*results.money);
    for (const bool isSecond : {true, false}) {
        const long amount = isSecond ? results.honor2 : results.honor;
        if (!amount) continue;
        GUIHonor* const honor = GUIHonor::createHonor(true, isSecond);
        honor->setHonor(int(amount));
        createAndAddSubFrame()->addWidget(honor);
    }
    if (results.exp) {
        auto* const exp = engine::create<GUIExp>(true, Font::hugeBold());
        exp->setExp(int(results.exp));
        createAndAddSubFrame()->addWidget(exp);
    }
    addWidget(createLabel(getWidgetCount() ? TRANSLATE("Вы получили") : TRANSLATE("Вы ничего не получили"),
                          Brown, Font::largeBold()));
}

/// Each stands above those before it.
GUIFrame* GUIAwardsFrame::createAndAddSubFrame() {
    GUIFrame* const section = frame(getWidth(), 0);
    section->setIsAutoHeight(true)->setLayout(Column);
    section->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));
    addWidget(section);
    return section;
}

void GUIAwardsFrame::addMoney(const Money& money) {
    if (money.getRealCoins() < 1 && money.getGameCoins() < 1) return;
    GUIFrame* const section = createAndAddSubFrame();
    if (money.getRealCoins() >= 1) {
        GUIMoney* const real = GUIMoney::createMoneyWithSize(true);
        real->setReal(int(money.getRealCoins()));
        section->addWidget(real);
    }
    if (money.getGameCoins() >= 1) {
        GUIMoney* const coins = GUIMoney::createMoneyWithSize(true);
        coins->setMoney(int(money.getGameCoins()), true);
        section->addWidget(coins);
    }
}

void GUIAwardsFrame::refreshItems() {
    if (received.empty()) return;  // nor is there a list
    cells.show(bag().items, [this](const ItemData& item, GUIItemCell* cell) -> GUIItemCell* {
        const long* const count = received.get(item.getId());
        if (!count || !item.getArticle()) return nullptr;
        const long now = item.getPlaceCount(ItemPlace::Bag);
        long& before = most[item.getId()];
        before = std::max(before, now);
        const long left = *count + now - before;
        if (left < 1) return nullptr;
        if (!cell) cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", ItemPlace::Bag);
        cell->setItem(item, int(left));
        cell->setIsVisibleQuantityLabel(true);
        return cell;
    });
}

// The window

GUIProcessResults* GUIProcessResults::createGuiProcessResults() {
    return engine::create<GUIProcessResults>();
}

GUIProcessResults::GUIProcessResults() : Showing(Titled), list(GUIListPanel::listPanel(false)) {
    setIsCloseButton(false);
    setIsForeground(true);  // whoever taps on would bring the window below it in front
    setWidth(Width);
    setIsAutoHeight(true)->setLayout(Column);
    GUIFrame* const content = column(10);
    content->setClientMargin(0, 10, 0, 20);
    stack(content, {list, createColorButton(TRANSLATE("Закрыть"), "Green", [this] { close(); })});
    addWidget(content);
    follow({EvtProcessResults, EvtItemChanged, EvtItemDropped, EvtBagChanged});
}

void GUIProcessResults::onNews(Evt evt, const EventParams& params) {
    if (evt != EvtProcessResults) return;
    const auto& news = eventParam<ProcessResultsData>(params, "data");
    if (!world().gui()->isFightMode()) return openWithResults(news);
    delayedResults = news;
    isDelayed = true;
}

void GUIProcessResults::setFightMode(bool fight) {
    if (!fight) openDelayed();
}

void GUIProcessResults::openDelayed() {
    if (!isDelayed) return;
    isDelayed = false;
    openWithResults(delayedResults);
}

void GUIProcessResults::openWithResults(const ProcessResultsData& news) {
    const bool isMore = getIsOpen() && results.type == Harvest && news.type == Harvest;
    ProcessResultsData sum = news;
    if (isMore) {
        updateMap(sum.dropItems, results.dropItems);
        updateMap(sum.damagedItems, results.damagedItems);
        updateMap(sum.attrs, results.attrs);
        sum.exp += results.exp;
    } else {
        close();
    }
    results = sum;
    showAwards();
    showDamagedItems();
    fillHeader();
    setIsForeground(true);
    isMore ? getParentFrame()->moveWidgetOnTop(this) : open();
    refresh();
}

void GUIProcessResults::showAwards() {
    const int width = getClientWidth() - 2 * Border;
    list->clearList();
    awards = engine::create<GUIAwardsFrame>(results, width);
    awards->refreshItems();
    list->addListItem(awards);
    list->setWidthAndHeight(width, heightForAwards());
}

int GUIProcessResults::heightForAwards() const {
    return std::min(list->getContentHeight(), world().gui()->getHeight() - OtherHeight);
}

/// Below the window.
void GUIProcessResults::showDamagedItems() {
    if (damaged) removeWidget(damaged, true, true);
    damaged = nullptr;
    if (!results.damagedItems.empty()) {
        damaged = GUINegativeDamagedItems::negativeDamagedItems(Width - Border, results.damagedItems);
        damaged->setIsPined(true);
        damaged->setPosition(Border / 2, 0, Place::Left | Place::Top);
        addWidget(damaged);
    }
    place();
}

void GUIProcessResults::place() {
    const MainGUI& screen = *world().gui();
    setPosition(screen.getWidth() / 2, (screen.getHeight() + (damaged ? damaged->getHeight() : 0)) / 2,
                Place::Centre);
}

void GUIProcessResults::fill() {
    if (awards) awards->refreshItems();
    if (damaged) damaged->refreshCells();
    const int height = heightForAwards();
    if (height <= list->getHeight()) return;
    list->setWidthAndHeight(list->getWidth(), height);  // the server has told of the things only now
    place();
    fillHeader();
}

void GUIProcessResults::fillHeader() {
    if (results.type != "bg" || !results.winner)
        return buildHeader(world().localizedResource("gui/bigCongratulationTitle.png"), "", "");
    const BgTpl* const battleground = world().bgTpls.get(results.bgTplId);
    const std::string icon = battleground ? battleground->winnerResultIcon : "";
    if (*results.winner)
        buildHeader("static/data/gui/fight/ribbonGreen.png", world().localizedResource("gui/youWinText.png"),
                    icon);
    else
        buildHeader("static/data/gui/fight/ribbonRed.png", world().localizedResource("gui/youLoseText.png"),
                    icon);
}

void GUIProcessResults::buildHeader(const std::string& ribbon, const std::string& text,
                                    const std::string& icon) {
    if (header) removeChild(header.get(), false);
    header = GUISprite::spriteWithName(ribbon);
    header->setPosition(getWidth() / 2, getClientHeight() + 60, Place::CentreX | Place::Top);
    addChild(header.get(), 10);
    const auto put = [this](const std::string& picture, int above, int z) {
        if (picture.empty()) return;
        GUISprite* const sprite = GUISprite::spriteWithName(picture);
        sprite->setPosition(header->getWidth() / 2, header->getHeight() + above, Place::CentreX | Place::Top);
        header->addChild(sprite, z);
    };
    put(text, -16, 1);
    put(icon, 84, 2);
}
