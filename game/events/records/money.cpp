#include "game/events/records/money.h"

Money::Money(const core::Amf& row) : Money() { core::readRecord(*this, row); }
