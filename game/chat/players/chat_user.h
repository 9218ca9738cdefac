#pragma once

#include <string>

#include "game/events/records/base_user.h"
#include "game/gui/lists/loadable_frame.h"

class GUIChatUsersList;

/// A player in a line: his clan and nick, and what is to know of him. Everywhere in the game he looks like
/// this.
///
///     frame->addWidget(GUIChatUser::chatUser(enemy, false));  // as wide as its content
///
/// As a row of a list it has a background, is dimmed while the player is offline, and can be selected.
class GUIChatUser : public GUILoadableFrame {
public:
    enum VisualState { NoLook = -1, NormalLook = 0, SelectedLook = 1 };

    static GUIChatUser* chatUser(const BaseUser& user, bool listRow);
    GUIChatUser();
    /// Green for the player himself, else that of the faction.
    static engine::Rgb colorOf(const std::string& nick, long kind);

    /// Without a nick nothing is shown.
    void initWithChatUser(const BaseUser& user, bool listRow);
    void clearChatUser();
    const BaseUser& getUser() const { return user; }
    /// Whether he would look the same.
    bool looksLike(const BaseUser& other) const;

    void setVisualState(VisualState state);
    VisualState getVisualState() const { return visualState; }
    /// He can be attacked by a touch on it. For rows of lists.
    void addIconFight();
    void removeIconFight();

    GUIChatUsersList* getParentList() const { return parentList; }
    void setParentList(GUIChatUsersList* list) { parentList = list; }
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void attack() const;
    void fitContent();

    BaseUser user;
    bool listRow = false;
    VisualState visualState = NoLook;
    GUIFrame* content;
    GUIFrame* fightIcon = nullptr;
    GUIChatUsersList* parentList = nullptr;  // clears it when it goes
};
