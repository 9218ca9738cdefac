#pragma once

#include <map>
#include <string>
#include <unordered_map>
#include <vector>

#include "game/windows/character/reputations/reputations_info.h"

class GUIMoney;
struct Prof;

namespace Gui::Professions::Farm {

/// The last one that is measured by this reputation, or null.
const Prof* findProfession(const std::vector<const Prof*>& profs, long reputationId);
/// Whether it measures the profession that the player has now.
bool currentIsActive(long reputationId);

/// The player's own profession: what each of its ranks lets him gather, and with what.
class ActiveProfessionInfo : public Reputations::Info {
public:
    ActiveProfessionInfo(const std::vector<const Prof*>& farmProfs, int width, int height, bool withTitle,
                         const std::string& hint, const Description& description,
                         const CollectionButtons& collectionButtons);

    const std::vector<const ItemTpl*>& getItemTplPtrsRange(const ReputationRank* rank);
    /// By item; meat has a second one.
    using Captions = std::unordered_map<const ItemTpl*, std::string>;
    const Captions& getCaptions() const { return captionByItemTpl; }
    const Captions& getMeatCaptions() const { return meatCaptionByItemTpl; }

private:
    void initializeData(const std::vector<const Prof*>& farmProfs);

    std::unordered_map<long, std::vector<const ItemTpl*>> itemTplPtrsByRankId;
    Captions captionByItemTpl, meatCaptionByItemTpl;
};

/// By what the things are for; meat is shown once more.
class ItemPacker : public Reputations::ItemPackerBase {
public:
    explicit ItemPacker(ActiveProfessionInfo* info);
    bool apply(const Item::Packing::ItemTplPtrRange& items) override;

private:
    using Packer = Item::Packing::Packer<std::map<std::string, std::vector<const ItemTpl*>>>;

    ActiveProfessionInfo* info;
    Packer packer, meatPacker;
};

/// A profession that the player could have instead, and what the change costs.
class OtherProfessionInfo : public GUIFrame {
public:
    OtherProfessionInfo(const std::vector<const Prof*>& farmProfs, int width, int height);

    void setReputation(const Reputation* reputation);
    const Reputation* getReputation() const { return reputation; }

private:
    void updateChangeInfo();

    std::vector<const Prof*> farmProfs;
    const Reputation* reputation = nullptr;
    GUICustomRichTextView* descriptionView;
    GUIFrame* collectionButtonFrame;
    GUILabel* changeInfo;
    GUIMoney* price;
};

/// The one or the other.
class Info : public Reputations::InfoBase {
public:
    Info(const std::vector<const Prof*>& farmProfs, int width, int height);

    const Reputation* getReputation() const override;
    long getReputationRankId() const override { return activeProfessionInfo->getReputationRankId(); }
    void setParameters(const Reputations::ReputationParameters& parameters, long rankId,
                       bool isReached) override;

private:
    ActiveProfessionInfo* activeProfessionInfo;
    OtherProfessionInfo* otherProfessionInfo;
};

}  // namespace Gui::Professions::Farm
