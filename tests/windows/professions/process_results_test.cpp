#include "game/windows/professions/process_results.h"

#include <gmock/gmock.h>

#include "game/model/bag.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/stage/game_stage.h"

namespace {

class ProcessResults : public testing::Test {
protected:
    void gather(long count) {
        bag += count;
        stage.hear("processResults",
                   {{"type", "farmPointGather"}, {"exp", 10}, {"dropItems", rows({{"9003", count}})}});
        stage.hear("itemInfo", {{"id", "9003"}, {"itemTplId", 252}, {"place", rows({{"bag", bag}})}});
        stage.load();
    }
    int shown() {
        const auto* const cell = stage.findIn<GUIItemCell>(
            stage.screen.getProcessResults(), [](GUIItemCell& it) { return it.itemId() == "9003"; });
        return cell ? cell->getQuantity() : 0;
    }

    GameStage stage;
    long bag = 0;
};

TEST_F(ProcessResults, HarvestsAddUpWhileTheWindowIsOpen) {
    gather(3);
    EXPECT_EQ(shown(), 3);
    gather(2);
    EXPECT_EQ(shown(), 5);
    stage.picture("harvest");
    stage.tap("Закрыть");
    gather(1);
    EXPECT_EQ(shown(), 1);
}

TEST_F(ProcessResults, WhatAFightHidesIsShownAfterIt) {
    stage.screen.setState(MainGUI::Fight);
    gather(3);
    EXPECT_FALSE(stage.screen.getProcessResults()->getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    stage.load();
    EXPECT_TRUE(stage.screen.getProcessResults()->getIsOpen());
}

}  // namespace
