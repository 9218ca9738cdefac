#pragma once

#include "game/events/records/base_user.h"
#include "game/events/records/buff_data.h"
#include "game/events/records/item_data.h"
#include "game/events/records/user_looks.h"
#include "game/events/records/vurodu_data.h"

/// A player with his things.
struct User : BaseUser {
    RECORD(User)
    PROPERTY(AmfMap<ItemData>, Items, "items")
};

/// All that a player's public page tells.
struct UserFullPubData : User {
    RECORD(UserFullPubData)
    MADE_PROPERTY(core::Amf, Outward)
    PROPERTY(bool, Ghost, "ghost")
    PROPERTY(AmfLongMap<BuffData>, Buffs, "buffs")
    PROPERTY(AmfLongMap<long>, Parts, "parts")
    PROPERTY(long, Honor, "honor")
    PROPERTY(double, RegisterTime, "registerTime")
    PROPERTY(double, LastLoginTime, "lastLoginTime")
    PROPERTY(long, BotTplId, "botTplId")    // whose shape he has taken; 0 for his own
    PROPERTY(BaseUser, Married, "married")  // without a nick when he isn't
    PROPERTY(AmfLongMap<long>, Collections, "collections")
    PROPERTY(core::Amf, Gifts, "gifts")
    PROPERTY(AmfMap<double>, Skills, "skills")
    PROPERTY(bool, Punished, "punished")
    PROPERTY(bool, Prisoner, "prisoner")
    PROPERTY(long, Langs, "langs")
    PROPERTY(VuroduData, Vurodu, "vurodu")
    PROPERTY(UserLooks, Looks, "outward")
};

/// The other side of a trade.
struct Opp {
    RECORD(Opp)
    FIELD(User, user)
    FIELD(long, money)
    FIELD(std::string, note)
    FIELD(bool, confirm)
};

/// An offer on the auction.
struct Lot {
    RECORD(Lot)
    /// Keeps seller, item and status.
    void clear();

    PROPERTY(long, Id, "id")
    PROPERTY(BaseUser, User, "user")
    PROPERTY(ItemData, Item, "item")
    PROPERTY(long, Price, "price")
    PROPERTY(long, Buyout, "buyout")
    PROPERTY(long, MinPrice, "minPrice")
    PROPERTY(double, Time, "time")
    PROPERTY(bool, Cancel, "cancel")
    PROPERTY(std::string, Status, "status")
    PROPERTY(bool, Bid, "bid")
    PROPERTY(bool, MyBid, "myBid")
};
