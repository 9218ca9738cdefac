#include "game/events/queues.h"

#include "game/core/events.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

namespace {

void queuesInfo(UserVO& user, const QueuesInfo& reply) {
    for (const auto& [id, queue] : reply.getQueueList()) user.updateQueueInfo(queue, false, false);
    announce(EvtQueueSignal135);
}

void queueInfo(UserVO& user, const QueueInfo& news) { user.updateQueueInfo(news.getData(), false, true); }

void queueUpdated(UserVO& user, const QueueUpdated& news) {
    user.updateQueueInfo(news.getData(), true, true);
}

void queueDeclined(UserVO& user, const QueueDeclined& news) {
    const auto queue = user.queues.find(news.getId());
    if (queue != user.queues.end()) queue->second.updated = false;
    announce(EvtQueueDeclined, {{"queueId", news.getId()}});
}

void queueRequest(UserVO& user, const QueueRequest& request) {
    user.onServerMessageEventQueueRequest(&request);
}

}  // namespace

Updates queueUpdates() {
    return {on(queuesInfo), on(queueInfo), on(queueUpdated), on(queueDeclined), on(queueRequest)};
}
