#pragma once

#include "game/core/amf_map.h"
#include "game/events/base_event.h"
#include "game/events/records/base_user.h"

/// A line in the chat, from the server or written by the client itself.
struct ChatMessage : TypedEvent<BaseEvent::TypeChatMessage> {
    RECORD(ChatMessage)
    MADE_PROPERTY(long, Filter)  // where it comes from: 2 the server, 1 the chat panel, 0 elsewhere
    PROPERTY(std::string, Msg, "msg")
    PROPERTY(double, MsgTime, "msgTime")
    PROPERTY(std::string, From, "from")
    PROPERTY(long, Kind, "kind")                 // the sender's faction
    PROPERTY(AmfLongMap<std::string>, To, "to")  // "nick" or "nick:faction", by player id
    PROPERTY(std::string, System, "system")      // empty for what players write
    PROPERTY(bool, Red, "red")
    PROPERTY(long, Channel, "channel")
    PROPERTY(std::string, Key, "key")  // goes back with a complaint
    PROPERTY(std::string, Lang, "lang")
};

/// Who can read the chat where the player is.
struct ChatUsers : TypedEvent<BaseEvent::TypeChatUsers> {
    RECORD(ChatUsers)
    PROPERTY(AmfLongMap<BaseUser>, Users, "users")
};

struct ChatUsersDiff : TypedEvent<BaseEvent::TypeChatUsersDiff> {
    RECORD(ChatUsersDiff)
    PROPERTY(AmfLongMap<BaseUser>, UsersIn, "usersIn")  // new ones, and old ones who have changed
    PROPERTY(AmfLongMap<long>, UsersOut, "usersOut")    // ids
};
