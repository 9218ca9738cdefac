// What the tests of all windows rely on.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/dialogs/alert.h"
#include "game/model/bag.h"
#include "game/net/request.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
namespace Request = Vesko::Network::Default::Request;

TEST(GameStage, ATestTapsReadsAndAnswers) {
    GameStage stage;
    EXPECT_EQ(stage.user().level, 5);
    EXPECT_FALSE(stage.user().bag.items.empty());

    GUIAlertButtonWithTag yes("Да", "Green");
    yes.callback = [] { Request::curse("17", "Vasya"); };
    stage.screen.showAlert("Порча", "Наложить <b>порчу</b> на игрока?", {yes, {"Нет", "Red"}});
    stage.frame();
    EXPECT_THAT(stage.texts(stage.find<GUIAlert>()),
                ElementsAre("ПОРЧА", "Наложить порчу на игрока?", "Да", "Нет"));
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), ElementsAre("curse id=17 nick=Vasya"));
    EXPECT_THAT(stage.sent(), IsEmpty());

    stage.reply("curse", {{"status", false}, {"error", "Слишком далеко"}});
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Слишком далеко")));
    stage.picture("stage");
}

TEST(GameStage, ThePlayerIsWhoTheTestWants) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    stage.player["level"] = 12;
    stage.player["items"] = rows({});
    stage.enter();
    EXPECT_EQ(stage.user().level, 12);
    EXPECT_TRUE(stage.user().bag.items.empty());
    stage.hear("itemInfo", {{"id", "17"}, {"itemTplId", 201}, {"place", rows({{"bag", 1}})}});
    EXPECT_EQ(stage.user().bag.items.size(), 1u);
}
