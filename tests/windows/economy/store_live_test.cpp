// The shops against a real server.

#include <algorithm>

#include "game/data/npcs.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/values/badges.h"
#include "game/model/bag.h"
#include "game/net/replies.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "game/windows/economy/item_filters.h"
#include "game/windows/economy/store.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/items/info/item_info.h"
#include "game/windows/items/info/item_info_buttons.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using testing::IsEmpty;

namespace {

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

enum Sellers : long { Ilse = 4 };
enum Offers : long { Bread = 28, Draught = 27, Honey = 147, ForBadges = 148, Horse = 150 };
constexpr long Mage = 2;

class Shops : public OnTheServer {
protected:
    void play() {
        enter();
        closeDailyBonus();
    }
    static UserVO& user() { return *world().user(); }
    static GUIStore& store() { return *world().gui()->getStoreWindow(); }
    static const NpcItem& row(long offerId) { return world().npcItems.at(offerId); }
    static long has(long offerId) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(row(offerId).itemTplId, "");
        return item ? item->getPlaceCount("bag") : 0;
    }
    static long badges() { return user().getBadges(1); }

    void click(GUIWidget* widget, int action = GUIWidget::Click, int param = 0) {
        widget->getDelegate()->addWidgetAction(widget, widget->getDelegateId(), action, param);
        frame();
        frame();
    }
    static GUIWidget* control(const GUIWidget* where, const std::function<bool(GUIStoreFilter&)>& fits) {
        return GameStage::findIn<GUIStoreFilter>(where, fits);
    }
    /// Looks through all shelves; null when it isn't there.
    GUIStoreCell* find(long offerId) {
        std::vector<int> tabs;
        GameStage::findIn<GUIStoreItemSubType>(&store(), [&](GUIStoreItemSubType& tab) {
            tabs.push_back(tab.getId());
            return false;
        });
        auto* const pages = GameStage::findIn<GUIArrowScroll>(&store());
        for (const int tab : tabs) {
            click(GameStage::findIn<GUIStoreItemSubType>(
                &store(), [&](GUIStoreItemSubType& it) { return it.getId() == tab; }));
            for (int page = 0; page < pages->getScrollLength(); ++page) {
                click(pages, GUIWidget::ScrollChosen, page);
                auto* const cell = GameStage::findIn<GUIStoreCell>(
                    &store(), [&](GUIStoreCell& it) { return !it.isFree() && it.getOffer().id == offerId; });
                if (cell) return cell;
            }
        }
        return nullptr;
    }
    void press(ItemInfoButton id) {
        world().gui()->getItemInfo()->addWidgetAction(nullptr, id, GUIWidget::Click, 0);
        frame();
        frame();
    }
    void buy(long offerId, int count) {
        GUIStoreCell* const cell = find(offerId);
        ASSERT_TRUE(cell) << offerId;
        const long had = has(offerId);
        click(cell);
        auto* const entry = GameStage::findIn<GUIItemCount>(world().gui()->getItemInfo());
        if (entry) entry->setCount(count);
        press(ButtonConfirm);
        EXPECT_SOON(has(offerId) == had + count) << offerId;
        world().gui()->hideItemInfo();
    }
};

TEST_F(Shops, TakeCoinsRealMoneyAndBadges) {
    play();
    world().gui()->openStoreWithNpcId(Ilse);
    EXPECT_SOON(find(Horse));
    const long real = user().realCoins, shells = badges();
    buy(Horse, 1);
    EXPECT_SOON(user().realCoins == real - row(Horse).price);
    EXPECT_SOON(!find(Horse));  // one for each customer
    buy(ForBadges, 2);
    EXPECT_SOON(badges() == shells - 2 * row(ForBadges).price);

    world().gui()->onButtonStore();
    frame();
    const long coins = user().gameCoins;
    buy(Bread, 3);
    EXPECT_SOON(user().gameCoins == coins - 3 * row(Bread).price);
    EXPECT_TRUE(GameStage::findIn<GUIBadge>(find(Honey)));
    buy(Honey, 1);
    EXPECT_SOON(badges() == shells - 2 * row(ForBadges).price - row(Honey).price);
    EXPECT_EQ(user().gameCoins, coins - 3 * row(Bread).price);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Shops, RememberWhatThePlayerWantsToSee) {
    play();
    world().gui()->onButtonStore();
    frame();
    click(find(Draught));
    press(ButtonLike);
    world().gui()->hideItemInfo();
    click(control(&store(), [](GUIStoreFilter& it) { return it.getDelegateId() == -72; }));
    click(control(&store(), [](GUIStoreFilter& it) { return it.getId() == Mage; }));
    const auto chosen = [] {
        std::vector<int> ids;
        GameStage::findIn<GUIStoreFilter>(&store(), [&](GUIStoreFilter& it) {
            if (it.getIsSelected()) ids.push_back(it.getId());
            return false;
        });
        return ids;
    };
    EXPECT_EQ(chosen(), std::vector<int>{Mage});
    bool isStored = false;  // the server answers in turn
    awaitReply(Vesko::Network::Default::Request::processStore(Ilse, {}),
               [&](const Reply&) { isStored = true; });
    EXPECT_SOON(isStored);

    world().resetForLogin();
    logIn(Rowan);
    EXPECT_SOON(user().storeFavorites.size() == 1);
    world().gui()->onButtonStore();
    frame();
    EXPECT_EQ(chosen(), std::vector<int>{Mage});
    EXPECT_EQ(GameStage::findIn<GUIFilterLevel>(&store())->getMaxLevel(), user().level);
    click(GameStage::findIn<GUIStoreItemSubType>(&store()));
    EXPECT_EQ(GameStage::findIn<GUIStoreCell>(&store(), [](GUIStoreCell& it) { return !it.isFree(); })
                  ->getOffer()
                  .id,
              Draught);
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
