#pragma once

#include "game/net/replies.h"
#include "game/windows/economy/trade/trade_side.h"

class GUIArrowScroll;
class GUICustomRichTextView;
class GUIItemCells;
class GUITradeDialog;

/// What the player offers, and what he does about the trade. Each change goes to the server at once, which
/// drops what both have agreed to, unless it refuses the change.
class GUIMyTradeFrame : public GUITradeSide {
public:
    GUIMyTradeFrame(GUITradeDialog& dialog, Trade& trade, int height);

    /// It is in the list when his bag says so.
    void addItemToList(const ItemData& item, long count);
    void setCondition(const std::string& text);
    /// Between what he offers and his bag.
    void switchListFrame();
    /// A command that changes what he offers. Answers it.
    long change(long command);
    /// The other one has changed what he has agreed to.
    void dropAgreement(double changedAt);
    /// For another trade.
    void reset();
    void fill();
    /// New buttons to agree: what the finger is about to agree to isn't offered any more.
    void refreshBtnsFrame();

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void fillListFrame();
    GUIFrame* createConditionButtons();
    void showMode();
    void fillBag();
    void fillDuty();

    void onActionNumpad();
    void agree();
    void disagree();
    void switchCondition();
    /// The answer can change whether he agrees.
    void await(long command, const ReplyCallback& callback);

    GUITradeDialog& dialog;
    Trade& trade;
    bool isListMode = true, isCondAddMode = true;
    LatestReply payment;
    int unansweredChanges = 0;
    float sinceChange = 1e9;  // in seconds, since the answer to his last change

    GUIFrame* listFrame;
    GUIFrame* bagFrame = nullptr;
    GUIItemCells* itemCells = nullptr;
    GUIArrowScroll* pages = nullptr;
    GUIWidget* openBag = nullptr;
    GUIWidget* closeBag = nullptr;
    GUIWidget* addCondition = nullptr;
    GUIWidget* removeCondition = nullptr;
    GUIRestingFrame* moneyFrame;
    GUICustomRichTextView* duty;
    GUIRestingFrame* buttons;
};
