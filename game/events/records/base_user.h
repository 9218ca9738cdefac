#pragma once

#include <string>
#include <vector>

#include "game/core/record.h"

/// A player as others see him: in the chat, in friends, parties, raids and clans, in requests and duels.
/// Lists tell players apart by nick; not every record carries the id.
struct BaseUser {
    struct Clan {
        RECORD(Clan)
        FIELD(long, id)  // 0 without a clan
        FIELD(long, kind)
        FIELD(long, level)
        FIELD(std::string, title)
        FIELD(std::string, icon)
        FIELD(std::string, picture)
    };

    struct Gag {
        RECORD(Gag)
        FIELD(long, period)
        FIELD(long, reason)
        FIELD(std::string, author)
        FIELD(double, time)
    };

    RECORD(BaseUser)
    FIELD(long, id)
    FIELD(std::string, nick)
    FIELD(long, level)
    FIELD(long, rank)
    FIELD(long, rank2)
    FIELD(long, gender)
    FIELD(long, kind)
    FIELD(long, trend)
    FIELD(Gag, gag)
    FIELD(Clan, clan)
    FIELD(bool, injured)
    FIELD(std::string, chatColor)
    FIELD(bool, leader)  // of the party, raid or clan whose list this is
    FIELD(bool, online)
    FIELD(long, areaId)
    FIELD(double, hpT0)  // his health refills from here to there, in server time
    FIELD(double, hpT1)
    FIELD(long, maxHp)
    FIELD(std::string, raidId)
    FIELD(std::string, partyId)
    FIELD(std::string, fightId)
    FIELD(bool, noAssaulted)

    /// Who he is, for lists that last: without what changes by the minute, such as his health.
    BaseUser profile() const;
};

/// Takes the place of the player with the same nick, or comes last.
void replaceOrAdd(std::vector<BaseUser>& list, const BaseUser& user);
