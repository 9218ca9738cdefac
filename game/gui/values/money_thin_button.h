#pragma once

#include "game/gui/widgets/set_button.h"

/// A thin button with a caption and a price: "Buy 5". Without an amount only the kind of money is shown.
class GUIMoneyThinButton : public GUISetButton {
public:
    static GUIMoneyThinButton* moneyThinButton();
    /// real: hundredths of real money instead of bronze.
    void initWithData(ButtonColor color, const std::string& caption, bool captionFirst, long amount,
                      bool real);
};
