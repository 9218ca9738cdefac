#include "game/windows/economy/auction/auction.h"

#include <gmock/gmock.h>

#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/input_number.h"
#include "game/gui/values/money.h"
#include "game/model/bag.h"
#include "game/model/task_vo.h"
#include "game/windows/economy/auction/auction_base_page.h"
#include "game/windows/economy/auction/auction_lot.h"
#include "game/windows/economy/auction/lot_actions_panel.h"
#include "game/windows/economy/auction/lot_item.h"
#include "game/windows/economy/auction_button.h"
#include "game/windows/economy/item_filters.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/info/item_count.h"
#include "tests/stage/game_stage.h"
#include "tests/windows/economy/reading.h"

using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

using Row = GameStage::Row;

enum : long { Sword = 101, Draught = 201, Bread = 202, Unknown = 99999 };

/// Of another player, unless more says otherwise.
core::Amf lot(long id, const Row& more = {}, long itemTplId = Sword) {
    Row row = more;
    row.insert({{"id", id},
                {"user", rows({{"nick", "Hazel"}})},
                {"item", rows({{"id", "of lot " + std::to_string(id)},
                               {"itemTplId", itemTplId},
                               {"place", rows({{"auction", 1}})}})},
                {"price", 100},
                {"minPrice", 105},
                {"buyout", 200}});
    return rows(row);
}

/// Rowan at the auction, and the test as its server.
struct Halls : GameStage {
    explicit Halls(int height = 768) : GameStage(MainGUI::Normal, 1024, height) {
        auction().toggle();
        frame();
    }
    GUIAuction& auction() { return *screen.getAuctionWindow(); }
    void answer(const std::vector<core::Amf>& lots, bool overflow = false) {
        reply("auctionQuery", {{"lots", list(lots)}, {"overflow", overflow}});
        sent();
    }
    void search(const std::vector<core::Amf>& lots, bool overflow = false) {
        tap(TRANSLATE("Искать"));
        answer(lots, overflow);
    }
    GUILotItem* row(long id) {
        return find<GUILotItem>([id](GUILotItem& item) { return item.getLot().getId() == id; });
    }
    long chosen() {
        const auto* const item = find<GUILotItem>([](GUILotItem& it) { return it.getIsSelected(); });
        return item ? item->getLot().getId() : 0;
    }
    /// The buttons and texts below the list.
    std::vector<std::string> actions() { return texts(find<GUILotActionsPanel>()); }
    std::vector<std::string> closeAlert() {
        GUIWidget* const alert = screen.window(MainGUI::Window::Alert);
        const auto read = texts(alert);
        alert->close();
        return read;
    }
    void startSelling(long itemTplId) {
        screen.createAuctionLot(user().bag.getItemDataByItemTplId(itemTplId, "bag")->getId());
        frame();
        sent();
    }
    void setPrices(int price, int buyout) {
        std::vector<GUIMoney*> fields;  // then follow those in the text
        findIn<GUIMoney>(find<GUIAuctionLot>(), [&](GUIMoney& field) {
            fields.push_back(&field);
            return false;
        });
        fields.at(0)->setMoney(price, false);
        fields.at(1)->setMoney(buyout, false);
    }
};

TEST(Auction, SearchesByAllFiltersInTheOrderOfAColumn) {
    Halls halls;
    for (int i = 0; i < 3; ++i) halls.tap("Искать");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionQuery order=buyout quality= trend="));
    EXPECT_THAT(halls.texts(), Contains("Подождите..."));

    halls.tap(GameStage::findIn<GUITextEdit>(&halls.auction()));
    halls.type("Меч");
    halls.tap(halls.find<GUIQualityButton>());
    halls.tap("Универсальные");
    halls.tap("Все уровни");
    halls.tap("Weapons");
    halls.tap("Искать");
    const std::string cap = std::to_string(halls.world.getSettings().levelCap);
    EXPECT_THAT(halls.sent(), ElementsAre("auctionQuery categoryId=1 maxLevel=" + cap +
                                          " order=buyout quality=[1] title=Меч trend=[0]"));
    halls.tap("Axes");
    halls.tap("Ставка");
    halls.tap("Ставка");
    halls.tap("Искать");
    EXPECT_THAT(halls.sent(), ElementsAre(AllOf(HasSubstr("categoryId=1"), HasSubstr("order=price")),
                                          AllOf(HasSubstr("kindId=3"), Not(HasSubstr("categoryId")))));
    // Another category forgets the kind; a second touch closes it.
    halls.tap("Armour");
    halls.tap("Armour");
    halls.tap("Сбросить параметры");
    EXPECT_THAT(halls.sent(), IsEmpty());
    halls.tap("Искать");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionQuery order=price quality= trend="));
}

TEST(Auction, ShowsOnlyWhatWasAskedForLast) {
    Halls halls;
    halls.tap("Искать");
    halls.tap("Weapons");
    halls.tap("Искать");
    halls.answer({lot(1)});
    EXPECT_FALSE(halls.row(1));
    halls.answer({lot(2), lot(3, {{"bid", true}, {"myBid", true}}), lot(4, {{"buyout", 0}}, Unknown)}, true);
    EXPECT_TRUE(halls.row(2) && halls.row(3) && halls.row(4));
    EXPECT_THAT(halls.texts(halls.row(3)), AllOf(Contains("Перебита"), Not(Contains("Ваша ставка"))));
    EXPECT_THAT(halls.texts(halls.row(4)), Contains("Hazel"));
    const std::string more = "Показаны первые 50 результатов. Уточните критерии поиска.";
    EXPECT_THAT(halls.actions(), ElementsAre(more));
    halls.tap(halls.row(4));
    EXPECT_THAT(halls.actions(), AllOf(Contains("Hazel"), Contains("Повысить ставку"), Not(Contains(more)),
                                       Not(Contains("Выкупить предмет"))));
    halls.tap("Связаться с продавцом:");
    EXPECT_THAT(halls.texts(halls.screen.getChatPanel<GUIWidget>()), Contains("Hazel"));
    EXPECT_THAT(halls.sent(), IsEmpty());
    halls.tap(halls.findIn<GUILotIcon>(halls.row(2)));
    EXPECT_THAT(halls.texts(halls.screen.window(MainGUI::Window::ItemInfo)), Contains("SHORT SWORD"));
    halls.screen.hideItemInfo();
    halls.search({});
    EXPECT_THAT(halls.texts(), Contains("Ничего не найдено"));
}

TEST(Auction, AsksAgainOnlyAfterALostLine) {
    Halls halls;
    halls.tap("Искать");
    const auto question = halls.sent();
    halls.hear("userInfo", {{"money", rows({{"1", 7}})}});
    EXPECT_THAT(halls.sent(), IsEmpty()) << "the answer is on its way";
    halls.comeBack();
    EXPECT_THAT(halls.sent(), Contains(question.front()));
}

TEST(Auction, TellsHowLotsHaveEndedOrWhenTheyWill) {
    Halls halls;
    const std::map<std::string, std::string> expected = {
        {"normal", "Завершен"}, {"buyout", "Выкуплен"}, {"cancel", "Отменен"}};
    std::vector<core::Amf> lots = {lot(1, {{"time", 0.}}), lot(2, {{"time", 9.5}})};
    for (const auto& [status, text] : expected)
        lots.push_back(lot(long(lots.size()) + 1, {{"status", status}}));
    halls.search(lots);
    EXPECT_THAT(halls.texts(halls.row(1)), Contains("менее 2 ч."));
    EXPECT_THAT(halls.texts(halls.row(2)), Contains("менее 21 ч."));
    long id = 3;
    for (const auto& [status, text] : expected) EXPECT_THAT(halls.texts(halls.row(id++)), Contains(text));
}

/// Else the next bid would go to another lot.
TEST(Auction, TheChosenLotStaysChosen) {
    Halls halls;
    halls.search({lot(1), lot(2), lot(3)});
    halls.tap(halls.row(2));
    halls.tap("Повысить ставку");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBid lotId=2 price=105"));
    halls.tap("Повысить ставку");
    EXPECT_THAT(halls.sent(), IsEmpty()) << "the first bid isn't answered yet";

    halls.reply("auctionBid");
    halls.answer({lot(7), lot(1), lot(2, {{"myBid", true}}), lot(3)});
    EXPECT_EQ(halls.chosen(), 2);
    EXPECT_THAT(halls.actions(), AllOf(Contains("Выкупить предмет"), Not(Contains("Повысить ставку"))));
    halls.tap("Выкупить предмет");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBuyout lotId=2"));
    halls.reply("auctionBuyout", {{"status", false}, {"error", "Лот уже продан"}});
    EXPECT_THAT(halls.closeAlert(), Contains(HasSubstr("Лот уже продан")));
    halls.answer({lot(7), lot(1), lot(3)});
    EXPECT_EQ(halls.chosen(), 0) << "another tap would buy the lot in its place";
    halls.search({lot(8), lot(9)});
    EXPECT_EQ(halls.chosen(), 0);
    halls.tap(halls.row(9));
    halls.tap("Повысить ставку");
    halls.reply("auctionBid", {{"status", false}, {"error", "Лот уже продан"}});
    halls.closeAlert();
    halls.answer({lot(8)});
    EXPECT_EQ(halls.chosen(), 0) << "another tap would bid on the lot in its place";
    halls.tap(halls.row(8));
    halls.search({lot(10), lot(11)});
    EXPECT_EQ(halls.chosen(), 0) << "he hasn't chosen any of them";
}

/// He doesn't see that anything has happened, and begins again.
TEST(Auction, BuysALotOnce) {
    Halls halls;
    const auto buy = [&] {
        halls.search({lot(1)});
        halls.tap(halls.row(1));
        halls.tap("Выкупить предмет");
        const auto sent = halls.sent();
        halls.auction().close();
        halls.auction().toggle();
        halls.frame();
        return sent;
    };
    EXPECT_THAT(buy(), ElementsAre("auctionBuyout lotId=1"));
    EXPECT_THAT(buy(), IsEmpty()) << "no answer yet";
}

TEST(Auction, WhoHasBidCanBuyAtOnce) {
    Halls halls;
    halls.search({lot(1)});
    halls.tap(halls.row(1));
    halls.tap("Повысить ставку");
    halls.tap("Выкупить предмет");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBid lotId=1 price=105", "auctionBuyout lotId=1"));
}

TEST(Auction, AChosenLotCanBeSeen) {
    Halls halls;
    std::vector<core::Amf> lots;
    for (long id = 1; id <= 50; ++id) lots.push_back(lot(id));
    halls.search(lots);
    auto* const found = halls.find<GUILotItem>()->getParentFrame()->getParentFrame();
    auto* const list = dynamic_cast<GUIListPanel*>(found);
    ASSERT_TRUE(list);
    list->setScrollPosition(1520);
    halls.frame();
    halls.tap(halls.row(33));
    const int position = list->getScrollPosition();
    halls.tap("Повысить ставку");
    halls.reply("auctionBid");
    halls.answer(lots);
    EXPECT_EQ(list->getScrollPosition(), position);
    halls.search(lots);
    EXPECT_EQ(halls.chosen(), 33);  // find() sees only what is in sight

    list->setScrollPosition(0);
    halls.frame();
    halls.sent();
    halls.tap("Выкупить предмет");
    EXPECT_THAT(halls.sent(), IsEmpty()) << "he may mean one of those that he sees";
    EXPECT_EQ(halls.chosen(), 33);
    halls.tap("Выкупить предмет");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBuyout lotId=33"));
}

TEST(Auction, BidsNoMoreThanThePlayerHas) {
    Halls halls;
    halls.user().gameCoins = 105;
    halls.search({lot(1, {{"buyout", 106}})});
    halls.tap(halls.row(1));
    halls.tap("Выкупить предмет");
    EXPECT_THAT(halls.texts(), Contains(HasSubstr("Недостаточно денег для выкупа.")));
    halls.tap("Закрыть");
    EXPECT_THAT(halls.sent(), IsEmpty());
    halls.tap("Повысить ставку");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBid lotId=1 price=105"));
}

TEST(Auction, EndedLotsLeaveTheList) {
    Halls halls;
    halls.tap("Мои лоты");
    const Row mine = {{"user", rows({{"nick", "Rowan"}})}};
    const auto with = [&](Row more) {
        more.insert(mine.begin(), mine.end());
        return more;
    };
    halls.answer(
        {lot(1, with({{"cancel", true}}), Unknown), lot(2, with({{"status", "normal"}})), lot(3, mine)});
    EXPECT_THAT(halls.actions(), ElementsAre("Очистить историю"));
    halls.tap(halls.row(3));
    EXPECT_THAT(halls.actions(), IsEmpty());
    halls.tap(halls.row(2));
    halls.tap("Очистить историю");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionClean lotId=2 mode=myLots"));
    halls.reply("auctionClean");
    halls.answer({lot(1, with({{"cancel", true}}), Unknown)});
    EXPECT_THAT(halls.actions(), IsEmpty()) << "another tap would cancel the lot in its place";
    halls.tap(halls.row(1));
    halls.tap("Отменить аукцион");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionCancel lotId=1"));
}

/// The answers are slow, and he taps on and on. "Очистить историю" comes to where "Отменить аукцион" was.
TEST(Auction, ImpatientTapsMeanTheirFirstButton) {
    Halls halls;
    halls.tap("Мои лоты");
    const auto mine = [](const char* name, const core::Amf& value) {
        return lot(1, {{"user", rows({{"nick", "Rowan"}})}, {name, value}});
    };
    halls.answer({mine("cancel", true)});
    halls.tap(halls.row(1));
    const engine::Point place =
        GameStage::findIn<GUIAuctionButton>(halls.find<GUILotActionsPanel>())->getWorldCenter();
    const auto tapFor = [&](float seconds) {
        for (float time = 0; time < seconds; time += 0.25f) {
            halls.touch(engine::TouchPhase::Began, place);
            halls.frame();
            halls.touch(engine::TouchPhase::Ended, place);
            halls.run(0.25f);
        }
    };
    tapFor(0.5);
    EXPECT_THAT(halls.sent(), ElementsAre("auctionCancel lotId=1"));
    halls.reply("auctionCancel");
    halls.answer({mine("status", "cancel")});
    EXPECT_THAT(halls.actions(), ElementsAre("Очистить историю"));
    tapFor(2);
    halls.run(1);
    tapFor(0.1);
    EXPECT_THAT(halls.sent(), IsEmpty());
    halls.run(1.5);
    tapFor(0.1);
    EXPECT_THAT(halls.sent(), ElementsAre("auctionClean lotId=1 mode=myLots"));
    halls.reply("auctionClean");
    halls.answer({lot(2, {{"user", rows({{"nick", "Rowan"}})}, {"status", "cancel"}})});
    EXPECT_THAT(halls.actions(), ElementsAre("Очистить историю"));
    halls.run(1);
    tapFor(0.1);
    EXPECT_THAT(halls.sent(), IsEmpty()) << "it would be the whole history";
}

/// The seller's button takes the place of the one for bids.
TEST(Auction, WhoTapsOnAfterABidWritesToNobody) {
    Halls halls;
    halls.search({lot(1)});
    halls.tap(halls.row(1));
    const auto isForBids = [&](GUIWidget& it) { return halls.texts(&it).front() == "Повысить ставку"; };
    const engine::Point place = halls.find<GUIAuctionButton>(isForBids)->getWorldCenter();
    halls.run(1);
    const auto chat = [&] { return halls.texts(halls.screen.getChatPanel<GUIWidget>()); };
    halls.tapAtOnce(place);
    EXPECT_THAT(halls.sent(), ElementsAre("auctionBid lotId=1 price=105"));
    halls.reply("auctionBid");
    halls.answer({lot(1, {{"myBid", true}})});
    halls.run(1);
    halls.tapAtOnce(place);
    EXPECT_THAT(chat(), Not(Contains("Hazel")));
    halls.run(2);
    halls.tapAtOnce(place);
    EXPECT_THAT(chat(), Contains("Hazel"));
}

// Selling

TEST(Auction, PutsUpSomeOfManyPieces) {
    Halls halls;
    halls.tap("Мои лоты");
    halls.answer({});
    halls.tap(halls.find<GUIItemCell>([](GUIItemCell& cell) { return cell.getItemTplId() == Sword + 1; }));
    halls.tap("Лот");
    EXPECT_TRUE(halls.find<GUIAuctionLot>());
    halls.tap("Отменить");

    halls.startSelling(Bread);
    halls.find<GUIItemCount>()->setCount(2);
    const auto refusal = [&](int price, int buyout) {
        halls.setPrices(price, buyout);
        halls.tap("Создать");
        return halls.closeAlert();
    };
    EXPECT_THAT(refusal(0, 50), Contains(HasSubstr("не может быть нулевой")));
    EXPECT_THAT(refusal(50, 50), Contains(HasSubstr("больше стартовой цены")));
    halls.user().gameCoins = 0;
    EXPECT_THAT(refusal(50, 0), Contains(HasSubstr("недостаточно денег на аукционный сбор")));
    halls.user().gameCoins = 1;
    halls.tap("20 часов");
    EXPECT_THAT(halls.sent(), IsEmpty());
    halls.setPrices(50, 60);
    halls.tap("Создать");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionStart buyout=60 cnt=2 duration=3 itemId=33 price=50"));
    EXPECT_TRUE(halls.find<GUIAuctionBag>());
    halls.reply("auctionStart");
    EXPECT_THAT(halls.sent(), ElementsAre("auctionQuery mode=myLots order=buyout quality= trend="));
}

/// Or he would take it for put up.
TEST(Auction, ALotThatDoesntGoOutStaysInTheMaking) {
    Halls halls;
    const auto create = [&] {
        halls.setPrices(50, 0);
        halls.tap("Создать");
        return halls.sent().size();
    };
    halls.startSelling(Bread);
    EXPECT_EQ(create(), 1u);
    halls.startSelling(Bread);
    EXPECT_EQ(create(), 0u) << "the first one isn't answered yet";
    EXPECT_TRUE(halls.find<GUIAuctionLot>());
    halls.reply("auctionStart");
    halls.sent();
    EXPECT_EQ(create(), 1u);
    EXPECT_FALSE(halls.find<GUIAuctionLot>());
}

TEST(Auction, ALotHasNoMorePiecesThanTheBag) {
    Halls halls;
    halls.startSelling(Bread);
    halls.find<GUIItemCount>()->setCount(3);
    halls.setPrices(50, 60);
    const std::string id = halls.user().bag.getItemDataByItemTplId(Bread, "bag")->getId();
    const auto left = [&](const char* place, long count) {
        halls.hear("itemInfo", {{"id", id}, {"itemTplId", Bread}, {"place", rows({{place, count}})}});
    };
    left("bag", 4);
    EXPECT_EQ(halls.find<GUIItemCount>()->getCount(), 3);
    left("bag", 2);
    EXPECT_EQ(halls.find<GUIItemCount>()->getCount(), 2);
    left("belt", 2);
    halls.tap("Создать");
    EXPECT_THAT(halls.closeAlert(), Contains(HasSubstr("не выбран")));
    EXPECT_THAT(halls.sent(), IsEmpty());
}

TEST(Auction, TheFeeFollowsWorthAndDuration) {
    Halls halls;
    halls.startSelling(Bread);
    auto* const creation = halls.find<GUIAuctionLot>();
    const std::map<long long, std::array<int, 3>> fees = {{0, {1, 1, 1}},
                                                          {16, {1, 1, 1}},
                                                          {100, {6, 7, 8}},
                                                          {9999, {599, 719, 839}},
                                                          {10000, {400, 480, 560}},
                                                          {20000, {720, 864, 1009}},
                                                          {1000000, {20000, 24000, 28000}}};
    auto& article = halls.world.itemTpls.at(Bread);
    for (const auto& [worth, expected] : fees) {
        article.price = long(worth);
        for (int duration = 1; duration <= 3; ++duration) {
            halls.tap(std::array{"4 часа", "10 часов", "20 часов"}[size_t(duration - 1)]);
            EXPECT_EQ(creation->getFee(), expected[size_t(duration - 1)]) << worth << ", " << duration;
        }
    }
    article.price = 2000000000;
    halls.find<GUIItemCount>()->setCount(5);
    EXPECT_GT(creation->getFee(), 10000000);
}

// The way into the window

TEST(Auction, OnlyAnotherGoalInterrupts) {
    Halls halls;
    const TargetObjectVO draught("type:interface, subType:buyInAuction, id:201");
    const TargetObjectVO bread("type:interface, subType:buyInAuction, id:202");
    const auto news = [&](const std::vector<TargetObjectVO>& goal) {
        halls.auction().removeGoalHilight();
        for (const TargetObjectVO& thing : goal) halls.auction().setGoalHilight(thing);
        halls.frame();
    };
    news({bread, draught});
    EXPECT_THAT(halls.sent(), ElementsAre(HasSubstr("title=Red draught")));
    halls.answer({});
    halls.startSelling(Bread);
    halls.answer({});
    GUIItemCount* const count = halls.find<GUIItemCount>();
    count->setCount(3);
    news({bread, draught});
    halls.hear("itemInfo", {{"id", "900"}, {"itemTplId", Sword}, {"place", rows({{"bag", 1}})}});
    halls.hear("userInfo", {{"level", 6}});
    EXPECT_EQ(halls.find<GUIItemCount>(), count);
    EXPECT_EQ(count->getCount(), 3);
    EXPECT_THAT(halls.sent(), IsEmpty());

    halls.screen.window(MainGUI::Window::Levelup)->close();
    halls.tap(halls.findIn<GUIInputNumber>(count));
    GUIWidget* const pad = halls.screen.window(MainGUI::Window::Numpad);
    EXPECT_TRUE(pad->getIsOpen());
    news({bread});
    EXPECT_THAT(halls.sent(), ElementsAre(HasSubstr("title=Rye bread")));
    EXPECT_FALSE(pad->getIsOpen()) << "who asked is gone";

    halls.auction().toggle();
    halls.auction().removeGoalHilight();
    halls.auction().setGoalHilight(TargetObjectVO("id:99999"));
    EXPECT_FALSE(halls.auction().getIsOpen());
    halls.auction().toggle();
    EXPECT_TRUE(halls.auction().getIsOpen()) << "nobody knows that item, but the auction is there";
}

TEST(Auction, LeadsToAGoalThatCameBeforeItOpened) {
    Halls halls;
    halls.auction().toggle();
    halls.auction().setGoalHilight(TargetObjectVO("type:interface, subType:buyInAuction, id:202"));
    halls.sent();
    halls.auction().toggle();
    halls.frame();
    EXPECT_THAT(halls.sent(), ElementsAre(HasSubstr("title=Rye bread"))) << "asked once";

    halls.auction().toggle();
    halls.auction().setGoalHilight(TargetObjectVO("type:interface, subType:buyInAuction, id:201"));
    halls.startSelling(Bread);
    EXPECT_TRUE(halls.find<GUIItemCount>()) << "he has come to sell";
}

TEST(Auction, CanBeReadInEveryLanguageOnASmallScreen) {
    Halls halls(600);
    const auto look = [&](const std::string& name) {
        halls.run(0.3f);
        halls.picture("auction_" + name);
        EXPECT_THAT(textsOutside(halls.auction()), IsEmpty()) << name;
        halls.findIn<GUIAuctionButton>(&halls.auction(), [&](GUIAuctionButton& button) {
            for (const auto& part : button.getWidgets())
                EXPECT_LE(part->getHeight(), button.getHeight())
                    << name << ", " << halls.texts(&button).front();
            return false;
        });
    };
    for (const std::string language : {"ru", "en", "de"}) {
        if (language != "ru") {
            speak(halls, language);
            halls.auction().toggle();
        }
        halls.search({lot(1), lot(2, {{"bid", true}, {"price", 12345678}})}, true);
        look("found_" + language);
        halls.tap(halls.row(1));
        look("chosen_" + language);
        halls.startSelling(Bread);
        halls.answer({lot(3, {{"status", "cancel"}})});
        look("new_" + language);
    }
}

}  // namespace
