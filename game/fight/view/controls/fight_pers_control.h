#pragma once

#include "game/fight/view/controls/fight_attack_button.h"
#include "game/fight/view/controls/fight_base_control.h"

struct FightStand;

/// A blow from one of the stances.
class GUIPersAttackButton : public GUIFightAttackButton {
public:
    /// standType: as the fight constants number it.
    static GUIPersAttackButton* persAttackButton(long standType) {
        return engine::create<GUIPersAttackButton>(standType);
    }
    explicit GUIPersAttackButton(long standType);

    /// Null when the tables don't know it.
    const FightStand* getStand() const { return stand; }
    /// Who has no mana can't strike with it.
    void setSrcId(long id) override;

private:
    const FightStand* stand;
    bool isMagic = false;
};

/// The hero's blows.
class GUIFightPersControl : public GUIFightBaseControl {
public:
    static GUIFightPersControl* fightPersControl() { return engine::create<GUIFightPersControl>(); }
    GUIFightPersControl();

    void setNextStands() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;
};
