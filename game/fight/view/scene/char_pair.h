#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>

#include "engine/node.h"
#include "game/core/event_dispatcher.h"

class Char;

/// A duel on the arena: each blow meets its answer.
class CharPair : public engine::Node, public EventListener {
public:
    static CharPair* charPair() { return engine::create<CharPair>(); }
    CharPair();
    ~CharPair() override;

    Char* getLeftChar() const { return left.get(); }
    Char* getRightChar() const { return right.get(); }

    /// Where the middle of a figure is now, in its own coordinates.
    const engine::Point& getLeftCenter() const { return leftCenter; }
    const engine::Point& getRightCenter() const { return rightCenter; }

    /// Sends both fighters away.
    void destroy();
    /// By Pairs, once in each frame.
    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void charActionHandler(EventDispatcher& sender, const EventParams& params);
    void charContactHandler(EventDispatcher& sender);

    const boost::intrusive_ptr<Char> left, right;
    engine::Point leftCenter, rightCenter;
    bool actorInTarget = false;  // the last action aims at the one who acts
};
