/*
 * Gives the player's own fighter three buttons, one for each stance. The constructor fills the
 * slots in a fixed order, and before each turn setNextStands gives the buttons the ids that a
 * press will send. Mana, stun and clicks are handled by the base class.
 */
#include "game/fight/view/controls/fight_pers_control.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/spells.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/model/user_vo.h"

namespace {

constexpr const char* Stances[] = {"attack", "defend", "magic"};

}  // namespace

GUIPersAttackButton::GUIPersAttackButton(long standType)
    : stand(World::sharedInstance()->getFightStandByType(standType)) {
    // A stance that is not found leaves a button without picture or text, and setNextStands passes
    // it over.
    if (!stand) return;
    const std::string name = World::sharedInstance()->getFightConstKey("standType", stand->type);
    setSprite("static/data/gui/fight/buttons/btn_" + name + ".png");
    setTitle(TRANSLATE("УДАР"));
    setBonus(stand->bonus);
    isMagic = name == "magic";
}

void GUIPersAttackButton::setSrcId(long id) {
    GUIFightAttackButton::setSrcId(id);
    const auto owner = FightModel::shared()->getOwnerInfo();
    // Only the magic button depends on mana: an owner whose maximum is 0 cannot press it. It is
    // tested whenever an id is set.
    if (isMagic && owner) setIsEnabled(owner->getMaxMp() != 0);
}

GUIFightPersControl::GUIFightPersControl() {
    for (size_t i = 0; i < std::size(Stances); ++i) {
        const long type = World::sharedInstance()->getFightConstValue("standType", Stances[i]);
        addButton(i, GUIPersAttackButton::persAttackButton(type));
    }
    Model::sharedInstance()->addEventListener(EvtTutorialDone, EventListener::weakFromThis());
}

void GUIFightPersControl::setNextStands() {
    for (const auto& [srcId, standId] : FightModel::shared()->getNextStands()) {
        for (GUIFightAttackButton* const it : buttons) {
            // The cast holds because the constructor puts nothing else into the three slots.
            auto* const button = static_cast<GUIPersAttackButton*>(it);
            // Matched by the stance's id, not by position. A button without a match keeps the id
            // it had.
            if (!button->getStand() || button->getStand()->id != standId) continue;
            button->setSrcId(srcId);
            break;
        }
    }
}

void GUIFightPersControl::onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) {
    // Handled before the base class, which ignores events while no fighter is followed.
    if (evt != EvtTutorialDone) return GUIFightBaseControl::onEvent(evt, sender, params);
    const auto* const code = findEventParam<std::string>(params, "code");
    // Slot 0 is "attack", the first of Stances. The pointer goes away when the button is clicked.
    if (code && *code == "fight2" && World::sharedInstance()->user()->getLevel() == 1)
        buttons[0]->showPointer(true);
}
