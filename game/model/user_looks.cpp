/*
 * Keeps a player's appearance as look ids, a draw-ordered list of looks, and the raw record behind
 * both. The constructor reads the record and resolves ids through worldTables. Later look changes
 * edit a copy of m_Data and deserialize it again, while colour changes write to m_Data and the
 * field directly.
 */
#include "game/model/user_looks.h"

#include "game/app/world.h"
#include "game/core/tables.h"
#include "game/data/world_queries.h"

namespace {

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
        const Look* look = worldTables ? worldTables->looks.get(id) : nullptr;
        // push_front reverses the naming order, and the sort must be stable to keep that order
        // within a layer.
        if (look) m_LookVOSet.push_front(*look);  // of one layer, the first named is drawn last
    }
    m_LookVOSet.sort([](const Look& a, const Look& b) { return depth(a) < depth(b); });
}

void UserLooks::addLook(const Look* look) {
    core::Amf worn(core::Amf::Type::Array);
    bool replaced = false;
    for (long id : m_Looks) {
        const Look* known = World::sharedInstance()->looks.get(id);
        const bool isSameGroup = known && known->lookGroupId == look->lookGroupId;
        // A look of the same group is swapped in place; ids unknown to the tables are carried
        // over.
        worn.add(isSameGroup ? look->id : id);
        replaced |= isSameGroup;
    }
    if (!replaced) worn.add(look->id);
    core::Amf outward = m_Data;
    outward["looks"] = worn;
    deserialize(outward);
}

// Nothing is taken off: the default look of the same group replaces it, if that is a different
// one.
void UserLooks::removeLook(const Look* look, const UserLooks& defaults) {
    for (long id : defaults.getLooks()) {
        const Look* other = World::sharedInstance()->looks.get(id);
        if (other && other->lookGroupId == look->lookGroupId && id != look->id) return addLook(other);
    }
}

void UserLooks::changeHairColor(long color) {
    // Kept in m_Data too, or the next addLook would rebuild from the old colour.
    m_Data["hairColor"] = color;
    m_HairColor = color;
}

void UserLooks::chagneSkinTint(long color) {
    const ::SkinTint* tint = World::sharedInstance()->getSkinTintByColor(color);
    if (!tint) return;
    m_Data["skinTint"] = tint->id;
    m_SkinTint = tint->id;
}

const SkinTint* UserLooks::getSkinTintVO() const {
    return World::sharedInstance()->skinTints.get(m_SkinTint);
}
