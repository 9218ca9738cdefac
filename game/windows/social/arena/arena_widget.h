#pragma once

#include "game/gui/widgets/frame.h"
#include "game/model/task_vo.h"

class ActionPointer;
class GUILabel;
class GUISprite;
struct UserQueue;

/// A queue in the list of battles: when it begins, and who waits with the player.
class GUIArenaWidget : public GUIFrame {
public:
    /// The tables know the queue.
    static GUIArenaWidget* arenaWidget(const UserQueue& queue, int width);
    GUIArenaWidget(const UserQueue& queue, int width);

    void updateQueueData(const UserQueue& queue);
    /// Once in each frame.
    void updateCooldownField(const UserQueue& queue);
    /// Marks the queue if a quest leads there, until it is chosen or joined.
    void setHilight(const TargetObjectVO& target);
    void setIsSelected(bool selected) override;

private:
    void refreshPointer();

    GUILabel* startLabel;
    GUILabel* queueLabel;
    GUISprite* check;
    ActionPointer* pointer;
    TargetObjectVO goal;
    bool isSigned = false;
    int shownSeconds = -1;
};
