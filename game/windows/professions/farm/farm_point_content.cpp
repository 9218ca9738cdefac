#include "game/windows/professions/farm/farm_point_content.h"

#include <iterator>
#include <map>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/text/rich_text_view.h"
#include "game/model/bag.h"
#include "game/model/farming_commands.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_vo.h"

namespace {

constexpr engine::Rgb Forbidden{128, 0, 0}, Done{0, 102, 0};

using Lines = std::multimap<long, const std::string>;  // by quality

/// Empty for a quality that the tables lack.
std::string inQuality(const std::string& words, long qualityId) {
    const Quality* const quality = world().qualities.get(qualityId);
    if (!quality) return "";
    return Vesko::format("{sys %s, %s}", GUIRichTextView::plainText(words),
                         quality->getColor().format(HtmlColor::Html));
}

/// The commas belong to the words: between two tags there would be a blank before them.
std::string join(const Lines& lines) {
    std::string text;
    for (auto line = lines.begin(); line != lines.end(); ++line)
        text += inQuality(line->second + (std::next(line) == lines.end() ? "" : ","), line->first) + " ";
    return text;
}

std::string guardText(const BotTpl& bot) {
    std::string text;
    for (const auto& [id, guard] : world().farmBots) {
        if (guard.botTplId == bot.id)
            text += inQuality(Vesko::format("%s [%ld]", bot.title, bot.level), guard.quality);
    }
    return text;
}

/// Fills the content step by step.
class Description {
public:
    Description(const FarmPoint& point, const Farm& farm, FarmPointContent& out)
        : point(point),
          farm(farm),
          own(point.isClanWar() ? nullptr : user().getUserFarmPointById(point.id)),
          hasNet(own && !own->netItemId.empty()),
          out(out) {}

    void fill() {
        itemsCaption = farm.seedItemsCaption;
        describeYield();
        own && own->state ? describeWork() : describeFreePoint();
        const std::string words = items.empty() ? "" : guard ? guardText(*guard) : join(items);
        if (words.find_first_not_of(' ') != std::string::npos)
            out.yield = "<b>" + itemsCaption + ":</b> " + words;
    }

private:
    const ItemTpl* product() const {
        if (point.isClanWar()) {
            const FarmResource* const resource = world().farmResources.get(point.resourceId);
            return resource ? world().itemTpls.get(resource->itemTplId) : nullptr;
        }
        const FarmSeed* const seed = own ? world().farmSeeds.get(own->seedId) : nullptr;
        return seed ? world().itemTpls.get(seed->resourceTplId) : nullptr;
    }

    void describeYield() {
        if (const ItemTpl* const grown = product()) {
            out.caption = grown->title;
            out.picture = grown->picture;
        } else {
            if (const FarmPointType* const type = world().farmPointTypes.get(point.farmPointTypeId)) {
                out.caption = type->title;
                out.picture = type->icon;
            }
            const bool isImproved = own && world().farmImproves.get(own->improveId);
            if (!isImproved && farm.farmBots) getBotsStringsByFarmPoint(&point, items);
            if (!isImproved && !farm.farmBots) getResourceItemsByFarmPoint(&point, items);
        }
        const ItemData* const net = hasNet ? user().bag.getItem(own->netItemId) : nullptr;
        if (net && net->getArticle()) out.picture = net->getArticle()->picture;
        guard = own ? world().botTpls.get(own->botTplId) : nullptr;
        if (guard) out.picture = guard->avatar;
    }

    void offer(const std::string& action, FarmPointContent::Deed deed) {
        out.action = action;
        out.deed = deed;
    }

    void describeFreePoint() {
        const bool wantsNet = farm.needNet && !hasNet;
        out.state = wantsNet ? farm.netAltCaption : farm.seedAltCaption;
        if (!point.isClanWar() && !hasNet) out.message = whyNot();
        if (out.message.empty()) {
            return wantsNet ? offer(farm.netMouseAction, FarmPointContent::SetNet)
                            : offer(farm.seedMouseAction, FarmPointContent::Sow);
        }
        out.messageColor = Forbidden;
        out.isMessageBold = true;
    }

    /// Why he can't begin here; empty when he can.
    std::string whyNot() const {
        const long missing = user().getRepAttrRemainedByFarmPoint(&point);
        const Prof* const prof = world().profs.get(farm.profId);
        if (missing >= 1) {
            return Vesko::format(TRANSLATE("Не хватает %ld мастерства\nпрофессии \"%s\""), missing,
                                 prof ? prof->title : "");
        }
        return user().checkNewFarmPointsAvailable()
                   ? ""
                   : TRANSLATE("Достигнуто максимальное количество мест добычи ресурсов");
    }

    void describeWork() {
        const std::string state = world().getEnum("farmPointState", own->state);
        if (!own->fightId.empty())
            out.state = TRANSLATE("Идет бой за ресурсы!");
        else if (state == "grow")
            describeGrowth();
        else if (state == "ready")
            describeHarvest();
        else if (state == "dead")
            describeDeath();
    }

    void describeGrowth() {
        out.state = farm.growAltCaption + ". " + TRANSLATE("Осталось") + ":";
        out.stateEnd = double(own->processTime);
        const FarmSeed* const seed = hasNet ? world().farmSeeds.get(own->seedId) : nullptr;
        if (const ItemTpl* const used = seed ? world().itemTpls.get(seed->itemTplId) : nullptr) {
            out.description = "<b>" + Vesko::format(TRANSLATE("Использована %s"), farm.seedName) +
                              "</b>: " + inQuality(used->title, used->quality);
        }
        if (farm.watering) describeWatering();
    }

    void describeWatering() {
        out.isMessageBold = true;
        if (own->watered) {
            out.message = TRANSLATE("Растение уже полито");
            out.messageColor = Done;
        } else if (own->wateringTime > core::services().serverTime()) {
            out.message = TRANSLATE("Растение можно полить через");
            out.messageEnd = double(own->wateringTime);
            out.isMessageBold = false;
        } else {
            out.message = TRANSLATE("Растение можно полить");
            offer(TRANSLATE("Полить"), FarmPointContent::Water);
        }
    }

    void describeHarvest() {
        out.state = farm.readyAltCaption;
        offer(farm.readyMouseAction, FarmPointContent::Gather);
        itemsCaption = farm.readyItemsCaption;
        if (guard) return;
        items.clear();
        own->getProductsStringsSorted(items);
        const ItemTpl* const first =
            own->products.empty() ? nullptr : world().itemTpls.get(own->products.begin()->first);
        if (first) out.picture = first->picture;
    }

    void describeDeath() {
        if (own->processTime > 0 && double(own->processTime) > core::services().serverTime()) {
            out.state = farm.blockAltCaption;
            out.stateEnd = double(own->processTime);
            return;
        }
        out.state = farm.deadAltCaption;
        out.picture = farm.badIcon;
        out.description = farm.deadDescription;
        offer(farm.deadMouseAction, FarmPointContent::Clean);
    }

    const FarmPoint& point;
    const Farm& farm;
    const UserFarmPointVO* own;  // null as long as he hasn't touched the point
    bool hasNet;
    const BotTpl* guard = nullptr;
    Lines items;
    std::string itemsCaption;
    FarmPointContent& out;
};

}  // namespace

FarmPointContent FarmPointContent::of(long farmPointId) {
    FarmPointContent content;
    const FarmPoint* const point = world().farmPoints.get(farmPointId);
    const Farm* const farm = point ? world().farms.get(point->farmId) : nullptr;
    if (farm) Description(*point, *farm, content).fill();
    return content;
}
