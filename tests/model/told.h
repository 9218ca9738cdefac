#pragma once

#include "engine/data.h"
#include "game/events/event_factory.h"
#include "game/net/message.h"
#include "tests/data/table_files.h"
#include "tests/model/small_world.h"

/// A player who hears from the server.
class Told : public testing::Test, protected SmallWorld {
protected:
    using Row = std::map<std::string, core::Amf>;

    void hear(BaseEvent* event) { user.onMessage(engine::create<ServerMessage>(event, nullptr)); }
    void event(const std::string& name, Row fields = {}) {
        fields["evt"] = name;
        hear(EventFactory::construct(fields));
    }
    void reply(const std::string& command, Row fields = {}) {
        hear(EventFactory::constructReply(command, fields));
    }

    /// As a client's setting lies on the server.
    static std::string stored(const core::Amf& value) { return engine::base64Encode(fileOf(value)); }
    static Row player(const std::string& nick, Row more = {}) {
        more["nick"] = nick;
        return more;
    }
};
