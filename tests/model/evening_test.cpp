#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/quests.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/events/records/queue_data.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/task_vo.h"
#include "game/model/user_farm_point_vo.h"
#include "tests/model/told.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Pair;

namespace {

constexpr long Herb = 7, Sword = 8, Wound = 9;

class Evening : public Told {
protected:
    Evening() {
        for (long id : {Herb, Sword, Wound}) world.itemTpls[id].id = id;
        world.itemTpls[Sword].slotId = 1;
        world.itemTpls[Sword].maxDurability = 20;
        world.reputations[1].id = 1;
        world.reputations[1].attr = "fame";
        world.reputationRanks =
            ReputationRanks(rows({{"1", rows({{"id", 1}, {"reputationId", 1}, {"attrValue", 0}})},
                                  {"2", rows({{"id", 2}, {"reputationId", 1}, {"attrValue", 100}})}}));
        for (long goal : {50, 51}) {
            world.taskGoals[goal].setTaskId(5);
            world.taskGoals[goal].setOrder(goal);
            world.taskGoals[goal].setHilights("{type:bot, id:1}");
        }
    }

    static Row herbs(long inBag, long onBelt) {
        return {{"id", "17"}, {"itemTplId", Herb}, {"place", rows({{"bag", inBag}, {"belt", onBelt}})}};
    }
    static Row sword(long durability) {
        return {{"id", "18"}, {"itemTplId", Sword}, {"durability", durability}, {"place", "slots"}};
    }
    static core::Amf goal(long id) { return rows({{"taskGoalId", id}}); }
};

}  // namespace

TEST_F(Evening, EndsInTheStateThatItShould) {
    const Row state = {
        {"nick", "Rowan"},
        {"level", 7},
        {"areaId", 1},
        {"attrs", rows({{"fame", 95}})},
        {"items", rows({{"17", herbs(3, 2)}, {"18", sword(1)}})},
        {"clan", rows({{"id", 5}, {"members", rows({{"1", player("Fern")}, {"2", player("Moss")}})}})},
        {"farmPoints", rows({{"30", rows({{"state", 1}})}})},
    };
    event("userInfo", state);
    event("friendList",
          {{"friends", rows({{"2", player("Moss")}, {"1", player("Fern", {{"online", true}})}})}});
    event("friendOffline", {{"nick", "Fern"}});
    event("friendOnline", {{"nick", "Moss"}});

    // A new quest.
    event("npcDialog", {{"npcId", 3}, {"quests", rows({{"1", rows({{"questId", 1}})}})}});
    reply("processQuest", {{"pointId", 2}, {"subpoints", rows({{"1", rows({{"text", "I will"}})}})}});
    event("taskInfo", {{"taskId", 5}, {"goals", rows({{"50", goal(50)}, {"51", goal(51)}})}});
    user.addShortcut(Herb);

    // With friends into an instance.
    event("partyInfo", {{"id", "p1"}, {"members", rows({{"1", player("Fern", {{"leader", true}})}})}});
    event("partyMemberInfo", player("Rowan"));
    event("partyMemberInfo", player("Moss"));
    event("partyLeaderChanged", {{"nick", "Rowan"}});
    event("queueUpdated", {{"id", 3}, {"place", 2}});
    event("queueDeclined", {{"id", 3}});
    event("userInfo", {{"areaId", 2}, {"money", rows({{"1", 40}})}});

    // A fight that he doesn't leave unhurt. He drinks on the way.
    playerServices().usedInFight = [](long itemTplId) { return itemTplId == Herb ? 2 : 0; };
    event("itemInfo", herbs(3, 2));
    EXPECT_EQ(user.getCurrentBelt(), "belt");
    EXPECT_EQ(user.itemCount(Herb, "belt"), 0);
    playerServices() = {};
    news();
    event("itemInfo", sword(0));
    EXPECT_THAT(news(), Contains("98 hasMore=no itemId='18' showBrokenNotification=yes"));
    event("addBuff", {{"id", 1}, {"itemTplId", Wound}, {"injuryId", 4}});
    event("addBuff", {{"id", 2}, {"itemTplId", Herb}});
    event("addAttr", {{"fame", 10}, {"honesty", 1}});
    event("taskGoalInfo", {{"taskGoalId", 50}, {"reached", true}});
    event("partyItemInfo", {{"id", "77"}, {"itemTplId", Herb}});
    event("partyItemInfo", {{"id", "78"}, {"itemTplId", Sword}});
    event("partyItemDrop", {{"id", "77"}});
    event("dropBuff", {{"id", 1}});
    event("itemInfo", herbs(0, 1));
    event("itemDrop", {{"id", "18"}});
    event("partyMemberRemoved", {{"nick", "Fern"}});

    // Clan and fields.
    event("clanWarStarted", {{"oppClan", rows({{"id", 6}})}});
    event("farmPointUpdated", {{"id", 31}, {"state", 2}});
    event("clanMemberOnline", {{"nick", "Fern"}, {"clanId", 5}, {"areaId", 4}});
    event("clanMemberRemoved", {{"nick", "Moss"}});
    event("tradeInfo", {{"money", 5}});
    event("tradeClose");
    event("userTrackingUpdated", {{"target", player("Ash")}, {"areaId", 1}});
    event("userTrackingUpdated", {{"target", player("Ash")}, {"areaId", 2}});

    EXPECT_EQ(user.areaId, 2);
    EXPECT_EQ(user.gameCoins, 40);
    EXPECT_FALSE(user.friends[0].online);
    EXPECT_TRUE(user.friends[1].online);
    EXPECT_EQ(user.getFollowGoal(), 51);
    EXPECT_EQ(user.currentNpc.quests.size(), 1);
    EXPECT_EQ(user.questProcess.subpoints.size(), 1);
    EXPECT_TRUE(user.isMePartyLeader());
    EXPECT_EQ(user.party.members.size(), 2);
    EXPECT_THAT(user.party.items, ElementsAre(Pair("78", testing::_)));
    EXPECT_FALSE(user.getQueueById(3)->updated);
    EXPECT_EQ(user.bag.items.size(), 1);
    EXPECT_EQ(user.itemCount(Herb, "belt"), 1);
    EXPECT_EQ(user.getShortcutIndex(Herb), 0);
    EXPECT_THAT(user.buffs, ElementsAre(Pair(2, testing::_)));
    EXPECT_THAT(user.attrs, ElementsAre(Pair("fame", 105), Pair("honesty", 1)));
    EXPECT_EQ(user.getRepRankId(), 2);
    EXPECT_TRUE(user.clan.isAtWar());
    EXPECT_EQ(user.farmPoints.size(), 2);
    EXPECT_NE(user.getClanWarUserFarmPoint(31), nullptr);
    ASSERT_EQ(user.clan.members.size(), 1);
    EXPECT_EQ(user.clan.members[0].areaId, 4);
    EXPECT_FALSE(user.inTrade);
    ASSERT_EQ(user.userTracking.size(), 1);
    EXPECT_EQ(user.userTracking[0].areaId, 2);

    event("itemDrop", {{"id", "17"}});
    EXPECT_EQ(user.getShortcutIndex(Herb), -1);
}
