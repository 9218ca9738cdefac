#include "tests/fight/fight_fixture.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;

class FightFigures : public FightTest {};

TEST_F(FightFigures, TellWhoComesAndWhoGoes) {
    struct Names : ::EventListener {
        void onEvent(Evt evt, EventDispatcher&, const EventParams& params) override {
            heard.push_back(std::to_string(evt) + " " + std::to_string(eventParam<long>(params, "persId")));
        }
        std::vector<std::string> heard;
    } names;
    begin();
    Char& place = his();
    for (const Evt evt : {EvtCharLoaded, EvtPairSignal7, EvtPairSignal8, EvtCharReady})
        place.addEventListener(evt, names.weakFromThis());
    const auto next = FightUserVO::create(BaseEvent::construct(fighter(3, 2), BaseEvent::TypePersList));
    place.load(next);
    EXPECT_THAT(names.heard, ElementsAre("8 2", "6 3", "7 3"));
    EXPECT_EQ(next->getChar(), &place);
    EXPECT_EQ(he(2).getChar(), nullptr);

    names.heard.clear();
    place.unload();
    place.unload();
    EXPECT_THAT(names.heard, ElementsAre("8 3", "13 3"));
    EXPECT_EQ(next->getChar(), nullptr);

    names.heard.clear();
    next->setNeedEnter(true);
    place.load(next);
    EXPECT_THAT(names.heard, ElementsAre("7 3"));
    run(1);
    EXPECT_THAT(names.heard, ElementsAre("7 3", "6 3"));
}

TEST_F(FightFigures, FeelWhatIsAimedAtThemFromTheOtherDuel) {
    begin(fighter(2, 2), {fighter(3, 1), fighter(4, 2)});
    observe(fighter(3, 1), fighter(4, 2));
    Char& far = *he(4).getChar();
    Ear ear(far, {EvtCharActionDone});
    tell({blow(1, 2, 10)});
    run(2);
    EXPECT_THAT(ear.heard, IsEmpty());
    tell({blow(1, 4, 10)});
    run(0.4);
    EXPECT_THAT(figure(far).played, testing::Not(Contains("wound_1")));
    run(0.2);
    EXPECT_THAT(figure(far).played, Contains("wound_1"));
    EXPECT_EQ(he(4).getHp(), 90);
    run(2);
    EXPECT_EQ(open(), 0u);
}

TEST_F(FightFigures, GoWithTheirPairAndTheirFightersStay) {
    begin();
    const auto enemy = fight.getEnemyInfo();
    fight.setPairs(nullptr, nullptr);
    newPairs();
    EXPECT_EQ(enemy->getChar(), nullptr);
    tell({blow(1, 2, 10)});
    run(1);
    EXPECT_EQ(enemy->getHp(), 90);
}

/// He is chosen as a target while a blow is shown, and his record runs ahead of the events that wait.
class FightFiguresAhead : public FightTest {
protected:
    const core::Amf stun = list({rows({{"id", 5}, {"type", "stuns"}})});
    const Row mounted{{"mount", rows({{"id", 3}, {"hp", 10}, {"maxHp", 20}})},
                      {"effects", list({rows({{"id", 9}, {"type", "mounts"}})})}};

    void play(const Row& before, std::vector<Row> events, Row now) {
        begin(fighter(2, 2, before));
        events.insert(events.begin(), blow(1, 2, 10));
        tell(events);
        run(0.2);
        now.insert({{"evt", "trgNew"}, {"persId", 2}, {"effects", core::Amf(core::Amf::Type::Array)}});
        tell({fighter(2, 2, now)});
        run(6);
        EXPECT_EQ(open(), 0u);
    }
};

TEST_F(FightFiguresAhead, LookStunnedWhileTheyAre) {
    play({{"effects", stun}}, {{{"evt", "effDrop"}, {"targetId", 2}, {"id", 5}}}, {});
    EXPECT_EQ(figure(his()).getLoopLabel(), "idle");
    play({}, {{{"evt", "effAdd"}, {"targetId", 2}, {"id", 5}, {"type", "stuns"}}}, {{"effects", stun}});
    EXPECT_EQ(figure(his()).getLoopLabel(), "stun_loop");
}

TEST_F(FightFiguresAhead, FallAndRise) {
    play({}, {blow(1, 2, 90, {{"death", true}})}, {{"hp", 0}, {"dead", 1}});
    EXPECT_THAT(figure(his()).played, Contains("die"));
    EXPECT_TRUE(he(2).getBodyRest());
    play({{"hp", 0}, {"dead", 1}}, {{{"evt", "resurrect"}, {"targetId", 2}, {"hp", 50}}}, {{"hp", 50}});
    EXPECT_EQ(figure(his()).getLoopLabel(), "idle");
}

TEST_F(FightFiguresAhead, GoOnByFoot) {
    Ear ear(fight, {EvtFightMountDied});
    const Row death{{"evt", "damage"}, {"targetId", 2}, {"mountHp", -10}, {"mountDeath", true}};
    play(mounted, {death}, {});
    EXPECT_EQ(ear.heard.size(), 1u) << "the screen loads him without it";
}

TEST_F(FightFigures, StayStunnedWhenANewOpponentComes) {
    begin();
    tell({{{"evt", "effAdd"}, {"targetId", 1}, {"id", 5}, {"type", "stuns"}}});
    run(2);
    Row next = fighter(3, 2, {{"evt", "oppNew"}, {"persId", 1}});
    tell({next, {{"evt", "pairChange"}, {"oppId", 3}}});
    run(6);
    EXPECT_EQ(figure(mine()).getLoopLabel(), "stun_loop");
}
