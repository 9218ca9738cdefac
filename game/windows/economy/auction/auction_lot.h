#pragma once

#include <string>

#include "game/gui/kit/showing.h"

class GUIArrowScroll;
class GUIAuctionButton;
class GUIAuctionLot;
class GUICustomRichTextView;
class GUIItemCells;
class GUIItemCount;
class GUILabel;
class GUILazySprite;
class GUIMoney;
class GUIMyLotsPage;

/// What the player has that others may buy.
class GUIAuctionBag : public Gui::Showing<GUIFrame> {
public:
    static GUIAuctionBag* auctionBag(int width, int height);
    GUIAuctionBag(int width, int height);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIArrowScroll* pages;
    GUIItemCells* cells;
    int page = 0;
};

/// What is put up, and how many pieces of it.
class GUILotInfo : public GUIFrame {
public:
    static GUILotInfo* lotInfo(GUIAuctionLot* owner, int width);
    GUILotInfo(GUIAuctionLot* owner, int width);

    void initWithItemId(const std::string& itemId);
    void clearInfo();
    int getCount() const;
    /// As many pieces as lie in the bag.
    void limitCount(const std::string& itemId);

private:
    GUILazySprite* picture;
    GUILabel* title;
    GUILabel* info;
    GUIItemCount* count;
};

/// For how long.
class GUILotTime : public GUIFrame {
public:
    static GUILotTime* lotTime(GUIAuctionLot* owner, int width);
    GUILotTime(GUIAuctionLot* owner, int width);

    /// 1 to 3, as the server numbers them.
    void selectTime(int newDuration);
    int getTime() const { return duration; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIAuctionLot* owner;  // holds this one
    int duration = 0;
};

/// A lot in the making.
class GUIAuctionLot : public Gui::Showing<GUIFrame> {
public:
    static GUIAuctionLot* auctionLot(GUIMyLotsPage* page, int width, int height);
    GUIAuctionLot(GUIMyLotsPage* page, int width, int height);

    void initWith(const std::string& newItemId);
    /// The count or the duration has changed, and the fee with them.
    void refreshText();
    /// Whether such a lot can be put up. showAlert: tells the player why not.
    bool checkOutputData(bool showAlert) const;

    int getCount() const { return info->getCount(); }
    int getPrice() const;
    int getBuyout() const;
    int getTime() const { return time->getTime(); }
    /// For things of that worth, before the duration counts.
    static float itemTax(long long total);
    float getTimerTax() const;
    long long getFee() const { return fee; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override { info->limitCount(itemId); }

private:
    GUIMyLotsPage* page;  // holds this one
    GUILotInfo* info;
    GUIMoney* price;
    GUIMoney* buyout;
    GUILotTime* time;
    GUICustomRichTextView* feeText;
    GUIAuctionButton* createLotButton;
    GUIAuctionButton* cancelButton;
    std::string itemId;
    long long fee = 0;
};
