#pragma once

#include "game/gui/kit/resting_frame.h"
#include "game/gui/kit/rows.h"

class ActionPointer;
class GUICustomRichTextView;
struct UserQueue;

/// Where the player joins the queue that he has chosen, and leaves it. While he stands in it, it also tells
/// with whom he waits, and how long.
class GUIQueueBlock : public GUIRestingFrame {
public:
    explicit GUIQueueBlock(int width);

    /// isGoal: a quest leads there.
    virtual void setQueueData(const UserQueue& queue, bool isGoal);
    /// Once in each frame.
    void updateCooldownField(const UserQueue& queue);

protected:
    GUICustomRichTextView* createLine();
    GUIWidget* createJoinButton(long team);
    GUIWidget* createLeaveButton();

    GUICustomRichTextView* cooldownText;
    GUICustomRichTextView* levelText;

private:
    long queueId = 0, queueTplId = 0;
    int shownSeconds = -1;
};

/// For a battle between sides: each has its own button.
class GUIBgTeamBlock : public GUIQueueBlock {
public:
    explicit GUIBgTeamBlock(int width);
    void setQueueData(const UserQueue& queue, bool isGoal) override;

private:
    class Item;

    GUIFrame* teamsFrame;
    Gui::Rows<Item> teams;
};

/// For all others.
class GUIBgInstanceBlock : public GUIQueueBlock {
public:
    explicit GUIBgInstanceBlock(int width);
    void setQueueData(const UserQueue& queue, bool isGoal) override;

private:
    GUIWidget* leaveButton;
    GUIFrame* joinRow;
    ActionPointer* pointer;
    GUICustomRichTextView* lengthText;
};
