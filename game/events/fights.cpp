/*
 * Supplies the fight readers, one of them written by hand for its list.
 */
#include "game/events/fights.h"

EVENT_READER(FightResults)
EVENT_READER(AreaBotsEvent)
EVENT_READER(AssaultReply)
EVENT_READER(FightListReply)
EVENT_READER(SkinReply)

AreaBotsDead::AreaBotsDead(const core::Amf& event) : TypedEvent(event) {
    core::readRecord(*this, event);
    // A bare list, so only its dense part counts. Without "ids" the list stays empty.
    if (const core::Amf* ids = event.find("ids")) m_Ids.assign(ids->beginDense(), ids->endDense());
}
