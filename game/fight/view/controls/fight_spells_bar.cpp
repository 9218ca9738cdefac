#include "game/fight/view/controls/fight_spells_bar.h"

#include <algorithm>
#include <tuple>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/data/spells.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Yellow{254, 229, 106}, White{255, 255, 255};
const std::string Pictures = "static/data/gui/fight/";

FightModel& fight() { return *FightModel::shared(); }

bool isAgainstOpponent(const ItemTpl& spell) {
    return spell.spellTargetType == world().getFightConstValue("spellTargetType", "opp");
}

}  // namespace

// One spell

GUIFightSpellCell::GUIFightSpellCell(long spellId) : icon(GUILazySprite::lazySprite("")) {
    setId(int(spellId));
    setIsAutoHeight(true)->setIsAutoWidth(true)->setLayout(Column);
    addWidget(GUISprite::spriteWithName(Pictures + "btn_spell.png"), 2);
    setIsTransparent(false);
    setDelegate(this, 0);
    const int width = getWidth(), height = getHeight();

    const auto pin = [&](GUIWidget* widget, int x, int y, int z) {
        widget->setIsPined(true);
        widget->setPosition(x, y, Place::Centre);
        addWidget(widget, z);
    };
    pin(icon, width / 2, height / 2, 1);
    icon->setIsVisible(false);
    cooldown = GUILabel::labelWithString("", Font::smallOutlined());
    pin(cooldown, width / 2, height / 2, 3);

    GUISprite* const back = GUISprite::spriteWithName(Pictures + "btn_attack_hint.png");
    hint = frame(back->getWidth(), back->getHeight());
    hint->addChild(back);
    const int covered = width * 3 / 4;  // by the picture: what is left ends before the stances
    hint->setLayout(Column)->setClientMargin(covered, 0, 4, 0);
    hint->setPosition(width - covered, height / 2, Place::Left | Place::CentreY);
    addChild(hint, 0);
    manaCost = GUILabel::labelWithString("", Font::smallBold(), hint->getClientWidth(), Centre);

    const Spell* const spell = world().spells.get(spellId);
    if (!spell) return;
    GUILabel* const rank = GUILabel::labelWithString(std::to_string(spell->rank), Font::smallBold());
    rank->setColor(Yellow);
    pin(rank, width - 12, 12, 4);
    GUILabel* const title =
        GUILabel::labelWithString(spell->title, Font::smallBold(), hint->getClientWidth(), Centre);
    title->setColor(Yellow);
    title->setLineSpace(-4);
    hint->addWidget(manaCost);
    hint->addWidget(title);
    if (!getArticle()) return;
    icon->setDelegate(this, 0);
    icon->loadImage(getArticle()->pictureSpell, Image::m_retina);
}

const ItemTpl* GUIFightSpellCell::getArticle() const {
    const Spell* const spell = world().spells.get(getId());
    return spell ? world().itemTpls.get(spell->itemTplId) : nullptr;
}

void GUIFightSpellCell::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (action == ImageSet && sender == icon) showIcon(param);
    if (action == Click && sender == this) click();
}

/// Cut to the shape of the frame.
void GUIFightSpellCell::showIcon(bool loaded) {
    icon->setIsVisible(loaded);
    if (!loaded) return;
    icon->setDelegate(nullptr, 0);
    GUISprite* const mask = GUISprite::spriteWithName(Pictures + "btn_spell_mask.png");
    icon->setSpriteWithTexture(GUISprite::mergeSprites(mask, icon, {772, 0}));
    icon->setSpriteScaleX(0.8f);
    icon->setSpriteScaleY(-0.8f);
}

void GUIFightSpellCell::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    icon->setSpriteColor(touched ? engine::Rgb{196, 196, 196} : White);
}

void GUIFightSpellCell::setIsEnabled(bool enabled) {
    GUIFrame::setIsEnabled(enabled);
    icon->setSpriteColor(enabled ? White : engine::Rgb{128, 128, 255});
}

void GUIFightSpellCell::showCooldown(long rounds) {
    cooldown->setString(rounds > 0 ? std::to_string(rounds) : "");
    cooldown->setIsVisible(rounds > 0);
}

long GUIFightSpellCell::getCooldownRound() const {
    const ItemTpl* const article = getArticle();
    if (!article || !fight().inFight()) return 0;
    long last = 0;
    for (const auto& [group, rounds] : article->spellGroup)
        last = std::max(last, fight().getSpellGroupRound(group));
    return last;
}

/// What is shown is cut off, what counts is rounded.
bool GUIFightSpellCell::checkManaCost(long mana) {
    const ItemTpl* const article = getArticle();
    if (!article || !fight().inFight()) return true;
    double cost = double(article->spellManaCost);
    for (const auto& [group, rounds] : article->spellGroup) cost *= fight().getSpellGroupCost(group);
    const bool isEnough = long(cost + 0.5) <= mana;
    manaCost->setString(TRANSLATE("Мана") + ": " + std::to_string(long(cost)));
    manaCost->setColor(isEnough ? engine::Rgb{98, 190, 255} : engine::Rgb{255, 0, 0});
    return isEnough;
}

void GUIFightSpellCell::updateSpellState() {
    const auto me = fight().getSelfInfo();
    if (!me) return setIsEnabled(true);
    const long rounds = getCooldownRound() - me->getRound();
    showCooldown(rounds);
    const bool isAffordable = checkManaCost(me->getMp());
    const ItemTpl* const article = getArticle();
    setIsEnabled(rounds <= 0 && isAffordable && (!article || fight().useItem("", article, "book", true)));
}

/// The controls only make way for a spell that goes out: nothing would bring them back.
void GUIFightSpellCell::click() {
    const ItemTpl* const article = getArticle();
    if (!article || !fight().inFight()) return;
    setIsEnabled(false);
    if (!fight().useItem("", article, "book", true)) return;
    if (isAgainstOpponent(*article)) fight().dispatchEvent(EvtSpellTargetRequest, {});
    fight().useItem("", article, "book", false);
}

// All of them

bool spellSortFunc(const Spell* a, const Spell* b) {
    const ItemTpl* const first = world().itemTpls.get(a->itemTplId);
    const ItemTpl* const second = world().itemTpls.get(b->itemTplId);
    if (!first || !second) return false;
    const auto rank = [](const Spell& spell, const ItemTpl& article) {
        return std::tuple(!isAgainstOpponent(article), spell.order, spell.dmgType, spell.itemTplId);
    };
    return rank(*a, *first) < rank(*b, *second);
}

GUIFightSpellsBar::GUIFightSpellsBar() : GUIListPanel(false, true) { setMinListAnchor(Place::CentreY); }

void GUIFightSpellsBar::fill() {
    clear();
    const long book = world().getFightConstValue("spellSrcType", "book");
    const auto me = fight().getSelfInfo();
    const auto* const sources = me ? me->getSpells().get(book) : nullptr;
    std::vector<const Spell*> spells;
    if (sources) {
        for (const auto& [id, source] : *sources) {
            const auto known = std::ranges::find_if(world().spells, [&](const auto& entry) {
                return entry.second.itemTplId == source.getItemTplId();
            });
            if (known == world().spells.end()) continue;
            if (world().itemTpls.get(known->second.itemTplId)) spells.push_back(&known->second);
        }
    }
    std::ranges::stable_sort(spells, spellSortFunc);
    for (const Spell* const spell : spells) addListItem(GUIFightSpellCell::spellCell(spell->id));
    if (getClientWidth() <= 0) setWidth(getContentWidth() + getClientLeft() + getClientRight());
    refresh();
    setHintsVisible(hintsVisible);
    for (const Evt evt : {EvtFightCmdFault, EvtFightUpdated})
        fight().addEventListener(evt, EventListener::weakFromThis());
}

void GUIFightSpellsBar::clear() {
    clearList();
    for (const Evt evt : {EvtFightCmdFault, EvtFightUpdated})
        fight().removeEventListener(evt, EventListener::weakFromThis());
}

void GUIFightSpellsBar::refresh() {
    eachCell([](GUIFightSpellCell& cell) { cell.updateSpellState(); });
}

void GUIFightSpellsBar::setHintsVisible(bool visible) {
    hintsVisible = visible;
    eachCell([&](GUIFightSpellCell& cell) { cell.setHintsVisible(visible); });
}

void GUIFightSpellsBar::onEvent(Evt, EventDispatcher&, const EventParams&) {
    if (!fight().getInAttack()) refresh();
}
