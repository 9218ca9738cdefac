#pragma once

#include <functional>
#include <list>
#include <string>
#include <vector>

#include "game/gui/kit/showing.h"
#include "game/net/replies.h"
#include "game/windows/economy/auction/lots_header.h"

class GUILabel;
class GUIListPanel;
class GUILotActionsPanel;
class GUILotItem;
struct Lot;

/// A list of lots, sorted by one of its columns, and below it what the player can do with the chosen one. It
/// is loaded again after everything that he does.
class GUIAuctionBasePage : public GUIFrame {
public:
    /// mode: which of the player's own lots; empty for all that are on sale.
    static GUIAuctionBasePage* auctionBasePage(const engine::Size& size, const std::string& mode);
    GUIAuctionBasePage(const engine::Size& size, const std::string& mode);

    /// Asks the server again. What was chosen stays chosen.
    void refresh();
    /// Only these lots. Empty texts and lists, and zeros, don't narrow the search.
    void search(const std::string& newTitle, int newMinLevel, int newMaxLevel, int newKindId,
                int newCategoryId, const std::list<long>& newQuality, const std::list<long>& newTrend);
    /// key: of a column.
    void setLotsOrder(const std::string& key);

    // What the player does. Each answers the command's number, or -1 when he can't.
    long auctionStart(const std::string& itemId, long cnt, long price, long buyout, long duration);
    long auctionBid(const Lot& lot, long price);
    long auctionBuyout(const Lot& lot);
    long auctionCancel(long lotId);
    /// Without a lot, all that have ended leave the list.
    long auctionClean(const std::string& ofMode, const Lot& lot);
    /// Begins a message to the seller.
    void auctionPlayer(const Lot& lot);

    void clearLots();
    /// Below the others.
    void addLot(const Lot& lot);
    /// After the list was filled anew: the same lot or none. The player mustn't pay for the one in its place.
    void refreshLotSelection();
    /// The player mustn't pay for what he can't see. False when the chosen lot was out of sight.
    bool bringIntoSight();
    /// Some of the lots have ended.
    bool hasHistory() const { return history; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void await(long command, const std::function<void(const core::Amf& answer)>& onAnswer);
    long reloadAfter(long command);
    void show(const core::Amf& answer);
    /// From the top; null outside the list.
    GUILotItem* lotAt(int row) const;
    void choose(GUILotItem* item);

    std::vector<LotColumn> rowColumns;
    GUIListPanel* list;
    GUILabel* message;
    GUILotActionsPanel* actions;

    std::string mode, order, title;
    int minLevel = 0, maxLevel = 0, kindId = 0, categoryId = 0;
    std::list<long> quality, trend;

    LatestReply question;
    bool isAnswerLost = false;  // with the connection: the lots are asked for again
    Gui::News entering;

    bool history = false;
    int chosenRow = -1;  // below 0: none
    long chosenLotId = 0;
    int scrollPosition = 0;
};
