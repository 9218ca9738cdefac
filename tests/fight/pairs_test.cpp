#include "tests/fight/fight_fixture.h"

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

class Opponents : public FightTest {
protected:
    static Row next(long of, Row opponent) {
        opponent["evt"] = "oppNew";
        opponent["persId"] = of;
        return opponent;
    }
    static Row change(long mine, long observed = 0) {
        return {{"evt", "pairChange"}, {"oppId", mine}, {"obsOppId", observed}};
    }
    void expectNothingOpen() {
        EXPECT_EQ(open(), 0u);
        EXPECT_EQ(fight.getPairChangeProcessCnt(), 0);
        EXPECT_EQ(fight.getObsNewProcessCnt(), 0);
    }
};

TEST_F(Opponents, TheNextOneEntersWhenTheLastHasLeft) {
    begin();
    Ear ear(fight, {EvtFightReady, EvtPairNearKeyFrame});
    tell({next(1, fighter(3, 2)), {{"evt", "attackNow"}, {"persId", 1}, {"remained", 30}}, change(3)});
    run(0.1);
    EXPECT_EQ(figure(his()).current, "escape");
    run(0.6);
    EXPECT_EQ(fight.getEnemyInfo()->getId(), 3);
    EXPECT_EQ(figure(his()).current, "enter");
    EXPECT_EQ(he(3).getChar(), nullptr);
    run(0.6);
    EXPECT_EQ(he(3).getChar(), &his());
    EXPECT_EQ(he(2).getChar(), nullptr);
    EXPECT_EQ(ear.heard.back(), EvtFightReady);
    expectNothingOpen();
}

TEST_F(Opponents, WithoutOneIWait) {
    begin();
    tell({change(0)});
    run(1);
    EXPECT_FALSE(fight.getEnemyInfo());
    EXPECT_EQ(fight.getNearPairMode(), BaseEvent::TypeOppWait);
    EXPECT_EQ(figure(mine()).getLoopLabel(), "reserve_loop");
    tell({next(1, fighter(3, 2)), change(3)});
    run(1);
    EXPECT_EQ(figure(mine()).getLoopLabel(), "idle");
    expectNothingOpen();
}

TEST_F(Opponents, ChangeAlsoForWhomIObserve) {
    begin(fighter(2, 2), {fighter(3, 1), fighter(4, 2), fighter(5, 2)});
    observe(fighter(3, 1), fighter(4, 2));
    ASSERT_EQ(fight.getObsOppInfo()->getId(), 4);
    tell({next(3, fighter(5, 2)), change(2, 5)});
    run(2);
    EXPECT_EQ(fight.getObsOppInfo()->getId(), 5);
    EXPECT_EQ(he(5).getChar(), pairs->getDistantPair()->getRightChar());
    EXPECT_EQ(he(2).getChar(), &his());

    // My opponent goes over to him, and I get the one who is free.
    tell({next(3, fighter(2, 2)), next(1, fighter(5, 2)), change(5, 2)});
    run(3);
    EXPECT_EQ(fight.getEnemyInfo()->getId(), 5);
    EXPECT_EQ(fight.getObsOppInfo()->getId(), 2);
    EXPECT_EQ(he(5).getChar(), &his());
    expectNothingOpen();
}

TEST_F(Opponents, NewsOfAnObservationThatHasEndedDontCostMine) {
    begin();
    tell({next(1, fighter(3, 2)), change(3, 4)});
    run(2);
    EXPECT_EQ(fight.getEnemyInfo()->getId(), 3);
    expectNothingOpen();
}

TEST_F(Opponents, WhoNeverComesOnlyDelaysTheNext) {
    begin();
    Figure::isComing = false;
    tell({next(1, fighter(3, 2)), change(3), blow(3, 1, 10)});
    run(20);
    EXPECT_EQ(he(1).getHp(), 90);
    expectNothingOpen();
    // Whoever comes in the end is there all the same.
    figure(his()).dispatchEvent(EvtModelAnimLooped, {{"animation", std::string("enter")}});
    EXPECT_EQ(he(3).getChar(), &his());
}

TEST_F(Opponents, ALostQueueCountsNoChangesAnyMore) {
    begin(fighter(2, 2), {fighter(3, 1)});
    tell({blow(1, 2, 5), change(0), change(0)});
    Row observed = fighter(3, 1);
    observed["evt"] = "obsNew";
    tell({observed});
    EXPECT_EQ(fight.getPairChangeProcessCnt(), 2);
    EXPECT_EQ(fight.getObsNewProcessCnt(), 1);
    queue.clear();
    expectNothingOpen();
}

/// What he has missed of the others comes all at once.
TEST_F(Opponents, WhoLooksAwayWhileHeWatchesIsInTimeForHisOwn) {
    begin({}, {fighter(3, 1), fighter(4, 2)});
    observe(fighter(3, 1), fighter(4, 2));
    now -= 30;
    tell(std::vector<Row>(15, blow(3, 4, 5)));
    now += 30;
    tell({next(1, fighter(2, 2)), change(2, 4)});
    run(4);
    EXPECT_TRUE(fight.getEnemyInfo());
    EXPECT_EQ(he(4).getHp(), 25);
    expectNothingOpen();
}

TEST_F(Opponents, WhoRisesInViewStandsUp) {
    begin(fighter(2, 2), {fighter(3, 1), fighter(4, 2)});
    observe(fighter(3, 1), fighter(4, 2));
    tell({{{"evt", "damage"}, {"targetId", 3}, {"hp", -100}, {"death", true}}});
    run(3);
    const Char& place = *he(3).getChar();
    EXPECT_EQ(figure(place).getLoopLabel(), "body_rest");
    tell({{{"evt", "resurrect"}, {"targetId", 3}, {"hp", 1}}});
    run(1);
    EXPECT_FALSE(he(3).getDead());
    EXPECT_EQ(he(3).getHpRate(), 1);
    EXPECT_EQ(figure(place).getLoopLabel(), "idle");
    expectNothingOpen();
}
