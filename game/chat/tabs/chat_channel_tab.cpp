/*
 * Decides which channels a player may use at the moment, and keeps for each chat tab the channel
 * it writes to. A tab holds its channels as a bit mask. ChatChannels reduces that mask to channels
 * that are offered and open, and the tab picks the first of them, or 0 if there is none. The state
 * of the player is asked anew at each call, so checkSelectedChannel has to run after he joins or
 * leaves a group.
 */
#include "game/chat/tabs/chat_channel_tab.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/chat/tabs/tab_settings_panel.h"
#include "game/core/services.h"
#include "game/data/chat.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace ChatChannels {

long code(const std::string& name) { return World::sharedInstance()->getEnum("chatChannel", name); }

long bit(const std::string& name) {
    const ChatChannel* const channel = World::sharedInstance()->getChannelByCode(name);
    return channel ? channel->bit : 0;
}

// The channel's table entry names the condition. A name not listed here, the empty one included,
// means that the channel is open to everybody.
bool isOpen(const ChatChannel& channel) {
    const UserVO& user = *World::sharedInstance()->user();
    const std::string& check = channel.checkFunction;
    if (check == "checkTrade") return user.checkTrade(false);
    if (check == "checkClan") return user.checkClan();
    if (check == "checkParty") return user.checkParty();
    if (check == "checkRaid") return user.checkRaid();
    if (check == "checkPartySearch") return user.checkPartySearch(false);
    if (check == "checkMentor") return user.checkMentor();
    return true;
}

std::vector<const ChatChannel*> offered() {
    std::vector<const ChatChannel*> channels;
    const long privateChannel = code("user");
    // A channel without a bit can't be stored in a mask, so it isn't offered. Private messages are
    // left out as well.
    for (const auto& [key, channel] : World::sharedInstance()->chatChannels)
        if (channel.bit && channel.channel != privateChannel && !channel.hideInSettings && isOpen(channel))
            channels.push_back(&channel);
    return channels;
}

std::vector<const ChatChannel*> channelsOfMask(long mask) {
    std::vector<const ChatChannel*> channels = offered();
    // The channel's whole value must be in the mask: with mask 6 the channel with bit 4 stays,
    // with mask 3 it goes.
    std::erase_if(channels, [=](const ChatChannel* it) { return (it->bit & mask) != it->bit; });
    return channels;
}

// False only if the mask names channels that count and each of them is closed, as with a lone clan
// channel after leaving the clan. A mask of 0, or one with just the private and team channels,
// gives true. Channels hidden in the settings count here, unlike in offered.
bool checkTabForActual(long mask) {
    bool hasChannels = false;
    const long privateChannel = code("user"), fightTeam = code("fightTeam");
    for (const auto& [key, channel] : World::sharedInstance()->chatChannels) {
        if (!channel.bit || (channel.bit & mask) != channel.bit) continue;
        if (channel.channel == privateChannel || channel.channel == fightTeam) continue;
        if (isOpen(channel)) return true;
        hasChannels = true;
    }
    return !hasChannels;
}

}  // namespace ChatChannels

GUIChatChannelTab::GUIChatChannelTab(const ChatTabData& data)
    : title(Gui::Kit::createLabel("", {72, 45, 23}, Gui::Default::Font::normal())) {
    GUIFrame* const body = GUIFrame::row(5);
    // The game's own tabs get no gear, so both pointers stay null. They are set together, which is
    // why the methods below test only one.
    if (!data.vitualMode) {
        gear = GUISprite::spriteWithName("static/data/gui/chat/btn_gear_normal.png");
        pressedGear = GUISprite::spriteWithName("static/data/gui/chat/btn_gear_pressed.png");
        body->addWidget(gear)->addWidget(pressedGear);
        setGearInVisible();
    }
    body->addWidget(title);
    setBody(body);
    setData(data);
}

void GUIChatChannelTab::setData(const ChatTabData& newData) {
    data = newData;
    title->setString(core::services().translate(data.title));
    // A new mask may lack the channel chosen before, so the choice starts over.
    selectDefaultChannel();
}

void GUIChatChannelTab::selectDefaultChannel() {
    const auto channels =
        data.vitualMode ? std::vector<const ChatChannel*>() : ChatChannels::channelsOfMask(data.mask);
    selectedChannel = channels.empty() ? 0 : channels.front()->channel;
}

void GUIChatChannelTab::checkSelectedChannel() {
    const auto channels = ChatChannels::channelsOfMask(data.mask);
    // The player's choice survives as long as its channel is open and in the mask; otherwise the
    // first one takes over.
    if (std::ranges::find(channels, selectedChannel, &ChatChannel::channel) == channels.end())
        selectDefaultChannel();
}

void GUIChatChannelTab::setGearInVisible() {
    if (!gear) return;
    gear->setIsVisible(false);
    pressedGear->setIsVisible(false);
}

void GUIChatChannelTab::setGearPressed(bool pressed) {
    if (!gear) return;
    gear->setIsVisible(!pressed);
    pressedGear->setIsVisible(pressed);
}

void GUIChatChannelTab::showSettingsPanel(bool onlyTab) {
    if (data.vitualMode) return;
    constexpr int Offset = 170, Arrow = 30;
    const MainGUI& screen = *World::sharedInstance()->gui();
    // The room is what lies between the tab's lower edge and the bottom of the screen, less the
    // arrow. On a screen of 600 with the edge at 100 it is 470, and the panel shortens its list to
    // that.
    const int room = screen.getHeight() - int(toWorld({0, float(getHeight())}).y) - Arrow;
    Gui::Popup* const popup = screen.getTabSettingsPopup();
    popup->open(GUITabSettingsPanel::createTabSettingsPanel(this, onlyTab, room), this,
                Place::CentreX | Place::Bottom, false, Offset);
    setGearPressed(true);
    // The settings can delete their own tab before the popup closes, so the callback asks the weak
    // pointer before it touches the gear.
    popup->onCloseCallback = [this, alive = getWeak()] {
        if (!alive.expired()) setGearPressed(false);
    };
}
