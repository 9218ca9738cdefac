#pragma once

#include <map>

#include "game/core/event_dispatcher.h"
#include "game/fight/fight_views.h"
#include "game/windows/items/cells/buff_frame.h"

class GUIListPanel;

/// Keeps the icons in a frame in step with the effects on a fighter.
class GUIEffectsList : public EventListener, public GUIFightEffects {
public:
    explicit GUIEffectsList(GUIBuffFrame* frame) : buffFrame(frame) {}

    void addEffects(const FightEffectMap& effects, bool clearFirst) override;
    void onNewRound() override { buffFrame->refreshRound(); }
    void clearEffects();
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void forget(FightEffectVO& effect);

    const engine::intrusive_ptr<GUIBuffFrame> buffFrame;
    std::map<long, boost::weak_ptr<FightEffectVO>> shownEffects;
};

/// For more icons than have room side by side.
GUIListPanel* createEffectsStrip(GUIBuffFrame* buffs, int width);
