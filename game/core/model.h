#pragma once

#include <list>
#include <memory>

#include "game/core/event_dispatcher.h"

/// The dispatcher that the whole game listens to. Events scheduled on it reach their listeners at the start
/// of the next frame, in the order of scheduling.
class Model : public EventDispatcher {
public:
    static Model* sharedInstance();
    static void resetSharedInstance();

    ~Model() override;

    void scheduleEvent(Evt evt, const EventParams& params = {});
    /// Also delivers what the listeners schedule meanwhile. An exception of a listener leaves this call;
    /// its event is lost, the later ones wait for the next frame.
    void dispatchAllScheduledEvents();
    void clear() { queue.clear(); }

private:
    struct ScheduledEvent {
        Evt evt;
        EventParams params;
    };

    Model() = default;
    static std::unique_ptr<Model>& sharedInstanceScopedPtr();

    std::list<ScheduledEvent> queue;
};
