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

    /// Asks the phone's store. Its own window takes a moment to come: until then no offer asks again, nor for
    /// who taps on without a look.
    void buy(const Payment& offer);

private:
    GUIFrame* createOffers(const std::string& moneyType, int width);

    double askedAt = 0;  // in server time
};

/// One offer.
class GUIPayment : public Gui::Showing<GUIFrame> {
public:
    static GUIPayment* payment(GUIPayments& owner, const Payment& offer, int width);
    GUIPayment(GUIPayments& owner, const Payment& offer, int width);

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

    GUIPayments& owner;  // holds this one
    const Payment offer;
    /// As shown. Only another one needs other widgets.
    std::string bonus, price;
};
