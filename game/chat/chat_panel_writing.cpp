// The panel's tabs, and what the player writes there.
#include <ctime>

#include "engine/containers.h"
#include "engine/log.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_user_box.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/chat.h"
#include "game/data/find.h"
#include "game/events/records/player_data.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/game_services.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

enum { ChannelIcon = -145, Lock = -157, OnlyMyMessages = -155, Clear = -154 };

UserVO& user() { return *World::sharedInstance()->user(); }

GUIChatPanel* chat() {
    MainGUI* const screen = World::sharedInstance()->gui();
    return screen ? screen->getChatPanel() : nullptr;
}

ChatMessageData& messages() { return *World::sharedInstance()->getChatMessageData(); }

bool globalSetting(const char* name, bool missing) {
    const core::Amf* const value = user().globalSettings.find(name);
    return value ? bool(*value) : missing;
}

void addLine(const std::string& text, long channel) {
    ChatMessage line;
    line.setMsg(text);
    line.setMsgTime(double(std::time(nullptr)));
    line.setFrom("SYSTEM");
    line.setChannel(channel);
    messages().addMessage(line);
}

}  // namespace

void GUIChatPanel::installServices() {
    PlayerServices& player = playerServices();
    player.tabsView = [](int tab) -> PlayersView* { return chat() ? chat()->getUsersList(tab) : nullptr; };
    player.addClanTab = [](bool select) {
        if (chat()) chat()->addClanTab(select);
    };
    player.removeClanTab = [] {
        if (chat()) chat()->removeClanTab();
    };
    player.selectedChannel = [] { return chat() ? chat()->getSelectedChannelOfCurrentTab() : 0L; };
    player.addChatMessage = [](const ChatMessage& line) { messages().addMessage(line); };

    Gui::GameServices& widgets = Gui::game();
    widgets.writeTo = [](const std::string& nick) {
        if (chat()) chat()->addMessageToUser(nick);
    };
    widgets.writePrivatelyTo = [](const std::set<std::string>& nicks) {
        if (chat()) chat()->addPrivateMessagesNicks(nicks);
    };
    widgets.chatMessage = [](int row) { return messages().getChatMessageByRow(row); };
    widgets.printInChat = [](const std::string& text) {
        if (chat() && chat()->getSelectedChannelOfCurrentTab())
            addLine(text, chat()->getSelectedChannelOfCurrentTab());
    };
}

// Tabs

bool GUIChatPanel::isTyping() const { return textEdit->getIsAttached() || !textEdit->getWString().empty(); }

void GUIChatPanel::switchToTab(GUIChatChannelTab* tab) {
    if (!tab) return;
    messages().setChatTab(tab);
    channelTabs->setGearPressed(tab, false);
    refreshChannelCircles();
}

void GUIChatPanel::selectTab(GUIChatChannelTab* tab) {
    if (tab && channelTabs->selectTabById(tab->getId())) switchToTab(tab);
}

/// Null for a channel that the tables lack.
GUIChatChannelTab* GUIChatPanel::addTab(const std::string& channel) {
    static const std::map<std::string, std::pair<std::string, std::string>> tabs = {
        {"area", {"common", "Основной"}},
        {"trade", {"trade", "Торговый"}},
        {"partySearch", {"partysearch", "Поиск группы"}},
        {"clan", {"clan", "Клановый"}},
        {"party", {"party", "Групповой"}},
        {"raid", {"raid", "Рейд"}}};
    const auto& [name, title] = tabs.at(channel);
    const long bit = ChatChannels::bit(channel);
    if (GUIChatChannelTab* const old = channelTabs->tabByDataId("chatTab#" + name)) return old;
    if (!bit) return nullptr;
    return channelTabs->addTab({.id = "chatTab#" + name,
                                .title = core::services().translate(title),
                                .mask = ChatChannels::bit("user") | bit,
                                .sysOff = {"log"},
                                .showUnreadMessages = channel != "area"});
}

/// All that is kept for the player is loaded. A new connection changes no tab.
void GUIChatPanel::onUserInfo() {
    if (entered) return;
    entered = true;
    restoreTabs();
    if (channelTabs->getChannelTabCount() == 0) {
        addTab("area");
        if (user().checkTrade(false)) addTab("trade");
        if (user().checkPartySearch(false)) addTab("partySearch");
        if (user().checkClan()) addTab("clan");
        if (user().checkParty()) addTab("party");
        if (user().checkRaid()) addTab("raid");
    }
    channelTabs->selectFirstTab();
    switchToTab(channelTabs->getCurrentTab());
    for (const auto& [type, list] : usersLists) list->setFilterSettings();
    onUserCustomData("globalSettings");
}

void GUIChatPanel::restoreTabs() {
    const core::Amf* const tabs = user().chatParams.find("tabs");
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
        if (!data.id.empty() && ChatChannels::isUsable(data.mask)) inOrder[value("order")] = data;
    }
    for (const auto& [order, data] : inOrder)
        if (!channelTabs->tabByDataId(data.id)) channelTabs->addTab(data);
}

void GUIChatPanel::saveChannelTabs() {
    if (entered) channelTabs->updateTabs();
    switchToTab(channelTabs->getCurrentTab());
}

void GUIChatPanel::removeChannelTab(GUIChatChannelTab* tab) {
    const bool wasOpen = tab == channelTabs->getCurrentTab();
    channelTabs->removeTab(tab);
    if (wasOpen) channelTabs->selectFirstTab();
    saveChannelTabs();
}

void GUIChatPanel::onGroupInOut(const std::string& group, bool in) {
    channelsStale = true;  // the player's model may learn of it only now
    if (!entered) return;
    GUIChatChannelTab* const old = channelTabs->tabByDataId("chatTab#" + group);
    if (!in && old) removeChannelTab(old);
    if (!in || old) return;
    GUIChatChannelTab* const tab = addTab(group);
    if (!isTyping()) selectTab(tab);
}

void GUIChatPanel::onUserLevelUp() {
    if (!entered) return;
    if (user().checkTrade(true)) addTab("trade");
    if (user().checkPartySearch(true)) addTab("partySearch");
}

void GUIChatPanel::createTeamTab() {
    if (GUIChatChannelTab* const old = channelTabs->tabByDataId("team")) {
        old->clearTime = int(core::services().serverTime());
        return;
    }
    if (!ChatChannels::bit("fightTeam")) return;
    addLine(
        TRANSLATE("Вкладка текущего боя. Здесь вы можете общаться с другими воинами, которые сражаются на "
                  "вашей стороне, а также получать сообщения о ходе боя и его результатах."),
        ChatChannels::code("fightTeam"));
    GUIChatChannelTab* const tab =
        channelTabs->addTab({.id = "team",
                             .title = TRANSLATE("Текущий бой"),
                             .mask = ChatChannels::bit("user") | ChatChannels::bit("fightTeam"),
                             .vitualMode = true,
                             .showUnreadMessages = true});
    if (globalSetting("autoSelectTeamTab", true) && !isTyping()) selectTab(tab);
}

void GUIChatPanel::removeTeamTab() {
    if (GUIChatChannelTab* const tab = channelTabs->tabByDataId("team")) removeChannelTab(tab);
}

long GUIChatPanel::getSelectedChannelOfCurrentTab() const {
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    return tab ? tab->selectedChannel : 0;
}

// Messages

void GUIChatPanel::onChatMessagesUpdate() { messageList->refresh(); }

void GUIChatPanel::onMessageToMe() {
    if (!chatOpen && !isTyping()) textEdit->setString(TRANSLATE("Есть сообщения адресованные вам!"));
}

/// Lines for developers would push the players' messages out, so they need a channel of their own.
void GUIChatPanel::print(const std::string& text) {
    if (findBy(World::sharedInstance()->chatChannels, &ChatChannel::channel, 0L)) return addLine(text, 0);
    engine::androidLog(engine::LogDebug, "Vesko", "%s", text.c_str());
}

// Writing

void GUIChatPanel::refreshChannelCircles() {
    channelIconsFrame->removeAllWidgets();
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    const long selected = tab ? tab->selectedChannel : 0;
    for (const ChatChannel* const channel : tab && !tab->data.vitualMode
                                                ? ChatChannels::ofMask(tab->data.mask)
                                                : std::vector<const ChatChannel*>()) {
        GUISprite* const icon = GUISprite::spriteWithName("static/data/gui/chat/channels/chatChannelIcon" +
                                                          std::to_string(channel->iconType) +
                                                          (channel->channel == selected ? "s.png" : ".png"));
        icon->setId(int(channel->channel));
        icon->setDelegate(this, ChannelIcon);
        channelIconsFrame->addWidget(icon);
    }
    textEdit->setWidthAndHeight(inputWidth - 3 - channelIconsFrame->getWidth(), 28);
    const ChatChannel* const channel =
        findBy(World::sharedInstance()->chatChannels, &ChatChannel::channel, selected);
    const bool hasLanguage = channel && channel->langDepend;
    if (hasLanguage && !curLangBit) {
        const auto language = World::sharedInstance()->gui()->getServerLanguageOptional();
        if (language) curLangBit = World::sharedInstance()->getEnum("langs", *language);
    }
    textEdit->setCurLangBit(hasLanguage ? curLangBit : 0);
}

void GUIChatPanel::setCurLangBit(long bit) {
    curLangBit = bit;
    refreshChannelCircles();
}

void GUIChatPanel::onUserCustomData(const std::string& key) {
    if (key == "globalSettings") textEdit->getLockButton()->setIsSelected(globalSetting("lockChat", false));
    if (key == "playersTabsFilters")
        for (const auto& [type, list] : usersLists) list->setFilterSettings();
}

void GUIChatPanel::onButton(GUIWidget* sender, int id) {
    GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    if (id == ChannelIcon && tab) {
        tab->selectedChannel = sender->getId();
        refreshChannelCircles();
    } else if (id == Clear && tab) {
        tab->clearTime = int(core::services().serverTime());
        messages().setChatTab(tab);
    } else if (id == Lock) {
        sender->setIsSelected(!sender->getIsSelected());
        user().globalSettings["lockChat"] = sender->getIsSelected();
        user().saveGlobalSettings();
    } else if (id == OnlyMyMessages) {
        sender->setIsSelected(!sender->getIsSelected());
        Net::setMode("chatPersonal", sender->getIsSelected());
    }
}

void GUIChatPanel::addMessageToUser(const std::string& nick) {
    if (nick.empty()) return;
    auto state = GUIChatUserBox::Normal;
    for (const auto& item : textEdit->getPromptItems()) {
        const auto* const box = dynamic_cast<GUIChatUserBox*>(item.get());
        if (!box) continue;
        if (box->getNick() == nick) return;
        state = box->getVisualState();
    }
    textEdit->addToPrompt(GUIChatUserBox::userBox(textEdit, nick, state));
}

void GUIChatPanel::addPrivateMessagesNicks(const std::set<std::string>& nicks) {
    if (nicks.empty()) return;
    textEdit->clearPrompt();
    for (const std::string& nick : nicks)
        if (!nick.empty())
            textEdit->addToPrompt(GUIChatUserBox::userBox(textEdit, nick, GUIChatUserBox::Red));
}

void GUIChatPanel::sendTypedMessage() {
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    const std::string text = engine::toUtf8(textEdit->getWString());
    if (!tab || text.empty()) return;
    long channel = tab->selectedChannel;
    if (!channel) channel = ChatChannels::code(tab->data.vitualMode ? "fightTeam" : "area");
    std::list<std::string> recipients;
    for (const auto& item : textEdit->getPromptItems()) {
        const auto* const box = dynamic_cast<GUIChatUserBox*>(item.get());
        if (!box) continue;
        recipients.push_back(box->getNick());
        if (box->getVisualState() == GUIChatUserBox::Red) channel = ChatChannels::code("user");
    }
    if (!canSendMsg(channel)) return;
    const std::string language = World::sharedInstance()->getEnum("langs", curLangBit);
    if (Net::sendChatMessage(text, recipients, channel, language) < 0) return;
    textEdit->setWString(L"");
    if (!globalSetting("lockChat", false)) textEdit->clearPrompt();
}

/// A silenced player reads how long he has to wait. His clan still hears him.
bool GUIChatPanel::canSendMsg(long channel) const {
    const GagSet& gag = user().gag;
    const int left = int(gag.time - core::services().serverTime());
    if (!gag.period || left <= 0 || channel == ChatChannels::code("clan")) return true;
    std::string notice =
        Vesko::format(TRANSLATE("На Вас наложено Заклинание тишины. Вы не можете писать в чат еще %s"),
                      Utils::secondsToStr(left, false, 2));
    if (!gag.reason.empty()) notice += " " + TRANSLATE("Причина") + ": " + gag.reason;
    addLine(notice, channel);
    return false;
}
