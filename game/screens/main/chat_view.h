#pragma once

#include <string>

/// What the main screen asks of the chat panel: it shares the screen with windows and fights.
class ChatView {
public:
    virtual ~ChatView() = default;

    virtual void openChat() = 0;
    virtual void closeChat() = 0;
    virtual bool isChatOpen() const = 0;
    /// Of the open chat: the player can drag it between them.
    virtual void setChatHeights(int least, int most) = 0;
    /// In a fight it stays open.
    virtual void setCanMinimize(bool can) = 0;
    virtual void print(const std::string& text) = 0;
};
