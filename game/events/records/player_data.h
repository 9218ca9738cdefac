#pragma once

#include <optional>
#include <string>

#include "game/core/amf_map.h"
#include "game/events/records/base_user.h"

// Small things that the server tells about the player. Times are the server's.

/// The next daily gift.
struct Bonus {
    RECORD(Bonus)
    FIELD(long, id)
    FIELD(double, time)
};

/// The next gift for staying in the game.
struct OnlineBonus {
    RECORD(OnlineBonus)
    FIELD(double, time)
    FIELD(long, id)
};

/// What comes on top of money that he buys.
struct MoneyBonus {
    RECORD(MoneyBonus)
    FIELD(long, bonus)
    FIELD(double, expireTime)
};

struct Mode {
    RECORD(Mode)
    FIELD(bool, chatPersonal)
    FIELD(bool, noHelmet)
    FIELD(bool, noAutoObsVurodu)
    FIELD(long, langs)  // bits of the languages that he reads in the chat
};

/// He can't write in the chat.
struct GagSet {
    RECORD(GagSet)
    FIELD(long, period)  // seconds
    FIELD(std::string, reason)
    FIELD(std::string, author)
    FIELD(double, time)
};

/// Something that takes time; until it's done he can do nothing else.
struct Action {
    RECORD(Action)
    PROPERTY(std::string, Title, "title")
    PROPERTY(double, FinishTime, "finishTime")
    MADE_PROPERTY(bool, Active)
};

/// A recipe that he has learned: when it will be done, and when he can use it again.
struct UserRecipe {
    RECORD(UserRecipe)
    FIELD(long, id)
    FIELD(double, process)
    FIELD(double, cooldown)
};

/// The player is after somebody.
struct UserTracking {
    RECORD(UserTracking)
    FIELD(BaseUser, target)
    FIELD(double, finishTime)
    FIELD(long, areaId)
    FIELD(bool, fight)
    FIELD(bool, online)
};

/// A question that he has to answer.
struct ActionDialogData {
    RECORD(ActionDialogData)
    FIELD(std::string, title)
    FIELD(std::string, token)  // goes back with the answer
    FIELD(BaseUser, confirmTo)
    FIELD(long, confirmationId)
    FIELD(std::string, clientData)
    FIELD(AmfMap<std::string>, params)
};

// Happenings in the world

struct CalendarItem {
    RECORD(CalendarItem)
    FIELD(long, id)
    FIELD(long, next)
    FIELD(bool, inProgress)
    FIELD(AmfLongMap<long>, areas)
};

/// News about one: only what has changed.
struct EventInfo {
    RECORD(EventInfo)
    FIELD(long, id)
    FIELD(std::optional<bool>, active)
    FIELD(std::optional<double>, finishTime)
    FIELD(std::optional<AmfMap<long>>, attrs)
};
