#include "game/windows/economy/bank/bank.h"

#include <gmock/gmock.h>

#include "desktop/java_vm.h"
#include "game/app/vesko_store.h"
#include "game/data/collections.h"
#include "game/data/money.h"
#include "game/events/records/player_data.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/set_button.h"
#include "game/windows/economy/bank/bank_collections.h"
#include "game/windows/economy/bank/exchange_page.h"
#include "game/windows/economy/bank/payments.h"
#include "tests/windows/economy/reading.h"

using desktop::Activity;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

class Bank : public testing::Test {
protected:
    void SetUp() override {
        ASSERT_TRUE(Activity::start());
        Activity::setAnswer("isBillingSupported", "1");
    }

    void open() {
        bank().open();
        stage.load();
        stage.sent();
    }
    GUIBank& bank() const { return *stage.screen.getBankWindow(); }
    bool sees(const std::string& words) const { return reads(bank(), words); }
    void exchangePage() {
        auto* const sheet = GameStage::findIn<GUIPropertySheet>(&bank());
        sheet->selectPage(sheet->getPageByIndex(1));
        stage.run(0.1f);
    }

    GameStage stage;
};

TEST_F(Bank, SellsWhatTheStoreHas) {
    Activity::setAnswer("isBillingSupported", "0");
    open();
    EXPECT_TRUE(sees("Магазин не доступен!") && !sees("Обмен"));
    bank().close();

    Activity::setAnswer("isBillingSupported", "1");
    Payment& offer = stage.world.iosPayments["rubies10"];
    offer.bundleId = "emeralds";  // other tests have told the price of rubies
    offer.price = 105;
    open();
    EXPECT_TRUE(sees("Купить за $1,05")) << "until the store has told its price";
    VeskoStore::sharedInstance()->setProductInfo("emeralds", "1,09 €");
    stage.run(0.1f);
    EXPECT_TRUE(sees("Купить за 1,09 €"));
    Activity::takeCalls();
    stage.tap("Купить за 1,09 €");
    stage.tap("Купить за 1,09 €");
    const auto isPurchase = testing::StartsWith("buyItem");
    EXPECT_THAT(Activity::takeCalls(), Contains(isPurchase).Times(1)) << "the store is about to open";
    stage.clock += 60;
    stage.tapAtOnce(stage.find<GUISetButton>(
        [](GUISetButton& it) { return it.getContent() && reads(*it.getContent(), "Купить за 1,09 €"); }));
    EXPECT_THAT(Activity::takeCalls(), Not(Contains(isPurchase))) << "he taps on";
    stage.tap("Купить за 1,09 €");
    EXPECT_THAT(Activity::takeCalls(), Contains("buyItem(emeralds)")) << "he may have changed his mind";
}

TEST_F(Bank, ShowsARunningBonusAsLongAsItLasts) {
    open();
    EXPECT_FALSE(sees("+ 1.00"));
    stage.hear("userInfo", {{"moneyBonus", rows({{"bonus", 10L}, {"expireTime", stage.clock + 61.5}})}});
    stage.run(0.1f);
    EXPECT_TRUE(sees("+ 1.00")) << "of ten reals, and of ten gold coins";
    EXPECT_TRUE(sees("Скидка будет действовать в течении 1 мин. 1 сек."));
    const auto height = [&] {
        const auto* const label = GameStage::findIn<GUILabel>(
            &bank(), [](GUILabel& it) { return it.getString().starts_with("Скидка"); });
        return label->getHeight();
    };
    const int line = height();
    stage.picture("bank_bonus");
    stage.clock += 62;
    stage.run(0.1f);
    EXPECT_FALSE(sees("+ 1.00") || sees("Скидка"));

    const double day = 23 * 3600 + 56 * 60 + 1;
    stage.hear("userInfo", {{"moneyBonus", rows({{"bonus", 10L}, {"expireTime", stage.clock + day}})}});
    stage.run(0.1f);
    EXPECT_TRUE(sees("23 ч. 56 мин."));
    EXPECT_LE(height(), line) << "a second one would lie on the percentage";
    stage.picture("bank_bonus_of_a_day");
}

TEST_F(Bank, TakesACollectionOnce) {
    const PaymentSettings& settings = stage.world.getPaymentSettings();
    stage.player["items"] = rows({});
    stage.enter();
    open();
    EXPECT_TRUE(sees("Добудьте все элементы коллекции"));
    EXPECT_TRUE(sees("Коллекция\"" + stage.world.collections.at(settings.bonusCollection).title + "\""));
    long id = 900;
    for (const auto& [position, itemTplId] : stage.world.collections.at(settings.bonusCollection).items) {
        stage.hear("itemInfo",
                   {{"id", std::to_string(++id)}, {"itemTplId", itemTplId}, {"place", rows({{"bag", 1L}})}});
    }
    EXPECT_TRUE(sees("Вы можете собрать коллекцию"));
    auto* const button = GameStage::findIn<GUISpriteButton>(&bank(), [](GUISpriteButton& it) {
        return it.getPath().ends_with("btnBigGreenBank.png") && it.getIsEnabled();
    });
    stage.tap(button);
    stage.tap(button);
    const std::string command = "exchangeCollection id=" + std::to_string(settings.bonusCollection);
    EXPECT_THAT(stage.sent(), ElementsAre(command));
    stage.reply("exchangeCollection");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Вы собрали коллекцию")));
    stage.picture("bank/collection_ready");
    stage.tap(float(bank().getLeft() + 40), float(bank().getBottom() + 40));
    EXPECT_GT(stage.screen.window(MainGUI::Window::CollectionReady)->z(), bank().z());
}

TEST_F(Bank, ExchangesNoMoreThanThereIs) {
    stage.user().realCoins = 250;
    open();
    exchangePage();
    auto* const page = GameStage::findIn<GUIExchangePage>(&bank());
    std::vector<GUIMoney*> shown;  // balance, amount, result
    GameStage::findIn<GUIMoney>(page, [&](GUIMoney& it) { return shown.push_back(&it), false; });
    ASSERT_EQ(shown.size(), 3u);
    const auto arrow = [&](bool more) {
        GUISpriteButton* found = nullptr;
        GameStage::findIn<GUISpriteButton>(page, [&](GUISpriteButton& it) {
            const bool isRight = it.getWorldCenter().x > shown[1]->getWorldCenter().x;
            if (it.getPath().ends_with("scroll_button_small.png") && isRight == more) found = &it;
            return false;
        });
        return found;
    };
    for (const int expected : {100, 200, 250}) {
        stage.tap(arrow(true));
        EXPECT_EQ(shown[1]->getReal(), expected);
        EXPECT_EQ(shown[2]->getMoney(), expected * 100);
    }
    stage.doubleTap(arrow(false));
    EXPECT_EQ(shown[1]->getReal(), 50) << "both of two quick taps count";
    stage.doubleTap(arrow(true));
    stage.tap(GameStage::findIn<GUISetButton>(page));
    stage.tap(GameStage::findIn<GUISetButton>(page));
    EXPECT_THAT(stage.sent(), ElementsAre("exchange amount=250"));
    EXPECT_EQ(shown[1]->getReal(), 0);
    stage.tap(arrow(false));
    EXPECT_EQ(shown[1]->getReal(), 0);
    stage.tap(arrow(true));
    stage.tap(GameStage::findIn<GUISetButton>(page));
    EXPECT_THAT(stage.sent(), IsEmpty()) << "the first one isn't answered yet";
    stage.hear("userInfo", {{"money", rows({{"1", 25000L}, {"2", 0L}})}});
    stage.run(0.1f);
    EXPECT_EQ(shown[0]->getReal(), 0);
}

TEST(BankWindow, CanBeReadOnEveryScreen) {
    ASSERT_TRUE(Activity::start());
    Activity::setAnswer("isBillingSupported", "1");
    for (const int height : {768, 600}) {
        GameStage stage(MainGUI::Normal, 1024, height);
        for (const std::string language : {"ru", "en", "de"}) {
            speak(stage, language);
            GUIBank& bank = *stage.screen.getBankWindow();
            bank.open();
            const std::string name = "bank_" + language + "_" + std::to_string(height);
            stage.picture(name);
            auto* const list = GameStage::findIn<GUIListPanel>(&bank);
            list->setScrollPosition(list->getScrollLength());
            stage.picture(name + "_below");
            auto* const sheet = GameStage::findIn<GUIPropertySheet>(&bank);
            sheet->selectPage(sheet->getPageByIndex(1));
            stage.picture(name + "_exchange");
            EXPECT_THAT(textsOutside(bank), IsEmpty()) << name;
        }
    }
}

}  // namespace
