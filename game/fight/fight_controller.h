#pragma once

#include <functional>
#include <list>
#include <map>
#include <memory>

#include "game/core/amf.h"
#include "game/fight/serv_cmd.h"

class Message;

/// The queue in which a fight is played: what the server tells, what the player does and what the screen
/// needs in between, one after the other, so that each blow is seen in its turn.
class FightController : public EventListener {
public:
    static FightController* shared();
    static void resetSharedInstance();

    /// options: "urgent" and "foremost" replace the command's own flags, "async" of any value makes the queue
    /// wait for its end. Null is ignored, here and below.
    void addSyncCmd(BaseServCmd* cmd, const core::Amf& options = {});
    /// The queue waits for its end.
    void addAsyncCmd(BaseServCmd* cmd);

    /// Once in each frame.
    void update(float dt);
    void onMessage(Message* message);
    /// Drops all commands without a word.
    void clear();

    /// Seconds from the last request to its reply.
    float getNetLag() const { return netLag; }
    void setNetLag(float seconds) { netLag = seconds; }
    /// How many commands wait or run.
    size_t getCommandCount() const { return garbage.size(); }

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    // For commands.
    void addToGarbage(std::unique_ptr<BaseServCmd> cmd) { garbage.push_back(std::move(cmd)); }
    void sendCommand(ServCmd* request);
    /// Answers that still come would be taken for those of the fight that begins now.
    void forgetRequests();

private:
    struct Pending {
        ServCmd* request;
        std::function<void()> expect;  // what the answer brings is the player's own doing
        float waited = 0;
    };

    static std::unique_ptr<FightController>& sharedPtr();
    void addCmd(BaseServCmd* cmd);
    bool isBehindOthers(const BaseServCmd& cmd) const;
    void executeCmd();
    void nextCmd();
    void updateGarbage();
    void updatePending(float dt);
    BaseServCmd* takeNext();

    std::list<std::unique_ptr<BaseServCmd>> garbage;  // all that live, in the order of their making
    std::list<std::unique_ptr<BaseServCmd>> dropped;  // may still be at work in this frame
    std::map<int, Pending> pending;                   // requests without a reply, by their numbers
    std::list<BaseServCmd*> commands, foremost;
    BaseServCmd* current = nullptr;  // whose end the queue waits for
    bool isRunning = false;
    float netLag = 0;
};

/// The way to every command.
template <class Cmd, class... Arguments>
Cmd* makeCommand(Arguments&&... arguments) {
    auto command = std::make_unique<Cmd>(std::forward<Arguments>(arguments)...);
    Cmd* const made = command.get();
    FightController::shared()->addToGarbage(std::move(command));
    return made;
}
