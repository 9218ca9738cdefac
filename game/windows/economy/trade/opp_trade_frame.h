#pragma once

#include "game/windows/economy/trade/trade_side.h"

class GUITradeDialog;

/// What the player's partner offers, and whether he has agreed.
class GUIOppTradeFrame : public GUITradeSide {
public:
    GUIOppTradeFrame(GUITradeDialog& dialog, const Trade& trade, int height);

    void fill();

private:
    const Trade& trade;
    GUIFrame* condition;
    GUIWidget* check;
    GUIWidget* agreed;
    GUIWidget* notAgreed;
    GUIWidget* waiting;
};
