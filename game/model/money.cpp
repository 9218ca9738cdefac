#include "game/model/money.h"

Money::Money(const core::Amf& row) : Money() { core::readRecord(*this, row); }

void Money::update(const Money& news) {
    if (news.m_GameCoins >= 0) m_GameCoins = news.m_GameCoins;
    if (news.m_RealCoins >= 0) m_RealCoins = news.m_RealCoins;
}
