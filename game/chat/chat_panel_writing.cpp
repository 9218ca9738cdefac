// What the player reads and writes in the panel.
#include <algorithm>

#include "engine/containers.h"
#include "engine/log.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_user_box.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/select_chat_language_frame.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/chat.h"
#include "game/data/find.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

// The action ids by which onButton tells its senders apart. They are separate from a widget's own
// id, which carries data: the channel number for ChannelIcon, the smile's id for Smiley.
enum {
    ChannelIcon = -145,
    Clear = -154,
    OnlyMyMessages = -155,
    Smileys = -156,
    Lock = -157,
    LanguageFlag = -168,
    Smiley = -170
};

// Null as long as there is no main screen, so callers test the result before they use it.
GUIChatPanel* chat() {
    MainGUI* const screen = World::sharedInstance()->gui();
    return screen ? screen->getChatPanel() : nullptr;
}

ChatMessageData& messages() { return *World::sharedInstance()->getChatMessageData(); }

/// All that everybody may use, eight in a row.
GUIFrame* createSmileys(GUIWidget* panel) {
    constexpr size_t InRow = 8;
    constexpr int CellSize = 30;
    std::vector<const Smile*> smiles;
    for (const auto& [code, smile] : World::sharedInstance()->smiles)
        if (!smile.personal && !smile.picture.empty()) smiles.push_back(&smile);
    // Smiles with the same order keep the sequence in which the world's container gave them,
    // because the sort is stable.
    std::ranges::stable_sort(smiles, {}, &Smile::order);

    GUIFrame* const rows = GUIFrame::column(0, Place::Left | Place::CentreY);
    rows->setClientMargin(15, 15, 15, 15);
    rows->addTileset(
        Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    GUIFrame* line = nullptr;
    for (size_t i = 0; i < smiles.size(); ++i) {
        // A new line starts at 0, 8, 16 and so on. Ten smiles give one line of eight and one of
        // two, and no smiles give an empty column.
        if (i % InRow == 0) rows->addWidget(line = GUIFrame::row(), 0, int(i));
        GUIFrame* const cell = GUIFrame::frame(CellSize, CellSize);
        cell->setLayoutAnchor(Place::Centre)->setLayout(GUIFrame::Row);
        cell->addWidget(GUILazySprite::lazySprite(smiles[i]->picture, Image::m_retina));
        // The id is how a touch finds its smile again: onButton gets the cell as the sender and
        // looks the id up with getSmileById.
        cell->setId(int(smiles[i]->id));
        cell->setDelegate(panel, Smiley);
        line->addWidget(cell);
    }
    return rows;
}

}  // namespace

// Fills the function tables through which other code reaches the chat without holding the panel.
// Each function that needs the panel asks chat() at the moment of the call, so none of them keeps
// a pointer to a panel that has been replaced. Without a panel they do nothing, or return null or
// 0.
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
    widgets.complain = [](const ChatMessage& about) {
        return int(Net::complain("chat", about.getFrom(), about.getMsg(), about.getMsgTime(),
                                 about.getChannel(), about.getKey(), about.getLang()));
    };
    widgets.printInChat = [](const std::string& text) {
        // Channel 0 stands for no panel or no selected channel, and then the text is dropped.
        const long channel = chat() ? chat()->getSelectedChannelOfCurrentTab() : 0;
        if (channel) messages().addLine(text, channel);
    };
}

// Messages

void GUIChatPanel::onChatMessagesUpdate() { messagesStale = true; }

void GUIChatPanel::onMessageToMe() {
    // The hint is written into the input itself, so it must not come while the player is typing:
    // it would replace his text.
    if (!chatOpen && !isTyping()) textEdit->setString(TRANSLATE("Есть сообщения адресованные вам!"));
}

/// Numbered lines for developers. They would push the players' messages out, so they need a channel of their
/// own.
void GUIChatPanel::print(const std::string& text) {
    // Shared by all calls and raised before use, so the first line printed is number 1001.
    static long lines = 1000;
    // The developers' channel is the one numbered 0. When the world has no such channel, the text
    // goes to the device's log instead.
    if (findBy(World::sharedInstance()->chatChannels, &ChatChannel::channel, 0L))
        return messages().addLine(text, 0, std::to_string(++lines));
    engine::androidLog(engine::LogDebug, "Vesko", "%s", text.c_str());
}

// Writing

void GUIChatPanel::refreshChannelCircles() {
    // Rebuilds the channel icons from nothing, then fits the input to them and gives it the
    // language. It has to run again after a change of the selected channel or of curLangBit.
    // Without a tab, or with a tab in vitualMode, there are no icons.
    channelIconsFrame->removeAllWidgets();
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    const long selected = tab ? tab->selectedChannel : 0;
    for (const ChatChannel* const channel : tab && !tab->data.vitualMode
                                                ? ChatChannels::channelsOfMask(tab->data.mask)
                                                : std::vector<const ChatChannel*>()) {
        // The selected channel has a picture of its own: iconType 2 gives chatChannelIcon2s.png
        // when selected and chatChannelIcon2.png otherwise.
        GUISprite* const icon = GUISprite::spriteWithName("static/data/gui/chat/channels/chatChannelIcon" +
                                                          std::to_string(channel->iconType) +
                                                          (channel->channel == selected ? "s.png" : ".png"));
        icon->setId(int(channel->channel));
        icon->setDelegate(this, ChannelIcon);
        channelIconsFrame->addWidget(icon);
    }
    // The input takes the width that the icons leave, so this must follow the loop. With
    // inputWidth 400 and icons 60 wide it gets 337.
    textEdit->setWidthAndHeight(inputWidth - 3 - channelIconsFrame->getWidth(), 28);
    const ChatChannel* const channel =
        findBy(World::sharedInstance()->chatChannels, &ChatChannel::channel, selected);
    const bool hasLanguage = channel && channel->langDepend;
    // The server's language is only a default: it is taken when no bit has been set yet, and a
    // later choice of the player stays.
    if (hasLanguage && !curLangBit) {
        const auto language = World::sharedInstance()->gui()->getServerLanguageOptional();
        if (language) curLangBit = World::sharedInstance()->getEnum("langs", *language);
    }
    // A channel that doesn't depend on the language gets 0. curLangBit itself is kept, so the
    // choice is back when the player returns to a channel that does.
    textEdit->setCurLangBit(hasLanguage ? curLangBit : 0);
}

void GUIChatPanel::setCurLangBit(long bit) {
    curLangBit = bit;
    refreshChannelCircles();
}

// Tells a setting that was never stored from one stored as false: the caller's value stands in
// only for the first.
bool GUIChatPanel::getGlobalSetting(const char* name, bool missing) {
    const core::Amf* const value = user().globalSettings.find(name);
    return value ? bool(*value) : missing;
}

void GUIChatPanel::onUserCustomData(const std::string& key) {
    if (key == "globalSettings")
        textEdit->getLockButton()->setIsSelected(getGlobalSetting("lockChat", false));
    if (key == "playersTabsFilters")
        for (const auto& [type, list] : usersLists) list->setFilterSettings();
}

// Brings the button in line with the mode stored for the user. onButton also calls it to undo a
// switch that wasn't accepted.
void GUIChatPanel::onUserMode() {
    textEdit->getOnlyMyMessagesButton()->setIsSelected(user().mode.chatPersonal);
}

void GUIChatPanel::onButton(GUIWidget* sender, int id) {
    GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    switch (id) {
        case ChannelIcon:
            if (tab) tab->selectedChannel = sender->getId();
            refreshChannelCircles();
            break;
        case Clear:
            // Clearing deletes nothing here. It stamps the tab with the server's time, and the tab
            // is then handed to the messages again so that they take the new stamp into account.
            if (tab) tab->clearTime = core::services().serverTime();
            messages().setChatTab(tab);
            break;
        case Lock:
            sender->setIsSelected(!sender->getIsSelected());
            user().globalSettings["lockChat"] = sender->getIsSelected();
            user().saveGlobalSettings();
            break;
        case OnlyMyMessages:
            // The button changes at once, before the server answers. If the reply isn't an
            // acceptance, onUserMode sets it back from the stored mode. The weak pointer covers a
            // panel that is gone by then.
            sender->setIsSelected(!sender->getIsSelected());
            awaitReply(Net::setMode("chatPersonal", sender->getIsSelected()),
                       [this, alive = getWeak()](const Reply& reply) {
                           if (!alive.expired() && !reply.isAccepted()) onUserMode();
                       });
            break;
        case Smileys:
            textEdit->attachWithIME();
            openPicker(createSmileys(this), sender);
            break;
        case Smiley:
            // The code goes to the end of the text, wherever the cursor is. The picker isn't
            // closed here, so several smiles can be added in a row.
            if (const Smile* const smile = World::sharedInstance()->getSmileById(sender->getId()))
                textEdit->setWString(textEdit->getWString() + engine::toWide(smile->code));
            break;
        case LanguageFlag:
            // Opens only if the player has a language besides the current one. With langs 0b011
            // and the current bit 0b001, 0b010 remains and there is a choice; with langs 0b001
            // nothing remains.
            if (user().mode.langs & ~curLangBit)
                openPicker(GUISelectChatLanguageFrame::createLangFrame(), sender);
            break;
    }
}

// Smileys and languages share one popup. The content and the button are remembered because
// placePicker needs both to open it again in a new place.
void GUIChatPanel::openPicker(GUIFrame* content, GUIWidget* target) {
    picker = content;
    pickerTarget = target;
    Gui::Popup* const popup = World::sharedInstance()->gui()->getChatLangsPopup();
    popup->open(content, target, Place::CentreX | Place::Bottom);
}

/// It follows its button when the keyboard moves that.
void GUIChatPanel::placePicker() const {
    Gui::Popup* const popup = World::sharedInstance()->gui()->getChatLangsPopup();
    // picker may still be set after the popup has closed, so the popup is asked too. Otherwise a
    // move of the keyboard would bring a closed picker back.
    if (picker && popup->getIsOpen()) popup->open(picker.get(), pickerTarget, Place::CentreX | Place::Bottom);
}

// Whom the message is for

std::vector<GUIChatPanel::Recipient> GUIChatPanel::getRecipients() const {
    // The boxes in the prompt are the record of the recipients, so nicks and states are read from
    // them on each call. Prompt items of other types are skipped.
    std::vector<Recipient> recipients;
    for (const auto& item : textEdit->getPromptItems())
        if (const auto* const box = dynamic_cast<GUIChatUserBox*>(item.get()))
            recipients.emplace_back(box->getNick(), box->getVisualState());
    return recipients;
}

void GUIChatPanel::addRecipient(const Recipient& recipient) {
    if (!recipient.first.empty())
        textEdit->addToPrompt(GUIChatUserBox::userBox(textEdit, recipient.first, recipient.second));
}

/// Private when the last one is.
void GUIChatPanel::addMessageToUser(const std::string& nick) {
    // A nick that is already there keeps its box and its state. After Ann (Normal) and Bob (Red),
    // a new Cid becomes Red; in an empty prompt he would be Normal.
    const auto others = getRecipients();
    if (std::ranges::find(others, nick, &Recipient::first) == others.end())
        addRecipient({nick, others.empty() ? GUIChatUserBox::Normal : others.back().second});
}

void GUIChatPanel::addPrivateMessagesNicks(const std::set<std::string>& nicks) {
    // New nicks replace the former recipients, but an empty set leaves the prompt as it is.
    if (!nicks.empty()) textEdit->clearPrompt();
    for (const std::string& nick : nicks) addRecipient({nick, GUIChatUserBox::Red});
}

// Sending

void GUIChatPanel::sendTypedMessage() {
    // Sends the typed text and empties the input without waiting for the reply. Every early return
    // comes before the input is touched, so a message that can't go out stays there for another
    // try.
    const GUIChatChannelTab* const tab = channelTabs->getCurrentTab();
    const std::wstring text = textEdit->getWString();
    if (!tab || text.empty()) return;
    long channel = tab->selectedChannel;
    // With no channel selected, the kind of tab decides: fightTeam in vitualMode, area elsewhere.
    if (!channel) channel = ChatChannels::code(tab->data.vitualMode ? "fightTeam" : "area");
    const auto recipients = getRecipients();
    std::list<std::string> nicks;
    for (const auto& [nick, state] : recipients) {
        nicks.push_back(nick);
        // One private recipient makes the whole message private. With Ann Normal and Bob Red it
        // goes to the channel "user", and both nicks are sent.
        if (state == GUIChatUserBox::Red) channel = ChatChannels::code("user");
    }
    // Asked only now that the channel is final, because a silenced player may still write to his
    // clan.
    if (!canSendMsg(channel)) return;
    const std::string language = World::sharedInstance()->getEnum("langs", curLangBit);
    const long command = Net::sendChatMessage(engine::toUtf8(text), nicks, channel, language);
    if (command < 0) return;
    textEdit->setWString(L"");
    // With the lock on, the recipients stay for the next message.
    if (!getGlobalSetting("lockChat", false)) textEdit->clearPrompt();
    // Text and recipients are captured as copies, since the input has been emptied by now. Only an
    // outright refusal brings them back.
    awaitReply(command, [=, this, alive = getWeak()](const Reply& reply) {
        if (!alive.expired() && reply.outcome == Reply::Refused) takeBack(text, recipients);
    });
}

/// The server has refused the message. Who has begun another one keeps that.
void GUIChatPanel::takeBack(const std::wstring& text, const std::vector<Recipient>& recipients) {
    if (!textEdit->getWString().empty()) return;
    textEdit->setWString(text);
    // Boxes may still be there, kept by the lock or added since. Without this the recipients would
    // stand in the prompt twice.
    textEdit->clearPrompt();
    for (const Recipient& recipient : recipients) addRecipient(recipient);
}

/// A silenced player reads how long he has to wait, in whatever tab he is. His clan still hears him.
bool GUIChatPanel::canSendMsg(long channel) const {
    const GagSet& gag = user().gag;
    // Seconds that remain: gag.time 1000 at server time 940 gives 60. At zero or below the silence
    // is over, even if the period is still set.
    const int left = int(gag.time - core::services().serverTime());
    if (!gag.period || left <= 0 || channel == ChatChannels::code("clan")) return true;
    std::string notice =
        Vesko::format(TRANSLATE("На Вас наложено Заклинание тишины. Вы не можете писать в чат еще %s"),
                      Utils::secondsToStr(left, false, 2));
    if (!gag.reason.empty()) notice += " " + TRANSLATE("Причина") + ": " + gag.reason;
    // The notice goes to the channel he tried to write to if that one is shown, and to "user" if
    // it isn't.
    messages().addLine(notice, messages().isChannelShown(channel) ? channel : ChatChannels::code("user"));
    return false;
}
