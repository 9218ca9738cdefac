/*
 * Reads the bot and mount tables and answers two questions about their rows: the value of a skill,
 * and a bot's looks packed into one Amf.
 */
#include "game/data/bots.h"

#include "game/data/table_reader.h"

BotTpl::BotTpl(const core::Amf& row) { core::readRecord(*this, row); }
MountTpl::MountTpl(const core::Amf& row) { core::readRecord(*this, row); }
MountEffectOffset::MountEffectOffset(const core::Amf& row) { core::readRecord(*this, row); }

double BotTpl::getSkill(const std::string& code) const {
    const double* skill = skills.get(code);
    return skill ? *skill : 0;
}

core::Amf BotTpl::getOutward() const {
    core::Amf outward;
    // Set up before the loop, so that a bot without looks still sends the key.
    outward["looks"].array();
    // Parts become string keys: part 3 is stored under "3".
    for (const auto& [part, look] : looks) outward["looks"][std::to_string(part)] = look;
    outward["hairColor"] = hairColor;
    outward["skinTint"] = skinTint;
    return outward;
}

double MountTpl::getSkill(const std::string& code) const {
    const double* skill = m_Skills.get(code);
    return skill ? *skill : 0;
}

TABLE_READER(AmfLongMap<BotTpl>)
TABLE_READER(AmfLongMap<MountTpl>)
TABLE_READER(AmfLongMap<MountEffectOffset>)
