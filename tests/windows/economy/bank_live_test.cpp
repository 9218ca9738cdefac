// The bank and the gifts against a real server.

#include "desktop/java_vm.h"
#include "game/app/vesko_store.h"
#include "game/data/collections.h"
#include "game/data/money.h"
#include "game/events/records/player_data.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/windows/economy/bank/bank.h"
#include "game/windows/economy/bank/exchange_page.h"
#include "game/windows/economy/chest_bonus_icon.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using testing::IsEmpty;

namespace {

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

class BankOnTheServer : public OnTheServer {
protected:
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }
    void click(GUIWidget* widget) {
        ASSERT_TRUE(widget);
        widget->getDelegate()->addWidgetAction(widget, widget->getDelegateId(), GUIWidget::Click, 0);
        frame();
        frame();
    }
};

TEST_F(BankOnTheServer, GivesWhatItPromises) {
    enter();
    EXPECT_SOON(gui().getDailyBonusWindow()->getIsOpen());
    long coins = user().gameCoins;
    const std::vector<std::string> takeIt = {world().translate("Забрать бонус")};
    click(GameStage::findIn<GUIWidget>(gui().getDailyBonusWindow(), [&](GUIWidget& it) {
        return it.getDelegate() && GameStage::texts(&it) == takeIt;
    }));
    EXPECT_SOON(user().gameCoins > coins);

    server.control("clock?forward=600");
    EXPECT_SOON(user().onlineBonus.time > 0 && gui().getChestBonusIcon()->getIsOpen());
    coins = user().gameCoins;
    EXPECT_SOON(GameStage::texts(gui().getChestBonusIcon()).front() == world().translate("Можно собрать"));
    click(gui().getChestBonusIcon());
    EXPECT_SOON(user().gameCoins > coins);

    // He lacks one of the marbles.
    std::string marbles;
    for (const auto& [place, id] :
         world().collections.at(world().getPaymentSettings().discountCollection).items)
        marbles += (marbles.empty() ? "\"" : ", \"") + std::to_string(id) + "\": 1";
    server.control("player?nick=Rowan", "{\"items\": {" + marbles + "}}");
    GUIBank& bank = *gui().getBankWindow();
    bank.open();
    frame();
    std::vector<GUISpriteButton*> complete;  // two collections; the first one brings the bonus
    EXPECT_SOON((complete.clear(), GameStage::findIn<GUISpriteButton>(&bank, [&](GUISpriteButton& it) {
                     if (it.getPath().ends_with("btnBigGreenBank.png") && it.getIsEnabled())
                         complete.push_back(&it);
                     return complete.size() == 2;
                 })));
    click(complete.at(0));
    EXPECT_SOON(user().moneyBonus.bonus == 10);
    const long real = user().realCoins;
    VeskoStore::sharedInstance()->purchaseProduct("rubies10");
    EXPECT_SOON((desktop::Activity::deliver(), user().realCoins == real + 1100));

    coins = user().gameCoins;
    auto* const pages = GameStage::findIn<GUIPropertySheet>(&bank);
    pages->selectPage(pages->getPageByIndex(1));
    frame();
    auto* const exchange = GameStage::findIn<GUIExchangePage>(&bank);
    std::vector<GUIMoney*> shown;  // what he has, gives and gets
    GameStage::findIn<GUIMoney>(exchange, [&](GUIMoney& it) { return shown.push_back(&it), false; });
    shown.at(1)->setReal(300);
    click(GameStage::findIn<GUISetButton>(exchange));
    EXPECT_SOON(user().realCoins == real + 800 && user().gameCoins == coins + 30000);
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
