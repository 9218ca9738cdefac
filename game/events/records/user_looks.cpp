#include "game/events/records/user_looks.h"

#include "game/core/amf_map.h"
#include "game/data/find.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"

namespace {

const Look* lookById(long id) { return worldTables ? worldTables->looks.get(id) : nullptr; }

/// Skin lies under everything, then come the layers.
std::pair<bool, long> depth(const Look& look) {
    if (look.skin) return {false, 0};
    const LookGroup* group = worldTables->lookGroups.get(look.lookGroupId);
    return {true, group ? group->layer : 0};
}

}  // namespace

UserLooks::UserLooks(const core::Amf& outward) {
    core::readRecord(*this, outward);
    const core::Amf* looks = outward.find("looks");
    if (!looks) return;

    for (const auto& [part, id] : AmfLongMap<long>(*looks)) {
        m_Looks.push_back(id);
        const Look* look = lookById(id);
        if (look) m_LookVOSet.push_front(*look);  // of one layer, the first named is drawn last
    }
    m_LookVOSet.sort([](const Look& a, const Look& b) { return depth(a) < depth(b); });
}

void UserLooks::addLook(const Look* look) {
    core::Amf worn(core::Amf::Type::Array);
    bool replaced = false;
    for (long id : m_Looks) {
        const Look* known = lookById(id);
        const bool isSameGroup = known && known->lookGroupId == look->lookGroupId;
        worn.add(isSameGroup ? look->id : id);
        replaced |= isSameGroup;
    }
    if (!replaced) worn.add(look->id);
    core::Amf outward = m_Data;
    outward["looks"] = worn;
    deserialize(outward);
}

void UserLooks::removeLook(const Look* look, const UserLooks& defaults) {
    for (long id : defaults.getLooks()) {
        const Look* other = lookById(id);
        if (other && other->lookGroupId == look->lookGroupId && id != look->id) return addLook(other);
    }
}

void UserLooks::changeHairColor(long color) {
    m_Data["hairColor"] = color;
    m_HairColor = color;
}

void UserLooks::chagneSkinTint(long color) {
    const ::SkinTint* tint =
        worldTables
            ? findIf(worldTables->skinTints, [&](const ::SkinTint& it) { return int(it.color) == color; })
            : nullptr;
    if (!tint) return;
    m_Data["skinTint"] = tint->id;
    m_SkinTint = tint->id;
}

const SkinTint* UserLooks::getSkinTintVO() const {
    return worldTables ? worldTables->skinTints.get(m_SkinTint) : nullptr;
}
