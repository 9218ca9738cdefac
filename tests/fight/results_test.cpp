// What a fight leaves behind for the player.

#include "game/fight/view/results/fight_results.h"

#include <gmock/gmock.h>

#include "game/data/npcs.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/windows/items/cells/cell.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

class Results : public Test {
protected:
    using Row = GameStage::Row;
    static constexpr long Skin = 257, Wolf = 1;

    void show(Row fields) {
        fields.insert({{"fightId", "f1"}, {"finish", true}, {"team", 1}, {"winnerTeam", 1}, {"dmg", 87}});
        stage.screen.showFightResult(FightResultVO(core::Amf(fields)), 0);
        stage.run(0.1f);
    }
    void hearItem(const std::string& id, long itemTplId, long count) {
        stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"bag", count}})}});
    }
    std::vector<std::string> texts() { return GameStage::texts(window()); }
    GUIWidget* window() { return stage.screen.window(MainGUI::Window::FightResults); }

    GameStage stage{MainGUI::Fight, 1024, 600};
};

TEST_F(Results, TheLongestOnesFitTheSmallestScreen) {
    Row drops, damaged;
    for (const auto& [id, item] : stage.user().bag.items) {
        if (drops.size() < 9) drops[id] = 1;
        if (damaged.size() < 9 && item.getArticleMaxDurability() > 0) damaged[id] = 2;
    }
    const auto wound = [](long id) { return rows({{"id", id}, {"injuryId", id}, {"itemTplId", 500 + id}}); };
    show({{"exp", 120},
          {"honor", 12},
          {"money", 345},
          {"decMoney", true},
          {"awards", rows({{"1", "The guard thanks you"}, {"2", "The wolves are fewer now"}})},
          {"attrs", rows({{"fireMastery", 2}, {"lifeMastery", 1}, {"repRowanford", 10}})},
          {"dropItems", drops},
          {"skinnerProducts", rows({{"1", Wolf}, {"2", Wolf}})},
          {"damagedItems", damaged},
          {"injuries", rows({{"1", wound(1)}, {"2", wound(2)}})},
          {"appliedInjuries", rows({{"3", wound(3)}})}});
    stage.picture("fight/results_long");
    EXPECT_GE(window()->getBottom(), 0);
    EXPECT_LE(window()->getTop(), 600);
    EXPECT_THAT(texts(), Contains("Закрыть"));
    stage.drag({512, 300}, {512, 420});
    stage.run(1);
    stage.picture("fight/results_scrolled");
    stage.tap(GameStage::findIn<GUICell>(
        window(), [](GUICell& cell) { return cell.getId() == 2 && cell.getPlace().empty(); }));
    EXPECT_THAT(stage.sent(), ElementsAre("skin id=2"));
}

TEST_F(Results, TheGroupsLootSaysHowManyOnlyOfWhatThereCanBeMore) {
    constexpr long Sword = 101;
    stage.hear("partyInfo",
               {{"id", "p1"}, {"members", rows({{"1", rows({{"nick", "Rowan"}, {"level", 5}})}})}});
    stage.hear("partyItemInfo", {{"id", "77"}, {"itemTplId", Sword}, {"place", rows({{"bag", 1}})}});
    show({{"partyItems", rows({{"77", 1}})}});
    stage.picture("fight/results_group");
    EXPECT_THAT(texts(), Contains("Добыча группы:"));
    EXPECT_THAT(texts(), Not(AnyOf(Contains("0"), Contains("1"))));
}

TEST_F(Results, ThoseOfAnotherFightWaitInANotice) {
    show({{"skinnerProducts", rows({{"1", Wolf}})}});
    show({{"fightId", "f2"}, {"fightTitle", "Дуэль"}, {"winnerTeam", 2}});
    EXPECT_THAT(texts(), Contains("Тушки животных:"));
    window()->close();
    stage.run(0.1f);
    EXPECT_EQ(stage.screen.getState(), MainGUI::Normal);
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Дуэль")));
}

/// What he skins joins what he has found, with its counts.
TEST_F(Results, ACarcassIsSkinnedOnceAndAskedAboutBeforeItIsLost) {
    show({{"skinnerProducts", rows({{"1", Wolf}, {"2", Wolf}})}});
    EXPECT_THAT(texts(), AllOf(Contains("Предметов нет"), Contains("Тушки животных:")));
    const auto carcass = [&](long id) {
        return GameStage::findIn<GUICell>(window(), [&](GUICell& cell) { return cell.getId() == id; });
    };
    stage.tap(carcass(1));
    stage.tap(carcass(1));
    EXPECT_THAT(stage.sent(), ElementsAre("skin id=1")) << "one is enough";
    stage.reply("skin", {{"status", false}, {"error", "Поздно"}});
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.tap(carcass(1));
    hearItem("s1", Skin, 2);
    stage.reply("skin", {{"items", rows({{"s1", 2}})}});
    EXPECT_FALSE(carcass(1));
    EXPECT_THAT(texts(), AllOf(Not(Contains("Предметов нет")), Contains("2")));
    stage.picture("fight/results_skinned");

    stage.touch(engine::TouchPhase::Began, {250, 480});
    stage.frame();
    stage.touch(engine::TouchPhase::Ended, {250, 480});
    stage.run(0.1f);
    EXPECT_TRUE(window()->getIsOpen()) << "the other carcass would be lost";
    stage.picture("fight/results_question");
    stage.tap("Вернуться");
    stage.tap("Закрыть");
    stage.tap("Закрыть");
    EXPECT_FALSE(window()->getIsOpen());
}

TEST_F(Results, NothingOpensBehindThem) {
    constexpr long Draught = 201;
    const auto isSearched = [&] {
        stage.screen.showItemInfo("drop", Draught, {}, {});
        stage.run(0.1f);
        return Matches(Contains("Поиск"))(GameStage::texts(stage.screen.window(MainGUI::Window::ItemInfo)));
    };
    EXPECT_TRUE(isSearched());
    show({{"exp", 12}});
    EXPECT_FALSE(isSearched()) << "the auction";
}

/// The map lies in the dark behind them.
TEST_F(Results, ATapBesideThemClosesThemAndNothingElse) {
    stage.screen.setState(MainGUI::Normal);
    stage.screen.hideLoader();
    show({{"exp", 12}});
    stage.picture("fight/results_on_map");
    const GUIWidget* const map = stage.screen.window(MainGUI::Window::Map);
    const auto tapMap = [&] {
        stage.tap(stage.find<GUISpriteButton>(
            [](GUISpriteButton& it) { return it.getPath().ends_with("btn_map.png"); }));
    };
    tapMap();
    EXPECT_FALSE(window()->getIsOpen() || map->getIsOpen());
    tapMap();
    EXPECT_TRUE(map->getIsOpen());
}

TEST_F(Results, ABlowThatCameTooLateDoesntCloseThem) {
    show({{"exp", 12}});
    const auto strike = [&] {
        stage.touch(engine::TouchPhase::Began, {250, 480});
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, {250, 480});
        stage.run(0.2f);
    };
    for (int i = 0; i < 2; ++i) {
        strike();
        EXPECT_TRUE(window()->getIsOpen()) << "nobody has read them";
        stage.run(0.6f);
    }
    strike();
    EXPECT_FALSE(window()->getIsOpen());
}

}  // namespace
