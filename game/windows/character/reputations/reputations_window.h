#pragma once

#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/lists/expand.h"
#include "game/gui/widgets/window.h"
#include "game/windows/character/player_snapshot.h"
#include "game/windows/character/reputations/reputation_parameters.h"

class GUIListPanel;

namespace Gui::Reputations {

/// All reputations with their ranks, and what the chosen one is and brings.
class Window : public Gui::Showing<GUIWindow2>, private Gui::Expand::List::Observer {
public:
    Window();

    void openOnCurrentReputationRank(long reputationId);

protected:
    void fill() override;

private:
    void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) override;
    void onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) override;
    void openOn(long reputationId, long rankId);

    /// rankId: 0 for the reputation as a whole; the reputation 0: a hint.
    void showInfo(long reputationId, long rankId);
    void addRewards(const ReputationParameters& parameters, const ReputationRank* rank);

    Gui::Expand::List::Frame* list;
    GUIListPanel* info;
    long shownReputation = 0, shownRank = 0;
    bool isFilled = false;
    PlayerSnapshot player;
};

}  // namespace Gui::Reputations
