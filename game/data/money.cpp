#include "game/data/money.h"

MoneyType::MoneyType(const core::Amf& row) { core::readRecord(*this, row); }
Badge::Badge(const core::Amf& row) { core::readRecord(*this, row); }
Payment::Payment(const core::Amf& row) { core::readRecord(*this, row); }
PaymentSettings::PaymentSettings(const core::Amf& row) { core::readRecord(*this, row); }
DailyBonus::DailyBonus(const core::Amf& row) { core::readRecord(*this, row); }
ShareBonus::ShareBonus(const core::Amf& row) { core::readRecord(*this, row); }
GiftTpl::GiftTpl(const core::Amf& row) { core::readRecord(*this, row); }
