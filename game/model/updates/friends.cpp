/*
 * Keeps the list of friends in user.friends and tells the friends' list of a change, if there is
 * one. Requests, single additions and removals are left to methods of UserVO.
 */
#include "game/events/friends.h"

#include <algorithm>

#include "game/model/player_services.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

namespace {

void friendRequest(UserVO& user, const FriendRequest& request) {
    user.onServerMessageEventFriendRequest(request.getUser());
}

void friendList(UserVO& user, const FriendListEvent& news) {
    // The news replace the whole list, so the old one is emptied first; of each entry only the
    // friend is kept, not the position.
    user.friends.clear();
    for (const auto& [position, known] : news.friends) user.friends.push_back(known);
    if (PlayersView* list = getTabsView(PlayersView::Friends)) list->onFriendsList();
}

void friendInfo(UserVO& user, const FriendInfoEvent& news) { user.addFriend(news.getUser()); }

void friendRemoved(UserVO& user, const FriendRemovedEvent& news) { user.removeFriend(news.getNick()); }

template <class Event, bool online>
void friendOnOff(UserVO& user, const Event& news) {
    const auto known = std::ranges::find(user.friends, news.getNick(), &BaseUser::nick);
    // For a nick that isn't a friend, neither the data nor the list changes.
    if (known == user.friends.end()) return;
    known->online = online;
    if (PlayersView* list = getTabsView(PlayersView::Friends)) list->onFriendOnOff(news.getNick(), online);
}

}  // namespace

Updates friendUpdates() {
    return {
        on(friendRequest),
        on(friendList),
        on(friendInfo),
        on(friendRemoved),
        on(friendOnOff<FriendOnlineEvent, true>),
        on(friendOnOff<FriendOfflineEvent, false>),
    };
}
