// The auction against a real server, which also plays the other bidders.

#include "engine/touch.h"
#include "game/core/utils.h"
#include "game/data/items.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/windows/economy/auction/auction.h"
#include "game/windows/economy/auction/auction_lot.h"
#include "game/windows/economy/auction/lot_item.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "game/windows/items/info/item_count.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using testing::IsEmpty;

namespace {

enum Articles : long { Sword = 104, Bread = 202 };

class AuctionOnTheServer : public OnTheServer {
protected:
    void play() {
        enter();
        closeDailyBonus();
        halls().toggle();
    }
    static UserVO& user() { return *world().user(); }
    static GUIAuction& halls() { return *world().gui()->getAuctionWindow(); }
    static long inBag(long itemTplId) {
        long count = 0;
        for (const auto& [id, item] : user().bag.items) {
            if (item.getArticle() && item.getArticle()->id == itemTplId) count += item.getPlaceCount("bag");
        }
        return count;
    }

    /// With this text, in the phone's language; null while it can't be seen.
    GUILabel* label(const std::string& text) {
        const std::string translated = world().translate(text);
        return GameStage::findIn<GUILabel>(&halls(), [&](GUILabel& it) {
            return Utils::replaceString(it.getString(), "\n", " ") == translated;
        });
    }
    void press(const std::string& text) {
        ASSERT_TRUE(soon([&] { return label(text) != nullptr; })) << text;
        touch(*label(text));
    }
    void touch(const GUIWidget& widget) {
        // The area may still be on its way.
        ASSERT_TRUE(soon([] { return !world().gui()->window(MainGUI::Window::LoaderGear)->getIsOpen(); }));
        frame(0.6f);  // else it's the second tap of two
        engine::Screen& glass = engine::Screen::shared();
        const engine::Point at = glass.toView(widget.getWorldCenter());
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
            glass.touch(phase, 0, at.x, at.y);
            frame();
        }
        frame();
        frame();
    }
    GUILotItem* row(const std::function<bool(const Lot&)>& fits) {
        return GameStage::findIn<GUILotItem>(&halls(), [&](GUILotItem& it) { return fits(it.getLot()); });
    }
    void choose(const std::function<bool(const Lot&)>& fits) {
        ASSERT_TRUE(soon([&] { return row(fits) != nullptr; }));
        touch(*row(fits));
    }
    void sell(long itemTplId, int count, int price, int buyout) {
        world().gui()->createAuctionLot(user().bag.getItemDataByItemTplId(itemTplId, "bag")->getId());
        auto* const lot = GameStage::findIn<GUIAuctionLot>(&halls());
        GameStage::findIn<GUIItemCount>(lot)->setCount(count);
        std::vector<GUIMoney*> prices;
        GameStage::findIn<GUIMoney>(lot, [&](GUIMoney& it) {
            prices.push_back(&it);
            return false;
        });
        prices.at(0)->setMoney(price, false);
        prices.at(1)->setMoney(buyout, false);
        press("Создать");
    }
};

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

TEST_F(AuctionOnTheServer, ThePlayerIsOutbidAndBuysOut) {
    play();
    long id = 0;
    const auto isIt = [&](const Lot& lot) { return lot.getId() == id; };
    const auto isCheap = [](const Lot& lot) { return lot.getBuyout() > 0; };
    press("Время");  // many of those without a price to buy them at once would come first
    choose(isCheap);
    const Lot lot = row(isCheap)->getLot();
    id = lot.getId();
    const long money = user().gameCoins, had = inBag(lot.getItem().getArticle()->id);
    press("Повысить ставку");
    EXPECT_SOON(row(isIt) && row(isIt)->getLot().getMyBid() && row(isIt)->getIsSelected());
    EXPECT_EQ(user().gameCoins, money - lot.getMinPrice());
    EXPECT_FALSE(label("Повысить ставку"));

    server.control("clock?forward=21");
    EXPECT_SOON(user().gameCoins == money);
    press("Искать");  // nobody tells him: he looks again
    EXPECT_SOON(row(isIt) && row(isIt)->getLot().getBid() && row(isIt)->getIsSelected());
    press("Выкупить предмет");
    EXPECT_SOON(inBag(lot.getItem().getArticle()->id) > had && user().gameCoins == money - lot.getBuyout());
    EXPECT_SOON(!row(isIt));
    press("Мои покупки");
    EXPECT_SOON(row(isIt) && row(isIt)->getLot().getStatus() == "buyout");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(AuctionOnTheServer, ThePlayerSells) {
    play();
    const long bread = inBag(Bread), swords = inBag(Sword);
    const auto isOf = [](long itemTplId) {
        return [itemTplId](const Lot& lot) { return lot.getItem().getArticle()->id == itemTplId; };
    };
    sell(Bread, 2, 10, 0);
    EXPECT_SOON(inBag(Bread) == bread - 2);
    choose(isOf(Bread));
    EXPECT_EQ(row(isOf(Bread))->getLot().getItem().getPlaceCount("auction"), 2);
    press("Отменить аукцион");
    EXPECT_SOON(inBag(Bread) == bread);
    frame(1);  // else he has only tapped on
    press("Очистить историю");
    EXPECT_SOON(!row(isOf(Bread)));

    sell(Sword, 1, 100, 150);
    EXPECT_SOON(inBag(Sword) == swords - 1);
    const long money = user().gameCoins;
    server.control("clock?forward=41");
    EXPECT_SOON(user().gameCoins == money + 149);
    press("Мои продажи");
    EXPECT_SOON(row(isOf(Sword)));
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
