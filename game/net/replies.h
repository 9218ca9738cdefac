#pragma once

#include <functional>
#include <memory>
#include <string>

#include "game/core/amf.h"

class BaseEvent;
namespace engine {
class Object;
}

/// What became of a command.
struct Reply {
    enum Outcome {
        Accepted,
        Refused,     // the player has read why
        Unanswered,  // never sent, lost with the line or the session, or too late
    };
    Outcome outcome = Unanswered;
    core::Amf record;  // all that the server answered
    double time = 0;   // when it did

    bool isAccepted() const { return outcome == Accepted; }
};

using ReplyCallback = std::function<void(const Reply& reply)>;

/// Tells once what became of a command, after the player's model has taken all that came with the answer. The
/// window that asked may be gone by then: the callback keeps ids, no pointers.
///
///     awaitReply(Request::exchangeCollection(id), [id](const Reply& reply) {
///         if (reply.isAccepted()) congratulate(id);
///     });
void awaitReply(long command, const ReplyCallback& callback);

/// A question whose last answer alone counts: of another player, a list that is reloaded. It ends with its
/// owner. What wasn't sent takes the place of none. What the callback shows takes the player's next tap at
/// once.
class LatestReply {
public:
    void await(long command, const ReplyCallback& callback);
    void forget() { question.reset(); }
    bool isAwaited() const { return question != nullptr; }

private:
    std::shared_ptr<int> question;
};

// Their source.
namespace Replies {
/// A reply has come; last: what came last with it, or the reply itself.
void onReply(const BaseEvent& reply, const engine::Object& last);
/// The player's model is about to take this event.
void onEvent(const BaseEvent& event);
/// Once in each frame, before new events are taken.
void update(float dt);
/// The session has ended, and its commands with it.
void onSessionReset();
}  // namespace Replies
