#pragma once

#include <deque>
#include <memory>

#include "engine/object.h"
#include "game/net/vesko_server_listener.h"

class Message;

/// Keeps what the server says until the world has time for it.
class Messanger : public VeskoServerListener {
public:
    /// Listens from the first call on.
    static Messanger* sharedInstance();
    /// What the world hasn't heard by now it never hears.
    static void resetSharedInstance();

    /// Takes the oldest message out; null when there is none.
    engine::intrusive_ptr<Message> next();
    bool isEmpty() const { return queue.empty(); }
    /// The session has ended: the next one begins with all that still holds.
    void forgetAll();

    void onServerEvent(BaseEvent* event, engine::Array* batch) override;
    void onServerError(long code, const std::string& description) override;
    void onServerGenericGetRequestResponseMessage(ServerGenericGetRequestResponseMessage* message) override;

private:
    Messanger();

    static std::unique_ptr<Messanger> m_sharedInstanceScopedPtr;
    std::deque<engine::intrusive_ptr<Message>> queue;
};
