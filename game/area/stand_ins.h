#pragma once

// Players' rows and lists, until they are written.
#if __has_include("game/chat/players/chat_user.h")
#include "game/chat/players/chat_user.h"
#else
#include "game/events/records/base_user.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"

class GUIChatUser : public GUIFrame {
public:
    static GUIChatUser* chatUser(const BaseUser& user, bool /*online*/) {
        auto* const row = engine::create<GUIChatUser>();
        row->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row);
        row->addWidget(Gui::Kit::createLabel(user.nick + " [" + std::to_string(user.level) + "]"));
        return row;
    }
};
#endif
