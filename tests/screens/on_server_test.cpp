// The main screen against a real server: it follows the player at once, and keeps what he has set. Pictures:
// build/pictures/live/

#include <algorithm>
#include <set>

#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/interface.h"
#include "game/events/records/base_user.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/vurodu_vo.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/hud/opp_panel.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/items/cells/item_cells.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using namespace testing;
using Window = MainGUI::Window;
namespace Id = MainGuiEventId;
namespace Net = Vesko::Network::Default::Request;

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

namespace {

constexpr long Sorrel = 102, Ale = 207, HorseToken = 231;

class Playing : public OnTheServer {
protected:
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }

    void logIn(long hero) {
        OnTheServer::logIn(hero);
        gui().hideLoader();
        frame();
    }
    void click(int id) {
        gui().addWidgetAction(&gui(), id, GUIWidget::Click, 0);
        frame();
        frame();
    }
    static std::string texts(Window name) {
        std::string all;
        for (const std::string& line : GameStage::texts(gui().window(name))) all += line + "|";
        return all;
    }
    /// The button with that caption, in the oldest notice that has one.
    void press(const std::string& caption) {
        const std::string shown = Utils::to_upper_copy(world().translate(caption));
        auto* const label = GameStage::findIn<GUILabel>(
            gui().window(Window::NotificationItems), [&](GUILabel& it) { return it.getString() == shown; });
        ASSERT_TRUE(label) << texts(Window::NotificationItems);
        GUIFrame* const button = label->getParentFrame();
        button->addWidgetAction(button, 0, GUIWidget::Click, 0);
        frame();
        frame();
    }
};

}  // namespace

TEST_F(Playing, ACallThatEndedWhileThePhoneSleptIsNotShown) {
    enter();
    const auto call = [&](int seconds) {
        const double end = core::services().serverTime() + seconds;
        server.control("event",
                       R"({"evt": "queueRequest", "id": 3, "expireTime": )" + std::to_string(end) + "}");
    };
    const auto isShown = [] {
        return texts(Window::NotificationItems).find(world().translate("Приглашение в инстанс")) !=
               std::string::npos;
    };
    call(2);
    engine::Clock::pass(5);
    for (int i = 0; i < 60; ++i) {
        frame();
        EXPECT_FALSE(isShown());
    }
    call(60);
    EXPECT_SOON(isShown());
}

TEST_F(Playing, TheBarsFollowAtOnce) {
    enter();
    gui().hideLoader();
    world().menuButtons["auction"].level = 6;
    picture("before");

    const long money = user().gameCoins;
    ProcessStoreItem sword;
    sword.setNpcItemId(1);
    sword.setCount(1);
    Net::processStore(1, {sword});
    EXPECT_SOON(user().gameCoins < money);
    const long soup = user().buffs.begin()->first;  // a new one takes its place
    Net::useItem(user().bag.getItemDataByItemTplId(Ale, "")->getId(), "bag");
    EXPECT_SOON(!user().buffs.empty() && user().buffs.begin()->first != soup);
    Net::useItem(user().bag.getItemDataByItemTplId(HorseToken, "")->getId(), "bag");
    EXPECT_SOON(user().getMountTplId() != 0);
    frame();
    EXPECT_THAT(texts(Window::PersPanel),
                HasSubstr(world().mountTpls.get(user().getMountTplId())->getTitle()));

    const engine::intrusive_ptr<engine::Texture> face(gui().getPersPanel()->getAvatarTexture());
    const long dragon = user().vurodu.getNextBotTplId();
    Net::vuroduLevelUp(dragon);
    server.control("player?nick=Rowan", R"({"outward": {"looks": [2, 4, 5], "hairColor": 13382451}})");
    EXPECT_SOON(user().vurodu.getArticle()->id == dragon);
    EXPECT_SOON(gui().getPersPanel()->getAvatarTexture() != face);
    picture("changed");

    EXPECT_FALSE(gui().isInterfaceAvailable("auction", ""));
    server.control("player?nick=Rowan", R"({"exp": 1500})");
    EXPECT_SOON(user().level == 6);
    EXPECT_TRUE(gui().isInterfaceAvailable("auction", ""));
    EXPECT_SOON(gui().window(Window::Levelup)->getIsOpen());
    picture("level");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Playing, WhatHeHasSetIsThereAfterANewLogin) {
    start({server.package(), PACKAGE_DIR});
    logIn(Rowan);
    const auto beltWidth = [] {
        return GameStage::findIn<GUIItemCells>(
                   gui().getBottomPanel(),
                   [](GUIItemCells& it) { return it.getPlace() == user().getCurrentBelt(); })
            ->getWidth();
    };
    const auto slider = [] {
        return GameStage::findIn<GUISpriteButton>(
            gui().getBottomPanel(), [](GUISpriteButton& it) { return it.getPath().ends_with("slider.png"); });
    };
    click(Id::SwitchBelt);
    EXPECT_EQ(user().getCurrentBelt(), "belt2");
    slider()->setPosition(slider()->getLeft() - 88, slider()->getBottom(), Place::BottomLeft);
    slider()->getDelegate()->addWidgetAction(slider(), 0, GUIWidget::TouchEnded, 0);
    frame();
    frame();
    const int width = beltWidth();
    user().globalSettings["noHelmet"] = true;
    user().saveGlobalSettings();
    picture("set");

    world().resetForLogin();
    logIn(Sorrel);
    EXPECT_EQ(user().getCurrentBelt(), "belt");
    EXPECT_NE(beltWidth(), width);
    EXPECT_FALSE(bool(user().globalSettings["noHelmet"]));
    EXPECT_THAT(texts(Window::TopPanel), Not(HasSubstr("Rowan")));
    EXPECT_EQ(texts(Window::NotificationItems), "");
    picture("sorrel");

    world().resetForLogin();
    logIn(Rowan);
    EXPECT_SOON(user().getCurrentBelt() == "belt2");
    frame();
    EXPECT_EQ(beltWidth(), width);
    EXPECT_TRUE(bool(user().globalSettings["noHelmet"]));
    picture("again");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Playing, WhoHasSetNothingHearsTheGame) {
    enter();
    EXPECT_TRUE(user().isMusicEnabled());
}

TEST_F(Playing, RequestsGoToTheirSendersOnce) {
    enter();
    gui().hideLoader();
    const auto asks = [this](const char* who, const std::string& cmd) {
        server.control(std::string("as?nick=") + who, R"({"cmd": ")" + cmd + R"(", "nick": "Rowan"})");
    };
    asks("Juniper", "sendPartyRequest");
    asks("Juniper", "sendRaidRequest");
    asks("Pebble", "sendFriendRequest");
    EXPECT_SOON(GameStage::texts(gui().window(Window::NotificationItems)).size() >= 9);
    picture("requests");
    server.control("received?kind=command");
    press("Дружить");
    EXPECT_SOON(std::ranges::count(user().friends, "Pebble", &BaseUser::nick) == 1);
    press("Состав группы");
    picture("members");
    press("Согласиться");
    EXPECT_SOON(user().checkParty());
    const std::string answers = server.control("received?kind=command");
    EXPECT_THAT(answers, AllOf(HasSubstr("acceptFriendRequest"), HasSubstr("acceptPartyRequest"),
                               Not(HasSubstr("decline")), Not(HasSubstr("Raid"))));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Playing, WhatTheTablesLackHoldsNothingUp) {
    enter();
    gui().hideLoader();
    server.control("event", R"([
        {"evt": "itemInfo", "id": "9001", "itemTplId": 99999, "place": {"bag": 1}},
        {"evt": "userInfo", "rank": 99, "rank2": 99, "botTplId": 99999},
        {"evt": "farmPointAttacked", "id": 99999, "pretender": {"nick": "Moss", "level": 7}},
        {"evt": "notification", "notificationId": 99999, "description": "Nobody knows of this"},
        {"evt": "addBuff", "id": 77, "itemTplId": 99999, "expireTime": 99999999999},
        {"evt": "userInfo", "areaId": 99999},
        {"evt": "userInfo", "money": {"1": 777, "2": 0}}])");
    EXPECT_SOON(user().gameCoins == 777);
    frame();
    frame();
    EXPECT_THAT(texts(Window::NotificationItems), AllOf(HasSubstr("Moss"), HasSubstr("Nobody knows")));
    EXPECT_THAT(texts(Window::TopPanel), Not(HasSubstr("Moor")));
    picture("unknown");
}

TEST_F(Playing, EachOpponentHasHisOwnPanel) {
    enter();
    joinSixAgainstSix();

    std::set<std::string> met;
    const auto fightOn = [&] {
        const auto enemy = fight.getEnemyInfo();
        const auto* const panel = gui().getOppPanel();
        if (!enemy || !panel->getIsOpen() || queue.getCommandCount() || screen() != MainGUI::Fight) return;
        const BotTpl* const bot = enemy->getBotArticle();
        const std::string name = enemy->getNick().empty() && bot ? bot->title : enemy->getNick();
        EXPECT_THAT(texts(Window::OppPanel),
                    AllOf(HasSubstr(name), HasSubstr(std::to_string(enemy->getHp()) + "/")));
        if (met.insert(name).second) {
            Image::popClipRect();
            picture("opponent" + std::to_string(met.size()));
            Image::pushClipRect({});
            server.control("fighter?id=" + std::to_string(enemy->getId()), R"({"hp": 1})");
        }
        auto* const strike = GameStage::findIn<GUIPersAttackButton>(gui().getFightWidgets<GUIWidget>());
        if (strike && strike->getIsEnabled())
            strike->getDelegate()->addWidgetAction(strike, strike->getDelegateId(), GUIWidget::Click, 0);
    };
    Image::pushClipRect({});  // drawing costs more than all else
    EXPECT_TRUE(playUntil([&] { return !met.empty() && !fight.inFight(); }, 0.1f, fightOn));
    Image::popClipRect();
    EXPECT_GE(met.size(), 2u);
    gui().setState(MainGUI::Normal);
    picture("after_fight");
    EXPECT_EQ(texts(Window::OppPanel), "");
    EXPECT_THAT(texts(Window::PersPanel),
                AllOf(HasSubstr("Rowan"), HasSubstr("/" + std::to_string(user().getMaxHp()))));
}
