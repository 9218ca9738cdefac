#include "game/data/bots.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/events/records/user_looks.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_slots.h"
#include "tests/model/told.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Pair;

namespace {

class Entering : public Told {
protected:
    Entering() {
        world.settings.globalStoreNpc = 12;
        world.enums["slotMask"] = AmfMap<long>(rows({{"head", 32}}));
        for (long id : {7, 8}) world.itemTpls[id].id = id;
        playerServices().addClanTab = [this](bool select) { clanTabs.push_back(select); };
        playerServices().onEntered = [this] { ++entered; };
    }

    static Row state() {
        const core::Amf members = rows({{"2", player("Fern")}, {"1", player("Rowan", {{"leader", true}})}});
        return {
            {"nick", "Rowan"},
            {"level", 7},
            {"exp", 300},
            {"rank", 2},
            {"rank2", 1},
            {"honor", 5},
            {"honor2", 6},
            {"kind", 1},
            {"trend", 4},
            {"gender", 1},
            {"areaId", 12},
            {"money", rows({{"1", 50}, {"2", 3}})},
            {"skills", rows({{"maxHp", 100.5}})},
            {"instAgilT1", 1100},
            {"dailyBonus", rows({{"id", 1}, {"time", 999}})},
            {"onlineBonus", rows({})},
            {"activeFarmProf", 3},
            {"items", rows({{"17", rows({{"id", "17"}, {"itemTplId", 7}, {"slot", 32}, {"place", "slots"}})},
                            {"18", rows({{"id", "18"}, {"itemTplId", 8}, {"place", rows({{"bag", 3}})}})}})},
            {"npcItemGroups", rows({{"3", rows({{"4", 2}})}})},
            {"attrs", rows({{"fame", 10}})},
            {"book", rows({{"2", 21}, {"1", 20}})},
            {"recipes", rows({{"6", rows({{"id", 6}, {"cooldown", 1200}})}})},
            {"buffs", rows({{"5", rows({{"id", 5}, {"itemTplId", 8}})}})},
            {"tasks", rows({{"active", rows({{"1", rows({{"taskId", 1}})}, {"2", rows({{"taskId", 2}})}})},
                            {"finished", rows({{"2", rows({{"taskId", 2}})}})}})},
            {"areaLinks", rows({{"9", 1}})},
            {"calendar", rows({{"4", rows({{"id", 4}})}})},
            {"party", rows({{"id", "p1"}, {"members", members}})},
            {"clan",
             rows({{"id", 5}, {"members", members}, {"farmPoints", rows({{"30", rows({{"state", 1}})}})}})},
            {"raid", rows({{"id", "r1"}, {"members", members}})},
            {"userTracking", rows({{"1", rows({{"target", player("Moss")}})}})},
            {"farmPoints", rows({{"30", rows({{"state", 1}})}})},
            {"queueList", rows({{"1", rows({{"id", 3}, {"place", 2}})}})},
            {"autoUseItemTpls", rows({{"0", 8}})},
            {"mode", rows({{"langs", 3}})},
            {"mentors", rows({{"1", player("Ash")}})},
            {"userState", true},
            {"customData", rows({{"linkedArticles", stored(rows({{"0", 8}}))},
                                 {"storeFavorites", stored(rows({{"12", rows({{"0", 40}, {"1", 41}})}}))}})},
        };
    }

    std::vector<bool> clanTabs;
    int entered = 0;
};

}  // namespace

TEST_F(Entering, TheStateFillsTheModelAndIsAnnouncedPartByPart) {
    event("userInfo", state());
    EXPECT_THAT(news(), ElementsAre("72 level=7 levelUp=no", "70 exp=300", "73 honor=5", "74 honor2=6",
                                    "71 kind=1", "118 areaId=12", "78", "77 trend=4", "112", "113",
                                    "93 farmProf=3", "108", "114", "103", "105", "83", "69 areaLinks=?",
                                    "116", "89", "119", "94", "132 queueId=3", "109", "100", "115 mode=?",
                                    "79", "80 key='linkedArticles'", "80 key='storeFavorites'", "68"));
    EXPECT_EQ(entered, 1);
    EXPECT_EQ(user.nick, "Rowan");
    EXPECT_EQ(user.rank, 2);
    EXPECT_EQ(user.gameCoins, 50);
    EXPECT_EQ(user.getMaxHp(), 100);
    EXPECT_EQ(user.instAgilT1, 1100);
    EXPECT_EQ(user.slots.getItemTplIdByMask(32), 7);
    EXPECT_THAT(user.getSpellIds(), ElementsAre(20, 21));
    EXPECT_FALSE(user.getTaskVOById(1)->getFinished());
    EXPECT_TRUE(user.getTaskVOById(2)->getFinished());
    EXPECT_TRUE(user.isMePartyLeader() && user.isMeClanLeader() && user.isMeRaidLeader());
    EXPECT_TRUE(user.checkMentor());
}

TEST_F(Entering, AReconnectDoublesNothing) {
    event("userInfo", state());
    user.npcItemGroups[3][4] = 5;  // bought since
    Row again = state();
    again["attrs"] = rows({{"honesty", 1}});
    again["recipes"] = rows({{"7", rows({{"id", 7}})}});
    again["buffs"] = rows({{"6", rows({{"id", 6}})}});
    again["tasks"] = rows({{"notActual", rows({{"1", rows({{"taskId", 1}})}})}});
    again["dailyBonus"] = rows({{"time", 1000}});
    again.erase("mentors");
    news();
    event("userInfo", again);
    const std::vector<std::string> heard = news();
    for (const char* unchanged : {"72 level=7 levelUp=no", "112", "83"})
        EXPECT_THAT(heard, testing::Not(testing::Contains(unchanged)));

    EXPECT_EQ(user.bag.items.size(), 2);
    EXPECT_EQ(user.spellIds.size(), 2);
    EXPECT_EQ(user.party.members.size(), 2);
    EXPECT_EQ(user.raid.members.size(), 2);
    EXPECT_EQ(user.clan.members.size(), 2);
    EXPECT_EQ(user.userTracking.size(), 1);
    EXPECT_THAT(user.linkedArticles, ElementsAre(8));
    EXPECT_THAT(user.storeFavorites, ElementsAre(40, 41));
    EXPECT_THAT(clanTabs, ElementsAre(false, false)) << "the list stays where he has left it";

    // Some parts are merged or kept.
    EXPECT_THAT(user.attrs, ElementsAre(Pair("fame", 10), Pair("honesty", 1)));
    EXPECT_EQ(user.recipes.size(), 2);
    EXPECT_EQ(user.npcItemGroups[3][4], 5);
    EXPECT_EQ(user.tasks.size(), 2);
    EXPECT_TRUE(user.checkMentor());
    EXPECT_EQ(user.buffs.size(), 1);
    EXPECT_TRUE(user.buffs.contains(6));

    event("userInfo");
    EXPECT_THAT(news(), ElementsAre("68"));
    EXPECT_EQ(user.nick, "Rowan");
    EXPECT_EQ(entered, 2);
}

TEST_F(Entering, QuestsAreKnownByTheirOwnIds) {
    const core::Amf tasks = rows({{"active", list({rows({{"taskId", 5}})})},  // as a list, without keys
                                  {"finished", list({rows({{"taskId", 6}})})}});
    event("userInfo", {{"tasks", tasks}});
    EXPECT_EQ(user.tasks.size(), 2);
    EXPECT_TRUE(user.getTaskVOById(5));
    EXPECT_TRUE(user.isTaskFinished(6));
}

TEST_F(Entering, WhatHasEndedWhileHeWasAwayIsOver) {
    Row before = state();
    before["clanAccess"] = rows({{"chest", true}});
    before["gag"] = rows({{"period", 60}, {"time", 2000}});
    before["botTplId"] = 3;
    event("userInfo", before);
    event("userInfo", {{"money", rows({{"1", 51}})}});
    EXPECT_TRUE(user.checkParty() && user.checkRaid() && user.checkClan());
    EXPECT_EQ(user.gag.period, 60);

    Row after = state();
    for (const char* part : {"party", "raid", "clan"}) after.erase(part);
    news();
    event("userInfo", after);
    EXPECT_THAT(news(), IsSupersetOf({"89", "119"}));
    EXPECT_FALSE(user.checkParty() || user.checkRaid() || user.checkClan());
    EXPECT_THAT(user.clanAccess, IsEmpty());
    EXPECT_EQ(user.gag.period, 0);
    EXPECT_EQ(user.botTplId, 0);

    event("userInfo", {{"clan", state()["clan"]}});
    EXPECT_TRUE(clanTabs.back()) << "he has just joined it";
}

TEST_F(Entering, ABotsShapeHidesThePlayersOwn) {
    world.botTpls[3].gender = 2;
    world.botTpls[3].looks[1] = 30;
    const core::Amf own = rows({{"looks", list({10, 11})}});
    event("userInfo", {{"gender", 1}, {"outward", own}, {"botTplId", 99}});  // unknown
    EXPECT_EQ(user.getGender(), 1);
    EXPECT_THAT(user.looks.getLooks(), ElementsAre(10, 11));
    event("userInfo", {{"gender", 1}, {"outward", own}, {"botTplId", 3}});
    EXPECT_EQ(user.getGender(), 2);
    EXPECT_THAT(user.looks.getLooks(), ElementsAre(30));
}
