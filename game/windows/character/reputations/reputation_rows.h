#pragma once

#include "game/gui/widgets/frame.h"
#include "game/windows/character/reputations/reputation_parameters.h"

class GUIItemCell;
class GUILabel;
class GUIProgressBar;

namespace Gui::Item::VariantButton {
class Frame;
}

namespace Gui::Reputations {

namespace Detail {

/// What the player has reached and what comes next; null where there is nothing. An unknown reputation
/// leaves all as it is.
void getReputationRankParameters(const ReputationRank*& current, const ReputationRank*& next, long& value,
                                 long reputationId);

/// A small bar with the player's points, for captions. Invisible for an unknown reputation.
GUIFrame* getReputationProgressFrame(long reputationId);

/// A reward, and the ways to get it. It is filled when it comes into sight.
class InfoItem : public GUIFrame {
public:
    /// isReached: the player may have it.
    explicit InfoItem(int width = 0, long itemTplId = 0, bool isReached = true);

    void updateWidgets(int width, long itemTplId, bool isReached);
    long getItemTplId() const { return itemTplId; }
    void setIsHidden(bool hidden) override;

private:
    void fill();

    long itemTplId;
    bool isReached;
    bool needsUpdate = true;
    GUIItemCell* cell;
    GUIFrame* textFrame;
    GUILabel* titleLabel;
    GUILabel* kindLabel;
    GUILabel* levelLabel;
    Gui::Item::VariantButton::Frame* buyButton;
    Gui::Item::VariantButton::Frame* auctionButton;
};

}  // namespace Detail

namespace List {

/// A reputation, the header of its ranks.
class GroupItem : public GUIFrame {
public:
    GroupItem(int width, int height, const ReputationParameters& parameters);

    /// The player's points have changed.
    void setReputationParameters(const ReputationParameters& parameters);
    long getReputationId() const { return reputationId; }
    boost::optional<long> getCurrentReputationRankIdOptional() const { return currentRankId; }

private:
    void setProgressData(const ReputationParameters& parameters);

    long reputationId = 0;
    boost::optional<long> currentRankId;
    GUIProgressBar* progressBar;
    GUILabel* progressLabel;
};

/// One of its ranks. progress: 0 to 100.
class Item : public GUIFrame {
public:
    Item(const ReputationRank* rank, int width, int height, int progress);

    const ReputationRank* getReputationRank() const { return reputationRank; }
    int getProgress() const { return progress; }
    void setReputationRankButtonProgressWidgets(int progress);

private:
    const ReputationRank* reputationRank;
    int progress = -1;
    GUILabel* stateLabel;
    GUIWidget* tick;
};

}  // namespace List

}  // namespace Gui::Reputations
