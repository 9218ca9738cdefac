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
    /// Null when there is none.
    GUIChatChannelTab* tabByDataId(const std::string& id) const;
    /// Null when it is none of the chat's.
    GUIChatChannelTab* getCurrentTab() const;
    /// Without the plus.
    int getChannelTabCount() const { return getTabCount() - (getTabById(PlusId) ? 1 : 0); }
    /// The player has joined a group, or left it: channels have opened and closed.
    void checkSelectedChannels();
    /// Keeps the tabs on the server.
    void updateTabs() const;
    /// On this tab alone.
    void setGearPressed(GUIChatChannelTab* tab, bool pressed);

private:
    void placePlus();
};
