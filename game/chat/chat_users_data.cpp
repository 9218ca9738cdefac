/*
 * Keeps the rows of the chat's user list in step with the server. A full list replaces all rows; a
 * difference removes, changes or appends single ones, and then the delegate is told. The lookups
 * return pointers into the rows.
 */
#include "game/chat/chat_users_data.h"

#include <algorithm>

#include "engine/log.h"
#include "game/events/chat.h"
#include "game/net/message.h"

namespace {

template <class Rows, class Field, class Value>
auto find(Rows& rows, Field field, const Value& value) {
    return std::ranges::find_if(rows, [&](const auto& row) { return row.item.*field == value; });
}

template <class Rows, class Field, class Value>
const BaseUser* userWith(const Rows& rows, Field field, const Value& value) {
    const auto row = find(rows, field, value);
    return row == rows.end() ? nullptr : &row->item;
}

}  // namespace

void ChatUsersData::onMessage(Message* message) {
    const auto* const news = dynamic_cast<ServerMessage*>(message);
    if (!news) return;
    if (const auto* all = dynamic_cast<const ChatUsers*>(news->getEvent())) {
        rows.clear();
        for (const auto& [key, user] : all->getUsers()) add(user);
    } else if (const auto* diff = dynamic_cast<const ChatUsersDiff*>(news->getEvent())) {
        // Those who left go first, so a user who is in both parts ends up in the list.
        for (const auto& [key, id] : diff->getUsersOut()) removeUserWithId(id);
        for (const auto& [key, user] : diff->getUsersIn()) put(user);
    } else {
        // Other events change no row, so the delegate isn't bothered.
        return;
    }
    if (delegate) delegate->onChatUsersUpdate();
}

void ChatUsersData::add(const BaseUser& user) {
    addItem(user);
    // Set on the row's own copy: being in this list means being online, whatever the record says.
    rows.back().item.online = true;
}

/// Who has changed keeps his place: the player may be about to touch him.
void ChatUsersData::put(const BaseUser& user) {
    // A known id gets a new row in the old position, with a new number and an unmeasured height,
    // so the list doesn't take it for the row it showed before. An unknown id goes to the end.
    const auto old = find(rows, &BaseUser::id, user.id);
    if (old == rows.end()) return add(user);
    *old = newRow(user);
    old->item.online = true;
}

void ChatUsersData::removeUserWithId(long id) {
    const auto row = find(rows, &BaseUser::id, id);
    if (row != rows.end()) rows.erase(row);
}

// The pointer leads into the deque. Appending rows leaves it valid; a full list or a removal may
// not, so it shouldn't be kept across messages.
const BaseUser* ChatUsersData::getUserByIndex(long index) const {
    return index < 0 || index >= long(rows.size()) ? nullptr : &rows[index].item;
}

const BaseUser* ChatUsersData::userById(long id) const { return userWith(rows, &BaseUser::id, id); }

const BaseUser* ChatUsersData::userByNick(const std::string& nick) const {
    return userWith(rows, &BaseUser::nick, nick);
}

long ChatUsersData::getUsersWithKindCount(long kind) const {
    return std::ranges::count_if(rows, [=](const RowType& row) { return row.item.kind == kind; });
}

void ChatUsersData::dumpUsers() const {
    engine::androidLog(engine::LogDebug, "Vesko", "users = {");
    for (const RowType& row : rows)
        engine::androidLog(engine::LogDebug, "Vesko", "  %s", row.item.nick.c_str());
    engine::androidLog(engine::LogDebug, "Vesko", "};");
}

void* ChatUsersData::listView_CellData(long row, long column, std::set<std::string>&) {
    return column == 0 ? &rows.at(row).item : nullptr;
}
