/*
 * Mirrors a fighter's effects as icons in a buff frame. addEffects() draws each effect and
 * subscribes to it; after that the effect's own events refresh or remove its icon. Effects are
 * held weakly, so this list doesn't keep them alive.
 */
#include "game/fight/view/teams/effects_list.h"

#include "game/core/events.h"
#include "game/fight/fight_effects.h"
#include "game/gui/lists/list_panel.h"

void GUIEffectsList::addEffects(const FightEffectMap& effects, bool clearFirst) {
    if (clearFirst) clearEffects();
    for (const auto& [id, effect] : effects) {
        // Null effects and those with item template id 0 get neither an icon nor a subscription.
        if (!effect || !effect->getItemTplId()) continue;
        shownEffects[id] = effect;
        effect->addEventListener(EvtFightEffectAdded, weakFromThis());
        effect->addEventListener(EvtFightEffectDropped, weakFromThis());
        buffFrame->setBuff(GUIBuffData(effect.get()));
    }
}

void GUIEffectsList::clearEffects() {
    buffFrame->clearBuffs();
    // The map is emptied before the loop, and effects that are already gone are skipped.
    for (const auto& [id, shown] : std::exchange(shownEffects, {})) {
        if (const auto effect = shown.lock()) forget(*effect);
    }
}

void GUIEffectsList::forget(FightEffectVO& effect) {
    effect.removeEventListener(EvtFightEffectAdded, weakFromThis());
    effect.removeEventListener(EvtFightEffectDropped, weakFromThis());
}

void GUIEffectsList::onEvent(Evt evt, EventDispatcher& sender, const EventParams&) {
    auto* const effect = dynamic_cast<FightEffectVO*>(&sender);
    if (!effect) return;
    if (evt == EvtFightEffectAdded) return buffFrame->setBuff(GUIBuffData(effect));
    // Only a drop is left here. The entry is found by getId(), so the keys given to addEffects()
    // must match it.
    shownEffects.erase(effect->getId());
    forget(*effect);
    buffFrame->removeBuff(effect->getId());
}

GUIListPanel* createEffectsStrip(GUIBuffFrame* buffs, int width) {
    GUIListPanel* const strip = GUIListPanel::listPanel(true);
    strip->setWidthAndHeight(width, 35);
    strip->setScrollMode(GUIScroll::Hidden);
    strip->setLowShadow(nullptr, nullptr);
    strip->setHighShadow(nullptr, nullptr);
    // The whole buff frame is a single list item, so its icons scroll together.
    strip->addListItem(buffs);
    return strip;
}
