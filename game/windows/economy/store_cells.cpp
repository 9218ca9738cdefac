#include "game/windows/economy/store_cells.h"

#include <GLES/gl.h>

#include <algorithm>
#include <tuple>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/skills_frame.h"
#include "game/windows/items/cells/cell.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int CellId = -68, Space = 4, MostBonuses = 4, DetailsHeight = 32, LabelDepth = 2;
constexpr engine::Rgb DarkRed{168, 0, 0}, Overlay{255, 0, 0}, Black{0, 0, 0};

bool isGlobalStore(long npcId) { return npcId == world().getSettings().globalStoreNpc; }

/// Whether the seller would sell it to the player.
bool isForSale(const NpcItem& offer) {
    return isGlobalStore(offer.npcId) ? isOfferOpen(offer) : offer.restricted.empty();
}

bool isVisible(const NpcItem& offer, long npcId) {
    if (offer.hidden) return false;
    if (!isGlobalStore(npcId) || offer.condVisible.empty()) return true;
    ExpressionContext context;
    context.person = world().user();
    return offer.condVisible.apply(context) != 0;
}

bool passes(const ItemTpl& item, const StoreFilter& filter) {
    if (filter.trend && item.trend != filter.trend && item.recomendedTrend != filter.trend) return false;
    if (item.level && (item.level < filter.minLevel || item.level > filter.maxLevel)) return false;
    return filter.qualities.empty() ||
           std::ranges::find(filter.qualities, item.quality) != filter.qualities.end();
}

}  // namespace

// Which offers, and in which order

long availableSubType(const NpcItem& offer, const StoreFilter& filter) {
    const ItemTpl* const item = world().itemTpls.get(offer.itemTplId);
    if (!item || !passes(*item, filter) || !isVisible(offer, filter.npcId)) return 0;
    const ItemKind* const kind = world().itemKinds.get(item->kindId);
    if (!kind || !world().itemSubtypes.contains(kind->subtypeId)) return 0;
    if (world().user()->getNpcItemMaxCount(offer) == 0) return 0;
    const bool isShown =
        filter.showUnavailable || (world().user()->getLevel() >= item->level && isForSale(offer));
    return isShown ? kind->subtypeId : 0;
}

bool sortItemsFunction(const NpcItem& a, const NpcItem& b) {
    const ItemTpl* const itemA = world().itemTpls.get(a.itemTplId);
    const ItemTpl* const itemB = world().itemTpls.get(b.itemTplId);
    if (!itemA || !itemB) return itemB || (!itemA && a.id > b.id);
    const long real = world().getEnum("moneyType", "real");
    const auto key = [real](const NpcItem& offer, const ItemTpl& item) {
        return std::tuple(-item.trend, -item.quality, std::string_view(item.title), offer.moneyType != real,
                          -offer.id);
    };
    return key(a, *itemA) < key(b, *itemB);
}

// An offer

GUIStoreCell* GUIStoreCell::storeCell() { return engine::create<GUIStoreCell>(); }

GUIStoreCell::GUIStoreCell() : hilight(GUISprite::spriteWithName("static/data/gui/store/item_back.png")) {
    GUISprite* const background = GUISprite::spriteWithName("static/data/gui/store/item_back.png");
    setWidthAndHeight(background->getWidth(), background->getHeight());
    addChild(background, -1);
    hilight->setSpriteOpacity(32);
    hilight->setSpriteBlendFunc({GL_ONE, GL_ONE});
    hilight->setIsVisible(false);
    addChild(hilight, 10);
    setClientMargin(4, 4, 4, 6)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    setIsVisible(false);
}

void GUIStoreCell::clearCell() {
    setIsVisible(false);
    free = true;
    removeAllWidgets();
    offer = {};
    hilight->setIsVisible(false);
}

void GUIStoreCell::setItem(const NpcItem& newOffer) {
    clearCell();
    const ItemTpl* const item = world().itemTpls.get(newOffer.itemTplId);
    if (!item) return;
    offer = newOffer;
    free = false;
    GUIFrame* const left = createPriceColumn(*item);
    addWidget(left);
    addWidget(createText(*item, getClientWidth() - left->getWidth(), left->getWidth()));
    setIsVisible(true);
}

GUIFrame* GUIStoreCell::createPriceColumn(const ItemTpl& item) {
    GUICell* const icon = GUICell::cell("static/data/gui/bagtile.png", ItemPlace::Store);
    icon->setCell(item.id);
    if (!isForSale(offer)) icon->showOverlay(Overlay);
    const long most = offer.single ? 1 : world().user()->getNpcItemMaxCount(offer);
    GUILabel* const limit =
        most < 1 ? nullptr : createLabel(Vesko::format(TRANSLATE("макс. %s"), most), DarkRed, Font::small());

    GUISprite* best = nullptr;
    if (offer.bestdeal) {
        best = GUISprite::spriteWithName("static/data/gui/store/best_buy.png");
        GUILabel* const text = GUILabel::labelWithString("", Font::smallGradient(), best->getWidth(), Centre);
        Gui::Kit::fitText(*text, TRANSLATE("лучшая покупка"), best->getWidth());
        text->setPosition(best->getWidth() / 2, best->getHeight() / 2, Place::Centre);
        best->addChild(text, 1);
    }
    GUIFrame* const left = column(2, Place::CentreX | Place::Top);
    left->setIsAutoWidth(false)->setWidth(icon->getWidth());
    stack(left, {icon, limit, createPriceFrame(icon->getWidth()), best});
    return left;
}

GUIWidget* GUIStoreCell::createPriceFrame(int width) {
    GUIFrame* const frame = column();
    frame->setClientMargin(0, 4, 0, 4);
    frame->setIsAutoWidth(false)->setWidth(width);
    frame->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelDarkYellow()));
    GUIWidget* const price = offer.moneyType || offer.badge ? createPrice(offer, 1, false) : nullptr;
    auto* const money = dynamic_cast<GUIMoney*>(price);
    if (money && money->getWidth() > width - 4) money->minimizeWidth();
    stack(frame, {createLabel(TRANSLATE("Цена"), ButtonBrown, Font::normal()), price});
    return frame;
}

GUIFrame* GUIStoreCell::createText(const ItemTpl& item, int width, int iconHeight) {
    GUIFrame* const about = column(0, Place::Left | Place::Top);
    about->setClientMargin(4, 0, 0, 0);
    about->setIsAutoWidth(false)->setWidth(width);
    GUILabel* const title = Gui::Kit::createText(item.title, about->getClientWidth(), Left, Font::normal());
    const Quality* const quality = world().qualities.get(item.quality);
    const engine::Rgb color = quality ? engine::Rgb(quality->getColor()) : Black;
    title->setColor(color == Black ? ButtonBrown : color);
    title->setLineSpace(-4);
    const Trend* const trend = item.trend ? world().getTrendByCode(item.trend) : nullptr;
    stack(about,
          {title, createLabel(Vesko::format(TRANSLATE("%s уровень"), item.level), Brown, Font::small()),
           trend ? createLabel(TRANSLATE("Класс") + ": " + trend->getTitle(), ButtonBrown, Font::small())
                 : nullptr});
    about->setIsAutoHeight(false)->setHeight(std::max(about->getHeight(), iconHeight));

    GUIFrame* const block = frame(width, getClientHeight() - about->getHeight());
    block->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    addBonuses(*block, item);
    GUIFrame* const text = frame(width, getClientHeight());
    text->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    stack(text, {about, block});
    return text;
}

/// What it does for its wearer, or else its description, which fades out above the word that there is more.
void GUIStoreCell::addBonuses(GUIFrame& block, const ItemTpl& item) {
    GUISkillsFrame* const bonuses = GUISkillsFrame::skillsFrame(block.getClientWidth(), item.skills,
                                                                item.effectDescription, 0, MostBonuses);
    block.setIsClipChildren(false, true);
    if (bonuses->getWidgetCount()) {
        block.addWidget(bonuses);
        return;
    }
    GUIFrame* const details = frame(getClientWidth(), DetailsHeight);
    details->setLayout(Column);
    details->addTileset(
        Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::lightYellowGradientShadowH34()));
    details->addWidget(createLabel(TRANSLATE("подробнее"), ButtonBrown, Font::normal()));
    details->setIsPined(true);
    details->setPosition(block.getWidth(), block.getClientBottom(), Place::Right | Place::Bottom);

    GUIFrame* const room = frame(block.getClientWidth(), block.getClientHeight() - DetailsHeight);
    room->setIsClipChildren(false, true);
    auto* const text = GUICustomRichTextView::customRichText({room->getWidth(), 0});
    text->pushDecoration({false, Font::small(), ButtonBrown});
    text->setText(item.description);
    text->setIsTransparent(true);  // the whole cell is the button
    text->setPosition(2, room->getHeight() - 1, Place::Left | Place::Top);
    GUISprite* const fade = GUISprite::spriteWithName("static/data/gui/store/holder.png");
    fade->setSpriteBlendFunc({GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA});
    if (fade->getSpriteWidth() > 0) fade->setSpriteScaleX(room->getWidth() / fade->getSpriteWidth());
    fade->setSpriteScaleY(1.6f);
    fade->setTLColor({255, 255, 255, 0});
    fade->setTRColor({255, 255, 255, 0});
    fade->setPosition(0, 0, Place::BottomLeft);
    room->addWidget(text)->addWidget(fade, 1);
    block.addWidget(details, 1)->addWidget(room);
}

void GUIStoreCell::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    hilight->setIsVisible(touched);
}

// A page

GUIStoreCells* GUIStoreCells::storeCells(int columns, int rows) {
    auto* const page = engine::create<GUIStoreCells>();
    page->resizeStore(columns, rows);
    return page;
}

GUIStoreCells::GUIStoreCells() {
    setClientMargin(4, 4, 4, 0)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column, Space);
}

void GUIStoreCells::resizeStore(int newColumns, int newRows) {
    columns = newColumns;
    rows = newRows;
    removeAllWidgets();
    cells.clear();
    for (int y = 0; y < rows; ++y) {
        const GUIWidget* const size = GUISprite::spriteWithName("static/data/gui/store/item_back.png");
        // Free cells are invisible, and keep their room all the same.
        GUIFrame* const line = frame(columns * (size->getWidth() + Space) - Space, size->getHeight());
        for (int x = 0; x < columns; ++x) {
            GUIStoreCell* const cell = GUIStoreCell::storeCell();
            cell->setDelegate(this, CellId);
            cell->setPosition(x * (size->getWidth() + Space), 0, Place::BottomLeft);
            line->addWidget(cell);
            cells.push_back(cell);
        }
        addWidget(line, 0, y);
    }
    setPage(page);
}

void GUIStoreCells::setItems(const AmfLongMap<NpcItem>& offers, long npc) {
    npcId = npc;
    items.clear();
    for (const auto& [id, offer] : offers) items.push_back(offer);
}

void GUIStoreCells::setItems(const AmfLongMap<NpcItem>& offers, long subType, const StoreFilter& filter) {
    npcId = filter.npcId;
    items.clear();
    for (const auto& [id, offer] : offers) {
        if (isItemAvailable(offer, subType, filter)) items.push_back(offer);
    }
    std::ranges::sort(items, sortItemsFunction);
}

int GUIStoreCells::getPageCount() const {
    const int size = columns * rows;
    return size ? (int(items.size()) + size - 1) / size : 0;
}

void GUIStoreCells::setPage(int newPage) {
    clearStoreCells();
    if (!getPageCount()) return;
    page = std::clamp(newPage, 0, getPageCount() - 1);
    const size_t first = size_t(page) * cells.size(), end = std::min(first + cells.size(), items.size());
    for (size_t i = first; i < end; ++i) setStoreCell(items[i]);
}

void GUIStoreCells::clearStoreCells() {
    for (GUIStoreCell* const cell : cells) cell->clearCell();
}

void GUIStoreCells::setStoreCell(const NpcItem& offer) {
    const auto cell = std::ranges::find_if(cells, &GUIStoreCell::isFree);
    if (cell != cells.end()) (*cell)->setItem(offer);
}

bool GUIStoreCells::isItemAvailable(const NpcItem& offer, long subType, const StoreFilter& filter) {
    return subType && availableSubType(offer, filter) == subType;
}

bool GUIStoreCells::isItemsAvailable(const AmfLongMap<NpcItem>& offers, long subType,
                                     const StoreFilter& filter) {
    return std::ranges::any_of(
        offers, [&](const auto& entry) { return isItemAvailable(entry.second, subType, filter); });
}

int GUIStoreCells::getItemsCount(const AmfLongMap<NpcItem>& offers, long subType, const StoreFilter& filter) {
    return int(std::ranges::count_if(
        offers, [&](const auto& entry) { return isItemAvailable(entry.second, subType, filter); }));
}

void GUIStoreCells::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const auto* const cell = dynamic_cast<GUIStoreCell*>(sender);
    if (id == CellId && action == Click && cell && !cell->isFree())
        world().gui()->showItemInfo(cell->getOffer(), npcId);
}
