#pragma once

#include <string>

#include "game/chat/list_view_data.h"
#include "game/events/records/base_user.h"

class Message;

class ChatUsersDataDelegate {
public:
    virtual void onChatUsersUpdate() = 0;

protected:
    ~ChatUsersDataDelegate() = default;
};

/// The players who can read the chat where the player is.
class ChatUsersData : public ListViewData<BaseUser> {
public:
    void onMessage(Message* message);

    /// Null when there is none.
    const BaseUser* getUserByIndex(long index) const;
    const BaseUser* userById(long id) const;
    const BaseUser* userByNick(const std::string& nick) const;
    const std::deque<RowType>& getAllUsers() const { return rows; }
    long getUsersWithKindCount(long kind) const;
    void removeUserWithId(long id);
    /// Into the device's log.
    void dumpUsers() const;

    ChatUsersDataDelegate* getDelegate() const { return delegate; }
    void setDelegate(ChatUsersDataDelegate* value) { delegate = value; }

    long listView_RowHeight(long) override { return 50; }
    /// The column 0 gives the BaseUser.
    void* listView_CellData(long row, long column, std::set<std::string>& nicks) override;

private:
    void add(const BaseUser& user);
    void put(const BaseUser& user);

    ChatUsersDataDelegate* delegate = nullptr;
};
