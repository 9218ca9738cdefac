#pragma once

#include <set>
#include <string>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/lists/scroll_panel.h"

class GUIQuestIcon;
class TaskListActionPointer;
struct TaskVO;

/// A quest in the tracker. What happens to it is told beside its mark for a moment.
class GUITaskListItem : public GUIScrollItem {
public:
    static GUITaskListItem* taskListItem(long taskId);
    explicit GUITaskListItem(long taskId);

    long getTaskId() const { return getId(); }
    /// The mark shows how the quest stands now.
    void refreshTask();
    void refreshTaskHints();
    void refreshGoalHints(long goalId);
    /// sound: empty for none.
    void showPointer(const std::string& icon, const std::string& text, const std::string& sound);
    void setItemOpacity(int opacity) override;

private:
    GUIQuestIcon* icon;
    TaskListActionPointer* pointer;
};

/// The tracker at the left edge of the screen: the marks of the player's quests, what matters now on top.
class GUITaskList : public Gui::Showing<GUIScrollPanel> {
public:
    static GUITaskList* createTaskList();
    GUITaskList();

    /// Whether a quest stands above another one.
    static bool sortFunc(const TaskVO& a, const TaskVO& b);

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void fitBetweenBars();
    void tellWhatHappened();

    Gui::Rows<GUITaskListItem> rows;
    std::set<long> changedTasks, changedGoals;  // since the last fill
};
