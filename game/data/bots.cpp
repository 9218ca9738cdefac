#include "game/data/bots.h"

BotTpl::BotTpl(const core::Amf& row) { core::readRecord(*this, row); }
MountTpl::MountTpl(const core::Amf& row) { core::readRecord(*this, row); }
MountEffectOffset::MountEffectOffset(const core::Amf& row) { core::readRecord(*this, row); }

double BotTpl::getSkill(const std::string& code) const {
    const auto skill = skills.find(code);
    return skill == skills.end() ? 0 : skill->second;
}

core::Amf BotTpl::getOutward() const {
    core::Amf outward;
    outward["looks"].array();
    for (const auto& [part, look] : looks) outward["looks"][std::to_string(part)] = look;
    outward["hairColor"] = hairColor;
    outward["skinTint"] = skinTint;
    return outward;
}

double MountTpl::getSkill(const std::string& code) const {
    const auto skill = m_Skills.find(code);
    return skill == m_Skills.end() ? 0 : skill->second;
}
