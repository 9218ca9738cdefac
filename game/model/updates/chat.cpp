/*
 * Announces who is in the chat, either as the users listed in the news or as those who came in and
 * went out, and leaves the player unchanged.
 */
#include "game/events/chat.h"

#include "game/core/events.h"
#include "game/model/updates/updates.h"

// The chat reads its lines itself.

namespace {

void chatUsers(UserVO&, const ChatUsers& news) {
    announce(EvtChatUsersSignal148, {{"users", news.getUsers()}});
}

void chatUsersDiff(UserVO&, const ChatUsersDiff& news) {
    announce(EvtChatUsersDiff, {{"usersIn", news.getUsersIn()}, {"usersOut", news.getUsersOut()}});
}

}  // namespace

Updates chatUpdates() { return {on(chatUsers), on(chatUsersDiff)}; }
