#pragma once

/// Tells on the battle button how the player waits: for the battle that begins first.
class ArenaTimer {
public:
    /// Once in each frame.
    void update();

private:
    long shownQueueId = 0;  // 0 while he doesn't wait
    int shownSeconds = 0;
};
