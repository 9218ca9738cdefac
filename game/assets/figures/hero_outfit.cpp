#include "game/assets/figures/hero_outfit.h"

#include <algorithm>
#include <initializer_list>
#include <map>
#include <optional>

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/events/records/user_looks.h"

namespace {

constexpr long RightHand = 2, LeftHand = 4, BothHands = 7;  // slot masks
// Underclothes, for those who wear nothing on their body.
constexpr char MaleBody[] = "static/data/arena/male_default_body.tar";
constexpr char FemaleBody[] = "static/data/arena/female_default_body.tar";

const Tables& tables() {
    static const Tables none;
    return worldTables ? *worldTables : none;
}

long numberOf(const char* group, const char* name) { return numberOf(tables().enums, group, name); }

/// The first that isn't empty.
std::string choose(std::initializer_list<std::string> names) {
    const auto chosen = std::ranges::find_if(names, [](const std::string& name) { return !name.empty(); });
    return chosen == names.end() ? std::string() : *chosen;
}

std::string bundleOf(const ItemTpl& item, bool isWoman) {
    if (!isWoman) return choose({item.packMobile, item.pack});
    return choose({item.fPackMobile, item.packMobile, item.fPack, item.pack});
}

structDecor skin(const std::string& bundle) {
    structDecor decoration{structDecor::Skin, bundle};
    const auto* const parts = tables().enums.get("partMask");
    if (!parts) return decoration;
    for (const auto& [name, code] : *parts) decoration.layers.push_back({name, false, true});
    return decoration;
}

structDecor armour(const std::string& bundle, long slotMask) {
    structDecor decoration{structDecor::Armour, bundle};
    const auto& slots = tables().indexes.slotsByMask();
    const auto slot = slots.find(slotMask);
    if (slot == slots.end()) return decoration;
    for (const long code : Utils::isBitVal(slot->second->getParts())) {
        structLayerDecor covered{nameOf(tables().enums, "partMask", code)};
        const auto part = std::ranges::find_if(
            tables().parts, [code](const auto& row) { return row.second.getCode() == code; });
        if (part != tables().parts.end()) {
            covered.above = part->second.getAbove();
            covered.pair = part->second.getPair();
        }
        decoration.layers.push_back(covered);
    }
    return decoration;
}

structDecor weapon(const std::string& bundle, long slotMask) {
    return {structDecor::Weapon, bundle, {{slotMask == LeftHand ? "weapon2" : "weapon1"}}};
}

/// What kind of look it is shows in the file's name.
std::optional<structDecor> dressLook(const Look& look) {
    if (look.swfMobile.empty()) return {};
    if (look.skin) return skin(look.swfMobile);
    const std::string name = Utils::getFileNameWithoutExtension(look.swfMobile);
    if (name.find("face") != std::string::npos)
        return structDecor{structDecor::Face, look.swfMobile, {{"head", false, true}}};
    if (name.find("hair") != std::string::npos)
        return structDecor{structDecor::Hair, look.swfMobile, {{"head", false, true}}};
    return {};
}

/// The movements for these hands with these weapons in them.
std::string findSkeleton(long gender, long weaponTypes) {
    std::string bundle;
    for (const auto& [id, skeleton] : tables().skeletons) {
        if (skeleton.gender == gender && skeleton.type == weaponTypes) bundle = skeleton.fileAndroid;
    }
    return bundle;
}

/// Some weapons have a picture of their own for the way in which women hold them.
bool isMadeForWomen(const std::string& bundle) {
    for (const auto& [id, skeleton] : tables().skeletons) {
        if (skeleton.fileAndroid == bundle) return skeleton.gender == numberOf("gender", "female");
    }
    for (const auto& [id, mount] : tables().mountTpls) {
        if (bundle == mount.getMaleFightSwfMobile() || bundle == mount.getMaleUISwfMobile()) return false;
        if (bundle == mount.getFemaleFightSwfMobile() || bundle == mount.getFemaleUISwfMobile()) return true;
    }
    return false;
}

}  // namespace

Outfit heroOutfit(long gender, const UserLooks& looks, const AmfLongMap<long>& parts,
                  const std::string& mount) {
    const bool isWoman = gender != numberOf("gender", "male");
    const long body = numberOf("slotMask", "body"), head = numberOf("slotMask", "head");
    std::multimap<long, std::string> worn;  // bundles by slot mask: trousers lie under a coat of mail
    bool hasBody = false, showsHair = true;
    long weaponTypes = 0;
    for (const auto& [itemTplId, slotMask] : parts) {
        const ItemTpl* const item = tables().itemTpls.get(itemTplId);
        if (!item) continue;
        const std::string bundle = bundleOf(*item, isWoman);
        if (bundle.empty()) {
            core::services().showLine(
                Vesko::format("BinaryBattleManager::initSkelet no file for mask: %i\n", slotMask));
            continue;
        }
        worn.emplace(slotMask, bundle);
        weaponTypes |= item->weaponType;
        if (slotMask == body) hasBody = true;
        if (slotMask == head) showsHair = item->helmHair;
    }

    Outfit outfit;
    outfit.bundle = mount.empty() ? findSkeleton(gender, weaponTypes) : mount;
    outfit.isWoman = isMadeForWomen(outfit.bundle);
    outfit.decorations.push_back({structDecor::Base, outfit.bundle});
    for (const Look& look : looks.getLookVOSet()) {
        if (look.lookGroupId == tables().settings.hairLookGroupId && !showsHair) continue;
        if (const auto decoration = dressLook(look)) outfit.decorations.push_back(*decoration);
    }
    if (!hasBody) outfit.decorations.push_back(armour(isWoman ? FemaleBody : MaleBody, body));
    for (const auto& [slotMask, bundle] : worn) {
        const bool isHeld = slotMask == RightHand || slotMask == LeftHand || slotMask == BothHands;
        outfit.decorations.push_back(isHeld ? weapon(bundle, slotMask) : armour(bundle, slotMask));
    }
    return outfit;
}
