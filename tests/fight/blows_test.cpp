/*
 * Tells the fight a few events by hand, lets the clock run for a chosen time and looks at the
 * fighters' data and at what their figures have played. The times matter: they lie just before or
 * after the moment at which something should be seen. Where open() is 0 at the end, nothing is
 * left waiting in the queue.
 */
#include "tests/fight/fight_fixture.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class Blows : public FightTest {};

TEST_F(Blows, HurtWhenTheyLandAndTheNextOneWaits) {
    begin();
    tell({blow(1, 2, 30), blow(2, 1, 20)});
    run(0.4);
    EXPECT_EQ(he(2).getHp(), 100);
    run(0.2);  // the contact is after half a second
    EXPECT_EQ(he(2).getHp(), 70);
    EXPECT_EQ(he(2).getHpRate(), 70);
    EXPECT_THAT(figure(his()).played, Contains("wound_1"));
    EXPECT_THAT(figure(his()).played, Not(Contains("attack_1")));
    // At 1.2 seconds in all the answering blow has begun. It had not at 0.6, although both were
    // told together.
    run(0.6);
    EXPECT_THAT(figure(his()).played, Contains("attack_1"));
    run(2);
    EXPECT_EQ(he(1).getHp(), 80);
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, AShieldIsUpWhenTheBlowLands) {
    begin();
    tell({blow(1, 2, 0, {{"block", true}})});
    // The contact comes at half a second, so at 0.3 the shield has to be up already, although this
    // blow takes no points.
    run(0.3);
    EXPECT_EQ(figure(his()).current, "block");
    run(2);
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, TheDeadFallOnceAndMakeRoom) {
    begin();
    Ear ear(*fight.getEnemyInfo(), {EvtFightUserDead});
    tell({blow(1, 2, 100, {{"death", true}})});
    run(4);
    EXPECT_TRUE(he(2).getDead());
    EXPECT_TRUE(he(2).getBodyRest());
    EXPECT_EQ(figure(his()).opacity, 0);
    // Death, the fall of the body and the fading are separate things to show, yet the listener may
    // hear of the death only once.
    EXPECT_EQ(ear.heard.size(), 1u);
    // He can die only once: nobody waits for his body to fall again.
    tell({{{"evt", "damage"}, {"targetId", 2}, {"hp", -1}, {"death", true}}, {{"evt", "newRound"}}});
    run(0.1);
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, AReflectedSpellHitsItsCaster) {
    begin();
    Row cast = blow(1, 2, 40);
    cast["itemTplId"] = Fireball;
    cast["reflect"] = true;
    // The damage inside names 1, the caster, so the 40 points come off him, 100 to 60, while the
    // target of the cast stays whole.
    cast["events"] = list({rows({{"evt", "damage"}, {"targetId", 1}, {"hp", -40}})});
    tell({cast});
    run(5);
    EXPECT_THAT(figure(his()).played, Contains("effect reflect"));
    EXPECT_EQ(he(2).getHp(), 100);
    EXPECT_EQ(he(1).getHp(), 60);
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, AFigureThatNeverComesOnlyDelaysTheFight) {
    // Set before begin(), so that no figure of this fight ever arrives.
    Figure::isComing = false;
    begin(fighter(2, 2, {{"botTplId", 999}, {"bot", 1}}));
    tell(
        {blow(1, 2, 30), blow(2, 1, 20), {{"evt", "effAdd"}, {"targetId", 1}, {"id", 5}, {"type", "stuns"}}});
    // Long enough for the waiting to be given up. Both blows and the effect behind them must then
    // still be applied, not thrown away.
    run(30);
    EXPECT_EQ(he(2).getHp(), 70);
    EXPECT_EQ(he(1).getHp(), 80);
    EXPECT_TRUE(he(1).getStun());
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, AFigureWithoutAMovementIsReadyAtOnce) {
    // Only idle is left in the script, so neither attack nor wound has a movement with a contact
    // to wait for, and both blows fit into one second.
    Figure::script = {{"idle", {20}}};
    begin();
    tell({blow(1, 2, 30), blow(2, 1, 100, {{"death", true}})});
    run(1);
    EXPECT_EQ(he(2).getHp(), 70);
    EXPECT_TRUE(he(1).getDead());
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, AMountTakesItsPartAndDies) {
    begin(fighter(2, 2,
                  {{"mount", rows({{"id", 3}, {"hp", 10}, {"maxHp", 20}})},
                   {"effects", list({rows({{"id", 9}, {"type", "mounts"}})})}}));
    ASSERT_TRUE(he(2).aliveMount());
    EXPECT_EQ(he(2).getMountVO()->getHpRate(), 50);
    Ear ear(fight, {EvtFightMountDied});
    // The rider's loss and the mount's come in one event: 100 - 5 = 95 for him, 10 - 10 = 0 for
    // the mount. Its death is told twice, here and with the dropped effect, but may be announced
    // only once.
    tell({{{"evt", "damage"}, {"targetId", 2}, {"hp", -5}, {"mountHp", -10}, {"mountDeath", true}},
          {{"evt", "effDrop"}, {"targetId", 2}, {"id", 9}, {"mountDeath", true}}});
    run(2);
    EXPECT_EQ(he(2).getHp(), 95);
    EXPECT_FALSE(he(2).getMountVO());
    EXPECT_EQ(ear.heard.size(), 1u);
    EXPECT_EQ(open(), 0u);
}

TEST_F(Blows, OfMyDuelDontWaitForTheOneIWatch) {
    begin(fighter(2, 2), {fighter(3, 1), fighter(4, 2)});
    observe(fighter(3, 1), fighter(4, 2));
    // Five watched blows would take longer than the 2.5 seconds below if both duels shared one
    // line. Mine must be through by then: 100 - 5 - 10 = 85.
    for (int i = 0; i < 5; ++i) tell({blow(3, 4, 1)});
    tell({{{"evt", "damage"}, {"targetId", 2}, {"hp", -5}}, blow(1, 2, 10)});
    run(2.5);
    EXPECT_EQ(he(2).getHp(), 85);

    // The overview that came before does, and changes nothing any more.
    tell({blow(3, 4, 1), {{"evt", "persListState"}, {"2", 85L | 100L << 7}}, blow(1, 2, 10)});
    // Long enough for everything told. Were the 85 of the overview applied late, it would undo the
    // last blow, and 85 would stand here, not 75.
    run(20);
    EXPECT_EQ(he(2).getHp(), 75);
}

TEST_F(Blows, WhoIsFarAwayIsNotWaitedFor) {
    begin(fighter(2, 2), {fighter(3, 1), fighter(4, 2)});
    tell({blow(3, 4, 10)});
    EXPECT_EQ(open(), 0u);
    EXPECT_EQ(he(4).getHp(), 100);  // only his state is told
    // The low seven bits are the rate, so the 100 above them does not disturb the 55. A state of 0
    // means dead, and a later one above 0 brings the fighter back.
    tell({{{"evt", "persListState"}, {"4", 55L | 100L << 7}, {"3", 0}}});
    EXPECT_EQ(he(4).getHpRate(), 55);
    EXPECT_TRUE(he(3).getDead());
    tell({{{"evt", "persListState"}, {"3", 20}}});
    EXPECT_FALSE(he(3).getDead());
}
