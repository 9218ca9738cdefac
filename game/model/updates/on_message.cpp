/*
 * Routes each server message to the handler for its event. The handlers of all subjects are merged
 * into one table on the first such message, and the table is kept from then on. The slots are
 * created before any handler runs.
 */
#include "game/events/user_info.h"
#include "game/model/updates/updates.h"
#include "game/model/user_slots.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"

namespace {

void userInfo(UserVO& user, const UserInfo& state) { user.onServerMessageEventUserInfo(&state); }

Updates allUpdates() {
    Updates all = {on(userInfo)};
    for (const auto& subject :
         {chatUpdates, clanUpdates, farmingUpdates, fightUpdates, friendUpdates, itemUpdates, partyUpdates,
          playerUpdates, questUpdates, queueUpdates, sessionUpdates, tradeUpdates})
        all.merge(subject());
    return all;
}

}  // namespace

void UserVO::onMessage(Message* message) {
    const auto* news = dynamic_cast<ServerMessage*>(message);
    if (!news) return;
    if (slots.isEmpty()) slots.createUserSlots();

    static const Updates updates = allUpdates();
    BaseEvent& event = *news->getEvent();
    // The lookup goes by the event's exact type; an event without a handler is passed over.
    const auto update = updates.find(typeid(event));
    if (update != updates.end()) update->second(*this, event);
}
