// Against the playground's server, whose fights follow its own rules.

#include <regex>

#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/pairs.h"
#include "game/model/fight_results_cl.h"
#include "game/model/user_vo.h"
#include "game/net/connection_keeper.h"
#include "game/net/request.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "tests/app/phone.h"
#include "tests/fight/figure.h"
#include "tests/stage/server.h"

using testing::IsEmpty;

/// Rowan on the moor, and hands that strike whenever they may.
class OnTheServer : public Phone, private GUIFightObservers, private EventListener {
protected:
    static constexpr long Rowan = 101, Moor = 2;

    OnTheServer() {
        Figure::script = Figure::everything;
        Figure::isComing = true;
        ModelMc::maker() = [] { return engine::create<Figure>(); };
        Phone::start({server.package(), PACKAGE_DIR});
        fight.addEventListener(EvtFightStateApplied, weakFromThis());
    }
    ~OnTheServer() override { pairs = nullptr; }

    void enter() {
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto frame = world().gui()->getLoginFrameIntrusivePtr();
        frame->actionLogin("rowan@example.com", "rowan");
        ASSERT_TRUE(soon([&] { return frame->getLoginAccount().getUserAmfLongMap().size() > 0; }));
        frame->actionEnter(Rowan, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !world().user()->nick.empty(); }));
        server.control("player?nick=Rowan", R"({"areaId": 2})");
        world().gui()->setIsVisible(false);  // drawing costs more than all else
    }

    /// Until it comes true, or nothing more is to be expected.
    bool playUntil(const std::function<bool()>& isTrue) {
        for (int i = 0; i < 1500 && !isTrue(); ++i) {
            for (int k = 0; k < 2; ++k) {
                frame(0.25f);
                if (pairs) pairs->update(0.25f);
                strike();
            }
            server.control("clock?forward=0.5");
        }
        return isTrue();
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

    Server server;
    FightModel& fight = *FightModel::shared();
    FightController& queue = *FightController::shared();
    boost::intrusive_ptr<Pairs> pairs;
    int blows = 0;

private:
    /// As the screen of the fight does it.
    void onEvent(Evt, EventDispatcher&, const EventParams&) override {
        if (!pairs) pairs = Pairs::pairs(this);
        fight.setPairs(pairs->getNearPair(), pairs->getDistantPair());
        queue.addAsyncCmd(LoadCharacterCmd::create(fight.getSelfInfo(), pairs->getNearPair()->getLeftChar()));
        if (!fight.getSelfInfo()->getReady()) queue.addAsyncCmd(ServCmd::createFightReady());
        if (fight.getEnemyInfo())
            queue.addAsyncCmd(
                LoadCharacterCmd::create(fight.getEnemyInfo(), pairs->getNearPair()->getRightChar()));
    }
    void charLoading(long) override {}
    void charUnloaded(long) override {}
};

TEST_F(OnTheServer, SixAndRowanFightAgainstSix) {
    enter();
    server.control("lively?on=1");
    server.control("clock?forward=601");
    const std::string fights = server.control("as?nick=Thistle", R"({"cmd": "fightList"})");
    std::smatch found;
    ASSERT_TRUE(std::regex_search(fights, found, std::regex("\"(f[0-9]+)\": \\{[^{}]*Six against six")))
        << fights;
    Vesko::Network::Default::Request::attack(found[1], 1, 0);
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

TEST_F(OnTheServer, ADeadHeroSteersHisDragonAndRisesAgain) {
    enter();
    server.control("player?nick=Rowan", R"({"items": {"216": 1}})");
    Vesko::Network::Default::Request::processLink(15, false);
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
    change(wolf, R"({"hp": 1})");
    EXPECT_TRUE(playUntil([&] { return !fight.inFight() && !queue.getCommandCount(); }));
    EXPECT_TRUE(fight.getUsers().getUser(wolf)->getDead());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(OnTheServer, TheFightGoesOnAfterALostLine) {
    enter();
    Vesko::Network::Default::Request::processLink(15, false);
    ASSERT_TRUE(playUntil([&] { return blows > 0 && fight.getSelfInfo()->getInAttack(); }));
    server.control("event", R"({"evt": "newLogin"})");
    ASSERT_TRUE(soon([&] { return ConnectionKeeper::sharedInstance()->isRestoring(); }));
    EXPECT_FALSE(fight.inFight());
    EXPECT_EQ(queue.getCommandCount(), 0u);
    EXPECT_FALSE(pairs->getNearPair()->getLeftChar()->getFightUser());

    ConnectionKeeper::sharedInstance()->reconnect();
    ASSERT_TRUE(playUntil([&] { return fight.inFight(); }));
    const int before = blows;
    EXPECT_TRUE(playUntil([&] { return !fight.inFight() && !queue.getCommandCount(); }));
    EXPECT_GT(blows, before);
    EXPECT_EQ(fight.getFightFinishVO()->getWinnerTeam(), 1);
}
