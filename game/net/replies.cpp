#include "game/net/replies.h"

#include <algorithm>
#include <list>
#include <utility>

#include "game/events/base_event.h"
#include "game/net/net_services.h"
#include "game/net/vesko_server.h"

namespace {

constexpr float LongestWait = 100;  // seconds

struct Wait {
    long command;
    ReplyCallback callback;
    float age = 0;
    Reply reply{};
    /// What came last with the answer; the reply itself when nothing else came.
    engine::intrusive_ptr<const engine::Object> last{};
    bool isOver = false;
};

std::list<Wait> waits;

}  // namespace

void awaitReply(long command, const ReplyCallback& callback) { waits.push_back({command, callback}); }

void LatestReply::await(long command, const ReplyCallback& callback) {
    if (command <= 0 && isAwaited()) return;
    question = std::make_shared<int>();
    awaitReply(command, [this, callback, asked = std::weak_ptr(question),
                         expect = netServices().awaitEffect()](const Reply& reply) {
        if (asked.expired()) return;  // replaced, forgotten, or the owner is gone
        question.reset();
        expect();
        callback(reply);
    });
}

void Replies::onReply(const BaseEvent& reply, const engine::Object& last) {
    for (Wait& wait : waits) {
        if (wait.command != reply.getSeq() || wait.last) continue;
        wait.reply = {reply.getStatus() ? Reply::Accepted : Reply::Refused, reply.getAmf(),
                      reply.getEvtTime()};
        wait.last = &last;
    }
}

void Replies::onEvent(const BaseEvent& event) {
    for (Wait& wait : waits) {
        if (wait.last == &event) wait.isOver = true;
    }
}

void Replies::update(float dt) {
    for (Wait& wait : waits) {
        wait.age += dt;
        const bool isLost = !wait.last && !VeskoServer::shared()->isAwaited(wait.command);
        if (isLost || wait.age > LongestWait) wait.isOver = true;
    }
    // A callback may ask again, and what it throws costs its own call only.
    for (auto wait = waits.begin(); wait != waits.end();) {
        if (!wait->isOver) {
            ++wait;
            continue;
        }
        const Wait told = std::move(*wait);
        waits.erase(wait);
        told.callback(told.reply);
        wait = waits.begin();
    }
}

void Replies::onSessionReset() {
    for (Wait& wait : waits) wait.isOver = true;
}
