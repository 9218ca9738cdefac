#include "game/core/event_dispatcher.h"

#include "game/core/event_params.h"

#include <algorithm>

namespace {

template <class T>
bool refersTo(const boost::weak_ptr<T>& reference, const T* object) {
    return reference.lock().get() == object;
}

/// Removes a reference together with the expired ones.
template <class T>
void forget(std::vector<boost::weak_ptr<T>>& references, const T* object) {
    std::erase_if(references, [&](const auto& reference) {
        const boost::shared_ptr<T> live = reference.lock();
        return !live || live.get() == object;
    });
}

template <class Table>
void dropExpired(Table& table) {
    Table compact;
    for (auto& [evt, references] : table) {
        std::erase_if(references, [](const auto& reference) { return reference.expired(); });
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
    for (const auto& other : subscribed) {
        if (refersTo(other, added)) return;
    }
    subscribed.push_back(listener);
    added->suscribeEventDispatcher(evt, weakFromThis());
}

void EventDispatcher::removeEventListener(Evt evt, const boost::weak_ptr<EventListener>& listener) {
    EventListener* const removed = listener.lock().get();
    if (!removed) return;
    const auto subscribed = listeners.find(evt);
    if (subscribed == listeners.end()) return;
    removed->unsuscribeEventDispatcher(evt, weakFromThis().lock());
    forget(subscribed->second, removed);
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
        if (refersTo(reference, dispatcher)) return onEvent(evt, *dispatcher, params);
    }
}

void EventListener::suscribeEventDispatcher(Evt evt, const boost::weak_ptr<EventDispatcher>& dispatcher) {
    dispatchers[evt].push_back(dispatcher);
}

void EventListener::unsuscribeEventDispatcher(Evt evt, const boost::shared_ptr<EventDispatcher>& dispatcher) {
    const auto subscribed = dispatchers.find(evt);
    if (subscribed != dispatchers.end()) forget(subscribed->second, dispatcher.get());
}

void EventListener::shrinkToFit() { dropExpired(dispatchers); }
