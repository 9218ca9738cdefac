/*
 * Keeps the latest chat lines and turns them into markup for a list with a time and a text column.
 * Lines from the server and from the game itself meet in addMessage(), which stores them in
 * allRows and, if the current tab shows them, also in rows. setChatTab() rebuilds rows from
 * allRows, so switching tabs loses nothing. The delegate hears of changes, and listView_CellData()
 * then makes the text of a cell on demand.
 */
#include "game/chat/chat_message_data.h"

#include <algorithm>
#include <ctime>
#include <list>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/tabs/chat_channel_tab.h"
#include "game/core/faction.h"
#include "game/core/format.h"
#include "game/core/html_color.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/chat.h"
#include "game/data/find.h"
#include "game/gui/text/rich_text_view.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"

namespace {

constexpr size_t MostRows = 70;
constexpr long FromGame = 1, FromServer = 2;
constexpr engine::Rgb Private{177, 0, 0}, Own{0, 56, 0};
constexpr engine::Rgb FromRozed{126, 59, 48},
    FromZuved{66, 86, 125};  // who writes; a shade off the usual colours

const std::string& myNick() { return World::sharedInstance()->user()->nick; }

std::string colorText(const engine::Rgb& color) { return HtmlColor(color).format(HtmlColor::Hexadecimal); }

std::string userTag(const std::string& nick, const engine::Rgb& color) {
    // The nick is made plain so that markup characters in it can't break the tag.
    return "{user " + GUIRichTextView::plainText(nick) + ",0," + colorText(color) + "}";
}

/// A recipient is "nick" or "nick:faction".
std::string nickOf(const std::string& recipient) { return recipient.substr(0, recipient.find(':')); }

bool isPrivate(const ChatMessage& message) {
    return !ChatMessageData::isSystemMsg(message) && message.getChannel() == ChatChannels::code("user");
}

std::string joinUsers(const AmfLongMap<std::string>& to, bool isPrivate) {
    std::vector<std::string> users;
    for (const auto& [id, recipient] : to) {
        const std::string nick = nickOf(recipient);
        if (isPrivate) {
            users.push_back(userTag(nick, Private));
        } else if (nick == myNick()) {
            users.push_back(userTag(nick, Own));
        } else if (nick.size() < recipient.size()) {
            // A longer recipient has a faction after the colon, read from its last character:
            // "Nick:2" gives 2.
            users.push_back(userTag(nick, factionColour(recipient.back() - '0')));
        } else {
            users.push_back("{sys " + GUIRichTextView::plainText(nick) + "}");
        }
    }
    return Utils::join(users, ", ");
}

/// Players can name things of the game and smile. All else is shown as they typed it, or they could speak
/// with another's voice and open pages under a finger.
std::string playerText(const std::string& text) {
    // In small letters, because the tag's name is lowered before the search.
    static const std::set<std::string> allowed = {"item", "useritem", "aucitem", "obj", "event", "fight"};
    std::list<std::string> blocks;
    GUIRichTextView::getTextToBlocks(blocks, text);
    std::string markup;
    for (const std::string& block : blocks) {
        if (GUIRichTextView::isSmile(block)) {
            // The first and last characters are dropped and parentheses put round the rest.
            markup += "(" + GUIRichTextView::plainText(block.substr(1, block.size() - 2)) + ")";
            continue;
        }
        // A tag without a blank has no arguments and is shown as text.
        const size_t blank = block.find(' ');
        const bool isTag = GUIRichTextView::isTag(block) && blank != std::string::npos &&
                           allowed.contains(Utils::strlwr(block.substr(1, blank - 1)));
        if (!isTag) {
            markup += GUIRichTextView::plainText(block);
            continue;
        }
        // For "{item 5,Sword}" the blank is at 5, the name is "item" and this takes the 7
        // characters "5,Sword". Each argument is made plain on its own, so the commas between them
        // still separate.
        std::vector<std::string> arguments =
            Utils::split(block.substr(blank + 1, block.size() - blank - 2), ',');
        for (std::string& argument : arguments) argument = GUIRichTextView::plainText(argument);
        markup += block.substr(0, blank + 1) + Utils::join(arguments, ",") + "}";
    }
    return markup;
}

std::string timeText(const ChatMessage& message) {
    // The offset is added first and the sum read as UTC, so the device's own time zone plays no
    // part.
    const auto seconds = std::time_t(message.getMsgTime() + double(world().getTimezoneOffset()));
    std::tm time{};
    gmtime_r(&seconds, &time);
    engine::Rgb color = HtmlColor(ChatMessageData::kindToHtmlColor(message.getKind()));
    // The later test wins: private and system lines take the private colour even when they are
    // from or to the player.
    if (message.getFrom() == myNick() || ChatMessageData::isMsgToMe(message.getTo())) color = Own;
    if (isPrivate(message) || ChatMessageData::isSystemMsg(message)) color = Private;
    return Vesko::format("{sys %02i:%02i,%s}", time.tm_hour, time.tm_min, colorText(color));
}

std::string messageText(const ChatMessage& message) {
    std::string text;
    // Tested first, so the game's own lines keep their plain sender whatever their channel.
    if (message.getFilter() == FromGame) {
        text = "{sys " + message.getFrom() + "," + colorText(Private) + "}";
    } else if (isPrivate(message)) {
        text = userTag(message.getFrom(), Private);
    } else if (message.getFrom() == myNick()) {
        text = userTag(message.getFrom(), Own);
    } else {
        text = userTag(message.getFrom(), HtmlColor(ChatMessageData::kindToHtmlColor(message.getKind())));
        if (ChatMessageData::isSystemMsg(message))
            text += "{sys " + TRANSLATE("Глас Небесный") + "," + colorText(FromRozed) + "}";
    }
    if (!message.getTo().empty()) text += " » <b>" + joinUsers(message.getTo(), isPrivate(message)) + "</b>";
    return text + ": " + ChatMessageData::coloredText(message);
}

}  // namespace

// Lines come

void ChatMessageData::onMessage(Message* message) {
    const auto* const news = dynamic_cast<ServerMessage*>(message);
    auto* const line = news ? dynamic_cast<ChatMessage*>(news->getEvent()) : nullptr;
    // Other messages give null here. Lines of ignored players are never stored, so they don't
    // appear when the player is no longer ignored.
    if (!line || World::sharedInstance()->user()->isIgnored(line->getFrom())) return;
    // Replaces any value the line came with, so that messageText() doesn't take it for one of the
    // game's own.
    line->setFilter(FromServer);
    addMessage(*line);
}

void ChatMessageData::addMessage(const ChatMessage& message) {
    const RowType row = newRow(message);
    allRows.push_back(row);
    bool hasChanged = false;
    if (allRows.size() > MostRows) {
        // rows holds a part of allRows in the same order, so the oldest line, if shown at all, is
        // its first. It must be compared before allRows drops it.
        hasChanged = !rows.empty() && rows.front().hash == allRows.front().hash;
        if (hasChanged) rows.pop_front();
        allRows.pop_front();
    }
    const bool isNewShown = isShown(message);
    if (isNewShown) rows.push_back(row);
    if (hasChanged || isNewShown) notifySubscribers();
    // Only for lines the current tab shows, and after the list has been told to update.
    if (isNewShown && isMsgToMe(message.getTo()) && getDelegate()) delegate->onMessageToMe();
}

void ChatMessageData::addLine(const std::string& text, long channel, const std::string& to) {
    ChatMessage line;
    line.setFilter(FromGame);
    line.setMsg(text);
    line.setMsgTime(double(engine::timeOfDay().seconds));
    line.setFrom("SYSTEM");
    AmfLongMap<std::string> recipients;
    // Without a recipient the map stays empty, and messageText() leaves out the arrow.
    if (!to.empty()) recipients[0] = to;
    line.setTo(recipients);
    line.setChannel(channel);
    addMessage(line);
}

bool ChatMessageData::isMsgToMe(const AmfLongMap<std::string>& to) {
    return std::ranges::any_of(to, [](const auto& it) { return nickOf(it.second) == myNick(); });
}

// What the tab shows of them

void ChatMessageData::setChatTab(const GUIChatChannelTab* tab) {
    if (!tab) return;
    const Filter wanted{tab->data.mask, {tab->data.sysOff.begin(), tab->data.sysOff.end()}, tab->clearTime};
    // tabChannels is empty only before the first tab is set, so that one is taken even if its
    // filter equals the initial one.
    if (!tabChannels.empty() && wanted == filter) return;
    filter = wanted;
    // Private messages belong to every tab, whatever its mask. Other channels need their bit in
    // it: bit 4 is in mask 6 but not in mask 3.
    tabChannels = {ChatChannels::code("user")};
    for (const auto& [key, channel] : world().chatChannels)
        if ((channel.bit & filter.mask) == channel.bit) tabChannels.insert(channel.channel);
    rows.clear();
    // Strictly later: a line from the very moment of clearing stays hidden.
    for (const RowType& row : allRows)
        if (row.item.getMsgTime() > filter.clearTime && isShown(row.item)) rows.push_back(row);
    notifySubscribers();
}

bool ChatMessageData::isShown(const ChatMessage& message) const {
    return isChannelShown(message.getChannel()) && !filter.sysOff.contains(message.getSystem());
}

void ChatMessageData::notifySubscribers() const {
    if (getDelegate()) delegate->onChatMessagesUpdate();
}

const ChatMessage* ChatMessageData::getChatMessageByRow(int row) const {
    // The pointer leads into rows, so it is good only until that row is dropped or setChatTab()
    // rebuilds them.
    return row < 0 || row >= int(rows.size()) ? nullptr : &rows[row].item;
}

// How it shows them

std::string ChatMessageData::kindToHtmlColor(long kind) {
    return colorText(isRozed(kind) ? FromRozed : FromZuved);
}

/// Without an end: an open parenthesis in the text would swallow it.
std::string ChatMessageData::coloredText(const ChatMessage& message) {
    // A channel that isn't in the list gets black text.
    const ChatChannel* const channel =
        findBy(world().chatChannels, &ChatChannel::channel, message.getChannel());
    const HtmlColor color(channel ? channel->textColor : "#000000");
    return "<font color=" + color.format(HtmlColor::Html) + ">" +
           (isSystemMsg(message) ? message.getMsg() : playerText(message.getMsg()));
}

void* ChatMessageData::listView_CellData(long row, long column, std::set<std::string>& nicks) {
    if (column != 0 && column != 1) return nullptr;
    // at() throws for a row out of range, where getChatMessageByRow() answers null.
    const ChatMessage& message = rows.at(row).item;
    // Kept in a member because the caller gets a bare pointer to it, good until the next cell is
    // made.
    cell = column == 0 ? timeText(message) : messageText(message);
    // Collects the other side of a private talk: the sender and recipients, without the player's
    // own nick.
    if (column == 1 && isPrivate(message) && message.getFilter() != FromGame) {
        if (message.getFrom() != myNick()) nicks.insert(message.getFrom());
        for (const auto& [id, recipient] : message.getTo())
            if (nickOf(recipient) != myNick()) nicks.insert(nickOf(recipient));
    }
    return cell.data();
}
