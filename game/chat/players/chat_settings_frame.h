#pragma once

#include "game/chat/players/chat_users_list.h"
#include "game/gui/kit/button.h"

class GUIFilterLevel;

/// Which players a list shows. It stands in the popup for filters, and leaves with the list.
class GUIChatSettingsFrame : public GUIFrame {
public:
    static GUIChatSettingsFrame* createFilter(GUIChatUsersList* list);
    explicit GUIChatSettingsFrame(GUIChatUsersList* list);

    void update(float dt) override;

private:
    void save(const GUIChatUsersList::Filter& filter);
    GUIChatUsersList::Filter getChosen() const;

    GUIChatUsersList* list;
    std::weak_ptr<GUIWidget> listWidget;  // expires with the list
    GUIFilterLevel* levels = nullptr;     // only for the players nearby
    Gui::CheckButton* check;
};
