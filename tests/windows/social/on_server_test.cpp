// What players do to each other, against a real server. Pictures: build/pictures/live/

#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/events/party.h"
#include "game/events/records/buff_data.h"
#include "game/events/records/queue_data.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/values/input_number.h"
#include "game/model/bag.h"
#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/social/arena/arena_reminder.h"
#include "game/windows/social/arena/arena_window.h"
#include "game/windows/social/arena/queue_rules.h"
#include "game/windows/social/attack_user_dialog.h"
#include "game/windows/social/bot_panel.h"
#include "game/windows/social/curse_user_dialog.h"
#include "game/windows/social/heal_requested.h"
#include "game/windows/social/healer_dialog.h"
#include "game/windows/social/loot/loot_distribution.h"
#include "game/windows/social/loot/loot_popup.h"
#include "game/windows/social/loot/party_loot_dialog.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using namespace testing;
namespace Net = Vesko::Network::Default::Request;

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

namespace {

enum Articles : long { Kit = 147, Bread = 202, CurseScroll = 213, Challenge = 214 };
enum Queues : long { Ring = 1, Bridge };

class Company : public OnTheServer {
protected:
    void SetUp() override {
        enter();
        gui().hideLoader();
        pebble.nick = "Pebble";
        thistle.nick = "Thistle";
        thistle.kind = 2;
        ASSERT_TRUE(soon([] { return user().areaId == 2 && getMainArea(); }));
    }
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }

    /// The smallest thing to press that begins with the first word of this text, in the player's language.
    static GUIWidget* find(const GUIWidget* window, const std::string& russian) {
        const auto firstWord = [](const std::string& text) {
            return Utils::to_upper_copy(text.substr(0, text.find(' ')));
        };
        const std::string word = firstWord(world().translate(russian));
        GUIWidget* button = nullptr;
        size_t size = 100;
        GameStage::findIn<GUIWidget>(window, [&](GUIWidget& it) {
            const std::vector<std::string> words = GameStage::texts(&it);
            const bool fits =
                it.getDelegate() && !words.empty() && firstWord(words.front()).starts_with(word);
            if (!fits) return false;
            if (words.size() < size) button = &it;
            size = std::min(size, words.size());
            return false;
        });
        return button;
    }
    void press(const GUIWidget* window, const std::string& russian) {
        GUIWidget* const button = find(window, russian);
        ASSERT_TRUE(button) << russian;
        button->getDelegate()->addWidgetAction(button, button->getDelegateId(), GUIWidget::Click, 0);
        frame();
        frame();
    }
    static std::string read(const GUIWidget* window) {
        std::string all;
        for (const std::string& line : GameStage::texts(window)) all += line + "|";
        return all;
    }
    void picture(const std::string& name) {
        gui().window(MainGUI::Window::DailyBonus)->close();
        OnTheServer::picture(name);
    }
    /// A free one that can be touched.
    static BotObject2* findWolf(long killed = 0) {
        if (!getMainArea()->getAreaMapIntrusivePtr()) return nullptr;
        for (long id = 1; id < 200; ++id) {
            BotObject2* const bot = getMainArea()->getAreaMapIntrusivePtr()->getBot(id, 2);
            if (bot && bot->getBotTplId() == 1 && id != killed) return bot;
        }
        return nullptr;
    }
    bool meets(const std::string& nick) const {
        return std::ranges::any_of(fight.getUsers().collection(),
                                   [&](const auto& it) { return it.second->getNick() == nick; });
    }
    void forward(double seconds) { server.control("clock?forward=" + std::to_string(seconds)); }

    BaseUser pebble, thistle;
};

TEST_F(Company, HealsForAPriceAndForNothing) {
    server.control("player?nick=Rowan", R"({"items": {"147": 1}, "money": {"1": 100000}})");
    EXPECT_SOON(user().gameCoins == 100000 && user().bag.getItemDataByItemTplId(Kit, "bag"));
    Net::itemToSlots(user().bag.getItemDataByItemTplId(Kit, "bag")->getId(), {});
    EXPECT_SOON(user().bag.getItemDataByItemTplId(Kit, "slots"));

    GUIHealerDialog& dialog = *gui().getHealerDialog();
    dialog.openWithUser(&pebble);
    EXPECT_SOON(dialog.getIsOpen());
    picture("healer");
    // Bruised ribs for two hours: 260.
    EXPECT_THAT(read(&dialog), HasSubstr("Bruised ribs"));
    GUIInputNumber* const silver = GameStage::findIn<GUIInputNumber>(
        &dialog, [](GUIInputNumber& it) { return it.getDelegate() && it.getValue() == "2"; });
    ASSERT_TRUE(silver);
    GUIWidget* const requested = silver->getDelegate();
    requested->addWidgetAction(silver, 0, GUIWidget::Click, 0);
    requested->addWidgetAction(silver, 0, GUIWidget::NumberAccepted, 5);
    frame();
    EXPECT_THAT(read(&dialog), HasSubstr("|2|70|")) << "of 560 less his costs, 30 are tax";
    press(&dialog, "Предложить лечение");
    forward(3);
    EXPECT_SOON(user().gameCoins == 100270);

    server.control("player?nick=Pebble", R"({"buffs": {"901": {"id": 901, "itemTplId": 501, "injuryId": 1,
        "createTime": 0, "expireTime": )" + std::to_string(core::services().serverTime() + 3000) +
                                             "}}}");
    dialog.openWithUser(&pebble);
    EXPECT_SOON(dialog.getIsOpen());
    press(&dialog, "Лечить бесплатно");
    press(gui().window(MainGUI::Window::Message), "Да");
    forward(3);
    EXPECT_SOON(user().gameCoins == 100270 - 130);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Company, IsHealedForWhatWasShown) {
    const std::string until = std::to_string(core::services().serverTime() + 7000);
    server.control("player?nick=Rowan", R"({"money": {"1": 100}, "buffs": {"900":
        {"id": 900, "itemTplId": 501, "injuryId": 1, "createTime": 0, "expireTime": )" +
                                            until + "}}}");
    EXPECT_SOON(user().buffs.get(900));
    server.control("player?nick=Juniper", R"({"areaId": 2})");
    server.control("as?nick=Juniper",
                   R"({"cmd": "healRequest", "nick": "Rowan", "injuries": [900], "cost": 123})");
    const GUIWidget* const notices = gui().window(MainGUI::Window::NotificationItems);
    EXPECT_SOON(find(notices, "Подробнее"));
    press(notices, "Подробнее");
    GUIHealRequested& window = *gui().getHealRequestedDialog();
    ASSERT_TRUE(window.getIsOpen());
    picture("heal_requested");
    EXPECT_THAT(read(&window), AllOf(HasSubstr("Juniper"), HasSubstr("|1|23|")));
    press(&window, "Согласиться");
    const GUIWidget* const alert = gui().window(MainGUI::Window::Alert);
    EXPECT_SOON(alert->getIsOpen()) << "he has no money";
    server.control("player?nick=Rowan", R"({"money": {"1": 1000}})");
    EXPECT_SOON(user().gameCoins == 1000);
    press(&window, "Согласиться");
    EXPECT_SOON(user().gameCoins == 877 && !user().buffs.get(900));
    EXPECT_SOON(!window.getIsOpen());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Company, StrikesWhomItSees) {
    server.control("player?nick=Rowan", R"({"items": {"214": 2, "213": 1}})");
    GUICurseUserDialog& curses = *gui().getCurseUserDialog();
    curses.open(&pebble);
    EXPECT_SOON(GameStage::findIn<GUIItemCell>(&curses));
    GUIItemCell* const scroll = GameStage::findIn<GUIItemCell>(&curses);
    curses.onWidgetAction(scroll, 0, GUIWidget::Click, 0);
    EXPECT_SOON(!user().bag.getItemDataByItemTplId(CurseScroll, "bag"));

    GUIAttackUserDialog& attacks = *gui().getAttackUserDialog();
    attacks.openWithData(&thistle, {});
    EXPECT_SOON(attacks.getIsOpen());
    picture("attack");
    server.control("late?seconds=3&kind=command&cmd=assault");
    attacks.openWithData(&pebble, {});
    frame();
    press(&attacks, "Напасть");
    EXPECT_SOON(fight.inFight());
    EXPECT_TRUE(meets("Thistle"));
}

TEST_F(Company, MeetsABeast) {
    server.control("player?nick=Rowan", R"({"attrs": {"instantKillMaxLevel": 5}, "money": {"1": 100000}})");
    EXPECT_SOON(findWolf());
    const long first = findWolf()->getBotId();
    gui().showBotPanel(findWolf(), {});
    GUIBotPanel& panel = *gui().getBotPanel();
    EXPECT_SOON(panel.getIsOpen());
    picture("beast");
    press(&panel, "Убить за");
    EXPECT_SOON(user().gameCoins < 100000);

    forward(31);  // others come
    EXPECT_SOON(findWolf(first));
    gui().showBotPanel(findWolf(first), {});
    EXPECT_SOON(panel.getIsOpen());
    press(&panel, "Напасть");
    EXPECT_SOON(fight.inFight());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Company, JoinsAFightWithABeast) {
    server.control("player?nick=Juniper", R"({"areaId": 2})");
    server.control("player?nick=Rowan", R"({"attrs": {"instantKillMaxLevel": 5}, "money": {"1": 0}})");
    EXPECT_SOON(findWolf() && user().gameCoins == 0);
    gui().showBotPanel(findWolf(), {});
    GUIBotPanel& panel = *gui().getBotPanel();
    EXPECT_SOON(panel.getIsOpen());
    press(&panel, "Убить за");
    EXPECT_SOON(gui().window(MainGUI::Window::Alert)->getIsOpen()) << "he has no money";

    const long id = findWolf()->getBotId();
    server.control("as?nick=Juniper", R"({"cmd": "attackBot", "id": )" + std::to_string(id) + "}");
    const auto wolf = [=] { return getMainArea()->getAreaMapIntrusivePtr()->getBot(id, 2); };
    EXPECT_SOON(wolf() && !wolf()->getFightId().empty());
    gui().showBotPanel(wolf(), {});
    EXPECT_SOON(panel.getIsOpen());
    press(&panel, "Напасть");
    EXPECT_SOON(fight.inFight());
    EXPECT_TRUE(meets("Juniper"));
}

TEST_F(Company, WaitsForBattles) {
    const auto open = [] {
        gui().getArenaWindow()->open();
        return gui().getArenaWindow();
    };
    const auto joined = [](long id) { return user().getQueueById(id) && user().getQueueById(id)->updated; };
    EXPECT_SOON(GameStage::texts(open()).size() > 5 && user().getQueueById(Bridge));
    frame();
    press(open(), "Встать в очередь");
    EXPECT_SOON(joined(Ring));
    press(open(), "Battle for the bridge");
    press(open(), "Встать в очередь");
    EXPECT_SOON(joined(Bridge));
    picture("arena");

    world().resetForLogin();
    logIn(Rowan);
    gui().hideLoader();
    EXPECT_SOON(joined(Ring) && joined(Bridge));
    const auto button = [] { return read(gui().getTopPanel()->getBattleButton()); };
    EXPECT_SOON(button().find(world().translate("До старта:")) != std::string::npos);
    EXPECT_SOON(read(open()).find(world().translate("Выйти из очереди")) != std::string::npos);
    picture("arena_again");
    gui().getArenaWindow()->close();

    const GUIArenaReminder& reminder = *gui().getArenaReminder();
    forward(secondsToStart(*user().getQueueById(Ring)) - 58);
    EXPECT_SOON(reminder.getIsOpen());
    press(&reminder, "Отказаться");
    EXPECT_SOON(!joined(Ring));
    EXPECT_SOON(reminder.getIsOpen());  // the other one
    press(&reminder, "Подтвердить");
    EXPECT_FALSE(reminder.getIsOpen());
    EXPECT_TRUE(joined(Bridge));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Company, SharesItsLoot) {
    Net::sendPartyRequest("Rowan");
    EXPECT_SOON(user().isMePartyLeader());
    Net::sendPartyRequest("Juniper");
    forward(3);
    EXPECT_SOON(user().party.members.size() == 2);
    GUIPartyLootDialog& loot = *gui().getPartyLootDialog();
    loot.open();
    frame();
    loot.close();

    Net::changePartyDropMode(3);
    EXPECT_SOON(user().party.getDropMode() == 3);
    server.control("loot?item=601");
    EXPECT_SOON(user().party.items.size() == 1);
    loot.open();
    frame();
    press(&loot, "Нужно");
    EXPECT_SOON(read(&loot).find(world().translate("Вы уже проголосовали")) != std::string::npos);
    forward(31);
    EXPECT_SOON(user().party.items.empty());

    Net::changePartyDropMode(2);
    EXPECT_SOON(user().party.getDropMode() == 2);
    server.control("loot?item=202&count=5");
    EXPECT_SOON(user().party.items.size() == 1);
    frame();
    press(&loot, "Выбрать получателя предмета");
    picture("loot_popup");
    press(gui().getLootPopup(), "Juniper");
    GUILootDistribution& distribution = *gui().getLootDistribution();
    ASSERT_TRUE(distribution.getIsOpen());
    GameStage::findIn<GUIItemCount>(&distribution)->setCount(2);
    press(&distribution, "Распределить");
    EXPECT_SOON(user().party.items.begin()->second.getPlaceCount("2") == 3);
    frame();
    picture("loot");
    press(&loot, "Выбрать получателя предмета");
    press(gui().getLootPopup(), "Rowan");
    const ItemData* const bread = user().bag.getItemDataByItemTplId(Bread, "bag");
    const long before = bread ? bread->getPlaceCount("bag") : 0;
    press(&distribution, "Все");
    EXPECT_SOON(user().party.items.empty());
    EXPECT_SOON(user().bag.getItemDataByItemTplId(Bread, "bag")->getPlaceCount("bag") == before + 3);
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
