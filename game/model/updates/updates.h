#pragma once

#include <functional>
#include <typeindex>
#include <unordered_map>

#include "game/core/model.h"
#include "game/events/base_event.h"

class UserVO;

// What news from the server do to the player's model, and what the windows then hear. The events of
// game/events/clan.h are handled in clan.cpp and so on: a function for each, and at the end the list of them.

using Updates = std::unordered_map<std::type_index, std::function<void(UserVO& user, BaseEvent& event)>>;

Updates chatUpdates();
Updates clanUpdates();
Updates farmingUpdates();
Updates fightUpdates();
Updates friendUpdates();
Updates itemUpdates();
Updates partyUpdates();
Updates playerUpdates();
Updates questUpdates();
Updates queueUpdates();
Updates sessionUpdates();
Updates tradeUpdates();

/// He is in none any more.
void leaveClan(UserVO& user);

/// An entry of such a list.
template <class Event>
Updates::value_type on(void (*update)(UserVO& user, Event& news)) {
    return {typeid(Event), [=](UserVO& user, BaseEvent& event) { update(user, static_cast<Event&>(event)); }};
}

/// To everyone who listens, at the start of the next frame.
inline void announce(Evt evt, const EventParams& params = {}) {
    Model::sharedInstance()->scheduleEvent(evt, params);
}
