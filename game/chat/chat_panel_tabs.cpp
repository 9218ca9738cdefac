// The panel's tabs: the player's own ones, and those that come with his groups, his level and a fight.
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/services.h"
#include "game/data/chat.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/entry/text_edit.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

bool GUIChatPanel::isTyping() const { return textEdit->getIsAttached() || !textEdit->getWString().empty(); }

void GUIChatPanel::switchToTab(GUIChatChannelTab* tab) {
    if (!tab) return;
    World::sharedInstance()->getChatMessageData()->setChatTab(tab);
    channelTabs->setGearPressed(tab, false);
    refreshChannelCircles();
}

void GUIChatPanel::selectTab(GUIChatChannelTab* tab) {
    if (tab && channelTabs->selectTabById(tab->getId())) switchToTab(tab);
}

void GUIChatPanel::onTabTouched(bool again) {
    if (again && textEdit->getIsAttached()) return;
    World::sharedInstance()->gui()->getTabSettingsPopup()->close();
    GUIChatChannelTab* tab = channelTabs->getCurrentTab();
    const bool isNew = !tab;
    if (isNew) tab = channelTabs->addTab({.title = TRANSLATE("Новая вкладка")});
    if (!again) selectTab(tab);
    if (again || isNew) tab->showSettingsPanel(channelTabs->getOwnTabCount() == 1);
}

/// Null for a channel that the tables lack.
GUIChatChannelTab* GUIChatPanel::addTab(const std::string& channel) {
    static const std::map<std::string, std::string> tabs = {
        {"area", "common"}, {"trade", "trade"}, {"partySearch", "partysearch"},
        {"clan", "clan"},   {"party", "party"}, {"raid", "raid"}};
    const std::string id = "chatTab#" + tabs.at(channel);
    const long bit = ChatChannels::bit(channel);
    if (GUIChatChannelTab* const old = channelTabs->tabByDataId(id)) return old;
    if (!bit) return nullptr;
    return channelTabs->addTab({.id = id,
                                .title = core::services().translate(GUIChannelTabPanel::titleFromGame(id)),
                                .mask = ChatChannels::bit("user") | bit,
                                .sysOff = {"log"},
                                .showUnreadMessages = channel != "area"});
}

/// Who is typing stays where he is. The tab is kept from now on, until he deletes it or leaves the group.
void GUIChatPanel::openTab(const std::string& channel) {
    GUIChatChannelTab* const tab = addTab(channel);
    channelTabs->updateTabs();
    if (!isTyping()) selectTab(tab);
}

/// Those that his level and his groups have opened to the player.
static std::vector<std::string> openChannels() {
    std::vector<std::string> open = {"area"};
    if (user().checkTrade(false)) open.push_back("trade");
    if (user().checkPartySearch(false)) open.push_back("partySearch");
    if (user().checkClan()) open.push_back("clan");
    if (user().checkParty()) open.push_back("party");
    if (user().checkRaid()) open.push_back("raid");
    return open;
}

/// All that is kept for the player is loaded. A new connection changes no tab.
void GUIChatPanel::onUserInfo() {
    if (entered) return;
    entered = true;
    for (const std::string& channel : openChannels()) channels.insert(channel);
    setChannelTabsSettings();
    if (channelTabs->getChannelTabs().empty()) setDefaultChannelTabsSettings();
    channelTabs->selectFirstTab();
    switchToTab(channelTabs->getCurrentTab());
    if (isInTeamBattle()) createTeamTab();
    onUserMode();
    onUserCustomData("globalSettings");
    onUserCustomData("playersTabsFilters");
}

void GUIChatPanel::setDefaultChannelTabsSettings() {
    for (const std::string& channel : openChannels()) addTab(channel);
}

/// As the player has left them.
void GUIChatPanel::setChannelTabsSettings() {
    const core::Amf* const tabs = user().getChannelTabsParams().find("tabs");
    if (!tabs) return;
    std::map<long, ChatTabData> inOrder;
    for (const auto& [name, tab] : *tabs) {
        const auto value = [&tab = tab](const char* key) {
            const core::Amf* const found = tab.find(key);
            return found ? *found : core::Amf();
        };
        ChatTabData data{.id = value("id"),
                         .title = value("title"),
                         .mask = value("mask"),
                         .showUnreadMessages = value("showUnread")};
        for (const auto& [position, kind] : AmfLongMap<std::string>(value("sysOff")))
            data.sysOff.push_back(kind);
        if (data.title == GUIChannelTabPanel::titleFromGame(data.id))
            data.title = core::services().translate(data.title);
        if (!data.id.empty() && ChatChannels::checkTabForActual(data.mask)) inOrder[value("order")] = data;
    }
    for (const auto& [order, data] : inOrder)
        if (!channelTabs->tabByDataId(data.id)) channelTabs->addTab(data);
}

void GUIChatPanel::saveChannelTabs() {
    if (entered) channelTabs->updateTabs();
    switchToTab(channelTabs->getCurrentTab());
}

/// Who was writing there must look first where his words go now.
void GUIChatPanel::removeChannelTab(GUIChatChannelTab* tab) {
    const bool wasOpen = tab == channelTabs->getCurrentTab();
    channelTabs->removeTab(tab);
    if (channelTabs->getChannelTabs().empty()) addTab("area");
    if (wasOpen) {
        textEdit->detachWithIME();
        channelTabs->selectFirstTab();
    }
    saveChannelTabs();
}

void GUIChatPanel::onGroupInOut(const std::string& group, bool in) {
    channelsStale = true;  // the player's model may learn of it only now
    const bool isNews = in ? channels.insert(group).second : channels.erase(group) > 0;
    if (!entered || !isNews) return;
    if (in) return openTab(group);
    if (GUIChatChannelTab* const old = channelTabs->tabByDataId("chatTab#" + group)) removeChannelTab(old);
}

/// Channels have opened and closed.
void GUIChatPanel::checkChannels() {
    const long before = getSelectedChannelOfCurrentTab();
    channelTabs->checkSelectedChannels();
    if (getSelectedChannelOfCurrentTab() != before) textEdit->detachWithIME();
    refreshChannelCircles();
}

void GUIChatPanel::onUserLevelUp() {
    if (!entered) return;
    for (const std::string& channel : openChannels())
        if (channels.insert(channel).second) openTab(channel);
}

bool GUIChatPanel::isInTeamBattle() {
    return FightModel::shared()->inFight() && FightModel::shared()->getTeamBattle();
}

void GUIChatPanel::createTeamTab() {
    if (!entered) return;
    if (GUIChatChannelTab* const old = channelTabs->tabByDataId("team")) {
        old->clearTime = core::services().serverTime();
        return;
    }
    if (!ChatChannels::bit("fightTeam")) return;
    const std::string& fight = FightModel::shared()->getId();
    if (std::exchange(greetedIn, fight) != fight) {  // not again after each lost line
        World::sharedInstance()->getChatMessageData()->addLine(
            TRANSLATE("Вкладка текущего боя. Здесь вы можете общаться с другими воинами, которые сражаются "
                      "на вашей стороне, а также получать сообщения о ходе боя и его результатах."),
            ChatChannels::code("fightTeam"));
    }
    GUIChatChannelTab* const tab =
        channelTabs->addTab({.id = "team",
                             .title = TRANSLATE("Текущий бой"),
                             .mask = ChatChannels::bit("user") | ChatChannels::bit("fightTeam"),
                             .vitualMode = true,
                             .showUnreadMessages = true});
    if (getGlobalSetting("autoSelectTeamTab", true) && !isTyping()) selectTab(tab);
}

void GUIChatPanel::removeTeamTab() {
    if (GUIChatChannelTab* const tab = channelTabs->tabByDataId("team")) removeChannelTab(tab);
}

long GUIChatPanel::getSelectedChannelOfCurrentTab() const {
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    return tab ? tab->selectedChannel : 0;
}
