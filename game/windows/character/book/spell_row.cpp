#include "game/windows/character/book/spell_row.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/services.h"
#include "game/data/find.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/character/usable_button.h"
#include "game/windows/items/cells/cell_for_collections.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;

namespace {

constexpr engine::Rgb TextBrown{65, 46, 40};
constexpr int CellWidth = 113, CostWidth = 155;
const std::string BigCell = "static/data/gui/userInfo/cellBig.png";

GUIWidget* createRichText(const std::string& markup, int width) {
    auto* const text = GUICustomRichTextView::customRichText({width, 0});
    text->pushDecoration({false, Gui::Default::Font::normal(), TextBrown});
    text->setText(markup);
    return text;
}

GUIFrame* createColumn(int width) {
    GUIFrame* const column = GUIFrame::frame(width, 0);
    column->setIsAutoHeight(true)
        ->setLayoutAnchor(Place::CentreX | Place::Top)
        ->setLayout(GUIFrame::Column, 4);
    return column;
}

std::string inRed(long number) { return " {sys " + std::to_string(number) + ", #a80000}"; }

}  // namespace

Gui::Book::Trend::PageItem::PageItem(const Detail::SpellForSort& entry, const DmgType& school, int width)
    : entry(entry), school(school) {
    setWidth(width);
    setIsAutoHeight(true)->setClientMargin(20, 10, 20, 10);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    if (entry.nextSpell && !entry.nextSpell->upgradeCost.empty())
        follow({EvtUserEntered, EvtBagChanged, EvtItemDropped});
    PageItem::fill();
}

std::vector<long> Gui::Book::Trend::PageItem::countCosts() const {
    std::vector<long> counts;
    if (!entry.nextSpell) return counts;
    for (const auto& [id, count] : entry.nextSpell->upgradeCost)
        counts.push_back(countItems(id, ItemPlace::Bag));
    return counts;
}

void Gui::Book::Trend::PageItem::fill() {
    std::vector<long> now = countCosts();
    if (now == owned && getWidgetCount()) return;
    owned = std::move(now);
    removeAllWidgets();
    addWidget(createCurrent());
    const int room = getClientWidth() - CellWidth - 10;
    if (!entry.nextSpell) {
        addWidget(createRichText(TRANSLATE("Вы достигли максимальную ступень данного заклинания."), room));
        return;
    }
    const std::string text = obstacle();
    text.empty() ? addCosts() : void(addWidget(createRichText(text, room)));
}

GUIWidget* Gui::Book::Trend::PageItem::createCurrent() const {
    GUIFrame* const frame = GUIFrame::frame(CellWidth, 0);
    frame->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    if (entry.spell) {
        GUIItemCell* const cell = GUIItemCell::itemCell(BigCell, ItemPlace::CurrentSpells);
        cell->setCell(entry.spell->itemTplId);
        frame->addWidget(cell);
        if (entry.nextSpell && obstacle().empty())
            frame->addWidget(GUILazySprite::lazySprite("static/data/gui/userInfo/bigPlus.png"));
    } else if (entry.nextSpell && obstacle().empty() && !entry.nextSpell->upgradeCost.empty()) {
        frame->addWidget(
            createRichText(TRANSLATE("Соберите эти ресурсы, чтобы выучить новое заклинание"), CellWidth));
    } else {
        frame->addWidget(GUILazySprite::lazySprite("static/data/gui/book/bookLockedCellBg.png"));
    }
    return frame;
}

std::string Gui::Book::Trend::PageItem::marked(const std::string& name, long rank) const {
    const std::string numeral = rank ? " " + Detail::arabToRim(int(rank)) : "";
    return "<b>{sys " + GUIRichTextView::plainText(name) + numeral + ", " +
           HtmlColor(school.color).format(HtmlColor::Html) + "}</b>";
}

std::string Gui::Book::Trend::PageItem::obstacle() const {
    const Spell& next = *entry.nextSpell;
    const bool isKnown = entry.spell;
    const SpellRank* const rank = findBy(world().spellRanks, &SpellRank::rank, next.rank);
    const bool lacksMastery = Detail::getMasteryRank(school) < next.rank;
    const bool lacksLevel = isKnown && rank && World::sharedInstance()->user()->getLevel() < rank->level;
    if (!lacksMastery && !lacksLevel) return "";

    std::string text = isKnown ? "<b>" + TRANSLATE("Заклинание уже изучено") + "</b><br>" : "";
    if (lacksMastery) {
        const ItemTpl* const item = world().itemTpls.get(next.itemTplId);
        text +=
            Vesko::format(TRANSLATE("Для изучения заклинания %s, необходимо максимум мастерства школы %s."),
                          marked(item ? item->title : next.title, 0),
                          marked(school.title, isKnown ? entry.spell->rank : next.rank - 1));
        const Detail::SpellProgressData progress = Detail::getSpellProgressData(school);
        const long missing = progress.rankPoints - progress.points;
        if (missing > 0 && isKnown) {
            text +=
                " <b>" + Vesko::format(TRANSLATE("Требуется очков мастерства: %s"), inRed(missing)) + "</b>";
        }
    }
    if (lacksLevel) {
        text += (lacksMastery ? " <b>" : "<b>") +
                Vesko::format(TRANSLATE("Следующая ступень заклинания станет доступна на %s уровне."),
                              inRed(rank->level)) +
                "</b>";
    }
    return text;
}

/// Common things first, then spells, and last what is needed only once. They share the room.
void Gui::Book::Trend::PageItem::addCosts() {
    const Spell& next = *entry.nextSpell;
    std::vector<std::pair<long, long>> costs(next.upgradeCost.begin(), next.upgradeCost.end());
    std::ranges::stable_sort(costs, {}, [](const auto& cost) {
        const ItemTpl* const item = world().itemTpls.get(cost.first);
        return cost.second == 1 ? 2 : item && item->spellDmgType > 0 ? 1 : 0;
    });
    const int room = getClientWidth() - CellWidth - 65;
    const int width = std::min(CostWidth, room / int(costs.size() + 1) - 10);
    bool hasEnough = true;
    for (const auto& [id, count] : costs) {
        auto* const cell = GUICellForCollections::cell(id, count, ItemPlace::Spells, BigCell);
        cell->showConditionOverlay(true);
        const long owned = countItems(id, ItemPlace::Bag);
        hasEnough = hasEnough && owned >= count;
        auto* const offers = createGuiItemVariantButtonFrame(id, cell->getNpcItem(), ItemPlace::Spells);
        offers->setCount(int(std::max(count - owned, 0L)));
        GUIFrame* const column = createColumn(width);
        stack(column, {cell, offers});
        addWidget(column);
    }
    addWidget(GUILazySprite::lazySprite("static/data/gui/userInfo/bigArrowRight.png"));

    GUIItemCell* const result = GUIItemCell::itemCell(BigCell, ItemPlace::NextSpells);
    result->setCell(next.itemTplId);
    auto* const learn = createGreenButton(
        TRANSLATE("Изучить"), [id = next.id] { Vesko::Network::Default::Request::learnSpell(id); });
    setIsUsable(learn, hasEnough);
    GUIFrame* const column = createColumn(width);
    stack(column, {result, learn});
    addWidget(column);
}
