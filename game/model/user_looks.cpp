#include "game/model/user_looks.h"

#include "game/core/tables.h"
#include "game/data/tables.h"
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
        if (look) m_LookVOSet.push_front(*look);  // of one layer, the first named is drawn last
    }
    m_LookVOSet.sort([](const Look& a, const Look& b) { return depth(a) < depth(b); });
}
