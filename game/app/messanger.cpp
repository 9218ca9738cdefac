/*
 * Queues server events, errors and generic replies in the order they arrive, until next() takes
 * them from the front. The constructor registers the listener, so what comes before the first
 * sharedInstance() call isn't kept.
 */
#include "game/app/messanger.h"

#include "game/net/message.h"
#include "game/net/vesko_server.h"

using engine::adopt;

std::unique_ptr<Messanger> Messanger::m_sharedInstanceScopedPtr;

Messanger* Messanger::sharedInstance() {
    if (!m_sharedInstanceScopedPtr) m_sharedInstanceScopedPtr.reset(new Messanger);
    return m_sharedInstanceScopedPtr.get();
}

void Messanger::resetSharedInstance() { m_sharedInstanceScopedPtr.reset(); }

Messanger::Messanger() { VeskoServer::shared()->addListener(this); }

engine::intrusive_ptr<Message> Messanger::next() {
    if (queue.empty()) return nullptr;
    // Holds its own reference before pop_front() drops the queue's.
    const auto message = queue.front();
    queue.pop_front();
    return message;
}

void Messanger::forgetAll() { queue.clear(); }

void Messanger::onServerEvent(BaseEvent* event, engine::Array* batch) {
    queue.push_back(adopt(new ServerMessage(event, batch)));
}

// The error code is dropped; only the description goes on.
void Messanger::onServerError(long, const std::string& description) {
    queue.push_back(adopt(new ServerErrorMessage(description)));
}

void Messanger::onServerGenericGetRequestResponseMessage(ServerGenericGetRequestResponseMessage* message) {
    // Already a message, so the queue shares it instead of adopting it.
    queue.push_back(message);
}
