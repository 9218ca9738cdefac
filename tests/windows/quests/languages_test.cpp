// The fullest talk and the fullest quest in the game's languages, on small and large screens:
// build/pictures/quests/

#include "game/data/quests.h"
#include "game/model/task_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/quests/award_list.h"
#include "game/windows/quests/dialog_slots.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/task_goals.h"
#include "game/windows/quests/task_window.h"
#include "tests/windows/economy/reading.h"

using namespace testing;

namespace {

constexpr long Errands = 7, Tomas = 2, Answers = 8;

/// Eight things to choose from on each side.
Task errandsArticle() {
    return Task(rows(
        {{"id", Errands},
         {"title", std::string("Ten errands for the innkeeper of Rowanford")},
         {"type", 1L},
         {"level", 4L},
         {"npc", 3L},
         {"cancelable", true},
         {"optionalAward", true},
         {"icon", std::string("images/npcs/berta_icon.png")},
         {"description", std::string("Berta has written it all down. Both sides of the sheet, and then the "
                                     "margin, and when that was full, the table.")},
         {"finishText",
          std::string("All ten? I only expected four. Sit down, the soup is on me, and so is the "
                      "bread, if you have brought any.")},
         {"impactDescription", std::string("exp=400\nhonor=15\nmoney=512345\nobligatedItems=207:5,201:3\n"
                                           "selectableItems=101,102,104,106,108,110,117,161")},
         {"additionalImpactDescription",
          std::string("exp=50\nmoney=250\nobligatedItems=272\n"
                      "selectableItems=201:5,203:5,204:2,205:3,206,208:2,216,209")}}));
}

core::Amf tenGoals(const World& world, bool reached) {
    std::map<std::string, core::Amf> goals;
    for (const auto& [id, goal] : world.taskGoals) {
        if (goal.getTaskId() == Errands)
            goals[std::to_string(id)] = rows({{"taskGoalId", id}, {"count", 1L}, {"reached", reached}});
    }
    return rows(goals);
}

void talk(GameStage& stage) {
    const auto quest =
        rows({{"questId", 4L}, {"title", "What the moor is worth"}, {"status", 1L}, {"key", "k"}});
    stage.hear("npcDialog", {{"npcId", Tomas}, {"items", false}, {"quests", rows({{"4", quest}})}});
    stage.tap("What the moor is worth");
    std::map<std::string, core::Amf> history, answers;
    for (long i = 1; i <= Answers; ++i) {
        history[std::to_string(i)] =
            rows({{"npcId", i % 2 ? Tomas : 0L},
                  {"text", std::string("I am writing a book about what the moor is worth. Everybody says "
                                       "nothing, and I want to prove them wrong, with a list at the end.")}});
        answers[std::to_string(i)] =
            rows({{"subpointId", i},
                  {"order", i},
                  {"key", "a"},
                  {"text", "Answer no. " + std::to_string(i) +
                               ": only if my name is in it, spelled properly, in letters that can be read "
                               "without holding the book up to a candle."}});
    }
    stage.reply("processQuest", {{"pointId", 1L},
                                 {"text", std::string("Would you like to be the end?")},
                                 {"history", rows(history)},
                                 {"subpoints", rows(answers)}});
}

/// As a finger would, in the list where it stands.
void scrollTo(const GUIWidget& row) {
    GUIFrame* list = row.getParentFrame();
    while (list && !dynamic_cast<GUIListPanel*>(list)) list = list->getParentFrame();
    ASSERT_TRUE(list);
    auto& panel = dynamic_cast<GUIListPanel&>(*list);
    panel.setScrollPosition(panel.getScrollLength());
}

}  // namespace

class QuestLanguages : public TestWithParam<std::tuple<const char*, int>> {};

TEST_P(QuestLanguages, EverythingCanBeReadAndPressed) {
    const auto [language, height] = GetParam();
    GameStage stage(MainGUI::Normal, 1024, height);
    const std::string folder = "quests/" + std::string(language) + std::to_string(height) + "_";
    speak(stage, language);
    stage.screen.window(MainGUI::Window::DailyBonus)->close();
    stage.world.tasks[Errands] = errandsArticle();

    talk(stage);
    stage.picture(folder + "talk");
    EXPECT_THAT(textsOutside(*stage.screen.getNpcDialog()), IsEmpty());
    const auto* const last =
        stage.find<GUIAnswerSlot>([](GUIAnswerSlot& it) { return it.getAnswerId() == Answers; });
    scrollTo(*last);
    stage.sent();
    stage.tap(last);
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("subpointId=8")));
    stage.screen.closeNPCWindow();

    for (const bool reached : {false, true}) {
        stage.hear("taskInfo", {{"taskId", Errands},
                                {"finish", reached},
                                {"finished", false},
                                {"goals", tenGoals(stage.world, reached)}});
        stage.screen.showTaskWindow(Errands);
        stage.load();
        stage.run(0.2f);
        stage.picture(folder + (reached ? "ready" : "open"));
        EXPECT_THAT(textsOutside(*stage.screen.getTaskWindow()), IsEmpty());
    }
    for (const long article : {161, 209}) {  // the last ones
        stage.tap(stage.find<GUIItemCell>([=](GUIItemCell& it) { return it.getItemTplId() == article; }));
        stage.screen.hideItemInfo();
        stage.run(0.2f);
    }
    stage.tap(stage.world.translate("Забрать награду"));
    EXPECT_THAT(stage.sent(), Contains("finishTask additionalAwardId=209 awardId=161 taskId=7"));
}

INSTANTIATE_TEST_SUITE_P(All, QuestLanguages, Combine(Values("ru", "en", "de"), Values(600, 768)),
                         [](const auto& it) {
                             return std::get<0>(it.param) + std::to_string(std::get<1>(it.param));
                         });
