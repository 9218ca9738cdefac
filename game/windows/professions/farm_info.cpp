#include "game/windows/professions/farm_info.h"

#include <algorithm>
#include <ranges>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace Gui::Professions::Farm {

namespace {

using FarmRecord = ::Farm;

constexpr engine::Rgb PriceBrown{112, 78, 39}, TooMuch{168, 0, 0};

/// Named after what the collection brings. None without a collection.
std::vector<GUIFrame*> createCollectionButtons(const Prof* prof) {
    const Collection* const collection = prof ? world().collections.get(prof->collectionId) : nullptr;
    const ItemTpl* const target = collection ? world().itemTpls.get(collection->targetItem) : nullptr;
    if (!target) return {};
    return {Default::Button::createHugeGuiButtonFrame(target->title, [id = collection->id] {
        World::sharedInstance()->gui()->showCollectionWindowUsingCollectionId(id);
    })};
}

}  // namespace

const Prof* findProfession(const std::vector<const Prof*>& profs, long reputationId) {
    const auto found = std::ranges::find(profs | std::views::reverse, reputationId, &Prof::reputationId);
    return found == profs.rend() ? nullptr : *found;
}

bool currentIsActive(long reputationId) {
    const Prof* const active = world().profs.get(user().activeFarmProf);
    return active && active->reputationId == reputationId;
}

// The player's own profession

ActiveProfessionInfo::ActiveProfessionInfo(const std::vector<const Prof*>& farmProfs, int width, int height,
                                           bool withTitle, const std::string& hint,
                                           const Description& description,
                                           const CollectionButtons& collectionButtons)
    : Reputations::Info(
          width, height, withTitle, hint, description, collectionButtons,
          [this](const ReputationRank* rank) { return getItemTplPtrsRange(rank); },
          std::make_shared<ItemPacker>(this)) {
    initializeData(farmProfs);
}

const std::vector<const ItemTpl*>& ActiveProfessionInfo::getItemTplPtrsRange(const ReputationRank* rank) {
    return itemTplPtrsByRankId[rank->id];
}

/// A rank allows all things of its quality that belong to the profession's farms.
void ActiveProfessionInfo::initializeData(const std::vector<const Prof*>& farmProfs) {
    std::map<long, std::vector<const FarmRecord*>> farmsByReputationId;
    for (const Prof* const prof : farmProfs) {
        for (const auto& [id, farm] : world().farms) {
            if (farm.profId == prof->id) farmsByReputationId[prof->reputationId].push_back(&farm);
        }
    }
    for (const auto& [id, rank] : world().reputationRanks) {
        const std::vector<const FarmRecord*>& farms = farmsByReputationId[rank.reputationId];
        std::vector<const ItemTpl*>& items = itemTplPtrsByRankId[id];
        const auto take = [&](const auto& table, std::string FarmRecord::*caption, Captions& captions,
                              const auto& fits) {
            const auto isNamed = [&](const FarmRecord* farm) { return !(farm->*caption).empty(); };
            const auto named = std::ranges::find_if(farms, isNamed);
            for (const auto& [key, record] : table) {
                const ItemTpl* const item = world().itemTpls.get(record.itemTplId);
                const bool isHere = std::ranges::find(farms, record.farmId, &FarmRecord::code) != farms.end();
                if (!item || !isHere || record.quality != rank.quality || !fits(record)) continue;
                captions[item] = named == farms.end() ? "" : (*named)->*caption;
                items.push_back(item);
            }
        };
        const auto all = [](const auto&) { return true; };
        const auto isMeat = [](const FarmResource& it) { return it.farmResourceTypeId == "meat"; };
        take(world().farmTools, &FarmRecord::toolsCaption, captionByItemTpl, all);
        take(world().farmSeeds, &FarmRecord::seedsCaption, captionByItemTpl, all);
        take(world().farmNets, &FarmRecord::netsCaption, captionByItemTpl, all);
        take(world().farmImproves, &FarmRecord::improvesCaption, captionByItemTpl, all);
        take(world().farmResources, &FarmRecord::resourcesCaption, captionByItemTpl, all);
        take(world().farmResources, &FarmRecord::onlyMeatCaption, meatCaptionByItemTpl, isMeat);
        std::ranges::sort(items, {}, &ItemTpl::id);
        items.erase(std::ranges::unique(items).begin(), items.end());
    }
}

ItemPacker::ItemPacker(ActiveProfessionInfo* info)
    : info(info),
      packer([info](const ItemTpl* item) { return info->getCaptions().at(item); },
             [info](const std::string& caption, const auto& items) {
                 return info->setupReputationRankItemFrame(caption, items);
             }),
      meatPacker([info](const ItemTpl* item) { return info->getMeatCaptions().at(item); },
                 [info](const std::string& caption, const auto& items) {
                     return info->setupReputationRankItemFrame(caption, items);
                 }) {}

bool ItemPacker::apply(const Item::Packing::ItemTplPtrRange& items) {
    std::vector<const ItemTpl*> meat;
    std::ranges::copy_if(items, std::back_inserter(meat),
                         [this](const ItemTpl* item) { return info->getMeatCaptions().contains(item); });
    const bool areThere = packer(items);
    return meatPacker(meat) || areThere;
}

// Another one

OtherProfessionInfo::OtherProfessionInfo(const std::vector<const Prof*>& farmProfs, int width, int height)
    : GUIFrame(width, height), farmProfs(farmProfs) {
    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(width, height);
    list->setListMargin(20, 10, 20, 10);
    list->setListSpace(10);
    const int textWidth = list->getListClientWidth();
    descriptionView = GUICustomRichTextView::customRichText({textWidth, 0});
    descriptionView->pushDecoration({false, Font::normal(), Brown});
    collectionButtonFrame = column();
    auto* const activate = Default::Button::createHugeGuiButtonFrame(TRANSLATE("Сделать активной"), [this] {
        if (const Prof* const prof = findProfession(this->farmProfs, reputation->id))
            Vesko::Network::Default::Request::changeActiveFarmProf(prof->id);
    });
    activate->setIsAutoWidth(false)->setWidth(200);
    changeInfo = createText("", textWidth, Left, Font::normal());
    price = GUIMoney::createMoneyWithSize(false);
    GUIFrame* const changeFrame = row(5);
    changeFrame->addWidget(changeInfo)->addWidget(price);
    for (GUIWidget* const widget :
         std::initializer_list<GUIWidget*>{descriptionView, collectionButtonFrame, activate, changeFrame})
        list->addListItem(widget);
    addWidget(list);
}

void OtherProfessionInfo::setReputation(const Reputation* newReputation) {
    const bool isNew = reputation != newReputation;
    reputation = newReputation;
    if (isNew) {
        const Prof* const prof = findProfession(farmProfs, reputation->id);
        descriptionView->setText(prof ? prof->description : "");
        collectionButtonFrame->removeAllWidgets();
        for (GUIFrame* const button : createCollectionButtons(prof)) collectionButtonFrame->addWidget(button);
        collectionButtonFrame->setIsVisible(collectionButtonFrame->getWidgetCount());
    }
    updateChangeInfo();
}

void OtherProfessionInfo::updateChangeInfo() {
    const AmfSettings& settings = world().getSettings();
    const long left = settings.freeProfChangeCnt - user().profChangeCnt;
    const long cost = long(settings.profChangePrice);
    price->setIsVisible(left < 1);
    price->setMoney(int(cost), true);
    changeInfo->setString(left < 1
                              ? TRANSLATE("Стоимость смены профессии") + ":"
                              : Vesko::format(TRANSLATE("Количество бесплатных смен профессий: %s"), left));
    const bool isTooMuch = left < 1 && cost > user().gameCoins;
    changeInfo->setColor(isTooMuch ? TooMuch : PriceBrown);
}

// The one or the other

Info::Info(const std::vector<const Prof*>& farmProfs, int width, int height)
    : InfoBase(width, height),
      activeProfessionInfo(engine::create<ActiveProfessionInfo>(
          farmProfs, width, height, false,
          TRANSLATE("Выберите нужную вам профессию из списка профессий в левом меню."),
          [farmProfs](const Reputation* reputation) {
              const Prof* const prof = findProfession(farmProfs, reputation->id);
              return prof ? prof->activeDescription : "";
          },
          [farmProfs](long reputationId) {
              return createCollectionButtons(findProfession(farmProfs, reputationId));
          })),
      otherProfessionInfo(engine::create<OtherProfessionInfo>(farmProfs, width, height)) {
    addWidget(activeProfessionInfo)->addWidget(otherProfessionInfo);
    otherProfessionInfo->setIsVisible(false);
}

const Reputation* Info::getReputation() const {
    return otherProfessionInfo->getIsVisible() ? otherProfessionInfo->getReputation()
                                               : activeProfessionInfo->getReputation();
}

void Info::setParameters(const Reputations::ReputationParameters& parameters, long rankId, bool isReached) {
    const bool isOther = parameters.getIsInitialized() && !currentIsActive(parameters.getReputationId());
    otherProfessionInfo->setIsVisible(isOther);
    activeProfessionInfo->setIsVisible(!isOther);
    if (isOther)
        otherProfessionInfo->setReputation(parameters.getReputation());
    else
        activeProfessionInfo->setParameters(parameters, rankId, isReached);
}

}  // namespace Gui::Professions::Farm
