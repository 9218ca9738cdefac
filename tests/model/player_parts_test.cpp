#include "game/core/events.h"
#include "game/data/bots.h"
#include "game/data/game_events.h"
#include "game/data/looks.h"
#include "game/data/vurodu.h"
#include "game/events/records/user_looks.h"
#include "game/model/active_events.h"
#include "game/model/fight_results_cl.h"
#include "game/model/vurodu_vo.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class PlayersParts : public testing::Test, protected SmallWorld {};

}  // namespace

TEST_F(PlayersParts, LooksAreChangedByGroup) {
    for (const auto& [id, group, layer] : {std::tuple(10, 1, 2), {11, 1, 2}, {20, 2, 1}}) {
        world.looks[id].id = id;
        world.looks[id].lookGroupId = group;
        world.lookGroups[group].layer = layer;
    }
    world.skinTints[4].id = 4;
    world.skinTints[4].color = "#102030";
    UserLooks looks(rows({{"looks", rows({{"3", 10}, {"5", 99}})}, {"hairColor", 7}}));
    const UserLooks defaults = looks;
    const auto drawn = [&] {
        std::vector<long> ids;
        for (const Look& look : looks.getLookVOSet()) ids.push_back(look.id);
        return ids;
    };

    looks.addLook(&world.looks[11]);
    looks.addLook(&world.looks[20]);
    EXPECT_THAT(looks.getLooks(), ElementsAre(11, 99, 20));
    EXPECT_THAT(drawn(), ElementsAre(20, 11));
    looks.removeLook(&world.looks[20], defaults);  // there is no other
    looks.removeLook(&world.looks[11], defaults);
    EXPECT_THAT(looks.getLooks(), ElementsAre(10, 99, 20));

    looks.changeHairColor(8);
    looks.chagneSkinTint(0x102030);
    looks.chagneSkinTint(0x102031);
    looks.addLook(&world.looks[11]);
    EXPECT_EQ(looks.getHairColor(), 8);
    EXPECT_EQ(looks.getSkinTintVO(), &world.skinTints[4]);
}

TEST_F(PlayersParts, ADragonGrowsWithItsPlayer) {
    for (const auto& [id, level] : {std::pair(1, 1), {2, 2}, {3, 2}}) {
        world.botTpls[id].id = id;
        world.botTpls[id].level = level;
    }
    world.vuroduRanks[1].level = 2;
    world.vuroduRanks[1].exp = 50;
    VuroduVO& dragon = user.vurodu;
    EXPECT_EQ(user.getVurodu(), 0);
    dragon.updateInfo(VuroduData(
        rows({{"botTplId", 1}, {"hpT0", 900}, {"hpT1", 1100}, {"skills", rows({{"maxHp", 100.7}})}})));
    dragon.updateInfo(VuroduData(rows({{"nick", "Ember"}, {"skills", rows({{"maxHp", 0}})}})));
    EXPECT_EQ(user.getVurodu(), 1);
    EXPECT_EQ(dragon.getNick(), "Ember");
    EXPECT_EQ(dragon.getHp(1000), 50);
    EXPECT_EQ(dragon.getHp(1200), 100);
    EXPECT_EQ(dragon.getNextBotTplId(), 2);

    user.level = 2;
    EXPECT_FALSE(dragon.canTrain());
    user.attrs["vuroduExp"] = 50;
    EXPECT_TRUE(dragon.canTrain());
    dragon.updateInfo(VuroduData(rows({{"botTplId", 99}})));
    EXPECT_EQ(dragon.getNextBotTplId(), 0);
    EXPECT_FALSE(dragon.canTrain());
}

TEST_F(PlayersParts, OnlyEventsWithSomethingToShowAreOn) {
    for (long id : {1, 2, 3}) world.events[id].setId(id);
    for (long id : {1, 2}) world.eventCounters[id].eventId = id;
    const auto event = [](long id, std::map<std::string, Amf> more = {}) {
        more["id"] = id;
        return rows(more);
    };
    ActiveEvents& events = user.getEvents();
    events.setEvents(
        AmfLongMap<EventInfo>(rows({{"1", event(1, {{"active", true}, {"attrs", rows({{"won", 3}})}})},
                                    {"3", event(3)},
                                    {"9", event(9)}})));
    events.updateEvent(EventInfo(event(1, {{"finishTime", 50}})));
    events.updateEvent(EventInfo(event(3)));
    EXPECT_EQ(news().size(), 2);
    ASSERT_EQ(events.getEvents().size(), 1);
    EXPECT_EQ(events.getEventById(1)->getAttrByName("won"), 3);
    EXPECT_EQ(events.getEventById(1)->getFinishTime(), 50);

    events.updateEvent(EventInfo(event(2)));
    events.updateEvent(EventInfo(event(2)));
    EXPECT_TRUE(events.getEventById(2)) << "nobody said that it is over";
    events.updateEvent(EventInfo(event(1, {{"active", false}})));
    EXPECT_EQ(events.getEventById(1), nullptr);
    events.setEvents({});
    EXPECT_THAT(news(), ElementsAre("152", "152", "152"))
        << "a list that leaves none is told by another event";
    events.setEvents({});
    EXPECT_THAT(news(), IsEmpty());
}

TEST_F(PlayersParts, AResultIsShownWhereThePlayerIs) {
    std::vector<std::string> shown;
    std::optional<PlayerServices::Fight> fight;
    PlayerServices& services = playerServices();
    services.shownFight = [&] { return fight; };
    services.showFightResult = [&](const FightResultVO& result, double delay) {
        shown.push_back("window " + result.getFightId() + (delay ? " later" : ""));
    };
    services.dispatchFightEvent = [&](Evt evt, const EventParams& params) {
        EXPECT_EQ(evt, EvtFightResults);
        EXPECT_EQ(eventParam<std::string>(params, "type"), "fightresults");
        shown.push_back("notice " + eventParam<FightResultVO>(params, "vo").getFightId());
    };
    const auto finish = [&](const char* id, const char* next = "") {
        user.fightResults.addResult(FightResultVO(rows({{"fightId", id}, {"nextFightId", next}})));
        user.fightResults.update(0.4f);
        EXPECT_THAT(shown, IsEmpty());
        for (int i = 0; i < 3; ++i) user.fightResults.update(0.4f);
        return std::exchange(shown, {});
    };
    EXPECT_THAT(finish("f1"), ElementsAre("notice f1"));
    EXPECT_THAT(finish(""), ElementsAre("window  later"));
    fight = {"f1", {}};
    EXPECT_THAT(finish("f1"), ElementsAre("window f1"));
    EXPECT_THAT(finish("f1", "f2"), ElementsAre("notice f1"));
    EXPECT_THAT(finish("f2"), ElementsAre("notice f2"));
    fight->tournamentRound = 3;
    EXPECT_THAT(finish("f1"), ElementsAre("notice f1"));
    fight->tournamentRound = 7;
    EXPECT_THAT(finish("f1"), ElementsAre("window f1"));
    EXPECT_EQ(user.fightResults.getResult("none").getFightId(), "");
}

TEST_F(PlayersParts, OnlyTheLastFightsBeastsCanBeSkinned) {
    const auto result = [](const char* id, double until) {
        return FightResultVO(
            rows({{"fightId", id}, {"skinnerProducts", rows({{"1", 2}})}, {"skinnerProductsTime", until}}));
    };
    FightResultsCL& results = user.fightResults;
    results.addResult(result("f1", 0));
    EXPECT_FALSE(results.skinProductsExpired(result("f1", 0)));
    EXPECT_FALSE(results.skinProductsExpired(result("f1", 1001)));
    EXPECT_TRUE(results.skinProductsExpired(result("f1", 1000)));
    results.addResult(result("f2", 0));
    EXPECT_TRUE(results.skinProductsExpired(result("f1", 1001)));
}
