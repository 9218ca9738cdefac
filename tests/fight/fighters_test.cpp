#include "tests/fight/fight_fixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

class Fighters : public FightTest {
protected:
    struct View : GUIFightIndices, GUIFightEffects {
        void setIndices(const boost::shared_ptr<FightUserVO>& he) override { hp = he->getHp(); }
        void addEffects(const FightEffectMap& effects, bool) override { count = effects.size(); }
        void onNewRound() override { ++rounds; }
        long hp = 0, rounds = 0;
        size_t count = 0;
    };
    static Row effect(const char* evt, long id, Row more = {}) {
        more.insert({{"evt", evt}, {"targetId", 1}, {"id", id}, {"type", "stuns"}});
        return more;
    }
};

TEST_F(Fighters, AreReadFromFarAndNear) {
    begin(fighter(2, 2),
          {{{"id", 3}, {"team", 2}, {"state", 12850}}, {{"id", 4}, {"team", 2}, {"state", 0}}});
    EXPECT_EQ(he(3).getHpRate(), 50);
    EXPECT_EQ(he(3).getMpRate(), 100);
    EXPECT_EQ(he(3).getHp(), -1);
    EXPECT_TRUE(he(4).getDead());
    EXPECT_EQ(fight.getUsers().getUserCntByTeam(2), 3);
    EXPECT_EQ(fight.getUsers().getUserDeadCntByTeam(2), 1);
    tell({{{"evt", "persListRemove"}, {"id", 4}, {"delete", true}}});
    EXPECT_EQ(fight.getUsers().getUserDeadCntByTeam(2), 0);
}

TEST_F(Fighters, StayAsTheOverviewToldWhenOtherNewsCome) {
    begin(fighter(2, 2), {fighter(3, 2)});
    tell({{{"evt", "persListState"}, {"3", 55L | 100L << 7}}});
    tell({{{"evt", "persListChange"}, {"id", 3}, {"team", 2}, {"level", 6}}});
    EXPECT_EQ(he(3).getHpRate(), 55);
}

TEST_F(Fighters, AreShownAsLongAsThereIsAView) {
    begin();
    auto view = std::make_unique<View>();
    queue.addSyncCmd(FightBindAvatarCmd::create(fight.getSelfInfo(), view.get(), view.get()));
    tell({{{"evt", "damage"}, {"targetId", 1}, {"hp", -10}},
          effect("effAdd", 5),
          {{"evt", "newRound"}, {"persId", 1}}});
    EXPECT_EQ(view->hp, 90);
    EXPECT_EQ(view->count, 1u);
    EXPECT_EQ(view->rounds, 1);
    view.reset();
    tell({{{"evt", "damage"}, {"targetId", 1}, {"hp", -10}}, effect("effAdd", 6)});
    EXPECT_EQ(he(1).getHp(), 80);
}

TEST_F(Fighters, TakeNoNewsTwice) {
    begin(fighter(2, 2), {fighter(3, 2)});
    // The blow waits in the queue when the choice of the target tells how he is after it.
    tell({blow(2, 1, 5), {{"evt", "damage"}, {"targetId", 3}, {"hp", -30}}});
    Row target = fighter(3, 2, {{"persId", 3}, {"hp", 70}});
    target["evt"] = "trgNew";
    tell({target});
    run(3);
    EXPECT_EQ(he(3).getHp(), 70);
    tell({{{"evt", "damage"}, {"targetId", 3}, {"hp", -30}}});
    EXPECT_EQ(he(3).getHp(), 40);
}

TEST_F(Fighters, AreStunnedAsLongAsTheEffectLasts) {
    begin();
    tell({effect("effAdd", 5), effect("effAdd", 6)});
    EXPECT_EQ(figure(mine()).current, "stun");
    tell({effect("effDrop", 5)});
    EXPECT_TRUE(he(1).getStun());
    tell({effect("effDrop", 6)});
    EXPECT_FALSE(he(1).getStun());
    EXPECT_EQ(figure(mine()).getLoopLabel(), "idle");

    // Ends go before other news of my duel.
    tell({blow(2, 1, 1), effect("effAdd", 7)});
    tell({effect("effDrop", 7)});
    run(3);
    EXPECT_FALSE(he(1).getStun());
}

TEST_F(Fighters, LoseAllEffectsOfAMomentAtOnce) {
    begin(fighter(2, 2,
                  {{"mount", rows({{"id", 3}, {"hp", 10}})},
                   {"effects", list({rows({{"id", 8}, {"type", "mounts"}}), rows({{"id", 9}})})}}));
    Ear ear(*fight.getEnemyInfo()->getFightEffects().getEffectById(9), {EvtFightEffectDropped});
    const auto drop = [](long id, bool mountDeath) {
        return Row{{"evt", "effDrop"}, {"targetId", 2}, {"id", id}, {"mountDeath", mountDeath}};
    };
    tell({drop(8, false), drop(9, true)});
    EXPECT_THAT(he(2).getFightEffects().getEffects(), IsEmpty());
    EXPECT_EQ(ear.heard.size(), 1u);
    EXPECT_EQ(open(), 0u);  // the mount's death comes by itself
}

TEST_F(Fighters, AreImmuneToWhatTheirEffectsSay) {
    install(world, "itemTpls", rows({{"1", rows({{"id", 1}, {"spellDmgType", 4}, {"spellTargetType", 2}})}}));
    const ItemTpl* const spell = world.itemTpls.get(1);
    begin();
    const auto isImmune = [&](Row more, bool bot) {
        more.insert({{"id", 5}});
        FightEffects effects;
        effects.addEffects(list({more}), 1);
        return effects.checkImmuns(spell, bot);
    };
    EXPECT_TRUE(isImmune({{"immuns", 4}}, true));
    EXPECT_TRUE(isImmune({{"immuns", 12}}, false));
    EXPECT_FALSE(isImmune({{"immuns", 8}}, false));
    EXPECT_FALSE(isImmune({{"immuns", 4}, {"botCast", true}}, false));
    EXPECT_TRUE(isImmune({{"immuns", 4}, {"botCast", true}}, true));
}

TEST_F(Fighters, KeepTheirFiguresWhenTheListComesAnew) {
    begin(fighter(2, 2), {fighter(3, 2)});
    BaseEvent* const news = BaseEvent::construct(
        rows({{"persList", list({fighter(2, 2, {{"hp", 40}}), fighter(4, 2)})}}), BaseEvent::TypePersList);
    queue.addSyncCmd(ServEvt::createEvent("persList", news));
    EXPECT_EQ(fight.getEnemyInfo(), fight.getUsers().getUser(2));
    EXPECT_EQ(he(2).getChar(), &his());
    EXPECT_EQ(he(2).getHp(), 40);
    EXPECT_FALSE(fight.getUsers().getUser(3));
    EXPECT_TRUE(fight.getUsers().getUser(1));
}
