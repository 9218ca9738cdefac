// What a player does in the professions window.

#include <gmock/gmock.h>

#include <functional>
#include <map>

#include "game/data/crafting.h"
#include "game/data/farms.h"
#include "game/data/items.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/button.h"
#include "game/model/bag.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/professions/farm/farm_seed_window.h"
#include "game/windows/professions/farm/miner_window.h"
#include "game/windows/professions/farm/net_window.h"
#include "game/windows/professions/farm/prof_alt.h"
#include "game/windows/professions/professions_window.h"
#include "tests/stage/game_stage.h"
#include "tests/windows/economy/reading.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::IsSupersetOf;
using testing::Not;

namespace {

enum Recipe : long { IronBar = 1, ShortSword = 2, Greatsword = 6, Gauntlets = 8 };
constexpr long BarItem = 255, OreItem = 254, SwordItem = 101, GauntletsItem = 164;
constexpr long Gardener = 1, Fisher = 4;
enum Point : long { Bed = 4, DeepVein = 16, Pond = 21, Mine = 102 };

class Professions : public testing::Test {
protected:
    explicit Professions(int height = 768) : stage(MainGUI::Normal, 1024, height) {
        stage.user().bag.items.clear();
        stage.user().recipes.clear();
    }
    void own(long itemTplId, const char* id, long count) {
        stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"bag", count}})}});
    }
    void learn(long recipe) {
        stage.hear("recipeUpdated", {{"id", recipe}, {"process", 0}, {"cooldown", 0}});
    }
    void openRecipeOf(long itemTplId) {
        stage.screen.showCraftRecipeByItemTplId(itemTplId);
        stage.load();
    }
    std::vector<std::string> texts() { return GameStage::texts(&window); }

    GameStage stage;
    Gui::Professions::Window& window = *stage.screen.getProfessionWindow();
};

TEST_F(Professions, WorkIsPaidOnceHoweverOftenThePlayerTaps) {
    own(OreItem, "9001", 10);
    learn(IronBar);
    openRecipeOf(BarItem);
    stage.picture("craft_ready");
    const auto findButton = [&](const char* text) {
        return stage.find<Gui::TextButton>(
            [&](Gui::TextButton& it) { return testing::Matches(Contains(text))(GameStage::texts(&it)); });
    };
    const engine::Point place = findButton("Создать предмет за")->getWorldCenter();
    stage.tap("Создать предмет за");
    stage.tap("Создать предмет за");
    window.close();
    openRecipeOf(BarItem);
    stage.tap("Создать предмет за");
    EXPECT_THAT(stage.sent(), ElementsAre("useRecipe id=1"));

    const auto tapBlindly = [&] {
        stage.touch(engine::TouchPhase::Began, place);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, place);
        stage.run(0.45f);
    };
    tapBlindly();
    stage.reply("useRecipe",
                {{"id", IronBar}, {"process", stage.clock + 17}, {"cooldown", stage.clock + 20}});
    for (int i = 0; i < 8; ++i) tapBlindly();
    ASSERT_TRUE(findButton("Завершить создание предмета за")->isIntersect(place));
    EXPECT_THAT(stage.sent(), IsEmpty()) << "he meant to begin";
    stage.run(2);
    stage.picture("craft_running");
    EXPECT_THAT(texts(), Contains(HasSubstr("До завершения осталось: 11 с.")));
    stage.tap("Завершить создание предмета за");
    stage.tap("Завершить создание предмета за");
    EXPECT_THAT(stage.sent(), ElementsAre("finishRecipe id=1"));

    stage.reply("finishRecipe", {{"id", IronBar}, {"cooldown", stage.clock + 3}});
    stage.run(1);
    stage.picture("craft_cooling");
    EXPECT_THAT(texts(), AllOf(Contains(HasSubstr("будет доступна через: 2 с.")),
                               Not(Contains("Создать предмет за"))));
    stage.run(3);
    EXPECT_THAT(texts(), Contains("Создать предмет за")) << "no news tell that the time is over";
}

TEST_F(Professions, ATapEachSecondDoesntPayForTheEndOfAWork) {
    own(OreItem, "9001", 10);
    learn(IronBar);
    openRecipeOf(BarItem);
    const auto* const button = stage.find<Gui::TextButton>([](Gui::TextButton& it) {
        return testing::Matches(Contains("Создать предмет за"))(GameStage::texts(&it));
    });
    const auto tapOn = [&](int times) {
        for (int i = 0; i < times; ++i) {
            stage.tapAtOnce(button);
            stage.run(1);
        }
        return stage.sent();
    };
    stage.run(1);
    EXPECT_THAT(tapOn(2), testing::ElementsAre("useRecipe id=1"));
    stage.reply("useRecipe",
                {{"id", IronBar}, {"process", stage.clock + 17}, {"cooldown", stage.clock + 20}});
    EXPECT_THAT(tapOn(5), testing::IsEmpty());
    stage.run(0.6);
    EXPECT_THAT(tapOn(1), testing::ElementsAre("finishRecipe id=1")) << "he has read what it says now";
}

class ProfessionsOnALowScreen : public Professions {
protected:
    ProfessionsOnALowScreen() : Professions(600) {}
};

TEST_F(ProfessionsOnALowScreen, WorkIsInReachWithoutScrolling) {
    own(OreItem, "9001", 10);
    learn(IronBar);
    openRecipeOf(BarItem);
    stage.tap("Создать предмет за");
    EXPECT_THAT(stage.sent(), ElementsAre("useRecipe id=1"));
}

TEST_F(Professions, WhatIsMissingRestsAndARefusalFreesTheButton) {
    learn(IronBar);
    own(OreItem, "9001", 1);
    openRecipeOf(BarItem);
    stage.tap("Создать предмет за");
    EXPECT_THAT(stage.sent(), IsEmpty());
    own(OreItem, "9001", 2);
    stage.tap("Создать предмет за");
    stage.reply("useRecipe", {{"status", false}, {"error", "Нет денег"}});
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Нет денег")));
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.tap("Создать предмет за");
    EXPECT_THAT(stage.sent(), ElementsAre("useRecipe id=1", "useRecipe id=1"));
}

TEST_F(Professions, ASchemeIsFoundLearnedAndItsRecipeStaysOpenMeanwhile) {
    openRecipeOf(SwordItem);
    stage.picture("craft_unknown");
    EXPECT_THAT(texts(),
                AllOf(Contains("Нажмите, чтобы получить схему"), Not(Contains(HasSubstr("Создать")))));
    own(stage.world.recipes.get(ShortSword)->activatorTplId, "9002", 1);
    EXPECT_THAT(texts(), Contains("Схема получена, нажмите чтобы изучить"));
    learn(ShortSword);
    stage.load();
    EXPECT_THAT(texts(), IsSupersetOf({"Схема изучена", "Создать предмет за"}));
}

TEST_F(Professions, TheFollowedQuestLeadsToItsRecipe) {
    window.setGoalHilight(TargetObjectVO("type:interface, subType:craftItem, id:2"));
    window.open();
    stage.load();
    EXPECT_THAT(texts(), Contains("Нажмите, чтобы получить схему"));
    const auto isMarked = [](GUIItemCell& cell) { return cell.isSelectionShown(); };
    EXPECT_TRUE(stage.findIn<GUIItemCell>(&window, isMarked));
}

TEST_F(Professions, AHiddenRecipeIsShownOnceItIsLearned) {
    openRecipeOf(GauntletsItem);
    EXPECT_THAT(texts(), Not(Contains("Armour")));
    learn(Gauntlets);
    EXPECT_THAT(texts(), Contains("Armour"));
}

TEST_F(Professions, SevenIngredientsCanAllBeReached) {
    learn(Greatsword);
    openRecipeOf(stage.world.recipes.get(Greatsword)->itemTplId);
    stage.picture("craft_seven");
}

TEST_F(Professions, TheProfessionIsChangedOnceAndTellsWhatItsRanksYield) {
    stage.user().activeFarmProf = Gardener;
    window.open();
    stage.load();
    stage.picture("farm_professions");
    EXPECT_THAT(texts(), IsSupersetOf({"Активная добывающая профессия", "Другие добывающие профессии"}));
    stage.tap("Fishing");
    stage.load();
    stage.picture("farm_other");
    stage.tap("Сделать активной");
    stage.tap("Сделать активной");
    EXPECT_THAT(stage.sent(), ElementsAre("changeActiveFarmProf id=4"));

    stage.reply("changeActiveFarmProf");
    stage.hear("userInfo", {{"activeFarmProf", Fisher}, {"profChangeCnt", 1}});
    stage.load();
    stage.picture("farm_active");
    EXPECT_THAT(texts(), IsSupersetOf({"Доступные награды", "Bait:", "Catch:"}));
    EXPECT_THAT(texts(), Not(Contains("Сделать активной")));
}

class EveryLanguage : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Professions, EveryLanguage, testing::Values("ru", "en", "de"));

/// On the smallest screen.
TEST_P(EveryLanguage, CanBeReadInTheProfessionsWindows) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    speak(stage, GetParam());
    stage.hear("recipeUpdated", {{"id", Greatsword}, {"process", 0}, {"cooldown", 0}});
    stage.hear("farmPointUpdated", {{"id", Pond}, {"netItemId", "9"}});
    const auto point = [&](long id) { return stage.world.farmPoints.get(id); };
    const std::map<std::string, std::function<GUIWidget*()>> windows = {
        {"recipe",
         [&] {
             stage.screen.showCraftRecipeByItemTplId(stage.world.recipes.get(Greatsword)->itemTplId);
             return stage.screen.getProfessionWindow();
         }},
        {"seeds",
         [&] {
             stage.screen.showFarmSeedWindow(point(Bed));
             return stage.screen.getFarmSeedWindow();
         }},
        {"net",
         [&] {
             stage.screen.showFarmSeedWindow(point(Pond));
             return stage.screen.getFarmSeedWindow();
         }},
        {"nets",
         [&] {
             stage.screen.showNetWindow(point(Pond));
             return stage.screen.getNetWindow();
         }},
        {"mine",
         [&] {
             stage.screen.showMinerWindow(Mine);
             return stage.screen.getMinerWindow();
         }},
        {"mastery",
         [&] {
             stage.screen.showProfAlt(DeepVein, {700, 200});
             return stage.screen.getProfAlt();
         }},
    };
    for (const auto& [name, open] : windows) {
        GUIWidget* const window = open();
        stage.load();
        stage.picture("professions_" + name + "_" + GetParam());
        EXPECT_THAT(textsOutside(*window), IsEmpty()) << name;
        window->close();
    }
}

}  // namespace
