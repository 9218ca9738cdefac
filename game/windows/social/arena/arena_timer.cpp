#include "game/windows/social/arena/arena_timer.h"

#include <utility>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/events/records/queue_data.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/arena/queue_rules.h"

void ArenaTimer::update() {
    MainGUI& screen = *World::sharedInstance()->gui();
    const UserQueue* const queue = getNextJoinedQueue();
    const long queueId = queue ? queue->queueId : 0;
    const bool isOther = std::exchange(shownQueueId, queueId) != queueId;
    if (!queue) {
        if (isOther) screen.hideArenaTimer();
        return;
    }
    const int seconds = secondsToStart(*queue);
    if (std::exchange(shownSeconds, seconds) == seconds && !isOther) return;
    screen.setArenaTimer(isInstance(*queue) ? ""
                                            : Vesko::format(TRANSLATE("До старта:") + " %s",
                                                            Utils::secondsToStr(seconds, true, 2)));
    const std::string length = getQueueLengthInfo(*queue);
    screen.setQueueLabel(length.empty() ? "" : Vesko::format(TRANSLATE("Игроков") + ": %s", length));
    if (isOther) screen.showArenaTimer();
}
