#pragma once

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/window.h"

class GUIArrowScroll;
class GUILabel;
class GUIQuestIcon;
class GUITabPanel;
struct TaskVO;

/// A quest in the journal.
class GUIQuestItem : public GUISpriteButton {
public:
    static GUIQuestItem* questItem(long taskId);
    explicit GUIQuestItem(long taskId);

    long getTaskId() const { return taskId; }
    /// The quest has changed.
    void refresh();
    void update(float dt) override;

private:
    void refreshCountdown();

    long taskId;
    long availableAt = 0, secondsLeft = -1;
    GUILabel* countdownLabel = nullptr;
    engine::intrusive_ptr<GUIQuestIcon> questIcon;
    engine::intrusive_ptr<GUIFrame> texts;
};

/// A page of quests, in columns.
class GUIQuestsFrame : public GUIFrame {
public:
    static GUIQuestsFrame* questsFrame(const engine::Size& size);
    explicit GUIQuestsFrame(const engine::Size& size);

    virtual void clearContent();
    int getPageCount(long taskType) const;
    bool isTaskVisible(const TaskVO& task, long taskType) const;
    /// The higher level comes first.
    static bool sortFunc(const TaskVO& a, const TaskVO& b);
    void refreshQuests(long taskType);
    void setPage(int value) { page = value; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    std::vector<const TaskVO*> visibleTasks(long taskType) const;
    void placeItems(const std::vector<const TaskVO*>& tasks);
    void showEmptyText(long taskType);

    int page = 0, columns = 1, rows = 1;
    engine::Size itemSize;
    Gui::Rows<GUIQuestItem> items;
    GUIWidget* emptyText = nullptr;
};

/// The journal: the player's quests, a tab for each kind.
class GUIQuestsWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUIQuestsWindow* createQuestsWindow();
    GUIQuestsWindow();

    void refreshTabs();
    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIArrowScroll* pageScroll;
    GUITabPanel* tabs;
    GUILabel* titleLabel;
    GUIQuestsFrame* questsFrame;
    long taskType = 0;
};
