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
/// As a row of a list it has a background, is dimmed while the player is offline, and can be selected. It
/// holds its content only while the list shows it: hundreds of players may stand at one place.
class GUIChatUser : public GUILoadableFrame {
public:
    enum VisualState { NoLook = -1, NormalLook = 0, SelectedLook = 1 };

    static GUIChatUser* chatUser(const BaseUser& user, bool listRow);
    /// Green for the player himself, else that of the faction.
    static engine::Rgb colorOf(const std::string& nick, long kind);

    /// Without a nick nothing is shown. Who looks the same keeps his widgets.
    void initWithChatUser(const BaseUser& user, bool listRow);
    void clearChatUser() { initWithChatUser({}, listRow); }
    const BaseUser& getUser() const { return user; }

    void setVisualState(VisualState state);
    VisualState getVisualState() const { return visualState; }
    /// He can be attacked by a touch on it. For rows of lists.
    void addIconFight();
    void removeIconFight();

    GUIChatUsersList* getParentList() const { return parentList; }
    void setParentList(GUIChatUsersList* list) { parentList = list; }

    void onLoad() override;
    void onUnload() override;
    /// A list does this to the rows that are out of sight.
    void setIsHidden(bool hidden) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIFrame* createLeft(const engine::Rgb& color) const;
    GUIFrame* createRight(const engine::Rgb& color) const;
    void addIcon(GUIFrame* group, const std::string& path, bool retina) const;
    void addText(GUIFrame* group, const std::string& text, const engine::Rgb& color) const;
    bool isDimmed() const { return listRow && !user.online; }
    void showLook();
    void showFightIcon();
    void updateContent();
    void attack() const;

    BaseUser user;
    bool listRow = false, canBeAttacked = false;
    VisualState visualState = NoLook;
    GUIFrame* content = nullptr;  // null while it isn't loaded
    GUIFrame* fightIcon = nullptr;
    GUIChatUsersList* parentList = nullptr;  // clears it when it goes
};
