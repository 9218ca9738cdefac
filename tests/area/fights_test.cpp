// A fight begins whatever the player is doing.

#include "desktop/window_names.h"
#include "game/area/map/area_map.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/area_fights_dialog.h"
#include "game/data/areas.h"
#include "tests/area/area_stage.h"

using namespace testing;

namespace {

class FightBegins : public Test {
protected:
    FightBegins() { stage.arrive(AreaStage::Town); }
    std::set<std::string> shown() {
        std::set<std::string> names;
        const auto all = desktop::windowNames();
        for (size_t i = 0; i < all.size(); ++i) {
            const GUIWidget* const window = stage.screen.window(MainGUI::Window(i));
            if (window && window->getIsOpen() && window->getIsVisible() && !window->getIsHidden())
                names.insert(all[i]);
        }
        return names;
    }
    void fight(bool begins) {
        stage.screen.setState(begins ? MainGUI::Fight : MainGUI::Normal);
        for (int i = 0; i < 2; ++i) stage.frame(0.1f);
    }

    AreaStage stage;
};

}  // namespace

/// But for what belongs to fights, and alerts, which wait for their answer.
TEST_F(FightBegins, WithAnyWindowOpen) {
    stage.settleDown();
    const auto before = shown();
    fight(true);
    const auto free = shown();
    fight(false);
    EXPECT_EQ(shown(), before);
    const auto all = desktop::windowNames();
    const std::set<std::string> notices{"Levelup",          "RepRankUp",      "HonorRankUp",
                                        "BotsBonusInfo",    "UsersBonusInfo", "CollectionReady",
                                        "GuestRegistration"};
    for (size_t i = 0; i < all.size(); ++i) {
        if (before.contains(all[i]) || free.contains(all[i])) continue;
        if (std::set<std::string>{"Alert", "OppPanel", "FightResults"}.contains(all[i])) continue;
        SCOPED_TRACE(all[i]);
        stage.screen.window(MainGUI::Window(i))->open();
        stage.frame();
        stage.sent();
        fight(true);
        EXPECT_EQ(shown(), free);
        EXPECT_THAT(stage.sent(), Each(AnyOf(StartsWith("storeCustomData"), "tradeCancel")));
        fight(false);
        if (notices.contains(all[i])) {
            EXPECT_TRUE(shown().contains(all[i])) << "nobody has read it";
            stage.screen.window(MainGUI::Window(i))->close();
        }
        EXPECT_EQ(shown(), before);
    }
}

/// He has touched a person or a thing, and was attacked before the server answered.
TEST_F(FightBegins, BeforeALateAnswer) {
    const GameStage::Row question{{"title", "Once more?"}, {"token", "t"}};
    GameStage::Row warning = question;
    warning["confirmationId"] = 1L;
    const struct {
        const char* news;
        GameStage::Row fields;
        MainGUI::Window window;
    } cases[] = {{"npcDialog", {{"npcId", 1L}}, MainGUI::Window::NpcDialog},
                 {"npcDialog", {{"npcId", 1L}, {"items", true}}, MainGUI::Window::Store},
                 {"actionDialog", question, MainGUI::Window::ActionDialog},
                 {"actionDialog", warning, MainGUI::Window::AreaLinkConfirm}};
    for (const auto& [news, fields, name] : cases) {
        GUIWidget* const window = stage.screen.window(name);
        SCOPED_TRACE(int(name));
        fight(true);
        stage.hear(news, fields);
        stage.frame();
        EXPECT_FALSE(window->getIsOpen());
        fight(false);
        EXPECT_TRUE(window->getIsOpen());
        window->close();
    }
}

TEST_F(FightBegins, AndTheListOfFightsIsAskedForAgainAfterALostLine) {
    stage.screen.getAreaFightsDialog()->open();
    EXPECT_THAT(stage.sent(), Contains("fightList"));
    stage.enter();
    EXPECT_THAT(stage.sent(), Contains("fightList"));
    stage.reply("fightList", {{"fights", rows({})}});
    stage.enter();
    EXPECT_THAT(stage.sent(), Not(Contains("fightList")));
}

TEST_F(FightBegins, WhileTheAreaLoads) {
    stage.arrive(AreaStage::HighFell);
    stage.meet({{7, {7, ""}}});
    EXPECT_TRUE(stage.screen.window(MainGUI::Window::LoaderGear)->getIsOpen());
    fight(true);
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::LoaderGear)->getIsOpen());
    stage.settleDown();
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::LoaderGear)->getIsOpen());
    fight(false);
    stage.settleDown();
    stage.picture("area_after_fight");
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::LoaderGear)->getIsOpen());
    const AreaMap& map = *getMainArea()->getAreaMapIntrusivePtr();
    EXPECT_TRUE(map.getIsVisible());
    EXPECT_TRUE(map.getBot(7, AreaStage::HighFell));
}
