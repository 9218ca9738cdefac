#pragma once

#include "game/chat/players/chat_users_list.h"

/// Everything that a player can do with another one from a list.
class ChatUserActions : public IGUIChatUserExtension {
public:
    std::map<long, Item> getActionButtons(const BaseUser* user, const BaseUser& userData) override;
    void onExecuteAction(long actionId, const BaseUser* user, const BaseUser& userData) override;
};
