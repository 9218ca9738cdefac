/*
 * Holds the one Model, made on first use and again after a reset, with a queue that
 * scheduleEvent() fills at the back and dispatchAllScheduledEvents() empties from the front.
 */
#include "game/core/model.h"

#include "game/core/event_params.h"

// Never destroyed at exit: objects that die later still unsubscribe.
std::unique_ptr<Model>& Model::sharedInstanceScopedPtr() {
    static auto* const pointer = new std::unique_ptr<Model>;
    return *pointer;
}

Model* Model::sharedInstance() {
    auto& instance = sharedInstanceScopedPtr();
    if (!instance) instance.reset(new Model);
    return instance.get();
}

void Model::resetSharedInstance() { sharedInstanceScopedPtr().reset(); }

Model::~Model() { expire(); }

void Model::scheduleEvent(Evt evt, const EventParams& params) {
#ifndef NDEBUG
    checkEventParams(evt, params);
#endif
    queue.push_back({evt, params});
}

void Model::dispatchAllScheduledEvents() {
    while (!queue.empty()) {
        // Taken out before dispatching, so a listener may schedule events or clear the queue
        // meanwhile.
        const ScheduledEvent event = std::move(queue.front());
        queue.pop_front();
        dispatchEvent(event.evt, event.params);
    }
}
