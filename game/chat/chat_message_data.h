#pragma once

#include <memory>
#include <set>
#include <string>

#include "game/chat/list_view_data.h"
#include "game/events/chat.h"

class GUIChatChannelTab;
class Message;

class ChatMessageDataDelegate {
public:
    virtual void onChatMessagesUpdate() = 0;
    /// Somebody has written to the player.
    virtual void onMessageToMe() = 0;

protected:
    ~ChatMessageDataDelegate() = default;
};

/// The last lines of the chat. Its rows are those that the open tab shows, as rich text: the time in column
/// 0, the message in column 1.
class ChatMessageData : public ListViewData<ChatMessage> {
public:
    void onMessage(Message* message);
    void addMessage(const ChatMessage& message);
    /// The game speaks, not its server: nobody can complain about that.
    void addLine(const std::string& text, long channel, const std::string& to = {});
    /// Shows what that tab shows, and hides what was cleared there.
    void setChatTab(const GUIChatChannelTab* tab);
    /// In the open tab; private messages are in each.
    bool isChannelShown(long channel) const { return tabChannels.contains(channel); }
    /// Null when there is no such row.
    const ChatMessage* getChatMessageByRow(int row) const;

    /// Null once its widget has gone.
    ChatMessageDataDelegate* getDelegate() const { return widget.expired() ? nullptr : delegate; }
    void setDelegate(ChatMessageDataDelegate* value, const std::weak_ptr<GUIWidget>& itsWidget) {
        delegate = value;
        widget = itsWidget;
    }

    void* listView_CellData(long row, long column, std::set<std::string>& nicks) override;
    /// The words in the colour of their channel.
    static std::string coloredText(const ChatMessage& message);
    static std::string kindToHtmlColor(long kind);
    /// Whether the player is among those whom it names.
    static bool isMsgToMe(const AmfLongMap<std::string>& to);
    static bool isSystemMsg(const ChatMessage& message) { return !message.getSystem().empty(); }

private:
    struct Filter {
        long mask = 0;
        std::set<std::string> sysOff;
        double clearTime = 0;
        bool operator==(const Filter&) const = default;
    };

    bool isShown(const ChatMessage& message) const;
    void notifySubscribers() const;

    std::deque<RowType> allRows;
    Filter filter;
    std::set<long> tabChannels;
    std::string cell;  // the last one that the list asked for
    ChatMessageDataDelegate* delegate = nullptr;
    std::weak_ptr<GUIWidget> widget;
};
