#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUILabel;
class GUIMoney;

/// Real currency becomes coins, a gold one for each real.
class GUIExchangePage : public Gui::Showing<GUIPropertyPage> {
public:
    static GUIExchangePage* exchangePage(GUILabel* caption);
    explicit GUIExchangePage(GUILabel* caption);

    void onLoad() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    /// How much the player has.
    void fill() override;

private:
    GUIFrame* createAmount();
    void onActionNumpad();
    /// In hundredths, as far as the player has it.
    void setAmount(int hundredths);
    void exchange();

    GUILabel* caption;
    GUIMoney* balance;
    GUIMoney* amount;
    GUIMoney* result;
};
