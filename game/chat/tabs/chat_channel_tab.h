#pragma once

#include <string>
#include <vector>

#include "game/gui/tabs/tab_panel.h"

class GUILabel;
class GUISprite;
struct ChatChannel;

/// The channels of the chat, as its tabs see them.
namespace ChatChannels {
/// By the names of the enumeration: "user" is the private one.
long code(const std::string& name);
/// 0 for a channel that the tables lack.
long bit(const std::string& name);
/// Whether the player may read and write there now.
bool isOpen(const ChatChannel& channel);
/// Those that he can choose for a tab.
std::vector<const ChatChannel*> offered();
/// Those of them that a mask has: there he can write.
std::vector<const ChatChannel*> channelsOfMask(long mask);
/// Whether a tab with this mask still makes sense.
bool checkTabForActual(long mask);
}  // namespace ChatChannels

/// What a tab of the chat shows.
struct ChatTabData {
    std::string id{};
    std::string title{};
    long mask = 0;                      // of channels
    std::vector<std::string> sysOff{};  // kinds of system messages that it hides
    std::vector<std::string> sysOn{};
    bool vitualMode = false;  // the game's own: it has no settings and isn't kept
    bool showUnreadMessages = false;
};

class GUIChatChannelTab : public GUITab {
public:
    explicit GUIChatChannelTab(const ChatTabData& data);

    void setData(const ChatTabData& newData);
    /// The one that it writes to from now on.
    void selectDefaultChannel();
    /// Keeps the channel while it is open.
    void checkSelectedChannel();
    /// In a popup at the tab. onlyTab: it can't be deleted. Not for the game's own tabs.
    void showSettingsPanel(bool onlyTab);

    // The gear, a sign that a touch opens the settings. Pressed while they are open.
    void setGearInVisible();
    void setGearPressed(bool pressed);

    ChatTabData data;
    long selectedChannel = 0;  // 0: none
    double clearTime = 0;      // older messages are hidden; in server time

private:
    GUISprite* gear = nullptr;
    GUISprite* pressedGear = nullptr;
    GUILabel* title;
};
