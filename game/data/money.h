#pragma once

#include <string>

#include "game/core/record.h"

// What players pay with, what they buy for real money, and what they are given.

struct MoneyType {
    RECORD(MoneyType)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, code)
};

/// Money in the shape of items: a player has as much of it as pieces of the item in the bag.
struct Badge {
    RECORD(Badge)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, picture)
    FIELD(long, itemTplId)
};

/// An offer of the store, by product id.
struct Payment {
    RECORD(Payment)
    FIELD(std::string, bundleId)
    FIELD(long, moneyType)
    FIELD(long, amount)
    FIELD(long, price)  // hundredths of the store's currency
    FIELD(long, chestTplId)
};

struct PaymentSettings {
    RECORD(PaymentSettings)
    FIELD(long, discountCollection)
    FIELD(std::string, discountDescription)
    FIELD(long, discountValue)  // percent
    FIELD(long, bonusCollection)
    FIELD(std::string, bonusDescription)
    FIELD(long, bonusItemTplId)
    FIELD(long, minPayment)
    FIELD(std::string, fixPayments)
    FIELD(long, fixUserPayment)
    FIELD(long, chestMinLevel)
    FIELD(long, chestTimeSession)
};

/// The gift of one day in a row; `order` is the day.
struct DailyBonus {
    RECORD(DailyBonus)
    FIELD(long, id)
    FIELD(long, order)
    FIELD(long, moneyType)
    FIELD(long, money)
    FIELD(long, itemTplId)
    FIELD(long, itemCnt)
};

/// The thanks for telling friends about the game.
struct ShareBonus {
    RECORD(ShareBonus)
    FIELD(std::string, code)
    FIELD(long, amount)
    FIELD(long, moneyType)
    FIELD(long, money)
    FIELD(std::string, picture)
    FIELD(std::string, congratulation)
};

/// What one player can send another.
struct GiftTpl {
    RECORD(GiftTpl)
    FIELD(std::string, title)
    FIELD(long, giftType)
    FIELD(std::string, description)
    FIELD(std::string, picture)
    FIELD(long, quality)
    FIELD(long, price)
    FIELD(long, moneyType)
    FIELD(bool, personal)
    FIELD(bool, forClan)
    FIELD(long, validity)
    FIELD(bool, anyKind)
    FIELD(bool, denyDrop)
    FIELD(bool, denyAnonym)
    FIELD(bool, inf)
};
