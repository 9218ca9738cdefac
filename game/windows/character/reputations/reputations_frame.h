#pragma once

#include <boost/function.hpp>
#include <string>
#include <vector>

#include "game/gui/lists/expand.h"
#include "game/windows/character/reputations/reputation_parameters.h"

class GUIWindow2;

namespace Gui::Reputations {

class InfoBase;

/// Reputations with their ranks, and beside them a panel that tells about the chosen one. The list is empty
/// until updateWidgets().
class Frame : public GUIFrame, protected Gui::Expand::List::Observer {
public:
    /// Reputations under a title of their own; an empty one isn't shown.
    struct ReputationGroupPack {
        std::string title;
        std::vector<const Reputation*> reputations;
        bool operator==(const ReputationGroupPack&) const = default;
    };
    using CreateInfo = boost::function<InfoBase*(int width, int height)>;
    using GetGroupPacks = boost::function<std::vector<ReputationGroupPack>()>;

    /// window: gets a button that leads to the chosen reputation's page.
    Frame(GUIWindow2* window, const std::vector<const Reputation*>& reputations, int width, int height,
          bool withTitle);
    /// onChange: something else is chosen. getGroupPacks: without one all stand in one group.
    Frame(GUIWindow2* window, const std::vector<const Reputation*>& reputations, int width, int height,
          bool withTitle, const CreateInfo& createInfo, const boost::function<void()>& onChange,
          const GetGroupPacks& getGroupPacks);

    /// The player has changed. What is chosen stays, and so does all that is under his finger.
    void updateWidgets();
    /// Of the panel: null when nothing is chosen.
    const Reputation* getReputation() const;
    const std::vector<const Reputation*>& getReputationPtrs() const { return reputations; }

    void openOnCurrentReputationRank(long reputationId);
    void openOnReputationAndReputationRank(long reputationId, const boost::optional<long>& rankId);

protected:
    void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) override;
    void onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) override;
    /// Null: nothing is chosen. rankId: 0 for the reputation as a whole.
    void resetReputationInfo(const Reputation* reputation, long rankId = 0);

private:
    GUIFrame* getReputationsTitle(int width) const;
    void fillList(const std::vector<ReputationGroupPack>& packs);
    void updateRows();

    GUIWindow2* window;
    std::vector<const Reputation*> reputations;
    boost::function<void()> onChange;
    GetGroupPacks getGroupPacks;
    std::vector<ReputationGroupPack> shownPacks;
    Gui::Expand::List::Frame* list;
    InfoBase* info;
};

}  // namespace Gui::Reputations
