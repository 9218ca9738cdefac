// What the player does, over the line and back.

#include "game/core/services.h"
#include "game/data/items.h"
#include "game/events/records/item_data.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/model/bag.h"
#include "game/model/fight_results_cl.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/fight/figure.h"
#include "tests/stage/game_stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Runs the game on a stage that plays the server: hear() brings an event, reply() answers a
// command, and sent() gives what the client has sent since it was last asked. The fight moves on
// only while run() or frame() lets time pass.
class Duel : public testing::Test {
protected:
    using Row = GameStage::Row;
    enum { Me = 1, Wolf = -1, Personal = 4 };

    Duel() {
        stage.screen.setIsVisible(false);  // drawing costs more than all else
    }

    static Row fighter(long id, long team) {
        return {{"id", id},     {"team", team}, {"level", 5}, {"hp", 100},
                {"maxHp", 100}, {"mp", 50},     {"maxMp", 50}};
    }
    // Looked up in the game's own tables, so the tests hold no copy of these numbers.
    long type(const std::string& place) { return stage.world.getFightConstValue("spellSrcType", place); }

    void run(double seconds) {
        constexpr float Frame = 0.1f;
        // The end is fixed before the first frame. As time goes in steps of 0.1, a run may last
        // slightly longer than asked, but not shorter.
        for (const double end = stage.clock + seconds; stage.clock < end;) stage.frame(Frame);
    }

    void begin() {
        Row me = fighter(Me, 1);
        // The player begins without the turn, so a test that wants to strike has to bring
        // attackNow itself.
        me["pairState"] = rows({{"active", false}});
        stage.hear("fightState",
                   {{"id", "f1"}, {"persList", list({me, fighter(Wolf, 2)})}, {"persSelf", me}});
        run(1);
    }

    // Made anew for each test, so a script or an isComing changed elsewhere is set back here.
    struct Figures {
        Figures() {
            Figure::script = Figure::everything;
            Figure::isComing = true;
            ModelMc::maker() = [] { return engine::create<Figure>(); };
        }
    } figures;  // before the screen that is made of them
    GameStage stage;
    // Declared after the stage and so fetched only once it is built. Moving these two lines up
    // would change that.
    FightModel& fight = *FightModel::shared();
    FightController& queue = *FightController::shared();
};

TEST_F(Duel, GoesFromTheFirstBlowToTheResult) {
    begin();
    // Throws away what was sent so far, so that the check further down sees the blow alone.
    stage.sent();
    EXPECT_FALSE(fight.getSelfInfo()->getReady());
    stage.reply("fightReady");
    // Readiness follows the server's answer: just before it, the player still counted as not
    // ready.
    EXPECT_TRUE(fight.getSelfInfo()->getReady());
    Row wolf = fighter(Wolf, 2);
    wolf["persId"] = Me;
    stage.hear("oppNew", wolf);
    stage.hear("attackNow", {{"persId", Me}, {"remained", 30}});
    const double end = stage.clock + 30;
    stage.hear("pairChange", {{"oppId", Wolf}, {"obsOppId", 0}});
    run(1);
    ASSERT_TRUE(fight.getEnemyInfo());
    EXPECT_NEAR(fight.getRoundTime(), end, 1);

    ServCmd* const blow = ServCmd::createCastSpell(type("personal"), 1, Wolf, true);
    blow->setForemost(true);
    queue.addAsyncCmd(blow);
    EXPECT_THAT(stage.sent(), ElementsAre("castSpell srcId=1 srcType=" + std::to_string(type("personal")) +
                                          " targetId=-1"));
    // The answer only confirms the command. The blow itself comes as a cast event, and until that
    // has been shown the fight waits for it.
    stage.reply("castSpell");
    EXPECT_TRUE(fight.getWaitingMyCast());
    const auto& blows = stage.world.itemTpls;
    // Any item with this label will do, because what matters is that the figure has the movement.
    // If none is found, the check below stops the test before tpl is read.
    const auto tpl = std::ranges::find_if(
        blows, [](const auto& it) { return it.second.getActorSpellLabel() == "attack_1"; });
    ASSERT_NE(tpl, blows.end());
    const core::Amf damage = rows({{"evt", "damage"}, {"targetId", Wolf}, {"hp", -100}, {"death", true}});
    stage.hear("cast",
               {{"persId", Me}, {"targetId", Wolf}, {"itemTplId", tpl->first}, {"events", list({damage})}});
    stage.hear("fightFinish", {{"winnerTeam", 1}});
    // The finish has arrived while the blow is still being shown, so it has to wait until the wolf
    // has fallen.
    EXPECT_TRUE(fight.inFight());
    run(4);
    EXPECT_TRUE(fight.getUsers().getUser(Wolf)->getDead());
    EXPECT_FALSE(fight.inFight());
    EXPECT_FALSE(fight.getWaitingMyCast());
    stage.hear("fightResults", {{"fightId", "f1"}, {"finish", true}, {"exp", 7}});
    EXPECT_EQ(stage.user().fightResults.getResult("f1").getExp(), 7);
}

TEST_F(Duel, ARefusalGivesTheControlsBack) {
    begin();
    stage.reply("fightReady");
    stage.sent();
    fight.setCanAttack(false);
    queue.addAsyncCmd(ServCmd::createCastSpell(type("personal"), 1, Wolf, true));
    // The command is dropped without being sent, and the fight must not be left believing that an
    // attack is under way.
    EXPECT_THAT(stage.sent(), IsEmpty());  // not my turn
    EXPECT_FALSE(fight.getInAttack());

    struct Ear : ::EventListener {
        void onEvent(Evt, EventDispatcher&, const EventParams&) override { ++count; }
        int count = 0;
    } ear;
    // The fight gets only a weak pointer, so ear still belongs to this test.
    fight.addEventListener(EvtFightCmdFault, ear.weakFromThis());
    fight.setWaitingSwitchedToVurodu(true);
    for (const char* const name : {"completeTurn", "fightSwitchToVurodu", "fightUnbind"}) {
        // One side is made a string so that the text is compared. Two bare pointers would compare
        // addresses.
        queue.addAsyncCmd(name == std::string("completeTurn")          ? ServCmd::createCompleteTurn()
                          : name == std::string("fightSwitchToVurodu") ? ServCmd::createFightSwitchToVurodu()
                                                                       : ServCmd::createFightUnbind());
        stage.reply(name, {{"status", false}});
    }
    // One fault for each of the three refusals, no more and no less.
    EXPECT_EQ(ear.count, 3);
    EXPECT_FALSE(fight.getWaitingSwitchedToVurodu());

    queue.addAsyncCmd(ServCmd::createCompleteTurn());  // and silence is one
    // A single frame of 21 seconds without an answer is enough to count as a refusal. The real one
    // that comes afterwards must not be counted a second time, so the number stays at 4.
    stage.frame(21);
    EXPECT_EQ(ear.count, 4);
    stage.reply("completeTurn", {{"status", false}});
    EXPECT_EQ(ear.count, 4);
}

TEST_F(Duel, AnItemIsUsedUpWhenTheServerSaysSo) {
    Row potion = {{"id", "77"}, {"itemTplId", 201}, {"place", rows({{"bag", 3}, {"belt", 2}})}};
    stage.hear("itemInfo", potion);
    begin();
    stage.reply("fightReady");
    const ItemData& item = *stage.user().bag.getItem("77");
    ASSERT_TRUE(fight.useItem("77", item.getArticle(), "belt", false));
    EXPECT_THAT(stage.sent().back(), HasSubstr("srcId=77"));
    // Sending the command takes nothing yet. Only the answer with cnt -1 makes 2 into 1 and counts
    // one use for this kind of item.
    EXPECT_EQ(item.getPlaceCount("belt"), 2);
    stage.reply("castSpell", {{"cnt", -1}});
    EXPECT_EQ(item.getPlaceCount("belt"), 1);
    EXPECT_EQ(fight.getOwnerInfo()->itemUsedCountByTplId(201), 1);
    // What the server still counts was used in this fight.
    stage.hear("itemInfo", potion);
    // The server has named 2 once more, and the one used in this fight is taken off again. Without
    // that the draught would reappear in the belt.
    EXPECT_EQ(stage.user().bag.getItem("77")->getPlaceCount("belt"), 1);
}

/// The last draught is drunk, and the next thing takes its place under the finger.
TEST_F(Duel, WhatMovesUpInTheBeltIsSeenBeforeItIsUsed) {
    // Leaves only the two things below, so that when one is used up the other must move into its
    // place.
    stage.user().bag.items.clear();
    const std::map<std::string, long> belt = {{"77", 201}, {"78", 205}};
    for (const auto& [id, itemTplId] : belt)
        stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"belt", 1}})}});
    begin();
    stage.reply("fightReady");
    Row wolf = fighter(Wolf, 2);
    wolf["persId"] = Me;
    stage.hear("oppNew", wolf);
    stage.hear("pairChange", {{"oppId", Wolf}, {"obsOppId", 0}});
    stage.screen.setIsVisible(true);
    run(1);
    // Searched anew at each call, since the cell may hold something else by then, or be another
    // one.
    const auto first = [&] {
        return stage.find<GUIItemCell>(
            [](GUIItemCell& it) { return it.getPlace() == "belt" && !it.isEmptyCell(); });
    };
    // The test does not rely on which of the two lies first. It reads that from the screen and
    // takes the other as next.
    const std::string used = first()->itemId(), next = used == "77" ? "78" : "77";
    // Kept as a point and not as a cell, because the finger presses the same spot again whatever
    // lies there.
    const engine::Point place = first()->getWorldCenter();
    // Empties the list of commands first, so that it returns only those which this one press has
    // caused.
    const auto press = [&] {
        stage.sent();
        stage.touch(engine::TouchPhase::Began, place);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, place);
        run(0.2);
        return stage.sent();
    };
    EXPECT_THAT(press(), ElementsAre(HasSubstr("srcId=" + used)));
    run(2);
    stage.reply("castSpell", {{"cnt", -1}});
    run(0.1);
    ASSERT_EQ(first()->itemId(), next);
    // Makes sure that the next press really hits the new item. If it had missed, an empty answer
    // would prove nothing.
    ASSERT_EQ(first()->getWorldCenter(), place);
    EXPECT_THAT(press(), IsEmpty());
    // After another second at rest the same press is accepted, so the item was held back only for
    // a while.
    run(1);
    EXPECT_THAT(press(), ElementsAre(HasSubstr("srcId=" + next)));
}
