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
