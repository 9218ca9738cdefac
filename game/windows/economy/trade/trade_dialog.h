#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/windows/economy/trade/trade.h"

class GUIMyTradeFrame;
class GUIOppTradeFrame;
class GUITradeCondition;

/// Two players exchange things and money. The window hears of their trade also while it is closed: a request
/// waits among the notices until the player accepts it.
class GUITradeDialog : public Gui::Showing<GUIWindow2> {
public:
    static GUITradeDialog* create();
    GUITradeDialog();

    GUIMyTradeFrame* getMyFrame() const { return myFrame; }
    GUIOppTradeFrame* getOppFrame() const { return oppFrame; }
    /// Null before the first trade.
    GUITradeCondition* getMyCond() const { return myCond.get(); }
    GUITradeCondition* getOppCond() const { return oppCond.get(); }
    using Showing::refresh;  // when an answer changes what it shows

    /// Not for a trade that is over.
    void open() override;
    void onOpen() override;
    /// The player leaves the trade.
    void onClose() override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void createConditions();
    void onTradeInfo(const EventParams& params);
    void onBag();
    /// It is over, without the player's doing.
    void end();

    Trade trade;
    GUIMyTradeFrame* myFrame;
    GUIOppTradeFrame* oppFrame;
    engine::intrusive_ptr<GUITradeCondition> myCond, oppCond;
};
