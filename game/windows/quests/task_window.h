#pragma once

#include <string>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUILabel;
class GUILazySprite;
class GUIListPanel;
class GUITaskContent;

/// A quest's title, the NPC who gives it, and what he says about it.
class GUIQuestText : public GUIFrame {
public:
    static GUIQuestText* questText(int width);
    explicit GUIQuestText(int width);
    void setTask(long taskId);
    virtual void clearContent();

private:
    GUILabel *titleLabel, *npcLabel, *textLabel;
};

class GUITaskHeader : public GUIFrame {
public:
    static GUITaskHeader* taskHeader(int width);
    explicit GUITaskHeader(int width);
    void setTask(long id);
    void refreshTask();
    void setNpcPicture(const std::string& name);
    virtual void clearContent();
    void update(float dt) override;
    void drawNodeContent() override;

private:
    void placeNpcPicture();

    long taskId = 0;
    GUIListPanel* textList;
    GUIQuestText* text;
    GUILazySprite* npcPicture;
};

/// One quest, with all that the player can do about it. It opens by itself for quests that want to be seen.
class GUITaskWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUITaskWindow* taskWindow();
    GUITaskWindow();

    void openWithTaskId(long id);
    /// 0 while it is closed.
    long getTaskId() const { return taskId; }

    void update(float dt) override;
    void updateClosed(float dt) override;
    void onClose() override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void refreshTitle();
    void checkTask();
    void checkAutoOpen();

    GUITaskHeader* header;
    GUITaskContent* content;
    long taskId = 0;
    bool autoOpenPending = false;
};
