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

enum Ids : long { Sheep = 1, Bread = 3, Book = 4, Quartermaster = 5, Dung = 6, Errands = 7 };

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
    /// What only one of the awards offers.
    void choose(long itemTplId) {
        tap(GameStage::findIn<GUIItemCell>(gui().getTaskWindow(), [&](GUIItemCell& it) {
            return it.getItemTplId() == itemTplId;
        }));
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
    const long price = std::stol(*std::next(std::ranges::find(lines, world().translate("Продать награду за"))));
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
