// Against the playground's server, whose fights follow its own rules.

#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/char.h"
#include "game/model/bag.h"
#include "game/model/fight_results_cl.h"
#include "game/net/connection_keeper.h"
#include "game/net/vesko_server.h"
#include "tests/fight/figure.h"
#include "tests/fight/on_the_server.h"

using testing::IsEmpty;

/// Hands that strike whenever they may.
class Striking : public OnTheServer {
protected:
    Striking() {
        Figure::script = Figure::everything;
        Figure::isComing = true;
        ModelMc::maker() = [] { return engine::create<Figure>(); };
    }

    void enter() {
        OnTheServer::enter();
        world().gui()->setIsVisible(false);  // drawing costs more than all else
    }

    bool playUntil(const std::function<bool()>& isTrue) {
        return OnTheServer::playUntil(isTrue, 0.25f, [this] { strike(); });
    }

    void strike() {
        const auto enemy = fight.getEnemyInfo();
        const bool isMyTurn = fight.getNearPairMode() == BaseEvent::TypeAttackNow && fight.getCanAttack();
        if (!fight.inFight() || !enemy || !isMyTurn || fight.getInAttack() || fight.getWaitingMyCast())
            return;
        if (fight.getNextStands().empty()) return;
        ServCmd* const blow =
            ServCmd::createCastSpell(world().getFightConstValue("spellSrcType", "personal"),
                                     fight.getNextStands().begin()->first, enemy->getId(), true);
        blow->setForemost(true);
        queue.addAsyncCmd(blow);
        ++blows;
    }

    static const ItemData* inBag(long tplId) {
        return world().user()->bag.getItemDataByItemTplId(tplId, "bag");
    }

    int blows = 0;
};

TEST_F(Striking, SixAndRowanFightAgainstSix) {
    enter();
    joinSixAgainstSix();
    ASSERT_TRUE(playUntil([&] { return fight.inFight(); }));
    EXPECT_TRUE(playUntil([&] { return !fight.inFight(); }));
    EXPECT_GT(blows, 3);
    EXPECT_TRUE(playUntil(
        [&] { return !world().user()->fightResults.getResult(fight.getId()).getFightId().empty(); }));
    const FightResultVO& result = world().user()->fightResults.getResult(fight.getId());
    EXPECT_EQ(result.getDmg(), fight.getFullDamage());
    EXPECT_EQ(fight.getFightFinishVO()->getWinnerTeam(), result.getWinnerTeam());
    EXPECT_TRUE(playUntil([&] { return !queue.getCommandCount(); }));
    EXPECT_THAT(complaints, IsEmpty());
}

/// Though he is chosen as a target, and dropped again, while blows are shown.
TEST_F(Striking, AStunnedWolfLooksStunnedUntilHeIsNot) {
    constexpr long Dust = 206;
    enter();
    server.control("player?nick=Rowan", R"({"items": {"206": 1}})");
    const auto dustIn = [&](const char* place) {
        return world().user()->bag.getItemDataByItemTplId(Dust, place);
    };
    ASSERT_TRUE(playUntil([&] { return dustIn("bag"); }));
    Vesko::Network::Default::Request::itemToMoroksBelt(dustIn("bag")->getId(), 1);
    ASSERT_TRUE(playUntil([&] { return dustIn("moroksBelt"); }));
    attackWolf();
    ASSERT_TRUE(OnTheServer::playUntil([&] { return fight.getEnemyInfo() && fight.getCanAttack(); }));
    const auto wolf = fight.getEnemyInfo();
    server.control("fighter?id=" + std::to_string(wolf->getId()), R"({"hp": 900, "maxHp": 900})");
    const auto looksStunned = [&] {
        return wolf->getChar() && wolf->getChar()->getModel()->getLoopLabel() == ModelLabels::STUN_LOOP;
    };
    ASSERT_TRUE(
        fight.useItem(dustIn("moroksBelt")->getId(), world().itemTpls.get(Dust), "moroksBelt", false));
    ASSERT_TRUE(OnTheServer::playUntil(looksStunned));
    const auto choose = [&] {
        if (fight.getSelfInfo()->getInAttack()) fight.setTargetCommand(wolf);
        return !wolf->getStun();
    };
    ASSERT_TRUE(playUntil(choose));
    playUntil([&] { return !queue.getCommandCount(); });
    EXPECT_FALSE(looksStunned());
}

TEST_F(Striking, APotionIsAtHandInTheOpponentsTurn) {
    constexpr long RedDraught = 201;
    enter();
    attackWolf();
    ASSERT_TRUE(playUntil([&] { return fight.getEnemyInfo() && blows > 0; }));
    server.control("fighter?id=" + std::to_string(Rowan), R"({"hp": 50})");
    server.control("fighter?id=" + std::to_string(fight.getEnemyInfo()->getId()),
                   R"({"hp": 900, "maxHp": 900})");
    const auto isHisTurn = [&] { return fight.getNearPairMode() == BaseEvent::TypeAttackWait; };
    ASSERT_TRUE(playUntil([&] { return isHisTurn() && !fight.getInAttack() && !fight.getWaitingMyCast(); }));
    const auto count = [&] {
        return world().user()->bag.getItemDataByItemTplId(RedDraught, "belt")->getPlaceCount("belt");
    };
    const long before = count();
    const ItemData& potion = *world().user()->bag.getItemDataByItemTplId(RedDraught, "belt");
    ASSERT_TRUE(fight.useItem(potion.getId(), potion.getArticle(), "belt", false));
    EXPECT_TRUE(OnTheServer::playUntil([&] { return count() < before; }));
    EXPECT_TRUE(isHisTurn());
    const int soFar = blows;
    EXPECT_TRUE(playUntil([&] { return blows > soFar + 1; })) << "the fight goes on";
}

TEST_F(Striking, ARodOutlastsAStroke) {
    constexpr long Rod = 209;
    enter();
    const auto rod = [] { return world().user()->bag.getItemDataByItemTplId(Rod, ""); };
    ASSERT_TRUE(playUntil([&] { return rod(); }));
    const long charge = rod()->getCharge();
    Vesko::Network::Default::Request::itemToBelt(rod()->getId(), "belt", 1);
    ASSERT_TRUE(playUntil([&] { return rod()->getPlaceCount("belt") == 1; }));
    attackWolf();
    ASSERT_TRUE(OnTheServer::playUntil([&] { return fight.getEnemyInfo() && fight.getCanAttack(); }));
    ASSERT_TRUE(fight.useItem(rod()->getId(), rod()->getArticle(), "belt", false));
    EXPECT_TRUE(playUntil([&] { return !fight.inFight() && rod() && rod()->getCharge() == charge - 1; }));
    EXPECT_EQ(rod()->getPlaceCount("belt"), 1);
}

TEST_F(Striking, ADeadHeroSteersHisDragonAndRisesAgain) {
    enter();
    server.control("player?nick=Rowan", R"({"items": {"216": 1}})");
    attackWolf();
    ASSERT_TRUE(playUntil([&] { return fight.getEnemyInfo() && blows > 0; }));
    const long wolf = fight.getEnemyInfo()->getId();
    const auto change = [&](long id, const char* how) {
        server.control("fighter?id=" + std::to_string(id), how);
    };
    change(wolf, R"({"hp": 900, "maxHp": 900})");

    queue.addSyncCmd(ServCmd::createSummonVurodu());
    ASSERT_TRUE(playUntil([&] { return fight.getObsInfo() != nullptr; }));
    EXPECT_TRUE(fight.getObsInfo()->isMyVurodu());
    change(Rowan, R"({"hp": 1})");
    ASSERT_TRUE(playUntil([&] { return fight.getOwnerInfo()->getDead() && !queue.getCommandCount(); }));
    fight.setWaitingSwitchedToVurodu(true);
    queue.addAsyncCmd(ServCmd::createFightSwitchToVurodu());
    const int before = blows;
    ASSERT_TRUE(playUntil([&] { return fight.getSelfInfo()->getVurodu() && blows > before + 1; }));
    EXPECT_FALSE(fight.getWaitingSwitchedToVurodu());

    const long personal = world().getFightConstValue("spellSrcType", "personal");
    const long rise = world().getFightConstValue("spellPersonalId", "resurrect");
    queue.addAsyncCmd(ServCmd::createCastSpell(personal, rise, Rowan, false));
    ASSERT_TRUE(playUntil([&] { return fight.isMyId(Rowan) && !fight.getSelfInfo()->getDead(); }));
    EXPECT_FALSE(inBag(216)) << "that raised him";
    change(wolf, R"({"hp": 1})");
    EXPECT_TRUE(playUntil([&] { return !fight.inFight() && !queue.getCommandCount(); }));
    EXPECT_TRUE(fight.getUsers().getUser(wolf)->getDead());
    EXPECT_THAT(complaints, IsEmpty());
}

/// The poll lags behind with the older ones.
TEST_F(Striking, TheNewestNewsOfAFighterCount) {
    enter();
    attackWolf();
    ASSERT_TRUE(OnTheServer::playUntil([&] { return fight.getEnemyInfo() && fight.getCanAttack(); }));
    const auto wolf = fight.getEnemyInfo();
    server.control("late?kind=poll&seconds=2");
    for (const char* health : {R"({"hp": 50})", R"({"hp": 40})"}) {
        server.control("fighter?id=" + std::to_string(wolf->getId()), health);
        frame(0.1f);
    }
    VeskoServer::shared()->ping();  // its answer brings the newer ones along
    for (int i = 0; i < 30; ++i) frame(0.1f);
    EXPECT_EQ(wolf->getHp(), 40);
}

/// Without what he has used up before.
TEST_F(Striking, TheFightGoesOnAfterALostLine) {
    constexpr long FireFlask = 205;
    enter();
    server.control("player?nick=Rowan", R"({"items": {"205": 1}})");
    attackWolf();
    ASSERT_TRUE(OnTheServer::playUntil([&] { return inBag(FireFlask) && fight.getCanAttack(); }));
    ASSERT_TRUE(fight.useItem(inBag(FireFlask)->getId(), world().itemTpls.get(FireFlask), "bag", false));
    ASSERT_TRUE(OnTheServer::playUntil([&] { return !inBag(FireFlask); }));
    ASSERT_TRUE(playUntil([&] { return blows > 0 && fight.getSelfInfo()->getInAttack(); }));
    server.control("event", R"({"evt": "newLogin"})");
    ASSERT_TRUE(soon([&] { return ConnectionKeeper::sharedInstance()->isRestoring(); }));
    EXPECT_FALSE(fight.inFight());
    EXPECT_EQ(queue.getCommandCount(), 0u);
    EXPECT_FALSE(fight.getNearPair());

    ConnectionKeeper::sharedInstance()->reconnect();
    ASSERT_TRUE(playUntil([&] { return fight.inFight(); }));
    EXPECT_FALSE(inBag(FireFlask));
    const int before = blows;
    EXPECT_TRUE(playUntil([&] { return !fight.inFight() && !queue.getCommandCount(); }));
    EXPECT_GT(blows, before);
    EXPECT_EQ(fight.getFightFinishVO()->getWinnerTeam(), 1);
}
