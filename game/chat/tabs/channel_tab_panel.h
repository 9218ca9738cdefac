#pragma once

#include <string>

#include "game/chat/tabs/chat_channel_tab.h"

/// The tabs of the chat, and behind them one with a plus for another tab as long as there is room.
class GUIChannelTabPanel : public GUITabPanel {
public:
    static constexpr int PlusId = -1;

    static GUIChannelTabPanel* channelTabPanelSmall(int width);
    using GUITabPanel::GUITabPanel;

    /// In front of the plus. Without an id it gets one.
    GUIChatChannelTab* addTab(ChatTabData data);
    /// With the plus behind the tabs again.
    void removeTab(GUIChatChannelTab* tab);
    /// While the player types, he can't add any.
    void setPlusEnabled(bool enabled);
    /// Null when there is none.
    GUIChatChannelTab* tabByDataId(const std::string& id) const;
    /// Null when it is the one with the plus.
    static GUIChatChannelTab* tabToChannelTab(GUITab* tab);
    GUIChatChannelTab* getCurrentTab() const { return tabToChannelTab(getSelectedTab()); }
    /// All but the plus.
    std::vector<GUIChatChannelTab*> getChannelTabs() const;
    /// Those that the player has for himself.
    int getOwnTabCount() const;
    /// The player has joined a group, or left it: channels have opened and closed.
    void checkSelectedChannels();
    /// Keeps the tabs on the server.
    void updateTabs() const;
    /// What the game itself calls a tab, in Russian. So it is kept, and speaks the player's language wherever
    /// he comes again.
    static std::string titleFromGame(const std::string& id);
    /// On this tab alone.
    void setGearPressed(GUIChatChannelTab* tab, bool pressed);

private:
    static std::string generateTabId(int widgetId);
    void placePlus();

    bool plusEnabled = true;
};
