#include "game/core/services.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/events/chat.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/events/records/player_data.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_slots.h"
#include "game/net/net_services.h"
#include "tests/model/told.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

/// What the player and his windows learn from single events.
class Updates : public Told, private PlayersView {
protected:
    Updates() {
        user.nick = "Rowan";
        playerServices().tabsView = [this](int) -> PlayersView* { return this; };
        playerServices().removeClanTab = [this] { told.push_back("no clan"); };
    }

    std::vector<std::string> heard() { return std::exchange(told, {}); }

    std::vector<std::string> told;

private:
    void note(const char* what, const std::string& nick, bool online) {
        told.push_back(what + nick + (online ? " on" : " off"));
    }
    void onFriendOnOff(const std::string& nick, bool online) override { note("friend ", nick, online); }
    void onRaidMemberInfo(const BaseUser& user) override { note("raid + ", user.nick, user.online); }
    void onRaidMemberRemoved(const std::string& nick) override { told.push_back("raid - " + nick); }
    void onRaidMemberOnOff(const std::string& nick, bool online) override { note("raid ", nick, online); }
    void onRaidLeaderChanged(const std::string& nick) override { told.push_back("raid led by " + nick); }
    void onPartyMemberInfo(const BaseUser& user) override { note("party + ", user.nick, user.online); }
    void onPartyLeaderChanged(const std::string& nick) override { told.push_back("party led by " + nick); }
    void onClanMemberOnOff(const std::string& nick, bool online) override { note("clan ", nick, online); }
};

}  // namespace

TEST_F(Updates, WindowsHearWhatConcernsThem) {
    const struct {
        const char* name;
        Row fields;
        const char* heard;
    } events[] = {
        {"areaBots", {}, "165 bots=?"},
        {"areaBotsDead", {{"areaId", 4}, {"ids", list({1, 2})}}, "166 areaId=4 ids=?"},
        {"vuroduInfo", {}, "88"},
        {"partyDropModeChanged", {{"dropMode", 1}}, "90"},
        {"processResults", {}, "86 data=?"},
        {"actionDialog", {}, "107 data=?"},
        {"bonusInfo", {{"type", "daily"}, {"noMoney", true}}, "140 noMoney=yes type='daily'"},
        {"chatUsers", {}, "148 users=?"},
        {"chatUsersDiff", {}, "149 usersIn=? usersOut=?"},
        {"clanItemDrop", {}, "120"},
        {"eventsInfo", {}, "150 eventsInfo=?"},
        {"farmPointAttacked", {{"id", 3}}, "97 id=3 user=?"},
        {"taskGoalInfo", {{"taskGoalId", 9}}, "82 goalId=9 reached=no"},
        {"tradeInfo",
         {{"money", 5}, {"note", "hi"}, {"ready", true}},
         "155 confirm=no money=5 note='hi' opp=? ready=yes"},
        {"tradeOppItemInfo", {}, "160 item=? time=?"},
        {"tradeOppItemDrop", {{"id", 17}}, "159 itemId='17' time=?"},
        {"tradeOppMoney", {{"amount", 9}}, "161 amount=9 time=?"},
        {"tradeOppNote", {{"text", "no"}}, "162 text='no' time=?"},
        {"tradeOppConfirm", {}, "158 time=?"},
        {"tradeOppCancel", {}, "157"},
        {"tradeClose", {}, "156"},
        {"userTrackingFinished", {{"nick", "Ash"}}, "154 nick='Ash'"},
    };
    for (const auto& [name, fields, heard] : events) {
        event(name, fields);
        EXPECT_THAT(news(), ElementsAre(heard)) << name;
    }

    const struct {
        const char* command;
        const char* heard;
    } replies[] = {
        {"assault", "136 assaults=? seq=5"},
        {"complain", "145 seq=5 status=no"},
        {"fightList", "131 fights=? seq=5 status=no"},
        {"skin", "139 items=? seq=5 status=no"},
        {"auctionQuery", "138 lots=? overflow=no seq=5"},
        {"auctionBid", "137 seq=5"},
        {"healInfo", "144 healMult=0 healRank=0 injuries=? myHealRank=0 seq=5 status=no"},
        {"improveFarmPoint", "141 seq=5 status=no"},
        {"setNetOnFarmPoint", "142 seq=5 status=no"},
        {"waterFarmPoint", "143 seq=5 status=no"},
        {"getUserPubData", "146 seq=5 status=no user=?"},
        {"getQueuesInfo", "135"},
        {"processStore", "85 items=? seq=5"},
    };
    for (const auto& [command, heard] : replies) {
        reply(command, {{"seq", 5}, {"status", false}});
        EXPECT_THAT(news(), ElementsAre(heard)) << command;
    }

    reply("getUserFullPubData");
    EXPECT_THAT(news(), ElementsAre("147"));
    reply("getUserFullPubData", {{"status", false}});
    EXPECT_THAT(news(), IsEmpty()) << "there is nothing to show";
}

TEST_F(Updates, OnlyGoodThingsThatAreWornBreak) {
    for (const auto& [id, slot, durability] : {std::tuple(1, 1, 2), {2, 0, 2}, {3, 1, 1}}) {
        world.itemTpls[id].id = id;
        world.itemTpls[id].slotId = slot;
        world.itemTpls[id].maxDurability = durability;
    }
    std::vector<std::string> watched;
    playerServices().onExpirableItemChanged = [&](const ItemData& item, bool watch) {
        watched.push_back((watch ? "+" : "-") + item.getId());
    };
    const auto change = [&](long itemTplId, long durability, long count, double expireTime = 0) {
        event("itemInfo", {{"id", itemTplId},
                           {"itemTplId", itemTplId},
                           {"durability", durability},
                           {"expireTime", expireTime},
                           {"place", rows({{"bag", count}, {"belt", 9}})}});
        const std::vector<std::string> heard = news();
        EXPECT_EQ(heard.size(), 2);
        EXPECT_EQ(heard.back(), "100");
        return heard.front();
    };
    EXPECT_EQ(change(1, 0, 4), "98 hasMore=yes itemId='1' showBrokenNotification=no");
    EXPECT_EQ(change(1, 1, 5), "98 hasMore=yes itemId='1' showBrokenNotification=no");
    EXPECT_EQ(change(1, 0, 5, 2000), "98 hasMore=no itemId='1' showBrokenNotification=yes");
    for (long other : {2, 3, 99}) {
        change(other, 1, 1);
        EXPECT_THAT(change(other, 0, 1), testing::EndsWith("showBrokenNotification=no")) << other;
    }

    event("itemDrop", {{"id", "1"}});
    event("itemDrop", {{"id", "1"}});
    EXPECT_THAT(news(), ElementsAre("99 itemId='1'", "100", "99 itemId='1'", "100"));
    EXPECT_THAT(watched, ElementsAre("+1", "-1"));
}

TEST_F(Updates, ReputationsRiseAndFall) {
    for (long id : {1, 2, 3}) world.reputations[id].id = id;
    world.reputations[1].attr = "fame";
    world.reputations[2].attr = "skill";
    world.reputations[2].notRep = true;
    world.reputations[3].attr = "zeal";
    const auto rank = [](long id, long reputation, long value) {
        return rows({{"id", id}, {"reputationId", reputation}, {"attrValue", value}});
    };
    world.reputationRanks = ReputationRanks(rows({{"1", rank(1, 1, 10)},
                                                  {"2", rank(2, 1, 20)},
                                                  {"3", rank(3, 1, 30)},
                                                  {"4", rank(4, 2, 5)},
                                                  {"5", rank(5, 3, 5)}}));
    event("addAttr", {{"seq", 3}, {"time", 5}});
    EXPECT_THAT(news(), IsEmpty());
    event("addAttr", {{"fame", 35}, {"skill", 5}});  // two ranks at once
    EXPECT_THAT(news(), ElementsAre("108", "102 repRankId=4", "101 rankUp=yes repRankId=3"));
    event("addAttr", {{"fame", 5}, {"other", 1}});
    EXPECT_THAT(news(), ElementsAre("108"));
    event("addAttr", {{"fame", -15}});
    EXPECT_THAT(news(), ElementsAre("108", "101 rankUp=no repRankId=2"));
    event("addAttr", {{"fame", -20}});
    EXPECT_THAT(news(), ElementsAre("108"));
    event("addAttr", {{"fame", 10}, {"zeal", 5}});
    EXPECT_THAT(news(), ElementsAre("108", "101 rankUp=yes repRankId=5"));
    EXPECT_EQ(user.getRepRankId(), 5);
    EXPECT_EQ(user.getAttr("fame"), 15);
}

TEST_F(Updates, GroupsKnowWhoIsThereAndWhoLeads) {
    event("friendInfo", player("Fern", {{"trend", 2}}));
    EXPECT_EQ(user.friends[0].trend, 2);
    event("friendOffline", {{"nick", "Fern"}});
    event("friendOnline", {{"nick", "Moss"}});
    EXPECT_THAT(heard(), ElementsAre("friend Fern off"));

    event("raidInfo",
          {{"id", "r1"}, {"members", rows({{"7", player("Fern")}, {"2", player("Moss", {{"trend", 2}})}})}});
    event("raidMemberInfo", player("Moss", {{"level", 3}}));
    EXPECT_EQ(user.raid.members[0].trend, 2) << "the news leave it out";
    heard();
    event("raidMemberInfo", player("Rowan", {{"level", 6}}));
    event("raidMemberInfo", player("Rowan", {{"online", false}, {"leader", true}, {"level", 7}}));
    event("raidMemberOffline", {{"nick", "Rowan"}});
    event("raidMemberOnline", {{"nick", "Ash"}});
    event("raidLeaderChanged", {{"nick", "Fern"}});
    event("raidMemberRemoved", {{"nick", "Moss"}});
    event("raidMemberRemoved", {{"nick", "Moss"}});
    EXPECT_THAT(heard(), ElementsAre("raid + Rowan on", "raid + Rowan on", "raid Rowan off",
                                     "raid led by Fern", "raid - Moss"));
    ASSERT_EQ(user.raid.members.size(), 2);
    EXPECT_EQ(user.raid.members[0].nick, "Fern");
    EXPECT_TRUE(user.raid.members[0].leader);
    EXPECT_EQ(user.raid.members[1].level, 7);
    EXPECT_FALSE(user.raid.members[1].leader || user.raid.members[1].online);
    event("raidMemberRemoved", {{"nick", "Rowan"}});
    EXPECT_FALSE(user.checkRaid());
    event("raidInfo", {{"id", "r2"}});
    event("raidDissolved");
    EXPECT_FALSE(user.checkRaid());
    heard();
    EXPECT_THAT(news(), IsEmpty());

    event("partyInfo", {{"instance", true}});
    EXPECT_TRUE(user.party.getInstance());
    event("partyInfo", {{"id", "p1"}, {"level", 3}});
    event("partyInfo");
    EXPECT_TRUE(user.checkParty());
    EXPECT_FALSE(user.party.getInstance());
    event("partyMemberInfo", player("Ash"));
    event("partyLeaderChanged", {{"nick", "Ash"}});
    EXPECT_THAT(heard(), ElementsAre("party + Ash on", "party led by Ash"));
    EXPECT_THAT(news(), ElementsAre("89", "89", "89")) << "founded, joined, led by another";
    event("partyItemDrop", {{"id", "1"}});  // unknown
    EXPECT_THAT(news(), IsEmpty());
}

TEST_F(Updates, AClanHasMembersAlliesAndEnemies) {
    const core::Amf ally =
        rows({{"id", 6}, {"members", rows({{"1", player("Ash")}})}, {"inWar", rows({{"id", 9}})}});
    event("clanInfo", {{"clanChestSize", 40}, {"money", rows({{"1", 70}, {"2", 3}})}});
    event("clanInfo", {{"money", rows({{"2", 4}})}});
    EXPECT_EQ(user.clan.getClanChestSize(), 40);
    EXPECT_EQ(user.clan.getMoney().getGameCoins(), 70);
    EXPECT_EQ(user.clan.getMoney().getRealCoins(), 4);
    user.clan.setId(5);
    event("clanMemberInfo", player("Fern"));
    event("clanMemberInfo", player("Fern"));
    EXPECT_EQ(user.clan.members.size(), 1);
    event("clanWarDeclared", {{"initClanData", rows({{"id", 8}})}, {"targetClanData", rows({{"id", 5}})}});
    EXPECT_EQ(user.clan.oppClan.getId(), 8);
    event("clanWarDeclared", {{"initClanData", rows({{"id", 5}})}, {"targetClanData", rows({{"id", 9}})}});
    EXPECT_EQ(user.clan.oppClan.getId(), 9);
    EXPECT_FALSE(user.clan.isAtWar());
    event("clanWarStarted", {{"oppClan", rows({{"id", 9}})}, {"alliance", rows({{"1", ally}})}});
    EXPECT_TRUE(user.clan.isAtWar());
    EXPECT_THAT(news(), ElementsAre("119", "119", "122 user=?", "122 user=?", "128", "128", "129"));

    for (const auto& [nick, clan] : {std::pair("Fern", 5), {"Ash", 6}, {"Ash", 7}}) {
        event("clanMemberOnline", {{"nick", nick}, {"clanId", clan}, {"areaId", 3}});
        event("clanMemberUpdated", {{"nick", nick}, {"clanId", clan}, {"areaId", 4}});
    }
    event("clanMemberOffline", {{"nick", "Fern"}, {"clanId", 5}});
    EXPECT_THAT(heard(), ElementsAre("clan Fern on", "clan Fern off"));
    EXPECT_EQ(news().size(), 7);
    EXPECT_EQ(user.clan.getClanMember("Fern")->areaId, 4);
    EXPECT_TRUE(user.clan.getAllianceMember("Ash", 6)->online);

    event("clanWarFinished", {{"alliancer", 6}});
    EXPECT_FALSE(user.clan.isAtWar());
    EXPECT_EQ(user.clan.alliance.at(1).inWar.id, 0);
    event("clanMemberRemoved", {{"nick", "Rowan"}});
    EXPECT_FALSE(user.checkClan());
    user.clan.setId(5);
    event("clanDissolved");
    EXPECT_FALSE(user.checkClan());
    EXPECT_THAT(heard(), ElementsAre("no clan", "no clan"));
    EXPECT_THAT(news(), ElementsAre("130", "119", "123 nick='Rowan'", "119"));
}

TEST_F(Updates, ClansFightOverPointsWhereSomethingGoesOn) {
    event("farmPointUpdated", {{"id", 3}, {"state", 1}});
    EXPECT_THAT(user.clan.farmPoints, IsEmpty());
    user.clan.setId(5);
    user.clan.oppClan.setId(6);
    user.clan.oppClan.setIsWar(true);
    event("farmPointUpdated", {{"id", 3}, {"state", 2}});
    EXPECT_EQ(user.getClanWarUserFarmPoint(3)->state, 2);
    EXPECT_EQ(news().size(), 2);
    event("farmPointUpdated", {{"id", 3}, {"state", 0}});
    EXPECT_THAT(news(), ElementsAre("95 farmPointId=3"));
    EXPECT_EQ(user.getClanWarUserFarmPoint(3), nullptr);

    event("areaFarmPointsInfo", {{"farmPoints", rows({{"4", rows({{"state", 1}})}})}});
    event("areaFarmPointUpdated", {{"id", 3}, {"state", 5}, {"fightId", "f1"}});
    EXPECT_THAT(news(), ElementsAre("94", "96 farmPoint=? id=3"));
    EXPECT_EQ(user.areaFarmPoints.size(), 2);
    EXPECT_EQ(user.clan.areaFarmPoints.size(), 1);
    EXPECT_EQ(user.farmPoints.at(3).fightId, "f1");
    EXPECT_EQ(user.farmPoints.at(3).state, 0);
}

TEST_F(Updates, RecipesAndTheCalendarFollowTheServer) {
    reply("useRecipe", {{"id", 6}, {"process", 1100}, {"cooldown", 1200}});
    reply("finishRecipe", {{"id", 6}});
    reply("useRecipe", {{"status", false}});
    event("recipeUpdated", {{"id", 7}});
    EXPECT_THAT(news(), ElementsAre("103", "103", "104 recipeId=6", "103"));
    EXPECT_EQ(user.getRecipeById(6)->process, 0);
    EXPECT_EQ(user.getRecipeById(6)->cooldown, 1200);
    EXPECT_EQ(user.recipes.size(), 2);

    user.calendar[1];
    user.calendar[2];
    const core::Amf soon = rows({{"id", 1}, {"next", 50}});
    event("calendarDiff",
          {{"calendarIn", rows({{"1", soon}, {"3", soon}})}, {"calendarOut", rows({{"2", 0}})}});
    ASSERT_THAT(user.calendar, ElementsAre(Pair(1, testing::_)));
    EXPECT_EQ(user.calendar.at(1).next, 50);
}

TEST_F(Updates, OthersAskHimForThings) {
    std::vector<std::string> asked;
    PlayerServices& services = playerServices();
    services.showFriendRequest = [&](const BaseUser& sender) { asked.push_back("friend " + sender.nick); };
    services.showClanRequest = [&](long, const BaseUser& leader) { asked.push_back("clan " + leader.nick); };
    services.showPartyRequest = [&](const auto& request, auto&) { asked.push_back("party " + request.id); };
    services.showRaidRequest = [&](const auto& request, auto&) { asked.push_back("raid " + request.id); };
    services.showQueueRequest = [&](long id, double) { asked.push_back("queue " + std::to_string(id)); };
    services.showHealRequest = [&](HealRequested* request) {
        asked.push_back("heal by " + request->healer.nick);
    };
    const core::Amf members = rows({{"1", player("Fern")}});
    event("friendRequest", player("Fern"));
    event("clanRequest", {{"leader", player("Fern")}});
    event("partyRequest", {{"id", "p1"}, {"nick", "Fern"}, {"members", members}});
    event("raidRequest", {{"id", "r1"}, {"nick", "Fern"}, {"members", members}});
    event("queueRequest", {{"id", 3}});
    event("healRequested", {{"healer", player("Fern")}});
    EXPECT_THAT(asked,
                ElementsAre("friend Fern", "clan Fern", "party p1", "raid r1", "queue 3", "heal by Fern"));
    EXPECT_THAT(news(), IsEmpty());
}

TEST_F(Updates, NoticesAreShownUnlessHeHidesThem) {
    std::vector<std::string> notices;
    playerServices().showNotification = [&](const Notification* article, const std::string& text) {
        notices.push_back((article ? article->type : "none") + ": " + text);
    };
    world.notifications[1].type = "quest";
    world.notifications[2].type = "clan";
    const auto notify = [&] {
        for (long id : {1, 2, 9}) event("notification", {{"notificationId", id}, {"description", "hey"}});
        return std::exchange(notices, {});
    };
    EXPECT_THAT(notify(), ElementsAre("quest: hey", "clan: hey", "none: hey"));
    user.globalSettings["hideQuestNote"] = true;
    EXPECT_THAT(notify(), ElementsAre("clan: hey", "none: hey"));
    user.globalSettings["hideQuestNote"] = false;
    EXPECT_EQ(notify().size(), 3);
}

TEST_F(Updates, AGaggedPlayerReadsWhyInTheChat) {
    std::vector<std::string> lines;
    long channel = 0;
    playerServices().selectedChannel = [&] { return channel; };
    playerServices().addChatMessage = [&](const ChatMessage& line) {
        EXPECT_EQ(line.getSystem(), "SYSTEM");
        EXPECT_EQ(line.getChannel(), channel);
        EXPECT_GT(line.getMsgTime(), 1e9);
        lines.push_back(line.getMsg());
    };
    event("gagSet", {{"period", 60}});
    EXPECT_EQ(user.gag.period, 60);
    channel = 4;
    event("gagSet", {{"period", 90061}, {"reason", "100% spam"}});
    event("gagUnset", {{"reason", ""}});
    EXPECT_EQ(user.gag.period, 0);
    EXPECT_THAT(lines, ElementsAre("На Вас наложили Заклинание тишины на 1 д. 1 ч. Причина: 100% spam",
                                   "С Вас снято Заклинание тишины, Вы снова можете общаться в чате."));
}

TEST_F(Updates, SomeNewsConcernTheWholeGame) {
    std::vector<std::string> shown;
    playerServices().showGuestRegistration = [&] { shown.push_back("register"); };
    playerServices().showResetAlert = [&] { shown.push_back("reset"); };
    core::services().showLoader = [&](const std::string& title, double time) {
        shown.push_back(title + " until " + std::to_string(int(time)));
    };
    core::services().hideLoader = [&] { shown.push_back("done"); };
    reply("enter");
    reply("enter", {{"reset", true}, {"guestExceeded", true}});
    event("guestExceeded");
    event("reset");
    event("userAction", {{"action", rows({{"title", "Fishing"}, {"finishTime", 1010}})}});
    event("userAction");
    EXPECT_THAT(shown, ElementsAre("register", "reset", "register", "reset", "Fishing until 1010", "done"));
    netServices() = {};
}
