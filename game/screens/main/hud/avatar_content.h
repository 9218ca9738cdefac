#pragma once

#include "game/core/event_dispatcher.h"
#include "game/fight/fight_views.h"
#include "game/fight/view/teams/effects_list.h"
#include "game/gui/widgets/widget.h"

class GUIUserPanel;

/// Shows a fighter in a panel of the top bar: the player's own one, or his opponent of the moment. Nothing of
/// it is seen itself.
class GUIAvatarContent : public GUIWidget, public GUIFightIndices, public EventListener {
public:
    /// own: the player's fighter.
    GUIAvatarContent(GUIUserPanel& panel, bool own);

    void setIndices(const boost::shared_ptr<FightUserVO>& fighter) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void showFighter();
    void bind(const boost::shared_ptr<FightUserVO>& fighter);
    void showMount(const FightUserVO& fighter);
    void showPortrait(const FightUserVO& fighter);
    void onOpponentData(const EventParams& params);
    void onMountDied(const EventParams& params);
    void onFightFinished();

    GUIUserPanel& panel;
    GUIEffectsList effects;
    const bool isOwn;
};
