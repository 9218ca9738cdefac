#pragma once

#include <vector>

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/model/task_vo.h"
#include "game/net/replies.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/marked_goal.h"
#include "game/windows/social/arena/arena_timer.h"

class GUIArenaInfo;
class GUIArenaWidget;
class GUILabel;
class GUIProgressBar;
class GUITabPanel;
struct QueueTpl;
struct UserQueue;

/// The queues for battles and instances, and the way into them.
class GUIArenaWindow : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    static GUIArenaWindow* createArenaWindow();
    GUIArenaWindow();

    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;

    void onOpen() override;
    void update(float dt) override;
    void updateClosed(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    enum Tab { Battles = 1, Instances = 8 };
    struct Entry {
        long id;
        const UserQueue* queue;
    };

    GUIFrame* createLeftColumn(int width);
    void askForQueues();
    void goToGoal();
    void showTab();
    void showInfo();
    void updateInstBar();
    std::vector<Entry> getQueues() const;

    int filter = Battles;
    long chosenId = 0;
    const QueueTpl* shownTpl = nullptr;  // of the chosen queue
    TargetObjectVO goal;
    MarkedGoal marked;
    bool isListHere = false;
    LatestReply question;
    ArenaTimer timer;

    GUITabPanel* tabs = nullptr;
    GUILabel* captionTitle = nullptr;
    GUIFrame* instBarFrame = nullptr;
    GUIProgressBar* instBar = nullptr;
    GUILabel* instBarText = nullptr;
    GUIListPanel* queueList;
    Gui::Rows<GUIArenaWidget> rows;
    GUIArenaInfo* info = nullptr;
};
