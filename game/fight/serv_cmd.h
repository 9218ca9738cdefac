#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <string>
#include <vector>

#include "engine/clock.h"
#include "game/core/event_dispatcher.h"
#include "game/events/base_event.h"

/// A step of the fight. FightController owns it from the beginning to the frame after its end; see
/// makeCommand() there.
class BaseServCmd : public EventDispatcher {
public:
    explicit BaseServCmd(std::string name, BaseEvent* data = nullptr) : name(std::move(name)), data(data) {}

    const std::string& getName() const { return name; }
    /// The event that it plays, or the reply to a request.
    BaseEvent* getData() const { return data.get(); }
    void setData(BaseEvent* value) { data = value; }

    /// Runs at once, past the queue.
    bool getUrgent() const { return urgent; }
    void setUrgent(bool value) { urgent = value; }
    /// The queue doesn't wait for its end.
    bool getSynchro() const { return synchro; }
    void setSynchro(bool value) { synchro = value; }
    /// Goes before all without this flag.
    bool getForemost() const { return foremost; }
    void setForemost(bool value) { foremost = value; }

    virtual void execute() {}
    /// It has ended: EvtServCmdResult, then EvtServCmdComplete. Only the first call counts.
    virtual void result();
    bool isDone() const { return done; }

    // For the queue.
    void start();
    bool isUnderWay() const { return started && !done; }
    /// Ends it when its time is up.
    void update(float dt);
    /// It threw: the fight goes on without the rest of it.
    virtual void abort() { result(); }
    /// The queue was emptied, and nobody will hear of its end.
    virtual void drop() { done = true; }
    /// Whose news it brings: these keep their order.
    const std::vector<long>& getFighters() const { return fighters; }

protected:
    float timeout = 0;  // seconds; 0 for none
    std::vector<long> fighters;

private:
    const std::string name;
    boost::intrusive_ptr<BaseEvent> data;
    bool started = false, done = false;
    float elapsed = 0;
    bool urgent = false, synchro = true, foremost = false;
};

/// What the player does in a fight. Make it, and hand it to the queue:
///
///     FightController::shared()->addAsyncCmd(ServCmd::createFightReady());
class ServCmd : public BaseServCmd {
public:
    // attack: a plain blow, which needs the turn.
    static ServCmd* createCastSpell(long srcType, long srcId, long targetId, bool attack);
    static ServCmd* createCastSpell(long srcType, const std::string& srcId, long targetId, bool attack);
    static ServCmd* createCompleteTurn();
    static ServCmd* createFightReady();
    /// 0 ends it.
    static ServCmd* createFightSetObserve(long persId);
    /// 0 drops the target of that team.
    static ServCmd* createFightSetTarget(long persId, long team);
    static ServCmd* createSummonVurodu();
    static ServCmd* createFightSwitchToVurodu();
    static ServCmd* createFightUnbind();
    static ServCmd* createVuroduLevelUp(long value);
    static ServCmd* createFightChangePoint(long linkId);

    explicit ServCmd(const core::Amf& command);

    int getSeq() const { return seq; }
    void setSeq(int value) { seq = value; }
    const core::Amf& getSentData() const { return sentData; }

    void execute() override;
    void setReply(BaseEvent* reply);
    /// Accepted.
    void result() override;
    /// Refused, or not answered.
    virtual void fault();
    void abort() override { fault(); }

private:
    using Clock = engine::Clock;

    int seq = 0;
    const core::Amf sentData;
    Clock::time_point sentTime = Clock::now();
};

/// Plays an event of the fight.
class ServEvt : public BaseServCmd {
public:
    /// batch: everything that came with it. Null for events that aren't played.
    static ServEvt* createEvent(const std::string& name, BaseEvent* event, engine::Array* batch = nullptr);

    ServEvt(const std::string& name, BaseEvent* event);

    /// It is a part of a blow or spell, or of a damage.
    bool getInCast() const { return inCast; }
    void setInCast(bool value) { inCast = value; }
    bool getInDmg() const { return inDmg; }
    void setInDmg(bool value) { inDmg = value; }

protected:
    const core::Amf& record() const { return getData()->getAmf(); }

private:
    bool inCast = false, inDmg = false;
};
