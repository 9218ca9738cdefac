#include "game/events/user_info.h"

UserInfo::Tasks::Tasks(const core::Amf& row) { core::readRecord(*this, row); }
EVENT_READER(UserInfo)
