#include "game/windows/quests/npc_dialog.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "game/gui/tabs/tab_panel.h"
#include "game/windows/quests/dialog_slots.h"
#include "tests/stage/game_stage.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

core::Amf object(const GameStage::Row& fields) {
    core::Amf made(core::Amf::Type::Object);
    for (const auto& [key, value] : fields) made[key] = value;
    return made;
}

class NpcDialog : public testing::Test {
protected:
    void speakTo(long npcId, const std::string& quest) {
        stage.hear(
            "npcDialog",
            {{"npcId", npcId},
             {"items", false},
             {"quests",
              object({{"7", object({{"questId", 7}, {"title", quest}, {"status", 1}, {"key", "k"}})}})}});
    }
    GameStage::Row step(const std::string& text, const std::string& answer) {
        return {
            {"pointId", 3},
            {"text", text},
            {"subpoints",
             object({{"11", object({{"subpointId", 11}, {"order", 2}, {"text", "Прощай"}, {"key", "b"}})},
                     {"12", object({{"subpointId", 12}, {"order", 1}, {"text", answer}, {"key", "a"}})}})}};
    }
    GUINpcDialog& dialog() { return *stage.screen.getNpcDialog(); }
    std::vector<std::string> texts() { return stage.texts(&dialog()); }

    GameStage stage;
};

TEST_F(NpcDialog, LeadsThroughAQuestAnswerByAnswer) {
    speakTo(1, "Волки у дороги");
    EXPECT_THAT(texts(), AllOf(Contains("Список квестов"), Contains("Волки у дороги"), Contains("Уйти")));
    stage.picture("npc_quests");
    stage.tap("Волки у дороги");
    EXPECT_THAT(stage.sent(), ElementsAre("processQuest history=true key=k npcId=1 questId=7"));

    stage.reply("processQuest", step("Они стали смелее.", "Я помогу"));
    EXPECT_THAT(texts(), AllOf(Contains("Они стали смелее."), Contains("Я помогу"), Not(Contains("Уйти"))));
    stage.picture("npc_talk");
    stage.tap("Я помогу");
    stage.tap("Прощай");
    EXPECT_THAT(stage.sent(),
                ElementsAre("processQuest history=false key=a npcId=1 pointId=3 questId=7 subpointId=12"))
        << "the other answers rest until the reply";
    EXPECT_TRUE(GameStage::findIn<GUITabPanel>(&dialog())->getTabById(7)->getIsSelected());

    stage.reply("processQuest", {{"pointId", 0}});
    EXPECT_FALSE(dialog().getIsOpen());
}

TEST_F(NpcDialog, WhoKnowsTheTalkGoesOnAtOnce) {
    speakTo(1, "Волки у дороги");
    stage.tap("Волки у дороги");
    stage.run(0.3f);  // until the answer is here
    stage.sent();
    stage.reply("processQuest", step("Они стали смелее.", "Я помогу"));
    stage.run(0.1f);
    stage.tapAtOnce(stage.find<GUIAnswerSlot>());
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("subpointId=")));
}

TEST_F(NpcDialog, ARefusedAnswerLeavesTheOthers) {
    speakTo(1, "Волки у дороги");
    stage.tap("Волки у дороги");
    stage.reply("processQuest", step("Они стали смелее.", "Я помогу"));
    stage.tap("Я помогу");
    stage.sent();
    stage.reply("processQuest", {{"status", false}, {"error", "Поздно"}});
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.run(0.1f);
    EXPECT_EQ(std::ranges::count(texts(), "Я помогу"), 1) << "he can still say it";
    stage.tap("Прощай");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("subpointId=11")));
}

TEST_F(NpcDialog, EachNpcHasHisOwnQuestsAndNoLateAnswers) {
    speakTo(1, "Волки у дороги");
    stage.tap("Волки у дороги");
    speakTo(99, "Безымянный квест");  // the tables lack him
    EXPECT_THAT(texts(), AllOf(Contains("Безымянный квест"), Not(Contains("Волки у дороги"))));
    stage.reply("processQuest", step("Они стали смелее.", "Я помогу"));
    EXPECT_THAT(texts(), Not(Contains("Я помогу")));
    stage.tap("Уйти");
    EXPECT_FALSE(dialog().getIsOpen());
}

}  // namespace
