#include "game/events/records/player_data.h"

Bonus::Bonus(const core::Amf& row) { core::readRecord(*this, row); }
OnlineBonus::OnlineBonus(const core::Amf& row) { core::readRecord(*this, row); }
MoneyBonus::MoneyBonus(const core::Amf& row) { core::readRecord(*this, row); }
Mode::Mode(const core::Amf& row) { core::readRecord(*this, row); }
GagSet::GagSet(const core::Amf& row) { core::readRecord(*this, row); }
UserRecipe::UserRecipe(const core::Amf& row) { core::readRecord(*this, row); }
UserTracking::UserTracking(const core::Amf& row) { core::readRecord(*this, row); }
ActionDialogData::ActionDialogData(const core::Amf& row) { core::readRecord(*this, row); }
CalendarItem::CalendarItem(const core::Amf& row) { core::readRecord(*this, row); }
EventInfo::EventInfo(const core::Amf& row) { core::readRecord(*this, row); }

Action::Action(const core::Amf& row) {
    if (!row.find("title")) return;
    core::readRecord(*this, row);
    m_Active = true;
}
