#pragma once

#include <string>

#include "game/data/money.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"

class GUILabel;

/// What the store sells, and what the player gets for collections.
class GUIPayPage : public GUIPropertyPage {
public:
    static GUIPayPage* payPage(GUILabel* caption);
    explicit GUIPayPage(GUILabel* caption);

    void onLoad() override;
    void onUnload() override { removeAllWidgets(); }

private:
    GUILabel* caption;
};

/// Real currency on the left, gold on the right; the smallest amounts on top.
class GUIPayments : public GUIFrame {
public:
    static GUIPayments* payments(int width);
    explicit GUIPayments(int width);
};

/// One offer.
class GUIPayment : public Gui::Showing<GUIFrame> {
public:
    static GUIPayment* payment(const Payment& offer, int width);
    GUIPayment(const Payment& offer, int width);

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    bool isGold() const;
    std::string getBonus() const;
    std::string getPrice() const;
    void addChest();
    void addBuyButton();
    void buy() const;

    const Payment offer;
    /// As shown. Only another one needs other widgets.
    std::string bonus, price;
};
