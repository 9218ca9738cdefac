#include "desktop/java_vm.h"
#include "game/app/vesko_platforms.h"
#include "game/app/vesko_store.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/data/areas.h"
#include "game/data/game_settings.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/windows/character/notices/up_window.h"
#include "paths.h"
#include "tests/app/phone.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/server.h"

using desktop::Activity;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr long Rowan = 101, Sorrel = 102;

/// Someone who logs in as fast as the game lets him.
class Login : public Phone, protected EventListener {
protected:
    void start() {
        Phone::start({server.package(), PACKAGE_DIR});
        Activity::takeCalls();
        for (Evt evt : {EvtServerError, EvtPurchaseState})
            Model::sharedInstance()->addEventListener(evt, weakFromThis());
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
    }
    /// Once is enough: the game remembers the account.
    void logIn(long hero) {
        const auto frame = world().gui()->getLoginFrameIntrusivePtr();
        if (!std::exchange(isKnown, true)) frame->actionLogin("rowan@example.com", "rowan");
        const auto& account = frame->getLoginAccount();
        ASSERT_TRUE(soon([&] { return account.getUserAmfLongMap().size() > 0; }));
        frame->actionEnter(hero, "mobile");
    }
    void play(long hero) {
        logIn(hero);
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal; }));
        ASSERT_TRUE(soon([] { return !world().user()->nick.empty(); }))
            << "the server doesn't tell who plays";
    }
    void onEvent(Evt evt, EventDispatcher&, const EventParams& params) override {
        if (evt == EvtServerError) {
            errors.push_back(eventParam<std::string>(params, "description"));
        } else if (evt == EvtPurchaseState) {
            purchases.push_back(eventParam<std::string>(params, "transactionId"));
        }
    }
    static bool isLoaded(const std::string& atlas) {
        return Image::getTexture("static/data/atlas_" + atlas + ".png");
    }

    Server server;
    bool isKnown = false;
    std::vector<std::string> errors, purchases;
};

}  // namespace

TEST_F(Login, LeadsIntoTheGameAndBackToAnotherHero) {
    Activity::setAnswer("getLanguage", "ru");
    start();
    EXPECT_EQ(world().translate("Банк"), "Банк");
    EXPECT_EQ(world().localizedResource("a.png"), "static/data/locale_ru/a.png");
    world().user()->setKind(1);
    world().user()->mentor = true;
    play(Rowan);
    EXPECT_EQ(world().areas.at(1).title, "Rowanford");
    EXPECT_EQ(world().user()->getKind(), 1);
    EXPECT_EQ(world().user()->nick, "Rowan");
    EXPECT_FALSE(world().user()->checkMentor()) << "the game starts with a new hero";
    EXPECT_EQ(world().translate("Банк"), "Bank");
    EXPECT_EQ(world().localizedResource("a.png"), "static/data/locale_en/a.png");
    EXPECT_FALSE(isLoaded("login"));
    EXPECT_FALSE(isLoaded("locale_ru"));
    EXPECT_TRUE(isLoaded("locale_en"));
    GUIUpWindow* const newRank = world().gui()->getHonorRankUpWindow();  // it was made before the game began
    newRank->open();
    EXPECT_TRUE(GameStage::findIn<GUISprite>(newRank, [](GUISprite& title) {
        return title.getTexture() == Image::getTexture("static/data/atlas_locale_en.png");
    }));
    newRank->close();
    EXPECT_THAT(server.control("received?kind=command"), HasSubstr(R"("cid": 101)"));

    VeskoServer::shared()->notifyListenersAboutError(1, "too late to be heard");
    world().resetForLogin();
    EXPECT_FALSE(VeskoServer::shared()->getSession());
    EXPECT_EQ(world().user()->getKind(), 0);
    EXPECT_EQ(world().user()->nick, "");
    EXPECT_TRUE(world().getConfig().isUndef());
    EXPECT_EQ(world().getSettings().levelCap, 0);
    EXPECT_EQ(world().areas.at(1).title, "Rowanford");
    ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0)) << "there is no second intro to wait for";
    EXPECT_TRUE(isLoaded("login"));
    EXPECT_TRUE(isLoaded("locale_ru"));
    EXPECT_FALSE(isLoaded("locale_en"));

    play(Sorrel);
    EXPECT_EQ(world().user()->nick, "Sorrel");
    EXPECT_GT(world().getSettings().levelCap, 0);
    EXPECT_THAT(server.control("received?kind=command"),
                AllOf(HasSubstr(R"("cid": 102)"), Not(HasSubstr(R"("cid": 101)"))));
    EXPECT_THAT(errors, IsEmpty());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Login, SpreadsABurstOfNewsOverFrames) {
    start();
    for (const char* text : {"1", "2", "3", "4", "5"})
        VeskoServer::shared()->notifyListenersAboutError(7, text);
    frame();
    frame();
    EXPECT_THAT(errors, ElementsAre("1", "2", "3", "4"));
    frame();
    EXPECT_THAT(errors, ElementsAre("1", "2", "3", "4", "5"));
}

TEST_F(Login, BringsTheGamesFilesUpToDateFromTheSecondStartOn) {
    start();
    play(Rowan);
    EXPECT_THAT(server.control("received?kind=file"), Not(HasSubstr("dataFiles")));
    host->leave();
    end();

    Activity::setAnswer("getLanguage", "en");
    start();
    EXPECT_EQ(world().translate("Банк"), "Bank") << "as the last login has left it";
    play(Rowan);
    EXPECT_THAT(server.control("received?kind=file"), AllOf(HasSubstr("dataFiles"), Not(HasSubstr("areas"))));
}

TEST_F(Login, WaitsUntilItsDataHasCome) {
    start();
    server.control("error?kind=file&times=3");
    logIn(Rowan);
    ASSERT_TRUE(soon([this] { return !complaints.empty(); }));
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("Loading stopped")));
    EXPECT_EQ(screen(), MainGUI::Login);
    world().retryLoading();
    EXPECT_TRUE(soon([] { return screen() == MainGUI::Normal; }));
}

TEST_F(Login, AsksTheSocialNetworkAnewWhoIsThere) {
    using Facebook = VeskoPlatforms::Facebook;
    start();
    const auto logInUntil = [&](const std::string& expireTime, const Facebook::Request& request) {
        Activity::setAnswer("getFbTokenExpirationDate", expireTime);
        Facebook::showLogin(request);
        Activity::deliver();
        std::string received;
        soon([&] { return !(received += server.control("received?kind=auth")).empty(); });
        return received;
    };
    EXPECT_THAT(logInUntil("2030", Facebook::Data::Login{}),
                AllOf(HasSubstr(R"("login")"), HasSubstr(R"("2030")")));
    EXPECT_THAT(logInUntil("2031", Facebook::Data::CreateAccount{"mobile"}),
                AllOf(HasSubstr(R"("createAccount")"), HasSubstr(R"("2031")"),
                      HasSubstr(R"("email": "player@example.com")")));
}

TEST_F(Login, OpensAShopWhosePurchasesTheServerConfirms) {
    start();
    play(Rowan);
    VeskoStore& store = *VeskoStore::sharedInstance();
    Activity::deliver();
    EXPECT_EQ(store.getLocalizedPrice("rubies10"), "$0.99") << "asked for when the game started";
    Activity::takeCalls();
    store.requestProducts({"rubies10", "rubies11"});
    EXPECT_THAT(Activity::takeCalls(), ElementsAre("requestBillingItemInfo(rubies11)"));

    store.purchaseProduct("rubies60");
    store.addTransaction(R"({"productId":"rubies10"})", "of yesterday", false);
    frame();
    purchases.clear();
    Activity::deliver();
    ASSERT_TRUE(soon([this] { return purchases.size() == 2; })) << "bought, and confirmed";
    EXPECT_TRUE(store.isTransactionComplete(purchases[0]));
    EXPECT_EQ(store.getProductIdByTransactionId(purchases[0]), "rubies60");
    EXPECT_THAT(Activity::takeCalls(), Contains("onValidatePurchase(" + purchases[0] + ")"));

    store.addTransaction(purchases[0], "again", true);
    store.addTransaction("cancelled", "", false);
    store.onValidateResult(
        std::map<std::string, core::Amf>{{"status", "ok"}, {"transactionId", "cancelled"}});
    frame();
    EXPECT_THAT(purchases, ElementsAre(purchases[0], purchases[0], "cancelled"));
    EXPECT_FALSE(store.isTransactionComplete("cancelled"));
}
