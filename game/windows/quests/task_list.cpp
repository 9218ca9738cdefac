#include "game/windows/quests/task_list.h"

#include <tuple>
#include <utility>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/quests.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/quests/quest_icon.h"

namespace {

constexpr int RowId = -62;
constexpr float ScrollSpeed = 200, HintSeconds = 2;
const std::string Hints = "static/data/gui/follow/";

UserVO& player() { return *World::sharedInstance()->user(); }

}  // namespace

// A quest

GUITaskListItem* GUITaskListItem::taskListItem(long taskId) {
    return engine::create<GUITaskListItem>(taskId);
}

GUITaskListItem::GUITaskListItem(long taskId)
    : icon(GUIQuestIcon::questIcon(taskId)), pointer(TaskListActionPointer::taskListActionPointer()) {
    setId(int(taskId));
    setWidthAndHeight(icon->getWidth(), icon->getHeight());
    addWidget(icon);
    pointer->setPosition(getWidth() + 2, getHeight() / 2, Place::Left | Place::CentreY);
    addWidget(pointer);
    setSoundForAction(Click, "button.mp3");
}

void GUITaskListItem::refreshTask() { icon->refreshTask(); }

void GUITaskListItem::refreshTaskHints() {
    if (const TaskVO* const task = player().getTaskVOById(getTaskId())) {
        // The last one that is shown counts.
        if (task->getFollowGoal()) showPointer("taskFollowIcon.png", TRANSLATE("Cлежение"), "");
        if (task->getNewTask()) showPointer("taskNewIcon.png", TRANSLATE("Новое задание"), "");
        if (task->getFinish())
            showPointer("taskCompleteIcon.png", TRANSLATE("Задание выполнено"), "vesko_task_complete.mp3");
    }
    refreshTask();
}

void GUITaskListItem::refreshGoalHints(long goalId) {
    refreshTask();  // a goal that is reached isn't followed any more
    const TaskVO* const task = player().getTaskVOById(getTaskId());
    const GoalVO* const goal = task ? task->getGoal(goalId) : nullptr;
    if (!goal || !goal->getArticle()) return;
    const TaskGoal& article = *goal->getArticle();
    showPointer("taskProgressIcon.png",
                goal->getReached() ? TRANSLATE("Цель выполнена")
                                   : Vesko::format("%s: %ld/%ld", article.getGoalHint(), goal->getCount(),
                                                   article.getGoalCounterHint()),
                "");
}

void GUITaskListItem::showPointer(const std::string& picture, const std::string& text,
                                  const std::string& sound) {
    pointer->setSoundForAction(Opened, sound);
    pointer->showPointer(getTaskId(), Hints + picture, text, HintSeconds);
}

void GUITaskListItem::setItemOpacity(int opacity) { icon->setOpacity(opacity); }

// The tracker

GUITaskList* GUITaskList::createTaskList() { return engine::create<GUITaskList>(); }

GUITaskList::GUITaskList() : rows(getContent()) {
    setScrollSpeed(ScrollSpeed);
    setIsForeground(true);
    const auto* const frame =
        GUISprite::spriteWithName("static/data/gui/quests/circleFrameHighlightGold.png");
    setWidth(getClientLeft() + frame->getWidth() + getClientRight());
    setScrollAmount(float(frame->getHeight()));
    fitBetweenBars();
    follow({EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged});
}

void GUITaskList::fitBetweenBars() {
    const MainGUI& screen = *World::sharedInstance()->gui();
    const int top = screen.getTopPanelHeight(),
              height = screen.getHeight() - 56 - screen.getChatHeight() - top;
    if (height == getHeight()) return;
    const int scrolled = getScrollY();
    setPosition(0, screen.getHeight() - 36 - top, Place::Top | Place::Left);
    setHeight(height);
    setScrollY(scrolled);
}

void GUITaskList::update(float dt) {
    if (!World::sharedInstance()->gui()->isFightMode()) fitBetweenBars();
    Showing::update(dt);
}

bool GUITaskList::sortFunc(const TaskVO& a, const TaskVO& b) {
    const auto rank = [](const TaskVO& task) {
        const Task* const article = task.getArticle();
        return std::tuple(task.getFollowGoal() != 0, task.getFinish(), task.getNewTask(),
                          task.getProgressState() != 0, task.getExpireTime(),
                          article && article->getImportantTutorial(), article && article->getShowOnTop(),
                          article ? article->getLevel() : 0, -task.getTaskId());
    };
    return rank(a) > rank(b);
}

void GUITaskList::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtTasksChanged) {
        for (const auto& [id, row] : rows) row->refreshTask();
    }
    if (evt == EvtTaskChanged) changedTasks.insert(eventParam<long>(params, "taskId"));
    if (evt == EvtTaskGoalChanged) changedGoals.insert(eventParam<long>(params, "goalId"));
}

void GUITaskList::fill() {
    const auto row = [this](const TaskVO& task, GUITaskListItem* known) -> GUITaskListItem* {
        if (task.getFinished() || !task.getArticle() || task.getArticle()->getHiddenMobile()) return nullptr;
        if (known) return known;
        GUITaskListItem* const made = GUITaskListItem::taskListItem(task.getTaskId());
        made->setDelegate(this, RowId);
        return made;
    };
    rows.show(player().tasks, row, sortFunc);
    GUIScrollPanel::refresh();
    tellWhatHappened();
}

void GUITaskList::tellWhatHappened() {
    for (const long id : std::exchange(changedTasks, {})) {
        if (GUITaskListItem* const row = rows.get(id)) row->refreshTaskHints();
        player().setTaskProgressState(id, false);
    }
    for (const long id : std::exchange(changedGoals, {})) {
        const TaskGoal* const article = World::sharedInstance()->taskGoals.get(id);
        if (!article) continue;
        if (GUITaskListItem* const row = rows.get(article->getTaskId())) row->refreshGoalHints(id);
        player().setTaskProgressState(article->getTaskId(), false);
    }
}

void GUITaskList::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    const auto* const row = dynamic_cast<GUITaskListItem*>(sender);
    if (id == RowId && action == Click && row)
        World::sharedInstance()->gui()->showTaskWindow(row->getTaskId());
    GUIScrollPanel::onWidgetAction(sender, id, action, param);
}
