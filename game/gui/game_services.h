#pragma once

#include <functional>
#include <set>
#include <string>

#include "engine/types.h"

#include "game/core/services.h"

struct ActionDialogData;
struct ChatMessage;
class GUIWidget;
class Tables;

namespace Gui {

namespace Message {
struct MessageDef;
}

/// What the widgets ask of the game above them. The main screen installs its answers when it starts; until
/// then, and in tests, the defaults answer: no fight, no sound, no money, empty tables, and nobody who does
/// anything. Translations, the server's clock and the line for the player are core::services().
struct GameServices {
    GameServices();

    // The main screen.
    std::function<bool()> isFightMode;
    /// Of the main screen's frame, in points. Default: the window's.
    std::function<engine::Size()> screenSize;
    /// A widget that opened wants the chat panel's place, and gives it back when it closes.
    std::function<void(GUIWidget*widget)> hideChat, restoreChat;
    /// The player's buff icons, which big windows cover.
    std::function<void(bool visible)> setBuffsVisible;
    /// Opens the shared window with this question and leaves it modal or not.
    std::function<void(const Message::MessageDef& question, bool modal)> ask;
    /// The server asks about a way that the player takes.
    std::function<void(const ActionDialogData& question)> confirmWay;
    /// Opens the number pad beside a point of the screen; the target hears of the number.
    std::function<void(GUIWidget* target, const std::string& title, const std::string& icon, int value,
                       int maximum, engine::Point at)>
        showNumpad;

    // The player.
    std::function<bool()> isSoundEnabled;
    /// In the smallest coin, and in hundredths.
    std::function<long()> money, realMoney;

    /// Calls back once the command is answered, or lost.
    std::function<void(long command, const std::function<void()>& callback)> whenAnswered;

    // Names for the mark-up.
    std::function<const Tables&()> tables;
    /// The title of a record: titleOf("itemTpls", 5).
    std::function<std::string(const std::string& table, long id)> titleOf;

    // Where links lead.
    /// A page of the game's site, or a whole address, in the web window.
    std::function<void(const std::string& title, const std::string& address)> openPage;
    /// The item's window; playerItem is empty, or the id of an item in the player's bag.
    std::function<void(long itemTplId, const std::string& playerItem)> showItem;
    std::function<void(long itemTplId)> findInAuction;
    /// Opens the bank, or closes it.
    std::function<void()> toggleBank;

    // The chat.
    std::function<void(const std::string& nick)> writeTo;
    std::function<void(const std::set<std::string>& nicks)> writePrivatelyTo;
    /// A shown message by its row; null when there is none.
    std::function<const ChatMessage*(int row)> chatMessage;
    /// Answers the number of the command, which EvtComplainReply repeats; -1 when it wasn't sent.
    std::function<int(const ChatMessage& message)> complain;
    /// A line of the game itself in the selected channel.
    std::function<void(const std::string& text)> printInChat;
};

GameServices& game();

}  // namespace Gui
