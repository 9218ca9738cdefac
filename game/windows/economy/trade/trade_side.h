#pragma once

#include <string>

#include "game/gui/kit/rows.h"
#include "game/windows/economy/trade/trade.h"
#include "game/windows/economy/trade/trade_item.h"

class GUILabel;
class GUIMoney;

/// One half of the trade window. What belongs together stands on one line in both halves.
class GUITradeSide : public GUIFrame {
protected:
    GUITradeSide(const std::string& nick, GUIMoney* money);
    /// The list takes the room that is left.
    void arrange(int height, GUIWidget* list, GUIWidget* condition, const std::string& aboutMoney,
                 GUIWidget* moneyFrame, std::initializer_list<GUIWidget*> status, GUIWidget* decision);
    static constexpr int Width = 350, Space = 5, Margin = 10, ToggleWidth = 80, ConditionWidth = 260;

    GUILabel* nickLabel;
    GUILabel* offerLabel;
    GUIListPanel* listPanel;
    Gui::Rows<GUITradeItem, std::string> rows;
    GUIMoney* money;
};
