#pragma once

#include <boost/function.hpp>
#include <string>

#include "game/gui/widgets/window.h"

class GUIAuctionButton;
class GUILabel;
class GUIListPanel;
class GUITextEdit;

/// What one side of a trade wants besides the things on the table. The player writes his own, and reads that
/// of his partner.
class GUITradeCondition : public GUIWindow2 {
public:
    using Callback = boost::function<void(const std::string& text)>;

    /// callback: for a condition that he sends.
    static GUITradeCondition* cond(bool isMine, const Callback& callback = {});
    GUITradeCondition(bool isMine, const Callback& callback);

    void setString(const std::string& text);
    std::string getString() const;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    Callback callback;
    // His own.
    GUITextEdit* entry = nullptr;
    GUIAuctionButton* sendButton = nullptr;
    // His partner's scrolls.
    GUILabel* text = nullptr;
    GUIListPanel* list = nullptr;
};
