#pragma once

#include "game/fight/view/controls/fight_attack_button.h"
#include "game/fight/view/controls/fight_base_control.h"

class GUIVuroduAttackButton : public GUIFightAttackButton {
public:
    /// code: of the attack, in the fight constants.
    static GUIVuroduAttackButton* vuroduAttackButton(long code) {
        return engine::create<GUIVuroduAttackButton>(code);
    }
    explicit GUIVuroduAttackButton(long code);

    /// The spell behind the attack; null when the dragon hasn't got it.
    const ItemTpl* getSpell() const { return spell; }

private:
    const ItemTpl* spell = nullptr;
};

/// The dragon's blows, as far as its mana goes.
class GUIFightVuroduControl : public GUIFightBaseControl {
public:
    static GUIFightVuroduControl* fightVuroduControl() { return engine::create<GUIFightVuroduControl>(); }
    GUIFightVuroduControl();

    void show() override;
};
