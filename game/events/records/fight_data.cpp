#include "game/events/records/fight_data.h"

AreaBotInfo::AreaBotInfo(const core::Amf& row) { core::readRecord(*this, row); }
Assault::Assault(const core::Amf& row) { core::readRecord(*this, row); }
PersListItem::PersListItem(const core::Amf& row) { core::readRecord(*this, row); }
AreaFight::AreaFight(const core::Amf& row) { core::readRecord(*this, row); }

HMState::HMState(const core::Amf& packed) {
    const long bits = core::as<long>(packed);
    m_Health = bits & 127;
    m_Mana = bits >> 7 & 127;
}
