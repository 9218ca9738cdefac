#include "game/windows/professions/process_results.h"

#include <gmock/gmock.h>

#include "game/data/farms.h"
#include "game/data/spells.h"
#include "game/model/bag.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/stage/game_stage.h"

using testing::AllOf;
using testing::Contains;

namespace {

class ProcessResults : public testing::Test {
protected:
    void gather(long count) {
        bag += count;
        stage.hear("processResults", {{"type", "farmPointGather"},
                                      {"exp", 10},
                                      {"attrs", rows({{Skill, 2}})},
                                      {"dropItems", rows({{"9003", count}})}});
        stage.hear("itemInfo", {{"id", "9003"}, {"itemTplId", 252}, {"place", rows({{"bag", bag}})}});
        stage.load();
    }
    int shown() {
        const auto* const cell = stage.findIn<GUIItemCell>(
            stage.screen.getProcessResults(), [](GUIItemCell& it) { return it.itemId() == "9003"; });
        return cell ? cell->getQuantity() : 0;
    }

    std::vector<std::string> texts() { return GameStage::texts(stage.screen.getProcessResults()); }

    static constexpr char Skill[] = "gardening";
    GameStage stage;
    long bag = 0;
};

TEST_F(ProcessResults, HarvestsAddUpWhileTheWindowIsOpen) {
    gather(3);
    EXPECT_EQ(shown(), 3);
    GUIWidget* const page = stage.screen.window(MainGUI::Window::Professions);
    page->open();
    stage.tap(float(page->getLeft() + 40), float(page->getBottom() + 40));
    gather(2);
    gather(4);
    EXPECT_EQ(shown(), 9);
    EXPECT_THAT(texts(), AllOf(Contains("30"), Contains(stage.world.attrs.get(Skill)->title + " +6")));
    stage.picture("harvest");
    stage.tap("Закрыть");
    gather(1);
    EXPECT_EQ(shown(), 1);
}

TEST_F(ProcessResults, LieBehindTheNextBedUntilThatIsHarvested) {
    constexpr long Bed = 4, Mine = 102;
    const struct {
        MainGUI::Window name;
        std::function<void()> open;
    } windows[] = {
        {MainGUI::Window::ProfAlt,
         [&] {
             stage.screen.showProfAlt(Bed, {450, 250});
         }},
        {MainGUI::Window::FarmSeed,
         [&] { stage.screen.showFarmSeedWindow(stage.world.farmPoints.get(Bed)); }},
        {MainGUI::Window::Miner, [&] { stage.screen.showMinerWindow(Mine); }},
    };
    int harvested = 0;
    for (const auto& it : windows) {
        const GUIWidget* const next = stage.screen.window(it.name);
        gather(3);
        it.open();
        EXPECT_GT(next->z(), stage.screen.getProcessResults()->z()) << int(it.name);
        gather(2);
        EXPECT_LT(next->z(), stage.screen.getProcessResults()->z()) << int(it.name);
        EXPECT_EQ(shown(), harvested += 5);
    }
}

TEST_F(ProcessResults, ShowWhatTheServerTellsOfAfterwards) {
    gather(3);
    stage.tap(stage.findIn<GUIItemCell>(stage.screen.getProcessResults()));
    EXPECT_TRUE(stage.screen.window(MainGUI::Window::ItemInfo)->getIsOpen());
}

TEST_F(ProcessResults, WhoReceivesNothingIsToldSoWhateverHisBagDoes) {
    stage.hear("processResults", {{"type", "farmPointGather"}});
    stage.hear("itemInfo", {{"id", "9003"}, {"itemTplId", 252}, {"place", rows({{"bag", 1}})}});
    stage.load();
    EXPECT_THAT(texts(), Contains("Вы ничего не получили"));
}

TEST_F(ProcessResults, WhatAFightHidesIsShownAfterIt) {
    stage.screen.setState(MainGUI::Fight);
    gather(3);
    EXPECT_FALSE(stage.screen.getProcessResults()->getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    stage.load();
    EXPECT_TRUE(stage.screen.getProcessResults()->getIsOpen());
}

/// With everything in it, on the smallest screen.
TEST(ProcessResultsPictures, AllCanBeReadAndClosed) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    AmfMap<long> drop, worn;
    for (const auto& [id, item] : stage.user().bag.items) {
        if (item.getPlaceCount("bag") > 0) drop[id] = 1;
        if (item.getDurability() < item.getArticleMaxDurability()) worn[id] = 1;
    }
    ProcessResultsData all;
    all.type = "bg";
    all.winner = true;
    all.exp = all.honor = all.honor2 = 120;
    all.money = Money(rows({{"1", 15'000}, {"2", 25}}));
    all.dropItems = drop;
    all.damagedItems = worn;
    for (const auto& [code, attr] : stage.world.attrs)
        if (all.attrs.size() < 3) all.attrs[code] = 2;
    stage.screen.getProcessResults()->openWithResults(all);
    stage.load();
    stage.picture("results_all_600");
    stage.tap("Закрыть");
    EXPECT_FALSE(stage.screen.getProcessResults()->getIsOpen());
}

}  // namespace
