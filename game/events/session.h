#pragma once

#include "game/core/record.h"
#include "game/events/base_event.h"

// What concerns the connection and the account.

struct ServerPong : TypedEvent<BaseEvent::TypePing> {
    RECORD(ServerPong)
    FIELD(bool, status)  // false without one
};

/// The player is in the game.
struct EnterReply : TypedEvent<BaseEvent::TypeEnter> {
    RECORD(EnterReply)
    FIELD(bool, reset)          // the game has changed: he has to log in again
    FIELD(bool, guestExceeded)  // he has to register to play on
};

/// Somebody logs in with the same account.
using NewLogin = TypedEvent<BaseEvent::TypeNewLogin>;
using Reset = TypedEvent<BaseEvent::TypeReset>;
using GuestExceeded = TypedEvent<BaseEvent::TypeGuestExceeded>;
/// The reply to a command without a reply of its own.
using CommonReply = TypedEvent<BaseEvent::TypeCommonReply>;
using ComplainReply = TypedEvent<BaseEvent::TypeComplain>;
