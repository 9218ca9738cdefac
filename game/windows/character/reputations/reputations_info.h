#pragma once

#include <boost/function.hpp>
#include <memory>
#include <string>
#include <vector>

#include "game/gui/widgets/frame.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "game/windows/items/cells/item_packer.h"

class GUICustomRichTextView;
class GUILazySprite;
class GUIListPanel;

namespace Gui::Reputations {

/// Tells about the reputation, or the rank, that is chosen in the list beside it.
class InfoBase : public GUIFrame {
public:
    using GUIFrame::GUIFrame;

    /// Null when nothing is chosen.
    virtual const Reputation* getReputation() const = 0;
    /// 0 for the reputation as a whole.
    virtual long getReputationRankId() const = 0;
    /// isReached: the player may have what the rank brings.
    virtual void setParameters(const ReputationParameters& parameters, long rankId, bool isReached) = 0;
};

/// Cuts rewards into groups and hands them to the panel. Answers whether there are any.
class ItemPackerBase {
public:
    virtual ~ItemPackerBase() = default;
    virtual bool apply(const Item::Packing::ItemTplPtrRange& items) = 0;
};

/// The description, the collections that belong to it, the player's standing, and the rewards.
class Info : public InfoBase {
public:
    using Description = boost::function<std::string(const Reputation* reputation)>;
    using CollectionButtons = boost::function<std::vector<GUIFrame*>(long reputationId)>;
    using Rewards = boost::function<std::vector<const ItemTpl*>(const ReputationRank* rank)>;

    /// What the tables say about reputations.
    Info(int width, int height, bool withTitle);
    /// hint: what is read while nothing is chosen.
    Info(int width, int height, bool withTitle, const std::string& hint, const Description& description,
         const CollectionButtons& collectionButtons, const Rewards& rewards,
         const std::shared_ptr<ItemPackerBase>& packer);

    const Reputation* getReputation() const override { return parameters.getReputation(); }
    long getReputationRankId() const override { return rankId; }
    const ReputationParameters& getReputationParameters() const { return parameters; }
    void setParameters(const ReputationParameters& parameters, long rankId, bool isReached) override;
    void clearParameters() { setParameters({}, 0, false); }

    /// For packers: a group of rewards under its title. An empty one isn't shown.
    bool setupReputationRankItemFrame(const std::string& title, const Item::Packing::ItemTplPtrRange& items);

    static std::vector<GUIFrame*> getCollectionTypeButtons(long reputationId);

private:
    struct RewardGroup {
        std::string title;
        std::vector<const ItemTpl*> items;
        bool operator==(const RewardGroup&) const = default;
    };

    GUIFrame* getReputationTitleFrame();
    GUIFrame* getCurrentReputationRankFrame(int width);

    void updateWidgets(bool isNewPlace);
    void updateReputationWidgets();
    void updateReputationRankWidgets();
    void setupReputationRankInfo();
    bool setupReputationRankItemsFrame(const ReputationRank* rank);
    bool setupAllReputationRankItemsFrame();
    void showRewards();
    engine::intrusive_ptr<Detail::InfoItem> createReputationRankItemFrame(long itemTplId);
    void releaseReputationRankItemFrame(GUIWidget* widget);

    Description description;
    CollectionButtons collectionButtons;
    Rewards rewards;
    std::shared_ptr<ItemPackerBase> packer;

    ReputationParameters parameters;
    long rankId = 0;
    bool isReached = false;
    std::vector<RewardGroup> groups;
    std::vector<engine::intrusive_ptr<Detail::InfoItem>> spareRows;

    GUIFrame* hintFrame;
    GUIFrame* titleFrame;
    GUILazySprite* icon = nullptr;
    GUILabel* titleLabel = nullptr;
    GUIListPanel* list;
    engine::intrusive_ptr<GUIFrame> content;  // the list's first item; the rewards follow
    GUICustomRichTextView* descriptionView;
    GUIFrame* collectionButtonsFrame;
    GUIFrame* rankFrame;
    GUICustomRichTextView* rankTitleView;
    GUIProgressBar* progressBar;
    GUICustomRichTextView* rankDescriptionView;
    GUILabel* rewardsTitle;
    GUILabel* rewardsText;
};

/// By the groups of the tables.
class ItemPacker : public ItemPackerBase {
public:
    explicit ItemPacker(Info* info);
    bool apply(const Item::Packing::ItemTplPtrRange& items) override { return pack(items); }

private:
    Item::Packing::ItemGroupPtrToItemTplPtrsPacker pack;
};

}  // namespace Gui::Reputations
