/*
 * Fills the tables of currencies, store offers, bonuses and gifts from AMF, one core::readRecord
 * call to a record.
 */
#include "game/data/money.h"

#include "game/data/table_reader.h"

MoneyType::MoneyType(const core::Amf& row) { core::readRecord(*this, row); }
Badge::Badge(const core::Amf& row) { core::readRecord(*this, row); }
Payment::Payment(const core::Amf& row) { core::readRecord(*this, row); }
// The settings are a single record, so the TABLE_READER line below names this type itself and not
// a map of it.
PaymentSettings::PaymentSettings(const core::Amf& row) { core::readRecord(*this, row); }
DailyBonus::DailyBonus(const core::Amf& row) { core::readRecord(*this, row); }
ShareBonus::ShareBonus(const core::Amf& row) { core::readRecord(*this, row); }
GiftTpl::GiftTpl(const core::Amf& row) { core::readRecord(*this, row); }

TABLE_READER(AmfLongMap<DailyBonus>)
TABLE_READER(AmfLongMap<MoneyType>)
TABLE_READER(AmfLongMap<Badge>)
TABLE_READER(AmfMap<ShareBonus>)
TABLE_READER(AmfMap<Payment>)
TABLE_READER(PaymentSettings)
TABLE_READER(AmfLongMap<GiftTpl>)
