#include "game/events/records/party_data.h"

PartyItem::PartyItem(const core::Amf& row) : ItemData(row) { core::readRecord(*this, row); }
RaidType::RaidType(const core::Amf& row) { core::readRecord(*this, row); }
