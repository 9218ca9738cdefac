#pragma once

#include "game/gui/widgets/frame.h"
#include "game/windows/character/reputations/reputation_parameters.h"

namespace Gui::Reputations {

namespace Detail {

/// A small bar with the player's points, for captions. Invisible for an unknown reputation.
GUIFrame* getReputationProgressFrame(long reputationId);

/// A reward. isReached: the player may buy it.
class InfoItem : public GUIFrame {
public:
    InfoItem(int width, long itemTplId, bool isReached);
};

}  // namespace Detail

namespace List {

/// A reputation, the header of its ranks.
class GroupItem : public GUIFrame {
public:
    GroupItem(int width, int height, const ReputationParameters& parameters);
    long getReputationId() const { return reputationId; }

private:
    long reputationId;
};

/// One of its ranks. progress: 0 to 100.
class Item : public GUIFrame {
public:
    Item(const ReputationRank& rank, int width, int height, int progress);
    long getRankId() const { return rankId; }
    int getProgress() const { return progress; }

private:
    long rankId;
    int progress;
};

}  // namespace List

}  // namespace Gui::Reputations
