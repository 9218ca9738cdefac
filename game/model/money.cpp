/*
 * Fills a Money from an AMF row, after the default constructor has run.
 */
#include "game/model/money.h"

Money::Money(const core::Amf& row) : Money() { core::readRecord(*this, row); }
