// Whatever goes wrong in a fight, the player has a way on.

#include <gmock/gmock.h>

#include <algorithm>

#include "game/core/events.h"
#include "game/core/image.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/fight/view/controls/fight_spells_bar.h"
#include "game/fight/view/controls/fight_stands.h"
#include "game/fight/view/controls/round_time.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/model_mc.h"
#include "game/fight/view/teams/fight_top_controls.h"
#include "game/fight/view/teams/obs_avatar.h"
#include "game/fight/view/teams/team_user.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/net/vesko_server.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/stage/game_stage.h"

using namespace testing;

const std::function<ModelMc*()> figuresOfTheGame = ModelMc::maker();

class WaysOn : public Test {
protected:
    using Row = GameStage::Row;
    enum { Me = 1, Friend, FriendsFoe = 12, Foe = 11, Dragon = -5, Wolf = 1, Ash = 216, Shade = 9 };
    enum Spells : long { Firebolt = 301, HealingLight = 303, Gust = 304 };

    explicit WaysOn(int height = 600) : stage(MainGUI::Normal, 1024, height) {
        ModelMc::maker() = figuresOfTheGame;
    }

    static Row fighter(long id, Row more = {}) {
        more.insert({{"id", id},
                     {"team", id > 10 ? 2 : 1},
                     {"nick", "No. " + std::to_string(id)},
                     {"level", 5},
                     {"hp", 100},
                     {"maxHp", 100},
                     {"mp", 10},
                     {"maxMp", 10},
                     {"gender", 1},
                     {"kind", 1},
                     {"ready", true}});
        return more;
    }

    /// It is my turn, against Foe. The arena has yet to come.
    void tellOfFight(Row fight = {}, Row me = {}, const std::vector<core::Amf>& others = {}) {
        const core::Amf foe = fighter(Foe);
        me.insert({{"active", true},
                   {"pairState", rows({{"active", true}, {"remained", 30}, {"opp", foe}})},
                   {"nextStands", rows({{"1", 1}, {"2", 2}, {"3", 3}})}});
        std::vector<core::Amf> all = others;
        all.insert(all.end(), {fighter(Me, me), foe});
        fight.insert({{"id", "f1"}, {"areaId", 2}, {"persSelf", fighter(Me, me)}, {"persList", list(all)}});
        stage.hear("fightState", fight);
    }
    void begin(const Row& fight = {}, const Row& me = {}, const std::vector<core::Amf>& others = {}) {
        tellOfFight(fight, me, others);
        stage.load();
        stage.run(1);
        stage.sent();
    }
    /// He sees the duel of his friend.
    void beginWatching(const Row& me) {
        const core::Amf foe = fighter(FriendsFoe);
        begin({}, me, {fighter(Friend), foe});
        stage.hear("obsNew", fighter(Friend, {{"pairState", rows({{"opp", foe}})}}));
        stage.load();
    }
    static Row dragonWith(Row more) {
        more.insert({{"bot", 1}, {"botTplId", 21}, {"vurodu", 1}, {"ownerId", long(Me)}});
        return fighter(Dragon, more);
    }
    /// What stands in his book.
    core::Amf spells(const std::vector<long>& itemTplIds) const {
        const long book = stage.world.getFightConstValue("spellSrcType", "book");
        Row known;
        for (const long id : itemTplIds)
            known[std::to_string(id)] =
                rows({{"srcType", book}, {"srcId", id}, {"itemTplId", id}, {"cnt", 1}});
        return rows({{std::to_string(book), known}});
    }
    /// Without an opponent, but with what he needs to rise again.
    Row fallen(Row more = {}) const {
        const long personal = stage.world.getFightConstValue("spellSrcType", "personal");
        const long rise = stage.world.getFightConstValue("spellPersonalId", "resurrect");
        const core::Amf ash =
            rows({{"srcType", personal}, {"srcId", rise}, {"itemTplId", long(Ash)}, {"cnt", 1}});
        more.insert({{"hp", 0},
                     {"dead", 1},
                     {"haveVurodu", true},
                     {"spells", rows({{std::to_string(personal), rows({{std::to_string(rise), ash}})}})},
                     {"pairState", rows({{"active", false}})}});
        return more;
    }
    void closeAlert() {
        stage.screen.window(MainGUI::Window::Alert)->close();
        stage.run(0.1f);
    }
    void refuse(const std::string& command) {
        stage.reply(command, {{"status", false}});
        stage.run(0.1f);
    }
    template <class T>
    T* find(long id) {
        return stage.find<T>([&](T& it) { return it.getId() == id; });
    }

    void expectNothingIsCovered();
    void lastBlow() {
        const core::Amf death =
            rows({{"evt", "damage"}, {"targetId", long(Foe)}, {"hp", -100}, {"death", true}, {"dmgType", 1}});
        stage.hear(
            "cast",
            {{"persId", long(Me)}, {"targetId", long(Foe)}, {"itemTplId", 311L}, {"events", list({death})}});
    }

    GameStage stage;
};

TEST_F(WaysOn, AnAreaWithoutAnArenaHasAnEmptyOne) {
    begin({{"areaId", 9999}});
    EXPECT_EQ(stage.screen.getState(), MainGUI::Fight);
    stage.picture("fight/no_arena");
    stage.tap(stage.find<GUIPersAttackButton>());
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("castSpell")));
}

TEST_F(WaysOn, ARefusalBringsEveryButtonBack) {
    begin({}, {{"haveVurodu", true}});
    stage.tap(stage.find<GUIPersAttackButton>());
    EXPECT_FALSE(stage.find<GUIPersAttackButton>());
    refuse("castSpell");
    EXPECT_TRUE(stage.find<GUIPersAttackButton>());
    stage.tap("призвать дракона");
    EXPECT_THAT(stage.texts(), Not(Contains("призвать дракона")));
    refuse("summonVurodu");
    EXPECT_THAT(stage.texts(), Contains("призвать дракона"));

    // What looks chosen before the server says so.
    const auto hints = [&] {
        return std::ranges::count(stage.texts(), "Выберите цель из списка противников");
    };
    stage.tap(find<GUITeamUser>(Foe));
    EXPECT_EQ(hints(), 0);
    refuse("fightSetTarget");
    EXPECT_EQ(hints(), 1);
    stage.picture("fight/refused");
}

TEST_F(WaysOn, TheFallenSteerRiseAndLeave) {
    const core::Amf dragon = dragonWith({});
    begin({{"vurodu", dragon}}, fallen({{"summonedVuroduId", long(Dragon)}}), {dragon, fighter(Friend)});
    const auto canSteer = AllOf(Contains("воскреснуть"), Contains("управлять драконом"));
    EXPECT_THAT(stage.texts(), AllOf(canSteer, Contains("ВЫ МЕРТВЫ")));
    stage.tap("управлять драконом");
    refuse("fightSwitchToVurodu");
    EXPECT_THAT(stage.texts(), canSteer);
    stage.tap("воскреснуть");
    refuse("castSpell");
    EXPECT_THAT(stage.texts(), canSteer);
    stage.picture("fight/fallen");

    stage.hear("viewChange", dragonWith({{"hp", 0}, {"dead", 1}}));
    stage.run(0.2f);
    EXPECT_THAT(stage.texts(), AllOf(Contains("воскреснуть"), Contains("выйти из боя"), Not(canSteer)));
    stage.tap("выйти из боя");
    refuse("fightUnbind");
    stage.tap("выйти из боя");
    stage.reply("fightUnbind");
    stage.hear("fightResults", {{"fightId", "f1"}, {"finish", false}, {"team", 1}});
    stage.run(1);
    EXPECT_THAT(stage.texts(), Contains("Вы покинули бой"));
    stage.picture("fight/left");
    stage.tap("Закрыть");
    EXPECT_EQ(stage.screen.getState(), MainGUI::Normal);
}

/// The server has him stand already, and would refuse whatever else he asks for.
TEST_F(WaysOn, WhoRisesIsAskedNothingMoreWhileABlowIsStillShown) {
    beginWatching(fallen());
    stage.run(1);
    const auto canAsk = AnyOf(Contains("воскреснуть"), Contains("выйти из боя"));
    ASSERT_THAT(stage.texts(), canAsk);
    stage.tap("воскреснуть");
    stage.hear("cast", {{"persId", long(Friend)}, {"targetId", long(FriendsFoe)}, {"itemTplId", 311L}});
    stage.reply("castSpell", {{"cnt", -1}});
    stage.hear("resurrect", {{"targetId", long(Me)}, {"hp", 50}});
    stage.run(0.3f, 0.1f);
    ASSERT_TRUE(FightModel::shared()->getSelfInfo()->getDead());
    EXPECT_THAT(stage.texts(), Not(canAsk));
    stage.run(8, 0.1f);
    ASSERT_FALSE(FightModel::shared()->getSelfInfo()->getDead());
    EXPECT_THAT(stage.texts(), Not(canAsk));
}

/// What he is told of his next duel waits behind a blow in the one that he watches.
TEST_F(WaysOn, WhoHasSteeredHisDragonStrikesAgainOnceHeHasRisen) {
    beginWatching(fallen());
    stage.hear("persVuroduInfo", dragonWith({{"hp", 0}, {"dead", 1}}));
    stage.run(1);
    stage.hear("cast", {{"persId", long(Friend)}, {"targetId", long(FriendsFoe)}, {"itemTplId", 311L}});
    stage.hear("resurrect", {{"targetId", long(Me)}, {"hp", 50}});
    stage.hear("oppNew", fighter(Foe, {{"persId", long(Me)}}));
    stage.hear("attackNow", {{"persId", long(Me)}, {"remained", 30}});
    stage.hear("pairChange", {{"oppId", long(Foe)}, {"obsOppId", long(FriendsFoe)}});
    stage.run(8, 0.1f);
    stage.sent();
    stage.tap(stage.find<GUIPersAttackButton>());
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("castSpell")));
}

TEST_F(WaysOn, TheFallenAskOnceToLeave) {
    begin({}, {{"hp", 0}, {"dead", 1}, {"pairState", rows({{"active", false}})}});
    stage.tap("выйти из боя");
    stage.hear("newRound", {{"persId", long(Me)}, {"round", 2}});
    EXPECT_THAT(stage.texts(), Not(Contains("выйти из боя")));
    refuse("fightUnbind");
    EXPECT_THAT(stage.texts(), Contains("выйти из боя"));
}

/// Where nobody may leave, in the next fight too.
TEST_F(WaysOn, ADeadDragonIsSteeredByNobody) {
    const auto canOnlyRise = AllOf(Contains("воскреснуть"), Not(Contains("управлять драконом")));
    const core::Amf dragon = dragonWith({});
    begin({{"vurodu", dragon}, {"noUnbind", true}}, fallen({{"summonedVuroduId", long(Dragon)}}), {dragon});
    EXPECT_THAT(stage.texts(), Contains("управлять драконом"));
    begin({{"id", "f2"}, {"noUnbind", true}}, fallen());
    EXPECT_THAT(stage.texts(), canOnlyRise);

    begin({{"vurodu", dragon}, {"noUnbind", true}}, fallen({{"summonedVuroduId", long(Dragon)}}), {dragon});
    Row steered = dragonWith({{"ready", true}});
    stage.hear("persVuroduInfo", steered);
    stage.run(1);
    EXPECT_THAT(stage.texts(), Not(Contains("управлять драконом")));
    stage.hear("viewChange", dragonWith({{"hp", 0}, {"dead", 1}}));
    stage.run(1);
    EXPECT_THAT(stage.texts(), canOnlyRise);
}

TEST_F(WaysOn, WhomHeChoosesCanBeWatchedAsSoonAsTheServerAgrees) {
    begin({}, {}, {fighter(FriendsFoe)});
    stage.tap(find<GUITeamUser>(FriendsFoe));
    stage.run(0.3f);  // until the answer is here
    const core::Amf target = fighter(FriendsFoe, {{"evt", "trgNew"}, {"persId", long(FriendsFoe)}});
    stage.reply("fightSetTarget", {{"events", rows({{"2", target}})}});
    stage.sent();
    auto* const card = stage.find<GUIFightTopControls>(
        [](GUIFightTopControls& it) { return GameStage::findIn<GUITeamUser>(&it) != nullptr; });
    stage.tapAtOnce(GameStage::findIn<GUISpriteButton>(card));
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("fightSetObserve")));
}

TEST_F(WaysOn, ASpellStrikesTheOpponentOnceTheChosenEnemyIsDead) {
    begin({}, {{"spells", spells({Gust})}}, {fighter(FriendsFoe)});
    stage.hear("trgNew", fighter(FriendsFoe, {{"persId", long(FriendsFoe)}}));
    stage.hear("viewChange", fighter(FriendsFoe, {{"hp", 0}, {"dead", 1}}));
    stage.run(1);
    stage.sent();
    stage.tap(stage.find<GUIFightSpellCell>());
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("castSpell"), HasSubstr("targetId=11"))));
}

TEST_F(WaysOn, SpellsAreDarkWhileTheyCantBeCast) {
    const auto areBright = [&] {
        std::vector<bool> bright;
        stage.find<GUIFightSpellCell>(
            [&](GUIFightSpellCell& it) { return bright.push_back(it.getIsEnabled()), false; });
        return bright;
    };
    const auto turn = [&](const char* whose) {
        stage.hear(whose, {{"persId", long(Me)}, {"remained", 30}});
        stage.run(0.1f);
    };
    begin({}, {{"spells", spells({Firebolt, HealingLight})}});
    EXPECT_THAT(areBright(), ElementsAre(true, false)) << "nothing to heal";
    turn("attackWait");
    EXPECT_THAT(areBright(), ElementsAre(false, false));
    turn("attackNow");
    stage.hear("effAdd", {{"targetId", long(Me)}, {"id", 7}, {"itemTplId", 206}, {"type", "stuns"}});
    stage.run(0.1f);
    EXPECT_THAT(areBright(), ElementsAre(false, false)) << "stunned";
}

TEST_F(WaysOn, WhoHasFallenSeesThatHisDraughtsAreOutOfReach) {
    stage.hear("itemInfo", {{"id", "77"}, {"itemTplId", 201L}, {"place", rows({{"belt", 1}})}});
    const auto isBright = [&] {
        const auto* const draught =
            stage.find<GUIItemCell>([](GUIItemCell& it) { return it.itemId() == "77"; });
        return draught && draught->getIsAvailable();
    };
    EXPECT_TRUE(isBright());
    begin({}, fallen());
    EXPECT_FALSE(isBright());
}

TEST_F(WaysOn, ATurnThatWasCutOffIsntCountedDown) {
    begin();
    const auto countdown = [&] { return stage.texts(stage.find<GUIRoundTime>()); };
    const auto before = countdown();
    stage.run(2, 0.1f);
    ASSERT_NE(countdown(), before);
    begin({}, fallen());
    const auto after = countdown();
    stage.run(2, 0.1f);
    EXPECT_EQ(countdown(), after);
}

/// Another application was in front.
TEST_F(WaysOn, ATurnEndsWhenTheServerSaysAlsoForWhoWasAway) {
    begin();
    const auto countdown = [&] { return stage.texts(stage.find<GUIRoundTime>()); };
    ASSERT_THAT(countdown(), Contains(HasSubstr("00:2")));
    stage.clock += 20;
    stage.hear("persListState");
    EXPECT_THAT(countdown(), Contains(HasSubstr("00:0")));

    const auto turn = rows({{"evt", "attackNow"}, {"persId", long(Me)}, {"remained", 30}});
    VeskoServer::shared()->ping();
    stage.reply("ping", {{"time", stage.clock - 15}, {"events", rows({{"2", turn}})}});
    EXPECT_THAT(countdown(), Contains(HasSubstr("00:1"))) << "it has begun meanwhile";
}

TEST_F(WaysOn, ANameOfTwentyLettersStandsAboveTheBars) {
    const std::string name = "Александрийский Марк";
    begin({}, {}, {fighter(FriendsFoe, {{"nick", name}})});
    stage.hear("trgNew", fighter(FriendsFoe, {{"nick", name}, {"persId", long(FriendsFoe)}}));
    stage.run(0.5f);
    stage.picture("fight/long_name");
    int shown = 0;
    stage.find<GUITeamUser>([&](GUITeamUser& row) {
        if (row.getId() != FriendsFoe) return false;
        const auto* const label =
            GameStage::findIn<GUILabel>(&row, [&](GUILabel& it) { return it.getString() == name; });
        const auto* const bar = GameStage::findIn<GUIProgressBar>(&row);
        EXPECT_LT(label->getWidth(), row.getWidth() - 40);
        EXPECT_GE(label->getBottom(), bar->getTop());
        ++shown;
        return false;
    });
    EXPECT_EQ(shown, 2) << "in the list, and as the target";
}

/// A lost round of a tournament only brings a notice, and he goes as soon as that has come.
TEST_F(WaysOn, ResultsThatDontComeAreNotWaitedFor) {
    for (const bool isTournament : {false, true}) {
        begin({{"id", isTournament ? "f2" : "f1"},
               {"vars", isTournament ? rows({{"tournament", 1}, {"round", 1}}) : rows({})}},
              isTournament ? Row{} : Row{{"stand", 1}});
        EXPECT_EQ(std::ranges::count(stage.texts(), "Attack"), !isTournament) << "the last fight's stance";
        stage.hear("fightFinish", {{"winnerTeam", 2}});
        if (isTournament)
            stage.hear("fightResults", {{"fightId", "f2"}, {"fightTitle", "Кольцо"}, {"finish", true}});
        stage.run(isTournament ? 1 : 5, 0.1f);
        EXPECT_EQ(stage.screen.getState(), MainGUI::Fight);
        stage.run(isTournament ? 2 : 6, 0.1f);
        EXPECT_EQ(stage.screen.getState(), MainGUI::Normal);
    }
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Кольцо")));
}

/// Its beginning and its end come while the last blow is still shown.
TEST_F(WaysOn, ARoundThatIsOverBeforeItsTurnHoldsNobody) {
    const core::Amf ring = rows({{"tournament", 1}, {"round", 1}});
    begin({{"vars", ring}});
    lastBlow();
    stage.hear("fightFinish", {{"winnerTeam", 1}});
    stage.hear("fightResults", {{"fightId", "f1"}, {"finish", true}, {"nextFightId", "f2"}});
    tellOfFight({{"id", "f2"}, {"vars", ring}});
    stage.hear("fightFinish", {{"winnerTeam", 2}});
    stage.hear("fightResults", {{"fightId", "f2"}, {"finish", true}});
    stage.run(20, 0.1f);
    EXPECT_EQ(stage.screen.getState(), MainGUI::Normal);
}

TEST_F(WaysOn, TheFallenKeepTheirButtonsWhenAFightEndsThatTheyHadLeft) {
    begin({{"id", "f2"}}, fallen());
    const auto hasAll = AllOf(Contains("воскреснуть"), Contains("выйти из боя"), Contains("ВЫ МЕРТВЫ"));
    EXPECT_THAT(stage.texts(), hasAll);
    stage.hear("fightResults", {{"fightId", "f1"}, {"finish", true}});
    stage.run(1);
    EXPECT_THAT(stage.texts(), hasAll);
}

/// What was on its way when a fight ended changes nothing in the next one.
TEST_F(WaysOn, ALateAnswerIsNoneInTheNextFight) {
    begin({}, {{"haveVurodu", true}});
    stage.tap("призвать дракона");
    begin({{"id", "f2"}}, {{"haveVurodu", true}});
    stage.reply("summonVurodu", {{"vuroduPersId", long(Dragon)}});
    EXPECT_FALSE(FightModel::shared()->getSelfInfo()->getSummonedVuroduId()) << "he could summon none here";
}

/// The last blow is still shown.
TEST_F(WaysOn, WhoseFightIsDecidedStrikesNoMore) {
    begin();
    stage.tap(stage.find<GUIPersAttackButton>());
    lastBlow();
    stage.hear("fightFinish", {{"winnerTeam", 1}});
    refuse("castSpell");
    EXPECT_FALSE(stage.find<GUIPersAttackButton>());
}

/// He watches a friend meanwhile.
void WaysOn::expectNothingIsCovered() {
    beginWatching({{"spells", spells({Firebolt, HealingLight, Gust})}});
    Row target = fighter(Foe);
    target["persId"] = Foe;
    stage.hear("trgNew", target);
    stage.load();
    stage.run(3);
    stage.picture("fight/full_" + std::to_string(stage.screen.getHeight()));

    const GUIFightStands& stands = *stage.find<GUIFightStands>();
    float left = 1024, right = 0;
    for (const auto& it : stands.getWidgets()) left = std::min(left, it->toWorld({}).x);
    GameStage::findIn<GUILabel>(stage.find<GUIFightSpellsBar>(), [&](GUILabel& text) {
        right = std::max(right, text.toWorld({float(text.getWidth()), 0}).x);
        return false;
    });
    EXPECT_LE(right, left);
    std::vector<GUIPersAttackButton*> blows;
    stage.find<GUIPersAttackButton>([&](GUIPersAttackButton& it) { return blows.push_back(&it), false; });
    ASSERT_EQ(blows.size(), 3u);
    const CharPair& duel = *FightModel::shared()->getNearPair();
    EXPECT_LT(right, duel.getLeftChar()->toWorld(duel.getLeftCenter()).x);
    const auto* const hint = GameStage::findIn<GUILabel>(blows[0])->parent();
    EXPECT_LT(duel.getRightChar()->toWorld(duel.getRightCenter()).x, hint->toWorld({}).x);
    for (GUIPersAttackButton* const blow : blows) {
        stage.tap(blow);
        EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("srcId=" + std::to_string(blow->getSrcId()))));
        refuse("castSpell");
    }
}

/// It waited for the blow of another, and would be drunk in the next fight.
TEST_F(WaysOn, ADraughtThatComesTooLateIsKept) {
    begin();
    auto* const draught = stage.find<GUIItemCell>(
        [&](GUIItemCell& it) { return it.getPlace() == stage.user().getCurrentBelt() && it.getArticle(); });
    stage.hear("cast", {{"persId", long(Foe)}, {"targetId", long(Me)}, {"itemTplId", 311L}});
    stage.tap(draught);
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.hear("fightFinish", {{"winnerTeam", 1}});
    stage.run(8, 0.1f);
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(WaysOn, OnTheSmallestScreenNothingCoversWhatIsPressedOrRead) { expectNothingIsCovered(); }

class WaysOnATablet : public WaysOn {
protected:
    WaysOnATablet() : WaysOn(768) {}
};

TEST_F(WaysOnATablet, NothingCoversTheOpponentEither) { expectNothingIsCovered(); }

TEST_F(WaysOnATablet, WhoWaitsInAClosedFightCanReadBoth) {
    begin({{"closed", true}}, {{"pairState", rows({{"active", false}})}});
    FightModel::shared()->dispatchEvent(EvtFightCmdFault, {});
    stage.run(1);
    stage.picture("fight/waiting_768");
    const auto line = [&](const std::string& text) {
        return stage.find<GUILabel>([&](GUILabel& it) { return it.getString() == text; });
    };
    const GUILabel *const closed = line("бой закрыт"), *const waiting = line("Ожидайте противника.");
    ASSERT_TRUE(closed && waiting);
    EXPECT_LE(waiting->toWorld({0, float(waiting->getHeight())}).y, closed->toWorld({}).y);
}

TEST_F(WaysOn, TheFallenCanEndTheirWatchingOnTheSmallestScreen) {
    beginWatching(fallen());
    FightModel::shared()->dispatchEvent(EvtFightCmdFault, {});
    stage.run(1);
    stage.picture("fight/watching_600");
    const auto* const status =
        stage.find<GUILabel>([](GUILabel& it) { return it.getString() == "Ожидайте окончания боя."; });
    const auto* const card = stage.find<GUIObsAvatar>();
    ASSERT_TRUE(status && card);
    EXPECT_LE(status->toWorld({0, float(status->getHeight())}).y, card->toWorld({}).y);
}

TEST_F(WaysOn, ALevelThatComesLateIsShownOnTheCardOfWhomOneWatches) {
    begin({}, {}, {fighter(Friend)});
    Row shade = fighter(Friend, {{"level", 0}, {"bot", 1}, {"botTplId", 9}, {"nick", "Тень"}});
    stage.hear("obsNew", shade);
    stage.load();
    EXPECT_THAT(stage.texts(), AllOf(Contains("Вы наблюдаете за:"), Contains("Тень")));
    shade["level"] = 12;
    stage.hear("persListChange", shade);
    stage.run(0.1f);
    EXPECT_THAT(stage.texts(), Contains("Тень[12]"));
}

TEST_F(WaysOn, ManyFightsLeaveNothingBehind) {
    stage.screen.setIsVisible(false);  // drawing costs more than all else
    const auto fightOnce = [&] {
        begin();
        stage.hear("fightFinish", {{"winnerTeam", 1}});
        stage.hear("fightResults", {{"fightId", "f1"}, {"finish", true}, {"exp", 5}});
        stage.run(1.5f, 0.1f);
        stage.screen.window(MainGUI::Window::FightResults)->close();
        stage.load();
        EXPECT_EQ(stage.screen.getState(), MainGUI::Normal);
        return std::pair(Image::getTotalTexture(), stage.screen.getTotalWidgets());
    };
    for (int i = 0; i < 2; ++i) fightOnce();
    const auto before = fightOnce();
    for (int i = 0; i < 3; ++i) {
        const auto [textures, widgets] = fightOnce();
        EXPECT_LE(textures, before.first);
        EXPECT_LE(widgets, before.second);
    }
}
