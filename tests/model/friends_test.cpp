#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/clan.h"
#include "game/events/party.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Friends : public testing::Test, protected SmallWorld, private PlayersView {
protected:
    Friends() {
        user.nick = "Rowan";
        playerServices().tabsView = [this](int tab) -> PlayersView* { return tab == Clan ? nullptr : this; };
    }

    static BaseUser player(const std::string& nick, bool leader = false) {
        return BaseUser(rows({{"nick", nick}, {"leader", leader}, {"id", 42}, {"fightId", "f1"}}));
    }
    static Amf members() {
        return rows({{"2", rows({{"nick", "Fern"}})}, {"1", rows({{"nick", "Rowan"}, {"leader", true}})}});
    }

    std::vector<std::string> told;

private:
    void onFriendAdded(const BaseUser& user) override { told.push_back("+" + user.nick); }
    void onFriendRemoved(const std::string& nick) override { told.push_back("-" + nick); }
    void onPartyInfo() override { told.push_back("party"); }
    void onPartyDissolved() override { told.push_back("no party"); }
    void onRaidInfo() override { told.push_back("raid"); }
    void onRaidDissolved() override { told.push_back("no raid"); }
};

}  // namespace

TEST_F(Friends, AreKnownByNickAndOnlyOnce) {
    user.addFriend(player("Fern"));
    user.addFriend(player("Fern"));
    user.addFriend(player("Moss"));
    ASSERT_EQ(user.friends.size(), 2);
    EXPECT_TRUE(user.friends[0].online);
    EXPECT_EQ(user.friends[0].fightId, "");  // old news by now
    EXPECT_TRUE(user.isFriend(player("Moss")));

    user.removeFriend(user.friends[0].nick);
    user.removeFriend("Fern");
    EXPECT_FALSE(user.isFriend(player("Fern")));
    EXPECT_THAT(told, ElementsAre("+Fern", "+Fern", "+Moss", "-Fern"));

    playerServices() = {};  // without a chat
    user.removeFriend("Moss");
    EXPECT_THAT(user.friends, IsEmpty());
}

TEST_F(Friends, APartyLastsAsLongAsItHasAnId) {
    const BaseUser fern = player("Fern"), moss = player("Moss");
    EXPECT_FALSE(user.isMePartyLeader());
    user.setParty(PartyType(
        rows({{"id", "p1"}, {"members", members()}, {"items", rows({{"17", rows({{"id", "17"}})}})}})));
    user.setRaid(RaidType(rows({{"id", "r1"}, {"members", members()}})));
    EXPECT_TRUE(user.isMePartyLeader() && user.isMeRaidLeader());
    EXPECT_TRUE(user.isPartyMember(&fern) && user.isRaidMember(&fern));
    EXPECT_FALSE(user.isPartyMember(&moss) || user.isRaidLeader(&fern));
    EXPECT_NE(user.getPartyItemById("17"), nullptr);

    user.dissolveParty();
    user.dissolveRaid();
    EXPECT_FALSE(user.isMePartyLeader() || user.isMeRaidLeader() || user.isRaidMember(&fern));
    EXPECT_EQ(user.getPartyItemById("17"), nullptr);
    EXPECT_THAT(told, ElementsAre("party", "raid", "no party", "no raid"));
}

TEST_F(Friends, InvitationsOfIgnoredPlayersAndStrangersAreDropped) {
    std::vector<std::string> notices;
    PlayerServices& services = playerServices();
    services.showFriendRequest = [&](const BaseUser& sender) { notices.push_back("friend " + sender.nick); };
    services.showPartyRequest = [&](const PartyRequestEvent& request, const BaseUser& inviter) {
        notices.push_back("party " + request.id + " " + inviter.nick);
    };
    services.showClanRequest = [&](long id, const BaseUser& leader) {
        notices.push_back("clan " + std::to_string(id) + (leader.leader ? " led by " : " ") + leader.nick);
    };
    const auto party = [&](const char* nick) {
        return PartyRequestEvent(rows({{"id", "p1"}, {"nick", nick}, {"members", members()}}));
    };
    const ClanRequestEvent clan(rows({{"leader", rows({{"nick", "Fern"}, {"clan", rows({{"id", 5}})}})}}));
    const auto invite = [&] {
        const PartyRequestEvent fromFern = party("Fern"), fromStranger = party("Moss");
        user.onServerMessageEventFriendRequest(player("Fern"));
        user.onServerMessageEventPartyRequestEvent(&fromFern);
        user.onServerMessageEventPartyRequestEvent(&fromStranger);
        user.onServerMessageEventClanRequestEvent(&clan);
    };
    invite();
    EXPECT_THAT(notices, ElementsAre("friend Fern", "party p1 Fern", "clan 5 led by Fern"));
    user.addIgnore("Fern");
    invite();
    EXPECT_EQ(notices.size(), 3);
}

TEST_F(Friends, AClanAttacksWhomItIsAtWarWith) {
    BaseUser foe = player("Moss");
    foe.clan.title = "Hawks";
    user.clan.setHeroClan(
        ClanType(rows({{"id", 1},
                       {"members", members()},
                       {"declaredWar", rows({{"id", 2}, {"title", "Hawks"}})},
                       {"alliance", rows({{"1", rows({{"id", 7}, {"members", members()}})}})}})));
    EXPECT_FALSE(user.canClanAttack(&foe));
    user.clan.oppClan.setIsWar(true);
    EXPECT_TRUE(user.canClanAttack(&foe));
    EXPECT_TRUE(user.isMeClanLeader());
    EXPECT_NE(user.clan.getAllianceMember("Fern", 7), nullptr);
    EXPECT_EQ(user.clan.getAllianceMember("Fern", 8), nullptr);

    EXPECT_TRUE(user.clan.removeClanMember("Fern"));
    EXPECT_FALSE(user.clan.removeClanMember("Fern"));
    user.dissolveClan();
    EXPECT_FALSE(user.canClanAttack(&foe) || user.isMeClanLeader());
}

TEST_F(Friends, ChannelsOpenWithTheLevel) {
    world.settings.tradeMinLevel = 5;
    for (const auto& [level, reached, exact] :
         {std::tuple(4, false, false), {5, true, true}, {6, true, false}}) {
        user.level = level;
        EXPECT_EQ(user.checkTrade(false), reached) << level;
        EXPECT_EQ(user.checkTrade(true), exact) << level;
    }
}
