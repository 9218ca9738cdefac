/*
 * Builds the list of what a fight has given the player, as a column of panels made anew for each
 * result. setData adds a panel for each kind of award that the result holds and shows either the
 * title or a line saying that there is nothing. The drop panel keeps working afterwards: it
 * compares the bag with a copy taken when the panel was made. The carcass panel asks the server to
 * skin an animal and hands the items of the reply to the drop panel, which therefore has to exist
 * first.
 */
#include "game/fight/view/results/fight_awards.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/data/spells.h"
#include "game/events/records/party_data.h"
#include "game/events/records/result_data.h"
#include "game/fight/read_key.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Dark{32, 32, 0};
constexpr char CellPicture[] = "static/data/gui/bottom/bottom_cell.png";

GUIFrame* createPanel(int width) {
    GUIFrame* const panel = GUIFrame::frame(width, 0);
    panel->setIsAutoHeight(true)->setClientMargin(4, 4, 4, 4);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel7"));
    return panel;
}

/// Experience, honour and money, as far as there are any.
GUIFrame* mainAwards(int width, const FightResultVO& result) {
    // setData calls this when at least one of the three isn't zero, so the row doesn't come out
    // empty.
    GUIFrame* const panel = createPanel(width);
    panel->setLayout(GUIFrame::Row, 8);
    if (result.getExp()) {
        auto* const exp = engine::create<GUIExp>(true);
        exp->setExp(int(result.getExp()));
        panel->addWidget(exp);
    }
    if (result.getHonor()) {
        GUIHonor* const honor = GUIHonor::createHonor(true, false);
        honor->setHonor(int(result.getHonor()));
        panel->addWidget(honor);
    }
    if (result.getMoney()) {
        GUIMoney* const money = GUIMoney::createMoneyWithSize(true);
        money->setMoney(int(result.getMoney()), true);
        panel->addWidget(money);
    }
    return panel;
}

GUIFrame* awardLine(int width, const std::string& text) {
    GUIFrame* const line = createPanel(width);
    // The margins come before the text view, whose width is taken from what they leave inside.
    line->setLayout(GUIFrame::Column)->setClientMargin(4, 8, 4, 8);
    auto* const view = GUICustomRichTextView::customRichText({line->getClientWidth(), 0});
    TextDecoration style(false, Font::normal(), Brown);
    style.horizontal = TextDecoration::Centre;
    // The style has to be pushed before the text is set, for the text to be laid out with it.
    view->pushDecoration(style);
    view->setText(text);
    line->addWidget(view);
    return line;
}

/// What quests and masteries have to say about the fight.
GUIFrame* additionalAwards(int width, const FightResultVO& result) {
    GUIFrame* const panel = GUIFrame::frame(width, 0);
    panel->setLayout(GUIFrame::Column)->setIsAutoHeight(true);
    const auto append = [&](const std::string& text) {
        // The current count as index puts the line last, so lines keep the order of the result:
        // awards first, then attributes.
        panel->addWidget(awardLine(width, text), 0, panel->getWidgetCount());
    };
    for (const auto& [id, text] : result.getAwards()) append(text);
    for (const auto& [code, amount] : result.getAttrs()) {
        const Attr* const attr = World::sharedInstance()->attrs.get(code);
        // A code that the world doesn't know is passed over. An amount of 3 is shown as the
        // attribute's title followed by "+3".
        if (attr) append(Vesko::format("%s +%i", attr->title, amount));
    }
    return panel;
}

// Wraps the content as the single item of a list, so that a row wider than the strip is the list's
// concern. The height is read here once; content that grows later may do so in width alone.
GUIListPanel* createStrip(int width, GUIWidget* content) {
    GUIListPanel* const strip = GUIListPanel::listPanel(true);
    strip->setMinListAnchor(Place::Centre);
    strip->addListItem(content);
    strip->setWidthAndHeight(width, content->getHeight());
    return strip;
}

/// What the party can still be given. Null when somebody has it all.
GUIFrame* partyDropAwards(int width, const FightResultVO& result) {
    std::vector<std::pair<const PartyItem*, long>> left;
    // Items that the user's party data doesn't know are left out. If none remain, the null
    // returned makes setData add no panel.
    for (const auto& [itemId, count] : result.getPartyItems())
        if (const PartyItem* const item = user().getPartyItemById(itemId)) left.emplace_back(item, count);
    if (left.empty()) return nullptr;
    GUIItemCells* const cells = GUIItemCells::createItemCells(CellPicture, 1, 1, "");
    cells->resizeCells(int(left.size()), 1);
    for (const auto& [item, count] : left) {
        const ItemTpl* const article = item->getArticle();
        cells->setItem(*item, int(count));
        // A lone item that can't be stacked needs no "1" on it. A stackable one keeps its label
        // even when there is one, and so does a count of 2 or more.
        const bool isAlone = count == 1 && article && !article->stacked;
        GUIItemCell* const cell = isAlone ? cells->getItemById(item->getId()) : nullptr;
        if (cell) cell->setIsVisibleQuantityLabel(false);
    }
    GUIFrame* const panel = GUIFrame::frame(width, 0);
    panel->setLayout(GUIFrame::Column, 4)->setIsAutoHeight(true);
    // The key itself ends in a quote and a bracket, and a translation may too. They are cut off
    // from the end, which leaves "Добыча группы", and the colon is added afterwards.
    std::string caption = TRANSLATE("Добыча группы')");
    while (!caption.empty() && (caption.back() == ')' || caption.back() == '\'')) caption.pop_back();
    stack(panel, {createLabel(caption + ":", Brown, Font::normal()), createStrip(width, cells)});
    return panel;
}

}  // namespace

/// The items that the player has won, as far as he still has them.
class GUIDropAwards : public GUIFrame {
public:
    // The result and the bag are both copied: addItem may change the one, and the other must stay
    // as it was while the real bag goes on changing. The strip is built from the cells, so cells
    // has to stay declared before it.
    GUIDropAwards(int width, const FightResultVO& result)
        : GUIFrame(width, 0),
          result(result),
          before(user().bag.items),
          cells(GUIItemCells::createItemCells(CellPicture, 1, 1, "bag")),
          strip(createStrip(width, cells)),
          emptyLabel(createLabel(TRANSLATE("Предметов нет"), ButtonBrown, Font::normal())) {
        setHeight(strip->getHeight());
        addWidget(strip);
        emptyLabel->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addChild(emptyLabel);
        refreshCells();
    }

    /// From a carcass. How many there are follows from the bag.
    void addItem(const std::string& itemId) {
        // Zero stands for an amount that the result doesn't give; countNow then works it out from
        // the bag.
        result.addDropItem(itemId, 0);
        refreshCells();
    }

    void refreshCells() {
        std::vector<std::pair<const ItemData*, long>> shown;
        for (const auto& [itemId, count] : result.getDropItems()) {
            const ItemData* const item = user().bag.getItem(itemId);
            // What has left the bag counts as 0 and isn't shown, and neither is a negative
            // difference.
            const long left = item ? countNow(*item, count) : 0;
            if (left > 0) shown.emplace_back(item, left);
        }
        emptyLabel->setIsVisible(shown.empty());
        strip->setIsVisible(!shown.empty());
        if (shown.empty()) return;
        // The row gets one column per item and stays one high, so the strip's height, taken from a
        // single cell, still fits.
        cells->resizeCells(int(shown.size()), 1);
        cells->clearCells();
        for (const auto& [item, count] : shown) cells->setItem(*item, int(count));
        strip->refreshList();
    }

private:
    long countNow(const ItemData& item, long count) const {
        const ItemData* const old = before.get(item.getId());
        const long now = item.getPlaceCount("bag");
        // The copy already includes what was won. With 3 won, 5 in the bag at the start and 4 now,
        // 3 + 4 - 5 = 2 are left. For a skinned item with count 0, 5 before and 7 now give 2.
        if (old) return count + now - old->getPlaceCount("bag");
        // The item wasn't in the bag at the start, so there is nothing to compare with: the
        // result's count is taken, or for a skinned item whatever the bag holds now.
        return count ? count : now;
    }

    FightResultVO result;
    const AmfMap<ItemData> before;  // the bag, when the window opened
    GUIItemCells* cells;
    GUIListPanel* strip;
    GUILabel* emptyLabel;
};

/// The animals that the fight has left. A touch skins one, with the right tool.
class GUICorpseAwards : public GUIFrame {
public:
    GUICorpseAwards(int width, const FightResultVO& result, GUIDropAwards* drop)
        : GUIFrame(width, 0),
          toolItemId(result.getToolItemId()),
          drop(drop),
          list(GUIListPanel::listPanel(true)) {
        setLayout(Column, 4)->setIsAutoHeight(true);
        list->setMinListAnchor(Place::Centre);
        for (const auto& [corpseId, botTplId] : result.getSkinnerProducts()) {
            // The search doesn't stop at the first match, so several entries with this botTplId
            // give several cells for one carcass. onSkinned removes them together.
            for (const auto& [id, beast] : World::sharedInstance()->farmBots)
                if (beast.botTplId == botTplId) addCorpse(corpseId, beast.corpseItemTplId);
        }
        // The height can be read only after the carcasses have been added.
        list->setWidthAndHeight(width, list->getContentHeight());
        stack(this, {createText(TRANSLATE("Тушки животных") + ":", width, Centre, Font::normal()), list});
    }

    bool hasItems() const { return list->getListSize() > 0; }

    void onWidgetAction(GUIWidget* sender, int, int action, int) override {
        if (action == Click && dynamic_cast<GUICell*>(sender)) skin(sender->getId());
    }

private:
    void addCorpse(long corpseId, long itemTplId) {
        GUICell* const cell = GUICell::cell("static/data/gui/userInfo/cellBig.png", "");
        cell->setCell(itemTplId);
        cell->setClientMargin(4, 8, 4, 8);
        // The cell's id carries the carcass: onWidgetAction reads it back to know which one to
        // skin.
        cell->setId(int(corpseId));
        cell->setDelegate(this, 0);
        list->addListItem(cell);
    }

    void skin(long corpseId) {
        const ItemData* const tool = user().bag.getToolItem();
        // An empty toolItemId asks for no particular tool. Otherwise the user's current tool must
        // be that very item, or the touch does nothing.
        if (!toolItemId.empty() && (!tool || tool->getId() != toolItemId)) return;
        // The panel can be gone before the reply comes, for instance through clearData, so the
        // weak pointer is checked before this is used.
        awaitReply(Vesko::Network::Default::Request::skin(corpseId),
                   [this, alive = getWeak(), corpseId](const Reply& reply) {
                       if (!alive.expired()) onSkinned(corpseId, reply);
                   });
    }

    void onSkinned(long corpseId, const Reply& reply) {
        // After a refusal the carcass stays in the list and can be touched again.
        if (!reply.isAccepted()) return;
        while (GUIWidget* const cell = list->getListItemById(corpseId)) list->removeListItem(cell);
        // The reply's counts aren't used, as the drop panel derives them from the bag. Should the
        // bag change afterwards, refresh corrects what is shown.
        for (const auto& [itemId, count] : readKey<AmfMap<long>>(reply.record, "items"))
            drop->addItem(itemId);
        // With the last carcass the caption goes too, and corpseBlockHasItems turns false.
        setIsVisible(hasItems());
    }

    const std::string toolItemId;
    // Belongs to the frame that holds both panels; clearData removes them together.
    GUIDropAwards* const drop;
    GUIListPanel* list;
};

GUIFightAwards::GUIFightAwards(int width)
    : GUIFrame(width, 0), title(GUICustomRichTextView::customRichText({0, 0})) {
    setIsAutoHeight(true)->setLayout(Column, 4)->setClientMargin(8, 8, 8, 8);
    // The awards have a frame of their own, so clearData can empty it without touching the title
    // and the empty label.
    panels = frame(getClientWidth(), 0);
    panels->setIsAutoHeight(true)->setLayout(Column);
    title->pushDecoration(TextDecoration(false, Font::normal(), Dark));
    title->setIsAutoWidth(true);
    emptyLabel = createText("", getClientWidth(), Centre, Font::normal());
    emptyLabel->setColor(Dark);
    stack(this, {emptyLabel, title, panels});
}

void GUIFightAwards::clearData() {
    // Both pointers are reset along with the panels they point to; refresh and corpseBlockHasItems
    // take null as having nothing to do.
    dropAwards = nullptr;
    corpseAwards = nullptr;
    panels->removeAllWidgets();
    title->setIsVisible(false);
    emptyLabel->setIsVisible(true);
}

void GUIFightAwards::setData(const FightResultVO& result) {
    clearData();
    // The text depends on whether the fight is over: nothing was won, or the results are still to
    // come. It is set in any case and shown only if no panel is added below.
    emptyLabel->setStringWithAlign(
        result.getFinish() ? TRANSLATE("Вы ничего не получили в этом бою")
                           : TRANSLATE("Информацию о результатах боя Вы получите по его завершению"),
        getClientWidth(), Centre);
    // The braces are markup for the rich text view: a reduced reward gets an extra word in its own
    // colour.
    title->setText(TRANSLATE("Ваша награда за бой") + ":" +
                   (result.getDecMoney()
                        ? " {sys " + TRANSLATE("уменьшена") + ", " + Utils::intToHexStr(0xA80000) + "}"
                        : ""));

    const int width = panels->getClientWidth();
    const auto append = [this](GUIWidget* panel) {
        if (panel) panels->addWidget(panel, 0, panels->getWidgetCount());
    };
    if (result.getExp() || result.getHonor() || result.getMoney()) append(mainAwards(width, result));
    if (!result.getAwards().empty() || !result.getAttrs().empty()) append(additionalAwards(width, result));
    // Carcasses alone are reason enough for a drop panel: it says that there are no items until
    // skinning brings some.
    if (!result.getDropItems().empty() || !result.getSkinnerProducts().empty()) {
        dropAwards = engine::create<GUIDropAwards>(width, result);
        append(dropAwards);
    }
    if (!result.getSkinnerProducts().empty()) {
        auto* const corpses = engine::create<GUICorpseAwards>(width, result, dropAwards);
        // Carcasses that match no known animal give an empty list. The panel is then left out and
        // corpseAwards stays null.
        if (corpses->hasItems()) append(corpseAwards = corpses);
    }
    append(partyDropAwards(width, result));
    // Exactly one of the two is visible, depending on whether a panel was added.
    title->setIsVisible(panels->getWidgetCount() > 0);
    emptyLabel->setIsVisible(panels->getWidgetCount() == 0);
}

void GUIFightAwards::refresh() {
    // There is no drop panel when the result had neither items nor carcasses, or after clearData.
    if (dropAwards) dropAwards->refreshCells();
}

bool GUIFightAwards::corpseBlockHasItems() const { return corpseAwards && corpseAwards->hasItems(); }
