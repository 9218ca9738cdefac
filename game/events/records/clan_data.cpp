#include "game/events/records/clan_data.h"

UserHouse::UserHouse(const core::Amf& row) { core::readRecord(*this, row); }
OppClanType::OppClanType(const core::Amf& row) { core::readRecord(*this, row); }
ClanChatData::ClanChatData(const core::Amf& row) { core::readRecord(*this, row); }
Alliancer::Alliancer(const core::Amf& row) { core::readRecord(*this, row); }

ClanType::ClanType(const core::Amf& row) {
    core::readRecord(*this, row);
    const core::Amf* declared = row.find("declaredWar");
    const core::Amf* war = declared ? declared : row.find("inWar");
    if (!war) return;
    m_OppClan = OppClanType(*war);
    m_OppClan.setIsWar(!declared);
}
