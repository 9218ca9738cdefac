/*
 * Turns what a ShownItem holds into the title and the sections of the item window. The sections on
 * facts, skills, description and charge dereference article(), so the template must be known
 * before they are called; those on enchantments, durability and buffs don't call it. Helpers such
 * as addFact() and addNote() append lines through addLine(), so the order of calls is the order
 * from top to bottom. A section either returns null early or lets ifFilled() turn a panel that got
 * no lines into null. Only Countdown goes on working afterwards, following the server's clock.
 */
#include "game/windows/items/info/item_info_text.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/windows/economy/skills_frame.h"
#include "game/windows/items/cells/durability_widget.h"
#include "game/windows/items/cells/offers.h"
#include "game/windows/items/enchant_panels.h"
#include "game/windows/items/info/shown_item.h"

namespace Font = Gui::Default::Font;
using namespace Gui::Kit;

namespace {

// BrightRed is for warnings, such as a level the player hasn't reached; DarkRed is for the nick an
// item is meant for.
constexpr engine::Rgb BrightRed{255, 0, 0}, DarkRed{191, 0, 0};
constexpr engine::Rgb DescriptionColor{32, 32, 0}, ChargeFull{255, 165, 0}, ChargeBack{206, 178, 96};

std::string period(double seconds) { return Utils::secondsToStr(int(seconds), false, 2); }

/// Counts down to a time of the server.
class Countdown : public GUILabel {
public:
    // Shows the time at once, so that the label has its text before it is put in a row and not
    // only after the first update().
    Countdown(double end, const std::string& font) : GUILabel("", font), end(end) {
        setColor(Brown);
        show();
    }
    void update(float dt) override {
        show();
        GUILabel::update(dt);
    }

private:
    // Sets the text only when the whole second has changed, although update() asks for it over and
    // over. The clamp keeps a time that has passed at 0, and a far one within int, as converting a
    // double beyond that range is undefined. With 59.9 seconds left it shows the period of 59.
    void show() {
        const int left = int(std::clamp(end - core::services().serverTime(), 0., double(INT32_MAX)));
        if (left == shown) return;
        shown = left;
        setString(period(left));
    }

    double end;
    // Never a clamped value, so the first show() always sets the text.
    int shown = -1;
};

// The height starts at 0 and grows with the lines. The margins are set here, before any line is
// added, because lines are measured by getClientWidth().
GUIFrame* createPanel(int width, int space = 0) {
    GUIFrame* const panel = GUIFrame::frame(width, 0);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));
    panel->setIsAutoHeight(true)->setClientMargin(8, 4, 8, 4);
    panel->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(GUIFrame::Column, space);
    return panel;
}

GUIFrame* ifFilled(GUIFrame* panel) { return panel->getWidgetCount() ? panel : nullptr; }

/// Below the lines that are there.
void addLine(GUIFrame* panel, GUIWidget* line) { panel->addWidget(line, 0, panel->getWidgetCount()); }

// The row takes the whole client width, and the caption comes before the value.
void addFact(GUIFrame* panel, const std::string& caption, GUIWidget* value) {
    GUIFrame* const row = GUIFrame::frame(panel->getClientWidth(), 0);
    row->setIsAutoHeight(true)->setLayout(GUIFrame::StretchRow);
    row->addWidget(createLabel(caption, Brown, Font::normal()))->addWidget(value);
    addLine(panel, row);
}

// A value may take two thirds of the client width; a longer one is wrapped to that width, which
// leaves the caption its room. With a client width of 300, a value 180 wide stays a plain label,
// and one 240 wide becomes text 200 wide.
void addFact(GUIFrame* panel, const std::string& caption, const std::string& value) {
    const int room = panel->getClientWidth() * 2 / 3;
    GUILabel* const label = createLabel(value, Brown, Font::normal());
    addFact(panel, caption,
            label->getWidth() <= room ? label : createText(value, room, GUIWidget::Left, Font::normal()));
}

void addNote(GUIFrame* panel, const std::string& text, const engine::Rgb& color, const std::string& font) {
    GUILabel* const note = createText(text, panel->getClientWidth(), GUIWidget::Left, font);
    note->setColor(color);
    addLine(panel, note);
}

// A level the player has reached is an ordinary fact: 10 for a hero of level 10. For 11 the row is
// built here, because addFact() writes its captions in brown and this one has to be red and bold
// as well.
void addLevel(GUIFrame* panel, long level) {
    const std::string caption = TRANSLATE("Требуемый уровень");
    if (level <= world().sharedInstance()->user()->getLevel())
        return addFact(panel, caption, std::to_string(level));
    GUIFrame* const row = GUIFrame::frame(panel->getClientWidth(), 0);
    row->setIsAutoHeight(true)->setLayout(GUIFrame::StretchRow);
    row->addWidget(createLabel(caption, BrightRed, Font::normalBold()));
    row->addWidget(createLabel(std::to_string(level), BrightRed, Font::normalBold()));
    addLine(panel, row);
}

// An offer in the store shows its own price and never falls back to that of the template: below 1
// there is simply no line. Elsewhere the template's price counts, unless hidePrice is set, which
// has no say over offers.
void addPrice(GUIFrame* panel, const ShownItem& shown, const ItemTpl& article) {
    const std::string caption = TRANSLATE("Цена");
    if (shown.fromStore && shown.offer.id) {
        if (shown.offer.price >= 1) addFact(panel, caption, createPrice(shown.offer, 1, false));
    } else if ((article.price || article.realPrice) && !article.hidePrice) {
        GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
        // When a template has both prices, only realPrice is shown.
        article.realPrice ? money->setReal(int(article.realPrice))
                          : money->setMoney(int(article.price), true);
        addFact(panel, caption, money);
    }
}

/// Who may have it.
void addBindings(GUIFrame* panel, const ItemData& item, const ItemTpl& article) {
    // A real item decides by its own flag, which may differ from its template's. Without an item
    // only the template can tell.
    const bool isTradable = item.isEmpty() ? article.tradable : item.getTradable();
    if (!isTradable) addNote(panel, TRANSLATE("Предмет нельзя передать!"), BrightRed, Font::normalBold());
    if (item.isEmpty()) return;
    // Left out once the item can't be passed on anyway, as the note above has said so already.
    if (isTradable && item.getBindOnEquip())
        addNote(panel, TRANSLATE("Становится непередаваемым при одевании"), BrightRed, Font::normal());
    if (item.getClanItem()) addNote(panel, TRANSLATE("Клановый предмет!"), BrightRed, Font::normalBold());
    if (const std::string& nick = item.getTarget().nick; !nick.empty())
        addNote(panel, Vesko::format(TRANSLATE("Для игрока: %s"), nick), DarkRed, Font::normalBold());
}

}  // namespace

// Copes with an unknown template: the title is then empty, and the words for selling or buying
// remain.
std::string itemInfoTitle(const ShownItem& shown, GUIItemInfoState state) {
    const std::string title = shown.article() ? shown.article()->title : "";
    if (state == InfoStateSell) return Vesko::format(TRANSLATE("Продажа: %s"), title);
    if (state == InfoStateBuy) return Vesko::format(TRANSLATE("Покупка: %s"), title);
    return title;
}

GUIFrame* createItemFacts(const ShownItem& shown, int width) {
    const ItemTpl& article = *shown.article();
    GUIFrame* const panel = createPanel(width);
    if (article.level) addLevel(panel, article.level);
    // A code of 0 brings no line, even if the table has an entry for it. The recommended class
    // below follows the same rule.
    if (const Trend* trend = world().getTrendByCode(article.trend); trend && article.trend)
        addFact(panel, TRANSLATE("Класс"), trend->getTitle());
    if (const Trend* trend = world().getTrendByCode(article.recomendedTrend);
        trend && article.recomendedTrend)
        addFact(panel, TRANSLATE("Рекомендуемый класс"), trend->getTitle());
    if (const ItemKind* kind = world().itemKinds.get(article.kindId))
        addFact(panel, TRANSLATE("Вид предмета"), kind->title);
    addPrice(panel, shown, article);
    if (article.weight) addFact(panel, TRANSLATE("Объем"), std::to_string(article.weight));
    // The end of this very item, counting down while the window is open. The validity below is a
    // fixed length from the template, so both lines can appear together.
    if (!shown.item.isEmpty() && shown.item.getExpireTime() > 0)
        addFact(panel, TRANSLATE("Оставшееся время жизни"),
                engine::create<Countdown>(shown.item.getExpireTime(), Font::normal()));
    if (article.validity > 0) addFact(panel, TRANSLATE("Время жизни"), period(article.validity));
    addBindings(panel, shown.item, article);
    return ifFilled(panel);
}

// The table makes its own rows, so whether there is anything to show is known only after
// setSkills().
GUIFrame* createItemSkills(const ShownItem& shown, int width) {
    GUISkillsFrame* const table = GUISkillsFrame::skillsFrame(width);
    table->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));
    table->setClientMargin(2, 2, 2, 2);
    table->setSkills(shown.article()->skills, shown.article()->effectDescription, 0, 0);
    return ifFilled(table);
}

GUIFrame* createItemEnchants(const ShownItem& shown, int width) {
    const EnchantsInfo& enchants = shown.item.getEnchantsInfo();
    // A quality other than 0 hides the section even if there are enchantments. Emptiness is
    // checked before the panel is made, because the heading alone would make ifFilled() take it
    // for filled.
    if (enchants.quality != 0 || (enchants.enchants.empty() && enchants.enchants2.empty())) return nullptr;
    GUIFrame* const panel = GUIFrame::frame(width, 0);
    panel->setIsAutoHeight(true)->setClientMargin(2, 2, 2, 2)->setLayout(GUIFrame::Column);
    addLine(panel, createLabel(TRANSLATE("Улучшения"), ButtonBrown, Font::normalBold()));
    fillEnchantsStats(panel, shown.item, {});
    return panel;
}

GUIFrame* createItemDescription(const ShownItem& shown, int width) {
    if (shown.article()->description.empty()) return nullptr;
    GUIFrame* const panel = createPanel(width);
    auto* const text = GUICustomRichTextView::customRichText({float(panel->getClientWidth()), 0});
    // A copy of the current decoration, so that only the colour changes and the font stays as it
    // was.
    TextDecoration style = *text->getDecoration();
    style.color = DescriptionColor;
    text->pushDecoration(style);
    text->setText(shown.article()->description);
    return panel->addWidget(text);
}

GUIFrame* createItemDurability(const ShownItem& shown, int width) {
    if (shown.item.isEmpty()) return nullptr;
    // Both must be missing: an item worn down to 0 of 50 still gets its bar, while one that has no
    // durability at all gets none.
    if (shown.item.getDurability() <= 0 && shown.item.getArticleMaxDurability() <= 0) return nullptr;
    auto* const bar = GUIDurabilityWidget::createDurabilityWidget(shown.item, TRANSLATE("Состояние предмета"),
                                                                  float(width - 12), {});
    bar->refreshProgress();
    return bar;
}

GUIFrame* createBuffFacts(const ShownItem& shown, int width) {
    const GUIBuffData& buff = shown.buff;
    if (!buff.getId()) return nullptr;
    GUIFrame* const panel = createPanel(width, 4);
    // A price of 0 brings no line.
    if (const int price = buff.getDropPrice()) {
        GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
        money->setMoney(price, true);
        addFact(panel, TRANSLATE("Цена снятия"), money);
    }
    // The time and the person come together or not at all: if either nick is empty, only the price
    // can remain.
    if (!buff.getInitNick().empty() && !buff.getTargetNick().empty()) {
        const auto addRow = [panel](const std::string& caption, GUIWidget* value) {
            addLine(panel, createRow(panel->getClientWidth(),
                                     {createLabel(caption + ":", Brown, Font::normal()), value}, {}, 4));
        };
        addRow(TRANSLATE("Истекает через"),
               engine::create<Countdown>(buff.getExpireTime(), Font::normalBold()));
        // A good buff names the one it was cast on, a bad one the one who cast it.
        addRow(buff.getPositive() ? TRANSLATE("Цель") : TRANSLATE("Нанёс"),
               createLabel(buff.getPositive() ? buff.getTargetNick() : buff.getInitNick(), Brown,
                           Font::normalBold()));
    }
    return ifFilled(panel);
}

GUIFrame* createItemCharge(const ShownItem& shown, int width) {
    const long most = shown.article()->maxCharge, charge = shown.item.getCharge();
    // Has to come before the bars, since the percentage is divided by this maximum.
    if (most <= 0) return nullptr;
    GUIFrame* const panel = createPanel(width, 4);
    panel->setLayoutAnchor(Place::Centre);
    const auto createBar = [&](const engine::Rgb& color, int percent) {
        Tileset* const skin =
            Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/progressbars/progressBarPanel");
        skin->setColor(color);
        auto* const bar =
            GUIProgressBar::progressBar({float(panel->getClientWidth()), float(skin->getTilesetHeight())});
        bar->setFillTileset(skin);
        bar->setProgress(percent);
        return bar;
    };
    // Always full, it shows through where the charge is missing: it has depth 1, and the bar of
    // the charge lies over it at depth 2.
    GUIProgressBar* const back = createBar(ChargeBack, 100);
    GUIFrame* const bars = GUIFrame::frame(back->getWidth(), back->getHeight());
    // Multiplied in 64 bits, because long has only 32 on some platforms and a charge of 30000000
    // times 100 would overflow there. The division rounds down: 1 of 3 gives 33, and 199 of 200
    // gives 99, so the bar is full only at the maximum.
    bars->addWidget(back, 1)->addWidget(createBar(ChargeFull, int(int64_t(charge) * 100 / most)), 2);
    const std::string caption =
        Vesko::format(TRANSLATE("Уровень заряда") + ": %d " + TRANSLATE("из") + " %d", charge, most);
    stack(panel, {createLabel(caption, Brown, Font::normalBold()), bars});
    return panel;
}
