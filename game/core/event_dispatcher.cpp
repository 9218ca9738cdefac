#include "game/core/event_dispatcher.h"

#include "game/core/event_params.h"

#include <algorithm>

namespace {

/// To compare owners costs far less than a lock() for each.
template <class T, class Pointer>
void forget(std::vector<boost::weak_ptr<T>>& references, const Pointer& object) {
    std::erase_if(references, [&](const auto& reference) { return reference.owner_equals(object); });
}

template <class T>
void dropExpired(std::vector<boost::weak_ptr<T>>& references) {
    std::erase_if(references, [](const auto& reference) { return reference.expired(); });
}

/// What has died makes room for the new one, before there is more room: a list that grows and shrinks all the
/// time stays as short as what lives.
template <class T>
void add(std::vector<boost::weak_ptr<T>>& references, const boost::weak_ptr<T>& object) {
    if (references.size() == references.capacity()) {
        dropExpired(references);
        references.reserve(2 * references.size() + 1);
    }
    references.push_back(object);
}

template <class Table>
void dropExpired(Table& table) {
    Table compact;
    for (auto& [evt, references] : table) {
        dropExpired(references);
        if (!references.empty()) compact.emplace(evt, std::move(references));
    }
    table.swap(compact);
}

}  // namespace

EventDispatcher::EventDispatcher() : EnableWeakFromThis(this) {}
EventDispatcher::~EventDispatcher() = default;

void EventDispatcher::addEventListener(Evt evt, const boost::weak_ptr<EventListener>& listener) {
    EventListener* const added = listener.lock().get();
    if (!added) return;
    auto& subscribed = listeners[evt];
    const auto isAdded = [&](const auto& other) { return other.owner_equals(listener); };
    if (std::ranges::any_of(subscribed, isAdded)) return;
    add(subscribed, listener);
    added->suscribeEventDispatcher(evt, weakFromThis());
}

void EventDispatcher::removeEventListener(Evt evt, const boost::weak_ptr<EventListener>& listener) {
    EventListener* const removed = listener.lock().get();
    if (!removed) return;
    const auto subscribed = listeners.find(evt);
    if (subscribed == listeners.end()) return;
    removed->unsuscribeEventDispatcher(evt, weakFromThis().lock());
    forget(subscribed->second, listener);
}

void EventDispatcher::dispatchEvent(Evt evt, const EventParams& params) {
#ifndef NDEBUG
    checkEventParams(evt, params);
#endif
    const auto subscribed = listeners.find(evt);
    if (subscribed == listeners.end()) return;
    const auto snapshot = subscribed->second;
    const boost::weak_ptr<EventDispatcher> self = weakFromThis();
    for (const auto& reference : snapshot) {
        EventListener* const listener = reference.lock().get();
        if (!listener) continue;
        if (self.expired()) return;
        listener->pushEvent(evt, self, params);
    }
}

void EventDispatcher::shrinkToFit() { dropExpired(listeners); }

EventListener::EventListener() : EnableWeakFromThis(this) {}
EventListener::~EventListener() = default;

void EventListener::pushEvent(Evt evt, const boost::weak_ptr<EventDispatcher>& sender,
                              const EventParams& params) {
    EventDispatcher* const dispatcher = sender.lock().get();
    const auto subscribed = dispatchers.find(evt);
    if (!dispatcher || subscribed == dispatchers.end()) return;
    for (const auto& reference : subscribed->second) {
        if (reference.owner_equals(sender)) return onEvent(evt, *dispatcher, params);
    }
}

void EventListener::suscribeEventDispatcher(Evt evt, const boost::weak_ptr<EventDispatcher>& dispatcher) {
    add(dispatchers[evt], dispatcher);
}

void EventListener::unsuscribeEventDispatcher(Evt evt, const boost::shared_ptr<EventDispatcher>& dispatcher) {
    const auto subscribed = dispatchers.find(evt);
    if (subscribed != dispatchers.end()) forget(subscribed->second, dispatcher);
}

void EventListener::shrinkToFit() { dropExpired(dispatchers); }
