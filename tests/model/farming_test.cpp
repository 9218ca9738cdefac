#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/model/farming_commands.h"
#include "game/model/hero_clan.h"
#include "game/model/user_farm_point_vo.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

class Farming : public testing::Test, protected SmallWorld {
protected:
    Farming() {
        world.enums["farmPointState"] = AmfMap<long>(rows({{"grow", 1}, {"ready", 2}, {"dead", 3}}));
        world.enums["farm"] = AmfMap<long>(rows({{"clanWar", 9}}));
        world.farms[1].profId = 2;
        world.farms[1].watering = true;
        world.farms[1].maxActivePointsCnt = 2;
        world.profs[2].reputationId = 3;
        world.profs[2].maxActivePointsFarmId = 1;
        world.reputations[3].id = 3;
        world.reputations[3].attr = "mining";
        for (long id : {10, 11, 12}) {
            world.farmPoints[id].id = id;
            world.farmPoints[id].farmId = 1;
            world.farmPoints[id].areaId = id == 12 ? 5 : 4;
        }
    }

    UserFarmPointVO point(std::map<std::string, Amf> state, long id = 10) {
        return UserFarmPointVO(HeroFarmPoint(rows(state)), id);
    }
};

}  // namespace

TEST_F(Farming, APointCallsForItsPlayer) {
    const struct {
        std::map<std::string, Amf> state;
        bool used, needAction;
    } cases[] = {
        {{}, false, false},
        {{{"netItemId", "17"}}, true, false},
        {{{"state", 2}}, true, true},
        {{{"state", 1}, {"wateringTime", 1000}}, true, true},
        {{{"state", 1}, {"wateringTime", 1001}}, true, false},
        {{{"state", 1}, {"wateringTime", 1000}, {"watered", true}}, true, false},
        {{{"state", 3}, {"processTime", 1000}}, true, true},
        {{{"state", 3}, {"processTime", 1002}}, true, false},
    };
    now = 1000.5;
    for (const auto& expected : cases) {
        const UserFarmPointVO read = point(expected.state);
        EXPECT_EQ(read.used, expected.used) << rows(expected.state).dump();
        EXPECT_EQ(read.needAction, expected.needAction) << rows(expected.state).dump();
    }

    UserFarmPointVO dry = point({{"state", 1}, {"wateringTime", 1000}});
    dry.setWatered(true);
    EXPECT_FALSE(dry.getNeedAction());
}

TEST_F(Farming, APlayerWorksAsManyPointsAsHisProfessionAllows) {
    EXPECT_FALSE(user.checkNewFarmPointsAvailable());
    user.activeFarmProf = 2;
    user.farmPoints[10] = point({{"state", 2}}, 10);
    user.farmPoints[11] =
        point({{"state", 1}, {"owner", rows({{"nick", "Juniper"}})}}, 11);  // for the clan, in a war
    EXPECT_TRUE(user.checkNewFarmPointsAvailable());
    user.addUserFarmPoint(12, 6, 1060);  // better ground is no work yet
    EXPECT_TRUE(user.checkNewFarmPointsAvailable());
    user.addUserFarmPoint(12, "17");
    EXPECT_EQ(user.getUserFarmPointById(12)->getImproveId(), 6);
    EXPECT_FALSE(user.checkNewFarmPointsAvailable());

    user.farmPoints[11] = point({{"fightId", "f1"}}, 11);
    user.farmPoints[99] = point({{"state", 2}}, 99);  // unknown to the tables
    const auto areas = user.getActiveUserFarmPointsByAreas();
    ASSERT_EQ(areas.size(), 1);
    EXPECT_EQ(areas.at(4).size(), 2);
    EXPECT_EQ(user.getActiveUserFarmPointsCount(), 2);
}

TEST_F(Farming, BetterPointsNeedMoreReputation) {
    world.reputationRanks = ReputationRanks(rows({
        {"1", rows({{"id", 1}, {"reputationId", 3}, {"quality", 0}, {"attrValue", 0}})},
        {"2", rows({{"id", 2}, {"reputationId", 3}, {"quality", 1}, {"attrValue", 50}})},
    }));
    world.farmPointTypes[6].quality = 1;
    world.farmPoints[10].farmPointTypeId = 6;
    const FarmPoint* rich = &world.farmPoints[10];
    user.attrs["mining"] = 20;
    EXPECT_EQ(user.getRepAttrRemainedByFarmPoint(rich), 30);
    EXPECT_FALSE(user.checkFarmPointAvailable(rich));
    EXPECT_TRUE(user.checkFarmPointAvailable(&world.farmPoints[11]));
    EXPECT_EQ(user.getCurQualityByFarm(&world.farms[1]), 0);
    user.setAttrs({{"mining", 60}});
    EXPECT_EQ(user.getRepAttrRemainedByFarmPoint(rich), 0);
    EXPECT_EQ(user.getCurQualityByFarm(&world.farms[1]), 1);

    // Of a guarded point, its weakest guard tells how good it is.
    world.farms[1].farmBots = true;
    EXPECT_EQ(user.getQualityByFarmPoint(rich), 0);
    EXPECT_EQ(user.getRepAttrRemainedByFarmPoint(nullptr), 0);
}

TEST_F(Farming, ClansAtWarCountTheirPoints) {
    world.farms[9].code = 9;
    world.farmPoints[10].farmId = 9;
    const auto points = [](long state) {
        return rows({{"10", rows({{"state", state}})}, {"11", rows({{"state", 0}})}});
    };
    const auto clan = [&](long state, const char* war) {
        return ClanType(
            rows({{"id", 1}, {"title", "Owls"}, {"farmPoints", points(state)}, {war, rows({{"id", 2}})}}));
    };
    user.clan.setHeroClan(clan(2, "declaredWar"));
    user.farmPoints[10] = point({{"state", 2}}, 10);
    EXPECT_EQ(user.getClanWarUserFarmPoint(10), nullptr);
    EXPECT_EQ(user.getClanWarUsedUserFarmPointsCount(), 0);

    user.clan.setHeroClan(clan(3, "inWar"));
    ASSERT_NE(user.getClanWarUserFarmPoint(10), nullptr);
    EXPECT_EQ(user.getClanWarUserFarmPoint(10)->state, 3);
    EXPECT_EQ(user.getClanWarUserFarmPoint(11), nullptr);
    EXPECT_EQ(user.getClanWarUsedUserFarmPointsCount(), 1);
    user.farmPoints[12] = point({{"state", 2}}, 12);
    user.clan.farmPoints[12].state = 2;
    EXPECT_EQ(user.getClanWarUsedUserFarmPointsCount(), 1) << "his own mine";

    user.clan.setHeroClan(ClanType(rows({{"id", 3}})));
    EXPECT_THAT(user.clan.farmPoints, IsEmpty());
}

TEST_F(Farming, WindowsListWhatAPointHasByQuality) {
    const auto item = [&](long id, const char* title, long quality) {
        ItemTpl& item = world.itemTpls[id];
        item.id = id;
        item.title = title;
        item.quality = quality;
    };
    item(5, "Ore", 2);
    item(7, "Coal", 1);
    std::multimap<long, const std::string> lines;
    point({{"products", rows({{"5", 1}, {"7", 3}, {"8", 2}})}}).getProductsStringsSorted(lines);
    EXPECT_THAT(lines, ElementsAre(Pair(1, "Coal (3 шт.)"), Pair(2, "Ore (1 шт.)")));

    for (const auto& [id, type] : {std::pair(1, 0), {2, 6}, {3, 9}}) {
        FarmResource& resource = world.farmResources[id];
        resource.farmId = 1;
        resource.farmPointTypeId = type;
        resource.itemTplId = id == 1 ? 5 : 7;
    }
    world.farmPoints[10].farmPointTypeId = 6;
    getResourceItemsByFarmPoint(&world.farmPoints[10], lines);
    EXPECT_THAT(lines, ElementsAre(Pair(1, "Coal"), Pair(2, "Ore")));
    world.farmPoints[10].resourceId = 12;
    getResourceItemsByFarmPoint(&world.farmPoints[10], lines);
    EXPECT_THAT(lines, IsEmpty());

    world.areaBots[1].areaId = 4;
    world.areaBots[1].botTplId = 20;
    world.botTpls[20].title = "Wolf";
    world.botTpls[20].level = 7;
    FarmBot& guard = world.farmBots[1];
    guard.farmId = 1;
    guard.botTplId = 20;
    guard.farmPointTypeId = 6;
    guard.quality = 3;
    getBotsStringsByFarmPoint(&world.farmPoints[10], lines);
    EXPECT_THAT(lines, ElementsAre(Pair(3, "Wolf [7]")));
}
