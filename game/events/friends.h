/*
 * Tells of friends through shared templates, where only the type tag differs; the full list alone
 * has a struct of its own.
 */
#pragma once

#include "game/core/amf_map.h"
#include "game/events/user_event.h"

struct FriendListEvent : TypedEvent<BaseEvent::TypeFriendList> {
    RECORD(FriendListEvent)
    FIELD(AmfLongMap<BaseUser>, friends)
};

/// Somebody wants to be a friend.
using FriendRequest = UserEvent<BaseEvent::TypeFriendRequest>;
using FriendInfoEvent = UserEvent<BaseEvent::TypeFriendInfo>;
using FriendRemovedEvent = NickEvent<BaseEvent::TypeFriendRemoved>;
using FriendOnlineEvent = NickEvent<BaseEvent::TypeFriendOnline>;
using FriendOfflineEvent = NickEvent<BaseEvent::TypeFriendOffline>;
