#include "game/fight/view/controls/fight_vurodu_control.h"

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/data/vurodu.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"

namespace {

constexpr const char* Attacks[] = {"attack", "bite", "magic"};

const ItemTpl* spellOf(long code) {
    const World& world = *World::sharedInstance();
    const auto me = FightModel::shared()->getSelfInfo();
    const auto* const personal =
        me ? me->getSpells().get(world.getFightConstValue("spellSrcType", "personal")) : nullptr;
    const SpellSrc* const source = personal ? personal->get(std::to_string(code)) : nullptr;
    return source ? world.itemTpls.get(source->getItemTplId()) : nullptr;
}

}  // namespace

GUIVuroduAttackButton::GUIVuroduAttackButton(long code) : spell(spellOf(code)) {
    const World& world = *World::sharedInstance();
    setSrcId(code);
    setSprite("static/data/gui/fight/buttons/btn_vurodu_" +
              world.getFightConstKey("spellVuroduPersonalId", code) + ".png");
    if (const VuroduAttack* const attack = world.getVuroduAttackByCode(code)) setTitle(attack->title);
}

GUIFightVuroduControl::GUIFightVuroduControl() {
    for (size_t i = 0; i < std::size(Attacks); ++i) {
        const long code = World::sharedInstance()->getFightConstValue("spellVuroduPersonalId", Attacks[i]);
        addButton(i, GUIVuroduAttackButton::vuroduAttackButton(code));
    }
}

void GUIFightVuroduControl::show() {
    GUIFightBaseControl::show();
    if (!getFighter()) return;
    for (GUIFightAttackButton* const it : buttons) {
        const auto* const button = static_cast<const GUIVuroduAttackButton*>(it);
        it->setIsEnabled(manaCostByItem(button->getSpell()) <= getFighter()->getMp());
    }
}
