#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>

#include "engine/object.h"
#include "game/core/event_dispatcher.h"

class CharPair;
class GUIFightObservers;

/// The two duels on the arena: the player's own one, and behind it the one that he observes.
class Pairs : public engine::Object, public EventListener {
public:
    /// The view lives as long as the pairs.
    static Pairs* pairs(GUIFightObservers* observers) { return engine::create<Pairs>(observers); }
    explicit Pairs(GUIFightObservers* observers);
    ~Pairs() override;

    CharPair* getNearPair() const { return nearPair.get(); }
    CharPair* getDistantPair() const { return distantPair.get(); }

    /// Once in each frame.
    void update(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void charContactHandler(EventDispatcher& sender);

    GUIFightObservers* const observers;
    const boost::intrusive_ptr<CharPair> nearPair, distantPair;
};
