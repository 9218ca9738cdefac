#pragma once

#include "game/gui/widgets/frame.h"

class GUIBgInstanceBlock;
class GUIBgTeamBlock;
class GUICustomRichTextView;
class GUILabel;
class GUILazySprite;
struct QueueTpl;
struct UserQueue;

/// All about the chosen queue, and the way into it.
class GUIArenaInfo : public GUIFrame {
public:
    static GUIArenaInfo* arenaInfo(int width);
    explicit GUIArenaInfo(int width);

    /// Null, and a queue that the tables lack, show nothing. isGoal: a quest leads there.
    void setQueueData(const UserQueue* queue, bool isGoal);
    /// Once in each frame.
    void updateCooldownField(const UserQueue& queue);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void showTemplate(const QueueTpl& tpl);
    void showBlock(const UserQueue& queue, const QueueTpl& tpl, bool isGoal);

    long shownTplId = 0;
    GUILabel* titleLabel;
    GUILazySprite* picture;
    GUILabel* soonLabel;
    GUICustomRichTextView* description;
    GUILabel* warningLabel;
    GUIBgTeamBlock* teamBlock;
    GUIBgInstanceBlock* instanceBlock;
};
