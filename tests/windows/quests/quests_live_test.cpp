// Quests and their ends, by a player's finger and against a real server. Pictures: build/pictures/live/

#include "game/gui/widgets/set_button.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "game/net/vesko_server.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/quests/award_list.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/task_goals.h"
#include "game/windows/quests/task_window.h"
#include "tests/stage/rowan.h"

using namespace testing;

namespace {

constexpr long Town = 1;
enum Ids : long { Sheep = 1, Letter = 2, Bread = 3, Book = 4, Quartermaster = 5, Dung = 6, Errands = 7 };

class Quests : public RowanPlays {
protected:
    static const TaskVO* quest(long id) { return user().getTaskVOById(id); }
    static bool isReady(long id) { return quest(id) && quest(id)->getFinish() && !quest(id)->getFinished(); }
    static bool isOver(long id) { return !quest(id) || quest(id)->getFinished(); }
    static bool isOpen() { return gui().getTaskWindow()->getIsOpen(); }

    void look(long id) {
        gui().showTaskWindow(id);
        rest();
    }
    void meet(const std::string& name) {
        tap("Персонажи");
        tap(name);
        until([] { return gui().getNpcDialog()->getIsOpen(); });
    }
    /// The answer to what he does is lost, and he restores the connection.
    void lose(const std::function<void()>& act) {
        server.control("drop?times=3&kind=command");  // the game tries so often
        act();
        person->see("Потеряно соединение с сервером. Нажмите восстановить.");
        person->answerAlert();
        until([] { return VeskoServer::shared()->getSession() != nullptr; });
        rest();
    }
    void readRefusal(const std::string& text) {
        person->seeExactly(text);
        person->closeAlert();
        until([&] { return !person->sees(text); });
    }
    /// What only one of the awards offers.
    void choose(long itemTplId) {
        tap(GameStage::findIn<GUIItemCell>(gui().getTaskWindow(),
                                           [&](GUIItemCell& it) { return it.getItemTplId() == itemTplId; }));
        gui().hideItemInfo();
    }
    static long count(long itemTplId) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(itemTplId, "");
        return item ? item->getPlaceCount("bag") : 0;
    }
    /// How far each one is that he has or will have again, and which goal he follows.
    static std::string all() {
        std::string text;
        for (const auto& [id, task] : user().tasks) {
            if (task.getFinished() && task.getAssignTime() <= VeskoServer::shared()->serverTime) continue;
            text += std::to_string(id) + (task.getFinished() ? " over" : task.getFinish() ? " ready" : "");
            for (const auto& [goalId, goal] : task.getGoals())
                text += " " + std::to_string(goalId) + ":" + std::to_string(goal.getCount());
            text += "\n";
        }
        return text + "follows " + std::to_string(user().getFollowGoal());
    }
};

}  // namespace

TEST_F(Quests, EndAsThePlayerLikesAndStaySoAfterANewLogin) {
    start();
    change(R"({"level": 6, "tasks": {"3": "active", "5": "ready", "6": "ready", "7": "active"}})");
    until([] { return isReady(Dung) && quest(Errands); });
    rest();
    picture("quests_tracker");

    tap("Продолжить");
    until([] { return isOpen(); });
    picture("quests_buy");
    const long stars = user().realCoins;
    tap("Выполнить за");
    until([] { return isReady(Bread); });
    EXPECT_EQ(user().realCoins, stars - 100);
    tap("Забрать награду");
    until([] { return isOver(Bread); });

    until([] { return isOpen(); });  // by itself: it wants to be seen
    rest();
    const long boots = count(110), bread = count(203);
    choose(110);
    choose(203);
    picture("quests_choice");
    tap("Забрать награду");
    until([&] { return isOver(Quartermaster) && count(110) == boots + 1 && count(203) == bread + 5; });

    look(Dung);
    picture("quests_sell");
    const auto lines = GameStage::texts(gui().getTaskWindow());
    const long price =
        std::stol(*std::next(std::ranges::find(lines, world().translate("Продать награду за"))));
    const long money = user().gameCoins, dung = count(437);
    tap("Продать награду за");
    until([] { return isOver(Dung); });
    until([&] { return user().gameCoins == money + 80 + price; });
    EXPECT_EQ(count(437), dung);

    look(Errands);
    const GUITaskGoal* const lesson =
        GameStage::findIn<GUITaskGoal>(&gui(), [](GUITaskGoal& it) { return it.getGoalId() == 14; });
    tap(GameStage::findIn<GUISpriteButton>(lesson));
    picture("quests_followed");
    gui().getTaskWindow()->close();
    look(Book);
    tap("Отказаться от задания");
    picture("quests_give_up");
    tap("Да");
    until([] { return isOver(Book); });

    const std::string before = all();
    EXPECT_THAT(before, HasSubstr("follows 14"));
    gui().window(MainGUI::Window::Quests)->open();
    picture("quests_journal");
    comeAgain();
    EXPECT_EQ(all(), before);
    gui().window(MainGUI::Window::Quests)->open();
    picture("quests_journal_again");
}

/// The server takes its time, and the player taps on.
TEST_F(Quests, LateWordsComeOnceAndFromWhomTheyWereAsked) {
    start();
    goTo(Town);
    sent("");
    server.control("late?seconds=3&cmd=processQuest&times=2");
    meet("Old Tomas");
    tap("A letter for the harbour");
    gui().getNpcDialog()->close();
    meet("Berta the innkeeper");
    tap("Ten errands");
    until([] { return sees("I'll do it."); });
    EXPECT_THAT(GameStage::texts(gui().getNpcDialog()), Not(Contains(HasSubstr("honest boots"))));
    server.control("silent");
    for (const char* const answer : {"I'll do it.", "I'll do it.", "Not today."}) tap(answer);
    server.control("speak");
    until([] { return sees("Come back when it is done."); });
    picture("quests_talk");
    EXPECT_THAT(sent("processQuest"),
                ElementsAre(HasSubstr("\"questId\": 2"), HasSubstr("\"questId\": 7"),
                            AllOf(HasSubstr("\"npcId\": 3"), HasSubstr("\"subpointId\": 1"))));
}

TEST_F(Quests, AreHandedInOnceThoughTheAnswerIsLate) {
    start();
    change(R"({"tasks": {"1": "ready"}})");
    until([] { return isReady(Sheep); });
    sent("");
    const long draughts = count(202);
    server.control("late?seconds=3&cmd=finishTask");
    for (int i = 0; i < 2; ++i) {
        gui().showTaskWindow(Sheep);
        tap("Забрать награду");
    }
    until([] { return isOver(Sheep); });
    rest();
    EXPECT_EQ(count(202), draughts + 2);
    EXPECT_THAT(sent("finishTask"), SizeIs(1));
}

/// Nothing is lost, and nothing is paid twice.
TEST_F(Quests, GoOnAfterRefusalsAndLostLines) {
    start();
    change(R"({"tasks": {"1": "ready", "5": "active"}})");
    goTo(Town);
    meet("Old Tomas");
    tap("A letter for the harbour");
    until([] { return sees("I will."); });
    lose([this] { tap("I will."); });
    EXPECT_TRUE(quest(Letter)) << "he had heard it";
    tap("I will.");
    readRefusal("The talk has gone on since");
    gui().getNpcDialog()->close();
    meet("Old Tomas");
    tap("A letter for the harbour");
    until([] { return sees("I am on my way."); });
    gui().getNpcDialog()->close();

    const long money = user().gameCoins;
    look(Quartermaster);
    server.control("refuse?cmd=buyTaskGoal&error=Not+today");
    tap("Выполнить за");
    readRefusal("Not today");
    EXPECT_EQ(user().gameCoins, money);
    lose([this] { tap("Выполнить за"); });
    EXPECT_EQ(user().gameCoins, money - 500);
    EXPECT_FALSE(sees("Выполнить за"));

    look(Sheep);
    server.control("refuse?cmd=finishTask&error=Not+today");
    tap("Забрать награду");
    readRefusal("Not today");
    look(Sheep);
    const long draughts = count(202);
    lose([this] { tap("Забрать награду"); });
    EXPECT_TRUE(isOver(Sheep));
    EXPECT_EQ(count(202), draughts + 2);
    picture("quests_lost");
}
