// Questions to the static tables.

#include <algorithm>
#include <tuple>

#include "game/app/world.h"
#include "game/data/areas.h"
#include "game/data/belts.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/clans.h"
#include "game/data/collections.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/find.h"
#include "game/data/game_events.h"
#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/looks.h"
#include "game/data/money.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/data/queues.h"
#include "game/data/spells.h"
#include "game/data/tutorials.h"
#include "game/data/vurodu.h"
#include "game/data/world_queries.h"

namespace {

/// Slots that the wearer doesn't have are titled too.
const Slot* findSlot(const AmfLongMap<Slot>& slots, const long& (Slot::*mask)() const,
                     const std::string& title) {
    return findIf(slots, [&](const Slot& slot) { return (slot.*mask)() && slot.getTitle() == title; });
}

/// Their types, each once, the last one found first.
template <class Test>
std::vector<long> typesOf(const AmfLongMap<Collection>& collections, Test test) {
    std::vector<long> types;
    for (const auto& [id, collection] : collections)
        if (test(collection) && std::ranges::find(types, collection.collectionType) == types.end())
            types.insert(types.begin(), collection.collectionType);
    return types;
}

/// Null when the table has no titles, or no such record.
template <class Table>
const std::string* findTitle(const Table& table, long id) {
    if constexpr (requires { table.find(id)->second.getTitle(); }) {
        const auto found = table.find(id);
        return found == table.end() ? nullptr : &found->second.getTitle();
    } else if constexpr (requires { table.find(id)->second.title; }) {
        const auto found = table.find(id);
        return found == table.end() ? nullptr : &found->second.title;
    } else {
        return nullptr;
    }
}

}  // namespace

// Names and numbers

long World::getEnum(const std::string& group, const std::string& name) const {
    return numberOf(enums, group, name);
}

std::string World::getEnum(const std::string& group, long value) const { return nameOf(enums, group, value); }

long World::getFightConstValue(const std::string& group, const std::string& key) const {
    return numberOf(fightConst, group, key);
}

std::string World::getFightConstKey(const std::string& group, long value) const {
    return nameOf(fightConst, group, value);
}

std::string World::getTplElementTitle(const std::string& kind, long id) const {
    const std::string* title = nullptr;
#define FIND_TITLE(Type, name, ...) \
    if (kind == #name) title = findTitle(name, id);
    STATIC_TABLES(FIND_TITLE)
#undef FIND_TITLE
    return title ? *title : "InvalidTemplate: " + kind;
}

// Records by a field

const Trend* World::getTrendByCode(long code) const { return trends.get(code); }
const VuroduAttack* World::getVuroduAttackByCode(long code) const { return vuroduAttacks.get(code); }

const BeltPlace* World::getBeltPlaceBySrcType(long srcType) const {
    return findBy(beltPlaces, &BeltPlace::srcType, srcType);
}

const FightStand* World::getFightStandByType(long type) const {
    return findBy(stands, &FightStand::type, type);
}

const VuroduRank* World::getVuroduRankByLevel(long level) const {
    return findBy(vuroduRanks, &VuroduRank::level, level);
}

const Level* World::getLevelByLevel(long level) const { return findBy(levels, &Level::level, level); }
const Part* World::getPartByBinCode(long code) const { return findBy(parts, &Part::getCode, code); }

const Tutorial* World::getTutorialByTaskType(long taskTypeId) const {
    return findBy(tutorials, &Tutorial::taskTypeId, taskTypeId);
}

const TutorialTip* World::getTutorialTipByCode(const std::string& code) const {
    return findBy(tutorialTips, &TutorialTip::code, code);
}

std::list<const TutorialTip*> World::getTipsByTutorialId(const std::string& tutorialId) const {
    return findAllBy(tutorialTips, &TutorialTip::tutorialId, tutorialId);
}

const Socnet* World::getSocnetByCode(const std::string& code) const {
    return findBy(socnets, &Socnet::code, code);
}

const ChatChannel* World::getChannelByCode(const std::string& code) const {
    return findBy(chatChannels, &ChatChannel::channel, getEnum("chatChannel", code));
}

const MountEffectOffset* World::getMountEffectOffset(const std::string& animLabel, long gender) const {
    return findIf(mountEffectsOffset, [&](const MountEffectOffset& offset) {
        return offset.getGender() == gender && offset.getAnimLabel() == animLabel;
    });
}

const SkinTint* World::getSkinTintByColor(long color) const {
    return findIf(skinTints, [&](const SkinTint& tint) { return int(tint.color) == color; });
}

const HealRank* World::getHealRankByQuality(long quality) const {
    return findBy(healRanks, &HealRank::quality, quality);
}

const ItemTpl* World::getHealCollectionItemTplByQuality(long quality) const {
    const HealRank* const rank = getHealRankByQuality(quality);
    return rank ? itemTpls.get(rank->itemTplId) : nullptr;
}

const Smile* World::getSmileById(long id) const { return findBy(smiles, &Smile::id, id); }

void World::resetMenuButtonLevel(const std::string& name) {
    const auto button = menuButtons.find(name);
    if (button != menuButtons.end()) button->second.level = 0;
}

std::vector<long> World::getCollectionTypeIdsByItemTplId(long itemTplId) const {
    return typesOf(collections, [&](const Collection& collection) {
        return std::ranges::any_of(collection.items,
                                   [&](const auto& item) { return item.second == itemTplId; });
    });
}

std::vector<long> World::getCollectionTypeIdsByTargetItemTplId(long itemTplId) const {
    return typesOf(collections,
                   [&](const Collection& collection) { return collection.targetItem == itemTplId; });
}

std::list<const EventCounter*> World::getEventCountersByEventId(long eventId) const {
    auto counters = findAllBy(eventCounters, &EventCounter::eventId, eventId);
    counters.sort([](const auto* a, const auto* b) { return a->order < b->order; });
    return counters;
}

// Equipment slots

const Slot* World::getUserSlotByTitle(const std::string& title) const {
    return findSlot(slots, &Slot::getMask, title);
}

const Slot* World::getVuroduSlotByTitle(const std::string& title) const {
    return findSlot(slots, &Slot::getVuroduMask, title);
}

const Slot* World::getMountSlotByTitle(const std::string& title) const {
    return findSlot(slots, &Slot::getMountMask, title);
}

const Slot* World::getSlotByVuroduMask(long mask) const { return findBy(slots, &Slot::getVuroduMask, mask); }
const Slot* World::getSlotByMountMask(long mask) const { return findBy(slots, &Slot::getMountMask, mask); }

const Slot* World::getSlotByMask(long mask) const {
    const auto& byMask = indexes.slotsByMask();
    const auto slot = byMask.find(mask);
    return slot == byMask.end() ? nullptr : slot->second;
}

std::vector<const Slot*> World::getSlotsByBitValue(long bits) const {
    std::vector<const Slot*> found;
    for (const auto& [mask, slot] : indexes.slotsByMask())
        if ((mask & bits) == bits) found.push_back(slot);
    return found;
}

// Farming

void World::getFarmPointsByTypeId(long typeId, std::list<FarmPoint>& out) const {
    for (const FarmPoint* point : findAllBy(farmPoints, &FarmPoint::farmPointTypeId, typeId))
        out.push_back(*point);
}

void World::getFarmPointsByGroupId(long groupId, std::list<const FarmPoint*>& out) const {
    out.splice(out.end(), findAllBy(farmPoints, &FarmPoint::farmPointGroupId, groupId));
}

void World::getBotsByFarmPoint(const FarmPoint* point, std::list<FarmBot>& out) const {
    if (!point) return;
    const auto& botsByArea = indexes.botsByArea();
    const auto inArea = botsByArea.find(point->areaId);
    if (inArea != botsByArea.end())
        for (const auto& [id, bot] : farmBots)
            if (!bot.noHunter && bot.farmId == point->farmId &&
                bot.farmPointTypeId == point->farmPointTypeId && inArea->second.contains(bot.botTplId))
                out.push_back(bot);
    out.sort([](const FarmBot& a, const FarmBot& b) {
        return std::tie(a.quality, a.id) < std::tie(b.quality, b.id);
    });
}

/// What a farm has for points of any type, and for those of this one.
template <class Table>
static void addForPoint(const Table& table, const FarmPoint* point,
                        std::list<const typename Table::mapped_type*>& out) {
    if (!point) return;
    for (const auto& [id, record] : table)
        if (record.farmId == point->farmId &&
            (!record.farmPointTypeId || record.farmPointTypeId == point->farmPointTypeId))
            out.push_back(&record);
}

void World::getSeedsByFarmPoint(const FarmPoint* point, std::list<const FarmSeed*>& out) const {
    addForPoint(farmSeeds, point, out);
}

void World::getImprovesByFarmPoint(const FarmPoint* point, std::list<const FarmImprove*>& out) const {
    addForPoint(farmImproves, point, out);
}
