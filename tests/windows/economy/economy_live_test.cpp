// Trade and purchases against a real server.

#include <gmock/gmock.h>
#include <spawn.h>
#include <sys/wait.h>

#include "desktop/java_vm.h"
#include "desktop/person.h"
#include "game/app/vesko_store.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/items.h"
#include "game/events/records/player_data.h"
#include "game/gui/values/input_number.h"
#include "game/model/bag.h"
#include "game/net/request.h"
#include "game/net/vesko_server.h"
#include "game/windows/economy/trade/my_trade_frame.h"
#include "game/windows/economy/trade/opp_trade_frame.h"
#include "game/windows/economy/trade/trade_condition.h"
#include "game/windows/economy/trade/trade_dialog.h"
#include "tests/stage/home.h"
#include "tests/stage/server.h"
#include "tests/windows/economy/reading.h"

namespace {

constexpr long Ore = 254;
constexpr char ServerFolder[] = "TRADE_SERVER_FOLDER", Condition[] = "{MONEY 5} <b>and a song</b>";

class Player {
public:
    Player(const std::string& nick, const std::string& serverFolder) : person(options(serverFolder)) {
        person.start();
        person.logIn("rowan@example.com", "rowan");
        person.enterAs(nick);
        person.seeGame();
        tap("Забрать бонус", [] { return user().dailyBonus.id == 2; });
    }
    ~Player() { person.end(); }

    static UserVO& user() { return *World::sharedInstance()->user(); }
    static GUITradeDialog& dialog() { return *World::sharedInstance()->gui()->getTradeDialog(); }
    static long ore(const std::string& place) {
        const ItemData* const item = user().bag.getItemDataByItemTplId(Ore, "");
        return item ? item->getPlaceCount(place) : 0;
    }
    void until(const std::function<bool()>& isTrue) {
        for (int i = 0; i < 3000 && !isTrue(); ++i) person.play(0.01);
        if (!isTrue()) throw std::runtime_error("waited in vain");
    }
    /// Again and again: something else may take the touch, and buttons rest while the server is asked.
    void tap(const char* text, const std::function<bool()>& isDone) {
        until([&] {
            if (!isDone() && person.sees(text) && person.timeSinceLastTouch() > 0.6) person.tap(text);
            return isDone();
        });
    }
    /// The answers to what he does are lost, and he restores the connection.
    void lose(Server& server, const std::string& kind, const std::function<void()>& act) {
        server.control("drop?times=3&kind=" + kind);  // the game tries so often
        act();
        person.see("Потеряно соединение с сервером. Нажмите восстановить.");
        person.answerAlert();
        until([] { return VeskoServer::shared()->getSession() != nullptr; });
    }
    void agree() {
        tap("Согласен", [this] { return !dialog().getIsOpen() || person.sees("Отмена"); });
    }
    void offerSilver(int count) {
        GUIMoney* const money = &moneyEntry(dialog());
        std::vector<GUIInputNumber*> fields;
        for (int i = 0; i < money->getWidgetCount(); ++i) {
            auto* const field = money->getWidget<GUIInputNumber>(i);
            if (field && field->getIsVisible()) fields.push_back(field);
        }
        money->addWidgetAction(fields.at(1), 0, GUIWidget::Click, 0);
        money->addWidgetAction(nullptr, 0, GUIWidget::NumberAccepted, count);
        until([&] { return money->getMoney() == count * 100; });
        World::sharedInstance()->gui()->hideNumpad();
    }

    Home home;
    desktop::Person person;

private:
    desktop::Options options(const std::string& serverFolder) const {
        desktop::Options options;
        options.offScreen = options.unseen = true;
        options.packages = {serverFolder, PACKAGE_DIR};
        options.home = home.path;
        return options;
    }
};

/// Runs another test of this program, in a process of its own.
class OtherGame {
public:
    explicit OtherGame(const std::string& test) {
        // Else it may not be that process's turn to run the test.
        unsetenv("GTEST_TOTAL_SHARDS");
        unsetenv("GTEST_SHARD_INDEX");
        std::string filter = "--gtest_filter=" + test, disabled = "--gtest_also_run_disabled_tests";
        char* const arguments[] = {program_invocation_name, filter.data(), disabled.data(), nullptr};
        if (posix_spawn(&process, "/proc/self/exe", nullptr, nullptr, arguments, environ))
            throw std::runtime_error("no second game");
    }
    ~OtherGame() {
        if (process) kill(process, SIGKILL), waitpid(process, nullptr, 0);
    }
    bool succeeds() {
        int status = 0;
        waitpid(std::exchange(process, 0), &status, 0);
        return status == 0;
    }

private:
    pid_t process = 0;
};

/// The other side of the next test. She pays and agrees first; in the second trade she leaves.
TEST(TwoGames, DISABLED_Sorrel) {
    Player sorrel("Sorrel", getenv(ServerFolder));
    const long money = Player::user().gameCoins, ore = Player::ore("bag");
    Vesko::Network::Default::Request::tradeStart("Rowan");
    sorrel.person.seeExactly(World::sharedInstance()->itemTpls.at(Ore).title);
    sorrel.offerSilver(1);
    sorrel.person.tap("Добавить Ваше условие");
    Player::dialog().getMyCond()->setString(Condition);
    sorrel.person.tap("Отправить условие");
    sorrel.agree();
    sorrel.until([] { return !Player::dialog().getIsOpen(); });
    sorrel.until([&] { return Player::ore("bag") == ore + 3; });
    sorrel.until([&] { return Player::user().gameCoins == money - 100 - 1; });

    Vesko::Network::Default::Request::tradeStart("Rowan");
    sorrel.person.seeExactly(World::sharedInstance()->itemTpls.at(Ore).title);
    sorrel.person.tap("Закрыть");
    sorrel.person.play(1);
    EXPECT_EQ(Player::ore("bag"), ore + 3);
}

TEST(TwoGames, TradeWithEachOther) {
    Server server(Server::Real);
    Player rowan("Rowan", server.package());
    setenv(ServerFolder, server.package().c_str(), 1);
    OtherGame sorrel("TwoGames.DISABLED_Sorrel");
    const long money = Player::user().gameCoins, ore = Player::ore("bag");
    const auto offer = [&](long count) {
        rowan.person.see("предлагает торговлю");
        rowan.person.tapExactly(Utils::to_upper_copy(TRANSLATE("Согласиться")));
        const ItemData thing = *Player::user().bag.getItemDataByItemTplId(Ore, "bag");
        World::sharedInstance()->gui()->addItemToTrade(thing, count);
        rowan.until([&] { return Player::ore("trade") == count; });
    };
    offer(3);
    rowan.person.see("Игрок согласен на сделку");
    EXPECT_EQ(GameStage::findIn<GUIMoney>(Player::dialog().getOppFrame())->getMoney(), 100);
    EXPECT_EQ(Player::dialog().getOppCond()->getString(), Condition);
    rowan.agree();
    rowan.until([] { return !Player::dialog().getIsOpen(); });
    const long duty = long(tradeDuty(3 * World::sharedInstance()->itemTpls.at(Ore).price, 0));
    rowan.until([&] { return Player::ore("bag") == ore - 3; });
    rowan.until([&] { return Player::user().gameCoins == money + 100 - duty; });

    offer(1);
    rowan.until([] { return !Player::dialog().getIsOpen(); });
    rowan.until([&] { return Player::ore("bag") == ore - 3 && Player::ore("trade") == 0; });
    EXPECT_TRUE(sorrel.succeeds());
}

/// He agrees while the news of a change are still on their way: the server has heard of the change before.
TEST(LateNews, AreNotAgreedToUnseen) {
    Server server;
    Player rowan("Rowan", server.package());
    server.control("player?nick=Fern", R"({"money": {"1": 100}})");
    Vesko::Network::Default::Request::tradeStart("Fern");
    rowan.until([] { return Player::dialog().getIsOpen(); });
    server.control("late?kind=poll&seconds=3");
    server.control("as?nick=Fern", R"({"cmd": "tradeConfirm"})");
    rowan.offerSilver(1);
    rowan.person.play(4);
    const char* const notAgreed = "Игрок ещё не согласен на сделку";
    EXPECT_TRUE(rowan.person.sees(notAgreed)) << "he had agreed to the last offer";

    server.control("late?kind=poll&seconds=1");
    server.control("as?nick=Fern", R"({"cmd": "tradeConfirm"})");
    rowan.person.play(0.05);
    server.control("as?nick=Fern", R"({"cmd": "tradeSetMoney", "amount": 3})");
    VeskoServer::shared()->ping();  // its answer brings the change
    rowan.person.play(2);
    EXPECT_TRUE(rowan.person.sees(notAgreed)) << "he has thought better of it";

    server.control("late?kind=poll&seconds=3");
    server.control("as?nick=Fern", R"({"cmd": "tradeSetMoney", "amount": 5})");
    rowan.agree();
    rowan.until([] { return GameStage::findIn<GUIMoney>(Player::dialog().getOppFrame())->getMoney() == 5; });
    rowan.person.play(1);
    server.control("as?nick=Fern", R"({"cmd": "tradeConfirm"})");
    rowan.person.play(1);
    EXPECT_TRUE(Player::dialog().getIsOpen());
}

TEST(LostLine, LeavesATradeAsItWas) {
    Server server;
    Player rowan("Rowan", server.package());
    const long ore = Player::ore("bag");
    Vesko::Network::Default::Request::tradeStart("Juniper");
    rowan.until([] { return Player::dialog().getIsOpen(); });
    World::sharedInstance()->gui()->addItemToTrade(*Player::user().bag.getItemDataByItemTplId(Ore, "bag"), 2);
    rowan.offerSilver(3);
    rowan.until([] { return Player::ore("trade") == 2; });
    rowan.lose(server, "command", [] { VeskoServer::shared()->ping(); });
    rowan.until([] { return Player::user().inTrade && Player::dialog().getIsOpen(); });
    EXPECT_TRUE(reads(*Player::dialog().getMyFrame(), World::sharedInstance()->itemTpls.at(Ore).title));
    EXPECT_EQ(moneyEntry(Player::dialog()).getMoney(), 300);
    EXPECT_TRUE(reads(*Player::dialog().getOppFrame(), "Juniper"));
    Player::dialog().close();
    rowan.until([&] { return Player::ore("bag") == ore; });
}

TEST(LostLine, CreditsEachPurchaseOnce) {
    Server server;
    Player rowan("Rowan", server.package());
    VeskoStore::sharedInstance()->beginTransactions();  // what other tests have bought
    rowan.person.play(3);
    desktop::Activity::takeCalls();
    const long money = Player::user().realCoins;
    std::vector<std::string> calls;
    const auto isConfirmed = [&] {
        std::ranges::move(desktop::Activity::takeCalls(), std::back_inserter(calls));
        return std::ranges::any_of(calls,
                                   [](const auto& it) { return it.starts_with("onValidatePurchase"); });
    };
    server.control("drop?times=3&kind=auth");  // the game tries so often
    VeskoStore::sharedInstance()->purchaseProduct("rubies10");
    rowan.person.play(5);
    EXPECT_FALSE(isConfirmed());
    VeskoStore::sharedInstance()->beginTransactions();  // as the bank does when it opens
    rowan.until(isConfirmed);
    rowan.person.play(1);
    EXPECT_EQ(Player::user().realCoins, money + 1000);

    const auto buyWithoutALine = [&] {
        server.control("event?evt=newLogin");
        rowan.person.see("Востановить");
        VeskoStore::sharedInstance()->purchaseProduct("rubies10");
        rowan.person.play(0.5);
    };
    buyWithoutALine();
    rowan.person.answerAlert();
    rowan.until([&] { return Player::user().realCoins == money + 2000; });

    buyWithoutALine();
    const auto comeAs = [&](const std::string& hero) {
        World::sharedInstance()->resetForLogin();
        rowan.person.enterAs(hero);
        rowan.until([&] { return Player::user().nick == hero; });
        rowan.person.play(2);
    };
    desktop::Activity::takeCalls();
    calls.clear();
    comeAs("Sorrel");
    EXPECT_FALSE(isConfirmed()) << "it isn't hers";
    comeAs("Rowan");
    rowan.until([&] { return Player::user().realCoins == money + 3000; });
}

}  // namespace
