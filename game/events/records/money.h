#pragma once

#include "game/core/record.h"

/// An amount in both currencies. A negative one wasn't told, and whoever knows an older amount keeps it.
struct Money {
    FIELDS(Money)
    Money() : m_GameCoins(-1), m_RealCoins(-1) {}
    explicit Money(const core::Amf& row);

    PROPERTY(long, GameCoins, "1")
    PROPERTY(long, RealCoins, "2")
};
