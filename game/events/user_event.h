#pragma once

#include "game/core/record.h"
#include "game/events/base_event.h"
#include "game/events/records/base_user.h"

// Many events are about one player and have the same shape.

/// What happened to whom: he came online, left the party, leads the raid now.
template <BaseEvent::Type T>
struct NickEvent : TypedEvent<T> {
    FIELDS(NickEvent)
    explicit NickEvent(const core::Amf& event = {}) : TypedEvent<T>(event) { core::readRecord(*this, event); }

    PROPERTY(std::string, Nick, "nick")
};

/// All about a player.
template <BaseEvent::Type T>
struct UserEvent : TypedEvent<T> {
    FIELDS(UserEvent)
    explicit UserEvent(const core::Amf& event = {}) : TypedEvent<T>(event) { core::readRecord(*this, event); }

    PROPERTY(BaseUser, User, core::WholeRow)
};

/// A member of a party or raid, whom his nick tells apart.
template <BaseEvent::Type T>
struct MemberInfoEvent : TypedEvent<T> {
    FIELDS(MemberInfoEvent)
    explicit MemberInfoEvent(const core::Amf& event = {}) : TypedEvent<T>(event) {
        core::readRecord(*this, event);
    }

    PROPERTY(bool, Leader, "leader")
    PROPERTY(long, Level, "level")
    PROPERTY(long, Kind, "kind")
    PROPERTY(long, Rank, "rank")
    PROPERTY(long, Rank2, "rank2")
    PROPERTY(std::string, Nick, "nick")
    PROPERTY(BaseUser::Gag, Gag, "gag")
    PROPERTY(BaseUser::Clan, Clan, "clan")
    PROPERTY(bool, Injured, "injured")
    PROPERTY(bool, Online, "online")
    PROPERTY(std::string, ChatColor, "chatColor")
};
