#pragma once

#include <boost/any.hpp>
#include <boost/smart_ptr/shared_ptr.hpp>
#include <boost/smart_ptr/weak_ptr.hpp>
#include <boost/unordered_map.hpp>
#include <string>
#include <unordered_map>
#include <vector>

class EventDispatcher;
class EventListener;
enum Evt : int;  // game/core/events.h

using EventParams = boost::unordered::unordered_map<std::string, boost::any>;

/// Throws when the parameter is missing or has another type.
template <class T>
const T& eventParam(const EventParams& params, const std::string& key) {
    return boost::any_cast<const T&>(params.at(key));
}

/// Null when the parameter is missing; throws when it has another type.
template <class T>
const T* findEventParam(const EventParams& params, const std::string& key) {
    const auto it = params.find(key);
    return it == params.end() ? nullptr : &boost::any_cast<const T&>(it->second);
}

namespace Vesko::SmartPtr {

struct NullDeleter {
    void operator()(const void*) const {}
};

/// Weak references to an object that nobody owns through them; they expire when it is destroyed.
/// Never hold a lock() while foreign code runs: the object may die under it, and would still look alive.
template <class T>
class EnableWeakFromThis {
public:
    EnableWeakFromThis(const EnableWeakFromThis&) = delete;
    EnableWeakFromThis& operator=(const EnableWeakFromThis&) = delete;

    boost::weak_ptr<T> weakFromThis() const { return handle; }

protected:
    explicit EnableWeakFromThis(T* self) : handle(self, NullDeleter()) {}
    virtual ~EnableWeakFromThis() = default;
    void expire() { handle.reset(); }

private:
    boost::shared_ptr<T> handle;
};

}  // namespace Vesko::SmartPtr

/// Sends events to the listeners that subscribed to it, at once and in the order of subscription.
/// Neither side owns the other, and either may be destroyed at any time, also during a delivery.
class EventDispatcher : public Vesko::SmartPtr::EnableWeakFromThis<EventDispatcher> {
public:
    EventDispatcher();
    ~EventDispatcher() override;

    virtual void dispatchEvent(Evt evt, const EventParams& params);

    /// A second subscription to the same id changes nothing.
    void addEventListener(Evt evt, const boost::weak_ptr<EventListener>& listener);
    void removeEventListener(Evt evt, const boost::weak_ptr<EventListener>& listener);
    /// Forgets the listeners that were destroyed.
    void shrinkToFit();

private:
    std::unordered_map<Evt, std::vector<boost::weak_ptr<EventListener>>> listeners;
};

class EventListener : public Vesko::SmartPtr::EnableWeakFromThis<EventListener> {
public:
    EventListener();
    ~EventListener() override;

    virtual void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) = 0;

    /// Forgets the dispatchers that were destroyed.
    void shrinkToFit();

    // The dispatcher's side calls these.
    void pushEvent(Evt evt, const boost::weak_ptr<EventDispatcher>& sender, const EventParams& params);
    void suscribeEventDispatcher(Evt evt, const boost::weak_ptr<EventDispatcher>& dispatcher);
    void unsuscribeEventDispatcher(Evt evt, const boost::shared_ptr<EventDispatcher>& dispatcher);

private:
    std::unordered_map<Evt, std::vector<boost::weak_ptr<EventDispatcher>>> dispatchers;
};
