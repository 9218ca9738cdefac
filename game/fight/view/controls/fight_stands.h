#pragma once

#include <vector>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class FlightMana;
class GUILabel;
class GUIProgressBar;
class GUISprite;
struct FightStand;

/// The player's mana, and on both sides of it the stances of the two who fight.
class GUIFightStands : public GUIFrame, public EventListener {
public:
    static GUIFightStands* fightStands() { return engine::create<GUIFightStands>(); }
    GUIFightStands();

    // Null changes nothing.
    void setMyStand(const FightStand* stand) { mine.show(stand); }
    void setOppStand(const FightStand* stand) { his.show(stand); }
    /// Nobody has taken a stance yet.
    void clear();
    void setMyStandVisible(bool visible) { mine.setIsVisible(visible); }
    void setOppStandVisible(bool visible) { his.setIsVisible(visible); }

    /// What the stances leave between them.
    int getStateButtonSpace() const;
    GUIProgressBar* getMpBar() const { return manaBar; }

    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    struct Side {
        GUISprite* plate;
        GUILabel* title;
        GUISprite* icon;

        void show(const FightStand* stand) const;
        void setIsVisible(bool visible) const;
    };

    Side createSide(bool isLeft);
    void startNextText();

    GUIProgressBar* manaBar;
    Side mine, his;
    std::vector<engine::intrusive_ptr<FlightMana>> waiting, rising;  // what the player has gained
    int framesToNext = 0;
};
