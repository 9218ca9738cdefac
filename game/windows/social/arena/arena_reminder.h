#pragma once

#include <set>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUILabel;
struct UserQueue;

/// A minute before a battle begins for which the player has signed up, it asks whether he still takes part.
/// Whoever doesn't answer leaves the queue. The player can switch it off.
class GUIArenaReminder : public GUIWindow2 {
public:
    static GUIArenaReminder* create();
    GUIArenaReminder();

    void update(float dt) override;
    void updateClosed(float dt) override;

private:
    void check();
    const UserQueue* findUrgent();
    void setData(const UserQueue& queue);
    void answer(bool takesPart);

    std::set<long> unanswered;  // queues about whose next battle he has to be asked
    Gui::News news;
    long queueId = 0;  // that the question is about
    float untilCheck = 0;
    GUIFrame* content;
    GUILabel* countdownLabel;
};
