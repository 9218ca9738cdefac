#pragma once

#include <map>
#include <memory>
#include <string>

#include "game/gui/kit/button.h"

class GUIChatChannelTab;
class GUITextEdit;
struct ChatTabData;

/// What a tab of the chat is called and shows. It stands in the popup for tabs, and leaves with the tab.
class GUITabSettingsPanel : public GUIFrame {
public:
    /// onlyTab: it can't be deleted. room: how high the panel may be; what doesn't fit scrolls.
    static GUITabSettingsPanel* createTabSettingsPanel(GUIChatChannelTab* tab, bool onlyTab, int room);
    GUITabSettingsPanel(GUIChatChannelTab* tab, bool onlyTab, int room);

    void update(float dt) override;

private:
    GUIFrame* createChannels(const ChatTabData& data);
    GUIFrame* createKinds(const ChatTabData& data);
    void save();
    void remove();

    GUIChatChannelTab* tab;
    std::weak_ptr<GUIWidget> tabWidget;  // expires with the tab
    GUITextEdit* title;
    std::map<long, Gui::CheckButton*> channels;      // by bit
    std::map<std::string, Gui::CheckButton*> kinds;  // of system messages
};
