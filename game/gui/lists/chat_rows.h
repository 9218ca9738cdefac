#pragma once

#include <set>
#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

struct ChatMessage;

// What the player can do with the rows of the chat.

/// Stands before a private message. Its owner hears when it is touched.
class PrivateMsgArrow : public GUIFrame {
public:
    static PrivateMsgArrow* createPrivateMsgArrow(const std::set<std::string>& nicks);
    explicit PrivateMsgArrow(const std::set<std::string>& nicks);
    /// Who writes to whom.
    const std::set<std::string>& getNicks() const { return nicks; }

private:
    std::set<std::string> nicks;
};

/// Complaints about messages: asks the player, tells the server, and thanks in the chat.
class ChatComplaint : public EventListener {
public:
    ChatComplaint();
    /// Not about the game's own messages.
    void askAbout(long row);
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void send(const ChatMessage& message);

    long sequence = 0;  // of the last complaint that waits for its answer
    std::string nick;
};
