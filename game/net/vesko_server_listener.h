#pragma once

#include <string>

class BaseEvent;
class ServerGenericGetRequestResponseMessage;

namespace engine {
class Array;
}

/// Hears what the server says: VeskoServer::shared()->addListener(this). Its end unsubscribes it.
class VeskoServerListener {
public:
    virtual ~VeskoServerListener();

    /// A reply or an event. The batch holds all that came in the same frame of an answer, the reply first;
    /// it is null for the answers to account actions.
    virtual void onServerEvent(BaseEvent* event, engine::Array* batch) = 0;
    /// A request has failed for good.
    virtual void onServerError(long code, const std::string& description) = 0;
    /// To VeskoServer::sendGenericGetRequest; each listener gets a message of its own.
    virtual void onServerGenericGetRequestResponseMessage(ServerGenericGetRequestResponseMessage* message);
};
