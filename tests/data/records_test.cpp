#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/amf_map.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/game_settings.h"
#include "game/data/indexes.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/npcs.h"
#include "game/data/tutorials.h"
#include "game/data/world_queries.h"
#include "tests/data/in_tables.h"

using core::Amf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

using Records = InTables;

std::vector<std::string> titles(const std::vector<const Npc*>& npcs) {
    std::vector<std::string> titles;
    for (const Npc* npc : npcs) titles.push_back(npc->title);
    return titles;
}

}  // namespace

TEST_F(Records, ASpellsAnimationNamesWhatActorAndTargetShow) {
    struct {
        const char* text;
        std::vector<std::string> actor, target;  // animation, label, view
        float delay;
    } const cases[] = {
        {"cast/spellView1#hit:250/spellView2",
         {"cast/spellView1", "cast", "one"},
         {"hit:250/spellView2", "hit", "two"},
         0.25},
        {"cast", {"cast", "cast", ""}, {"", "", ""}, 0},
        {"#hit", {"", "", ""}, {"hit", "hit", ""}, 0},
        {"cast/fire#", {"cast/fire", "cast", "fire"}, {"", "", ""}, 0},
        {"", {"", "", ""}, {"", "", ""}, 0},
    };
    for (const auto& [text, actor, target, delay] : cases) {
        const ItemTpl item(
            rows({{"spellAnim", text}, {"spellView1Android", "one"}, {"spellView2Android", "two"}}));
        EXPECT_THAT(
            actor, ElementsAre(item.getActorSpellAnim(), item.getActorSpellLabel(), item.getActorSpellView()))
            << text;
        EXPECT_THAT(target, ElementsAre(item.getTargetSpellAnim(), item.getTargetSpellLabel(),
                                        item.getTargetSpellView()))
            << text;
        EXPECT_EQ(item.getTargetSpellLabelDelay(), delay) << text;
    }
}

TEST_F(Records, AnItemKnowsWhoSellsIt) {
    has("npcs", rows({{"1", rows({{"title", "Marta"}, {"shopDescr", "The shop"}})},
                      {"2", rows({{"title", "Ilse"}})}}));
    has("npcItems", rows({{"1", rows({{"npcId", 2}, {"itemTplId", 101}})},
                          {"2", rows({{"npcId", 1}, {"itemTplId", 101}})},
                          {"3", rows({{"npcId", 9}, {"itemTplId", 101}})},  // nobody
                          {"4", rows({{"npcId", 1}, {"itemTplId", 200}})}}));
    ItemTpl sword(rows({{"id", 101}, {"kindId", 7}}));
    EXPECT_THAT(titles(sword.getNpcsToBuyFrom(false)), ElementsAre("Ilse", "Marta"));
    EXPECT_THAT(titles(sword.getNpcsToBuyFrom(true)), ElementsAre("Marta"));
    sword.packItemTplId = 200;
    EXPECT_THAT(titles(sword.getNpcsToBuyFrom(true)), ElementsAre("Marta", "Marta"));

    has("settings", rows({{"questItemId", list({3, 7})}}));
    EXPECT_THAT(sword.getNpcsToBuyFrom(false), IsEmpty());
}

TEST_F(Records, WhatReferstoAMissingRecordReadsAsIfItReferredToNone) {
    has("enum", rows({{"farm", rows({{"clanWar", 4}})}}));
    has("farms", rows({{"1", rows({{"code", 4}, {"maxActivePointsCnt", 3}})}, {"2", rows({{"code", 5}})}}));
    EXPECT_TRUE(FarmPoint(rows({{"farmId", 1}})).isClanWar());
    EXPECT_FALSE(FarmPoint(rows({{"farmId", 2}})).isClanWar());
    EXPECT_FALSE(FarmPoint(rows({{"farmId", 3}})).isClanWar());
    EXPECT_EQ(Prof(rows({{"maxActivePointsFarmId", 1}})).maxActivePoints(), 3);
    EXPECT_EQ(Prof(rows({{"maxActivePointsFarmId", 3}})).maxActivePoints(), 0);

    worldTables = nullptr;
    EXPECT_FALSE(FarmPoint(rows({{"farmId", 1}})).isClanWar());
    EXPECT_EQ(Prof(rows({{"maxActivePointsFarmId", 1}})).maxActivePoints(), 0);
    EXPECT_THAT(ItemTpl(rows({{"id", 101}})).getNpcsToBuyFrom(false), IsEmpty());
}

TEST_F(Records, NamedNumbersCanBeAskedBothWays) {
    has("fightConst", rows({{"spellTargetType", rows({{"self", 1}, {"opp", 2}, {"enemy", 3}, {"foe", 3}})}}));
    EXPECT_TRUE(ItemTpl(rows({{"spellTargetType", 2}})).isDirect());
    EXPECT_FALSE(ItemTpl(rows({{"spellTargetType", 3}})).isDirect());
    EXPECT_EQ(nameOf(tables.fightConst, "spellTargetType", 3), "enemy");
    EXPECT_EQ(nameOf(tables.fightConst, "spellTargetType", 4), "");
    EXPECT_EQ(numberOf(tables.fightConst, "standType", "attack"), 0);
}

TEST_F(Records, IndexesFollowTheirTables) {
    has("slots",
        rows({{"1", rows({{"mask", 2}, {"title", "hand"}})}, {"2", rows({{"mask", 0}, {"vuroduMask", 2}})}}));
    ASSERT_EQ(tables.indexes.slotsByMask().size(), 1u);
    EXPECT_EQ(tables.indexes.slotsByMask().at(2)->getTitle(), "hand");
    has("slots", rows({{"1", rows({{"mask", 2}, {"title", "right hand"}})}}));
    EXPECT_EQ(tables.indexes.slotsByMask().at(2)->getTitle(), "right hand");

    has("itemTpls",
        rows({{"7", rows({{"slotId", 1}})}, {"10", rows({{"slotId", 1}, {"enchantSlot", "gem"}})}}));
    EXPECT_THAT(tables.indexes.itemsBySlot(1), ElementsAre(7, 10));
    EXPECT_THAT(tables.indexes.itemsByEnchantSlot("gem"), ElementsAre(10));
    EXPECT_THAT(tables.indexes.itemsBySlot(2), IsEmpty());

    has("areaBots",
        rows({{"1", rows({{"areaId", 5}, {"botTplId", 9}})}, {"2", rows({{"areaId", 5}, {"botTplId", 9}})}}));
    EXPECT_THAT(tables.indexes.botsByArea(), ElementsAre(Pair(5, ElementsAre(9))));

    const auto link = [](long to, long agility, long cost) {
        return rows({{"fromId", 1}, {"toId", to}, {"agilAmount", agility}, {"cost", cost}});
    };
    has("areaLinks",
        rows({{"1", link(2, 5, 0)}, {"2", link(2, 0, 5)}, {"3", link(0, 5, 0)}, {"4", link(2, 0, 0)}}));
    EXPECT_THAT(tables.indexes.linksByArea(), ElementsAre(Pair(1, ElementsAre(1, 2))));

    const auto offer = [](long moneyType) {
        return rows({{"npcId", 1}, {"itemTplId", 7}, {"moneyType", moneyType}});
    };
    has("npcItems", rows({{"5", offer(1)}, {"6", offer(2)}, {"7", offer(1)}}));
    EXPECT_EQ(tables.indexes.offersByNpc().at(1).at(7), tables.npcItems.get(6));
}

TEST_F(Records, ReputationGrowsRungByRung) {
    const auto rank = [](long value, long quality) {
        return rows({{"reputationId", 1}, {"attrValue", value}, {"quality", quality}});
    };
    has("reputationRanks",
        rows({{"1", rank(500, 3)}, {"2", rank(0, 1)}, {"7", rank(100, 2)}, {"3", rank(100, 2)}}));
    const ReputationRanks& ranks = tables.reputationRanks;
    EXPECT_EQ(ranks.getRanksByRepId(1).size(), 4u);
    EXPECT_EQ(ranks.getCurrentRank(1, -1), nullptr);
    for (const auto& [value, quality] : {std::pair{0, 1}, {99, 1}, {100, 2}, {10000, 3}})
        EXPECT_EQ(ranks.getCurrentRank(1, value)->quality, quality) << value;
    EXPECT_EQ(ranks.getRankByQuality(1, 2), ranks.get(3));
    EXPECT_EQ(ranks.getRankByQuality(1, 9), nullptr);
    EXPECT_EQ(ranks.getCurrentRank(2, 100), nullptr);
    EXPECT_THAT(ranks.getRanksByRepId(2), IsEmpty());
}

TEST_F(Records, ItemTypesKeepTheFirstOfANumber) {
    has("itemTypes",
        rows({{"3", rows({{"title", "b"}})}, {"03", rows({{"title", "a"}})}, {"x", rows({{"title", "c"}})}}));
    ASSERT_EQ(tables.itemTypes.size(), 2u);
    EXPECT_EQ(tables.itemTypes.at(3).getTitle(), "a");
    EXPECT_EQ(tables.itemTypes.at(0).getTitle(), "c");
}

TEST_F(Records, OnlyWhatWasSentIsThere) {
    const Area area(rows({{"arena", Amf::Type::Null}, {"arenaAndroid", ""}, {"preloader", 0}}));
    EXPECT_FALSE(area.arena);
    EXPECT_EQ(area.arenaAndroid, "");
    EXPECT_EQ(area.preloader, 0);
    EXPECT_FALSE(area.areaBackRetina);
}

TEST_F(Records, ARetinaScreenReadsItsOwnPictures) {
    const Amf row = rows({{"picture", "sword.png"}});
    core::retinaRecords = true;
    const ItemTpl retina(row);
    has("maps", rows({{"1", rows({{"mapBg", "map.png"}})}}));
    core::retinaRecords = false;
    EXPECT_EQ(tables.maps.at(1).mapBg, "");
    EXPECT_EQ(retina.picture, "");
    EXPECT_EQ(ItemTpl(row).picture, "sword.png");
}

TEST_F(Records, ABotLooksLikeAPlayerOfTheServer) {
    const BotTpl bot(rows({{"looks", list({10, 20})}, {"hairColor", "#ff8000"}, {"skinTint", 3}}));
    const Amf outward = bot.getOutward();
    EXPECT_EQ(outward["looks"]["1"].operator long(), 20);
    EXPECT_EQ(outward["hairColor"].operator std::string(), "#ff8000");
    EXPECT_EQ(outward["skinTint"].operator long(), 3);
    EXPECT_TRUE(BotTpl().getOutward()["looks"].isArray());
}

TEST_F(Records, ATutorialSaysWhatToDo) {
    const Tutorial tutorial(
        rows({{"moduleParams",
               "{initial: open, target: bag , action: click, relativeX: 0.5, relativeY: 0.25, absX: 10, "
               "absY: -4}, {action: close}"},
              {"description", "Open the bag"}}));
    EXPECT_EQ(tutorial.getTextDescription(), "Open the bag");
    ASSERT_EQ(tutorial.getModuleActions().size(), 2u);
    const ModuleAction& open = tutorial.getModuleActions().front();
    EXPECT_EQ(open.getInitial(), "open");
    EXPECT_EQ(open.getTarget(), "bag");
    EXPECT_EQ(open.getAction(), "click");
    EXPECT_EQ(open.getRelativeX(), 0.5);
    EXPECT_EQ(open.getRelativeY(), 0.25);
    EXPECT_EQ(open.getAbsX(), 10);
    EXPECT_EQ(open.getAbsY(), -4);
    EXPECT_EQ(tutorial.getModuleActions().back().getAction(), "close");
    EXPECT_EQ(tutorial.getModuleActions().back().getInitial(), "");

    EXPECT_THAT(Tutorial(rows({{"moduleParams", ""}})).getModuleActions(), IsEmpty());
    EXPECT_EQ(Tutorial(rows({{"moduleParams", " "}})).getModuleActions().size(), 1u);
}

TEST_F(Records, ZonesAreReadFromTheirOwnBytes) {
    const auto packed = [](const Amf& zone) {
        const std::string bytes = fileOf(zone);
        return Amf(std::vector<char>(bytes.begin(), bytes.end()));
    };
    const Zones zones(
        rows({{"masks",
               list({packed(rows({{"name", "pond"}, {"width", 40}, {"fills", "0120"}})),
                     packed(rows({{"name", "pond"}, {"width", 80}})), "damaged", std::vector<char>{9}})}}));
    ASSERT_EQ(zones.size(), 1u);
    EXPECT_EQ(zones.at("pond").getWidth(), 40);
    EXPECT_THAT(zones.at("pond").getFills(), ElementsAre(0, 1, 1, 0));
    EXPECT_TRUE(Zones(Amf()).empty());
}
