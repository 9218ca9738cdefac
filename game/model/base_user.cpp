/*
 * Fills a user, and the clan and gag records nested in its type, through core::readRecord.
 */
#include "game/model/base_user.h"

BaseUser::Clan::Clan(const core::Amf& row) { core::readRecord(*this, row); }
BaseUser::Gag::Gag(const core::Amf& row) { core::readRecord(*this, row); }
BaseUser::BaseUser(const core::Amf& row) { core::readRecord(*this, row); }
