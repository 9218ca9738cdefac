#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <string>

#include "game/events/base_event.h"

namespace Vesko::Network {
class Response;
}

/// What came from the server, on its way to the rest of the game.
class Message : public engine::Object {
public:
    enum Kind { GenericGetRequestResponse, ServerEvent, ServerError };

    Kind getKind() const { return kind; }

protected:
    explicit Message(Kind kind) : kind(kind) {}

private:
    const Kind kind;
};

class ServerGenericGetRequestResponseMessage : public Message {
public:
    explicit ServerGenericGetRequestResponseMessage(boost::shared_ptr<Vesko::Network::Response> response)
        : Message(GenericGetRequestResponse), response(std::move(response)) {}

    const boost::shared_ptr<Vesko::Network::Response>& getResponseSharedPtr() const { return response; }

private:
    const boost::shared_ptr<Vesko::Network::Response> response;
};

/// An event or a reply, and everything that came with it; the batch is null after account actions.
class ServerMessage : public Message {
public:
    ServerMessage(BaseEvent* event, engine::Array* batch)
        : Message(ServerEvent), event(event), batch(batch) {}

    BaseEvent* getEvent() const { return event.get(); }
    engine::Array* getBatch() const { return batch.get(); }

private:
    const engine::intrusive_ptr<BaseEvent> event;
    const engine::intrusive_ptr<engine::Array> batch;
};

class ServerErrorMessage : public Message {
public:
    explicit ServerErrorMessage(const std::string& text) : Message(ServerError), text(text) {}

    const std::string& getText() const { return text; }

private:
    const std::string text;
};
