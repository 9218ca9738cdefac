#include "game/net/shard_descriptions.h"

#include <memory>

#include "game/core/amf_map.h"
#include "game/core/locale.h"
#include "game/core/settings.h"

namespace Vesko::Shard {

namespace {

std::unique_ptr<Descriptions>& descriptionsPtr() {
    static std::unique_ptr<Descriptions> instance;
    return instance;
}

}  // namespace

Description::Description(const core::Amf& row) { core::readRecord(*this, row); }

Descriptions::Descriptions(const std::string& folder) {
    core::Amf list;
    if (!list.load(folder + "/shards_" + Locale::getLanguage() + ".amf"))
        list.load(folder + "/shards_en.amf");
    descriptions = AmfMap<Description>(list);
}

const Descriptions& Default::getDescriptions() {
    if (!descriptionsPtr()) {
        const char* const folder = getIsDescriptionsTest() ? "static/testshards" : "static/shards";
        descriptionsPtr() = std::make_unique<Descriptions>(folder);
    }
    return *descriptionsPtr();
}

void Default::resetDescriptions() { descriptionsPtr().reset(); }

bool Default::getIsDescriptionsTest() { return settings().testShards; }

void Default::setIsDescriptionsTest(bool value) {
    if (value == settings().testShards) return;
    settings().testShards = value;
    resetDescriptions();
}

}  // namespace Vesko::Shard
