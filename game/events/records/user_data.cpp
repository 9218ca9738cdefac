#include "game/events/records/user_data.h"

#include "game/data/bots.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"

User::User(const core::Amf& row) : BaseUser(row) { core::readRecord(*this, row); }

UserFullPubData::UserFullPubData(const core::Amf& row) : User(row) {
    core::readRecord(*this, row);
    if (!worldTables || !row.find("botTplId")) return;
    if (const BotTpl* bot = worldTables->botTpls.get(m_BotTplId)) {
        gender = bot->gender;
        m_Looks.deserialize(bot->getOutward());
    }
}

Opp::Opp(const core::Amf& row) { core::readRecord(*this, row); }

Lot::Lot(const core::Amf& row) { core::readRecord(*this, row); }

void Lot::clear() {
    m_Id = m_Price = m_Buyout = m_MinPrice = 0;
    m_Time = 0;
    m_Cancel = m_Bid = m_MyBid = false;
}
