/*
 * Builds server records by hand as trees of keys and values, passes each to an event's constructor
 * and checks what its getters and fields make of them. No queue, clock or shared state takes part,
 * so a failure here lies in the reading alone. Missing, null, empty and wrongly typed values stand
 * beside ordinary ones, because the rest of the game relies on telling what was sent from what was
 * not.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/events/clan.h"
#include "game/events/farming.h"
#include "game/events/fights.h"
#include "game/events/items.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/events/session.h"
#include "game/events/user_info.h"
#include "tests/data/table_files.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

TEST(Event, CarriesItsRecordsOwnKeysBesideItsOwn) {
    const Amf point =
        rows({{"evt", "farmPointUpdated"}, {"id", 7}, {"state", 2}, {"owner", rows({{"nick", "Vasya"}})}});
    const FarmPointUpdatedEvent event(point);
    EXPECT_EQ(event.getId(), 7);
    EXPECT_EQ(event.getFarmPoint().state, 2);
    EXPECT_EQ(event.getFarmPoint().owner.nick, "Vasya");

    // There is no evt key here: the record lies on the same level as the event's keys and is read
    // without it.
    const PartyItemInfoEvent loot(rows({{"id", "x"}, {"vote", 3}}));
    EXPECT_EQ(loot.getPartyItem().getId(), "x");
    EXPECT_EQ(loot.getPartyItem().getVote(), 3);
}

TEST(Event, AttributesAreWhateverElseAnEventNames) {
    // evt, seq and time are the event's own and must not show up as attributes. What is left comes
    // out ordered by name, not as sent, and a fraction is cut off, not rounded: 1.9 gives 1.
    const AddAttr event(rows({{"evt", "addAttr"}, {"seq", 5}, {"time", 100}, {"str", 3}, {"luck", 1.9}}));
    EXPECT_THAT(event.getAddAttrs(), ElementsAre(Pair("luck", 1), Pair("str", 3)));
}

TEST(Event, DeadBotsKeepTheirOrder) {
    // The doubled 3 has to survive and nothing is sorted, so a set would not do for these ids.
    EXPECT_THAT(AreaBotsDead(rows({{"ids", list({3, 3, 9, 1})}})).getIds(), ElementsAre(3, 3, 9, 1));
    // A bare number where a list belongs counts as no ids, just like a missing key.
    EXPECT_THAT(AreaBotsDead(rows({{"ids", 3}})).getIds(), IsEmpty());
    EXPECT_THAT(AreaBotsDead(rows({})).getIds(), IsEmpty());
}

TEST(Event, AReplyWithoutStatusIsGoodButBringsNothing) {
    const FightListReply silent(rows({{"seq", 3}}));
    // The two differ on purpose of this check: getStatus() takes a missing status for success,
    // while the field is true only if one was sent. Whoever wants to know if a list really came
    // must ask the field.
    EXPECT_TRUE(silent.getStatus());
    EXPECT_FALSE(silent.status);
    EXPECT_THAT(silent.fights, IsEmpty());

    const FightListReply good(rows({{"status", 1}, {"fights", rows({{"f1", rows({{"title", "Duel"}})}})}}));
    EXPECT_TRUE(good.status);
    EXPECT_EQ(good.fights.at("f1").title, "Duel");
}

TEST(Event, NewsAboutTheClanTellWhatHasChanged) {
    const ClanInfoEvent event(rows({{"money", rows({{"1", 50}})}, {"dissolveTime", Amf::Type::Null}}));
    EXPECT_EQ(event.money->getGameCoins(), 50);
    // A null reads like a key that was never sent, as clanChestSize below.
    EXPECT_FALSE(event.dissolveTime);
    EXPECT_FALSE(event.clanChestSize);
}

TEST(Event, ThePlayersStateTellsWhatItHolds) {
    const UserInfo info(
        rows({{"level", 0},
              {"exp", Amf::Type::Null},
              {"nick", "Vasya"},
              {"tasks", rows({{"active", rows({{"4", rows({{"taskId", 4}, {"finish", true}})}})}})},
              {"recipes", list({rows({{"id", 31}, {"cooldown", 2.5}})})},
              {"items", list({rows({{"id", "17"}})})},
              {"npcItemGroups", rows({{"3", rows({{"1", 2}})}})},
              {"outward", rows({})},
              {"party", rows({{"id", "p1"}, {"members", list({rows({{"nick", "Olga"}})})}})},
              {"dailyBonus", rows({{"id", 5}})}}));
    EXPECT_EQ(info.level, 0);
    EXPECT_FALSE(info.exp);
    EXPECT_EQ(info.nick, "Vasya");
    EXPECT_TRUE(*info.tasks->active.at(4).finish);
    EXPECT_THAT(info.tasks->finished, IsEmpty());
    EXPECT_EQ(info.recipes->at(0).cooldown, 2.5);
    // A list is read as a map keyed by position, so the item with id 17 lies under "0".
    EXPECT_EQ(info.items->at("0").getId(), "17");
    EXPECT_EQ(info.npcItemGroups->at(3).at(1), 2);
    // An empty record still counts as sent, unlike buffs, which is missing altogether.
    EXPECT_TRUE(info.outward);
    EXPECT_FALSE(info.buffs);
    EXPECT_EQ(info.party->members.at(0).nick, "Olga");
    EXPECT_EQ(info.dailyBonus->id, 5);
    EXPECT_EQ(info.dailyBonus->time, 0);
}
