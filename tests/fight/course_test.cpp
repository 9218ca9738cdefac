// Turns, targets, spells and the end.

#include "game/events/records/item_data.h"
#include "game/model/bag.h"
#include "game/model/fight_results_cl.h"
#include "tests/fight/fight_fixture.h"

using testing::ElementsAre;

class Course : public FightTest {
protected:
    // remained is the number of seconds the turn still lasts, counted from the moment the event is
    // told.
    static Row turn(const char* evt, double remained, long persId = 1) {
        return {{"evt", evt}, {"persId", persId}, {"remained", remained}};
    }
};

TEST_F(Course, TheTurnEndsWhenTheServerSaysWhateverIsSeenBefore) {
    begin();
    // Taken before the event is told. The turn waits behind the blow on the screen, but its end
    // must not move with it: after 3 seconds it is still start + 30, not start + 33.
    const double end = now + 30;
    tell({blow(2, 1, 5), turn("attackNow", 30)});
    // Whether the player may attack is known at once, even though the blow told before is still to
    // be shown.
    EXPECT_TRUE(fight.getCanAttack());
    run(3);
    EXPECT_EQ(fight.getNearPairMode(), BaseEvent::TypeAttackNow);
    EXPECT_NEAR(fight.getRoundTime(), end, 0.1);
}

TEST_F(Course, ATurnThatWasMissedDoesntComeBack) {
    begin();
    tell({blow(2, 1, 5), turn("attackNow", 30)});
    // The first turn is still waiting behind the blow when this one arrives. It has to lapse, for
    // otherwise it would set the mode back to attackNow when the blow is over.
    tell({turn("attackWait", 30)});
    EXPECT_EQ(fight.getNearPairMode(), BaseEvent::TypeAttackWait);
    run(3);
    EXPECT_EQ(fight.getNearPairMode(), BaseEvent::TypeAttackWait);
    EXPECT_FALSE(fight.getCanAttack());
}

TEST_F(Course, OnlyAChangeOfThePairThatIsStillToComeHidesTheControls) {
    begin();
    const Row change = {{"evt", "pairChange"}, {"oppId", 2}};
    Ear ear(fight, {EvtFightCmdFault, EvtFightReady});
    tell({change, turn("attackNow", 30)});
    // The same two events are told in both orders. With the change ahead of the turn a second
    // EvtFightCmdFault is heard, with the change behind it only one.
    EXPECT_THAT(ear.heard, ElementsAre(EvtFightReady, EvtFightCmdFault, EvtFightCmdFault));
    ear.heard.clear();
    tell({turn("attackNow", 30), change});
    EXPECT_THAT(ear.heard, ElementsAre(EvtFightReady, EvtFightCmdFault));
}

TEST_F(Course, TargetsComeFromTheServer) {
    // The list gives bare ids. The team decides which is which: 3 is on side 1 with the player and
    // becomes the ally, 4 is on side 2 and becomes the enemy.
    Row me = fighter(1, 1, {{"pairState", rows({{"trg", list({3, 4})}})}});
    tell({{{"evt", "fightState"}, {"persList", list({me, fighter(3, 1), fighter(4, 2)})}, {"persSelf", me}}});
    EXPECT_EQ(fight.getTrgAllyInfo()->getId(), 3);
    EXPECT_EQ(fight.getTrgEnemyInfo()->getId(), 4);
    EXPECT_TRUE(he(4).inTarget());
    Ear ear(fight, {EvtFightTargetInfo, EvtFightTargetData});
    Row next = fighter(5, 2, {{"persId", 5}});
    next["evt"] = "trgNew";
    tell({next});
    EXPECT_EQ(fight.getTrgEnemyInfo()->getId(), 5);
    // Both events must come, but their order is left open.
    EXPECT_THAT(ear.heard, testing::UnorderedElementsAre(EvtFightTargetInfo, EvtFightTargetData));
    tell({{{"evt", "persListRemove"}, {"id", 5}, {"delete", true}}});
    // The target that was removed leaves an empty place. The earlier one, 4, does not come back,
    // and the ally is not touched.
    EXPECT_FALSE(fight.getTrgEnemyInfo());
    EXPECT_TRUE(fight.getTrgAllyInfo());
}

TEST_F(Course, SpellsNeedTheRightMomentAndTarget) {
    begin();
    // With true at the end the call serves as a mere question, so it can be asked again and again.
    // The duel tests pass false and then see a command go out.
    const auto canUse = [&](long tpl) { return fight.useItem("7", world.itemTpls.get(tpl), "bag", true); };
    user.level = 1;
    EXPECT_TRUE(canUse(Potion));
    EXPECT_TRUE(canUse(Fireball));
    EXPECT_FALSE(canUse(Blow));  // no condition, no use
    EXPECT_FALSE(canUse(12345));
    tell({{{"evt", "effAdd"}, {"targetId", 2}, {"id", 5}, {"immuns", 4}}});
    EXPECT_FALSE(canUse(Fireball));
    // Without an oppId the player stands there with no opponent. That rules out the Fireball,
    // which needs one, but not the Potion.
    tell({{{"evt", "pairChange"}}});
    run(1);
    EXPECT_FALSE(canUse(Fireball));
    EXPECT_TRUE(canUse(Potion));
    // Not being ready forbids even what needs no target.
    fight.getSelfInfo()->setReady(false);
    EXPECT_FALSE(canUse(Potion));
}

TEST_F(Course, WhatWasUsedUpIsMissingFromTheBag) {
    user.bag.setItems(AmfMap<ItemData>(rows(
        {{"17", rows({{"id", "17"}, {"itemTplId", Potion}, {"place", rows({{"bag", 3}, {"belt", 2}})}})}})));
    // On entering a fight the server also tells what was already used in it. The one piece comes
    // off the belt, 2 - 1 = 1, and the 3 in the bag stay.
    Row me = fighter(1, 1, {{"spells", rows({{"3", rows({{"17", rows({{"srcId", 17}, {"cnt", 1}})}})}})}});
    tell({{{"evt", "fightState"}, {"persList", list({me})}, {"persSelf", me}}});
    EXPECT_EQ(user.bag.getItem("17")->getPlaceCount("belt"), 1);
    EXPECT_EQ(user.bag.getItem("17")->getPlaceCount("bag"), 3);
}

TEST_F(Course, TheEndWaitsForTheLastBlow) {
    begin();
    Ear ear(fight, {EvtSpellTargetRequest, EvtFightFinishCmd, EvtFightFinished, EvtFightResultsCmd});
    tell({blow(1, 2, 100, {{"death", true}}),
          {{"evt", "fightFinish"}, {"winnerTeam", 1}},
          {{"evt", "fightResults"}, {"fightId", "f1"}, {"finish", true}, {"exp", 12}}});
    // The end has been told but the blow is not yet shown, so the fight is still on and merely
    // prepares to finish.
    EXPECT_TRUE(fight.inFight());
    EXPECT_TRUE(fight.getPrepareFinish());
    run(5);
    EXPECT_FALSE(fight.inFight());
    // The exact order counts: the results may not come up before the fight has finished.
    EXPECT_THAT(ear.heard,
                ElementsAre(EvtSpellTargetRequest, EvtFightFinishCmd, EvtFightFinished, EvtFightResultsCmd));
    EXPECT_EQ(figure(mine()).getLoopLabel(), "reserve_loop");
    // Results are kept under the id of their fight, not as the last ones that came.
    EXPECT_EQ(user.fightResults.getResult("f1").getExp(), 12);
    EXPECT_EQ(open(), 0u);
}

/// It begins while the last blow of this one is still shown.
TEST_F(Course, NewsOfTheNextFightWaitForItsBeginning) {
    begin();
    const Row me = fighter(1, 1);
    tell({blow(1, 2, 100, {{"death", true}}),
          {{"evt", "fightFinish"}, {"winnerTeam", 1}},
          {{"evt", "fightState"}, {"id", "f2"}, {"persList", list({me, fighter(2, 2)})}, {"persSelf", me}},
          {{"evt", "damage"}, {"targetId", 1}, {"hp", -30}},
          {{"evt", "newRound"}, {"persId", 1}, {"round", 2}}});
    // The damage and the round belong to f2. Applied on arrival they would hit the old fight and
    // be lost when f2 brings its fresh fighters, leaving 100 and not 70.
    run(5);
    EXPECT_EQ(fight.getId(), "f2");
    EXPECT_EQ(he(1).getHp(), 70);
    EXPECT_EQ(he(1).getRound(), 2);
}

TEST_F(Course, WhoLeavesIsInNoFight) {
    begin();
    // finish is false both times, so it is the id alone that decides: only results of the present
    // fight take the player out of it.
    tell({{{"evt", "fightResults"}, {"fightId", "another"}, {"finish", false}}});
    EXPECT_TRUE(fight.inFight());
    tell({{{"evt", "fightResults"}, {"fightId", "f1"}, {"finish", false}}});
    EXPECT_FALSE(fight.inFight());
}

TEST_F(Course, ThePlayerSteersHisDragonAndComesBack) {
    begin();
    // Set by hand as if the player had asked for the switch. The arrival of the dragon has to
    // clear it.
    fight.setWaitingSwitchedToVurodu(true);
    tell({{{"evt", "damage"}, {"targetId", 1}, {"hp", -100}, {"death", true}}});
    run(3);
    // vurodu holds the id of the owner, here 1. The pairState brings the opponent and the turn
    // along, so no pairChange or attackNow is needed.
    Row dragon =
        fighter(9, 1, {{"vurodu", 1}, {"pairState", rows({{"opp", fighter(2, 2)}, {"active", true}})}});
    dragon["evt"] = "persVuroduInfo";
    tell({dragon});
    EXPECT_TRUE(he(9).isMe());
    EXPECT_TRUE(he(1).isOwner());
    EXPECT_EQ(fight.getEnemyInfo()->getId(), 2);
    EXPECT_TRUE(fight.getCanAttack());
    EXPECT_FALSE(fight.getWaitingSwitchedToVurodu());
    // Once the owner lives again he is the player's fighter as before, without a further event to
    // switch back.
    tell({{{"evt", "resurrect"}, {"targetId", 1}, {"hp", 50}}});
    EXPECT_TRUE(he(1).isMe());
    EXPECT_EQ(he(1).getHpRate(), 50);
}

TEST_F(Course, TheFightIsThereAgainAfterALostLine) {
    begin();
    tell({blow(1, 2, 30), blow(2, 1, 20)});
    run(0.2);
    queue.clear();  // in the middle of the blow
    fight.clear();
    EXPECT_FALSE(fight.inFight());
    // The figure outlives the fight, so it must let go of its fighter here.
    EXPECT_FALSE(mine().getFightUser());
    // The server has already counted the first blow, hence 70. The half-shown one must not be
    // taken off again.
    begin(fighter(2, 2, {{"hp", 70}}));
    EXPECT_EQ(he(2).getHp(), 70);
    EXPECT_EQ(he(2).getChar(), &his());
    tell({blow(2, 1, 20)});
    run(3);
    // Only the new blow counts, 100 - 20. If the old answer had outlived the clearing, this would
    // be 60.
    EXPECT_EQ(he(1).getHp(), 80);
    EXPECT_EQ(open(), 0u);
}
