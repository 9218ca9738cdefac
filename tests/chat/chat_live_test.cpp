// The chat and the player's groups on a real server.
#include "game/chat/chat_panel.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/events.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/user_vo.h"
#include "game/windows/social/healer_dialog.h"
#include "paths.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

/// As the menu numbers them.
enum Action {
    AddFriend = 123,
    InviteToRaid = 127,
    InviteToParty = 133,
    LeadParty = 136,
    Heal = 140,
    Ignore = 141
};

class ChatOnTheServer : public OnTheServer {
protected:
    void play(int height = 768) {
        enter(height);
        ASSERT_TRUE(soon([] { return chat().getChannelTabs()->getCurrentTab() != nullptr; }));
        chat().openChat();
    }
    static UserVO& user() { return *world().user(); }
    static GUIChatPanel& chat() { return *world().gui()->getChatPanel(); }

    static bool canRead(const std::string& text) {
        return std::ranges::any_of(GameStage::texts(&chat()), [&](const std::string& line) {
            return line.find(text) != std::string::npos;
        });
    }
    static GUITextEdit& input() { return *GameStage::findIn<GUITextEdit>(&chat()); }
    void say(const std::wstring& text) {
        input().setWString(text);
        chat().sendTypedMessage();
        frame();
    }
    void openTab(const std::string& id) {
        GUIChannelTabPanel& tabs = *chat().getChannelTabs();
        GUIChatChannelTab* const tab = tabs.tabByDataId(id);
        ASSERT_TRUE(tab) << id;
        tabs.selectTabById(tab->getId());
        tabs.getDelegate()->addWidgetAction(&tabs, 0, GUIWidget::SelectionChanged, tab->getId());
        frame();
    }
    void as(const std::string& nick, const std::string& command) {
        server.control("as?nick=" + nick, command);
    }

    GUIChatUsersList& openList(int type) {
        auto& tabs = *GameStage::findIn<GUITabPanel>(
            &chat(), [](GUITabPanel& it) { return !dynamic_cast<GUIChannelTabPanel*>(&it); });
        tabs.selectTabById(type);
        tabs.getDelegate()->addWidgetAction(&tabs, 0, GUIWidget::SelectionChanged, type);
        frame();
        frame();
        return *chat().getUsersList(type);
    }
    void choose(GUIChatUsersList& list, const std::string& nick, long action) {
        ASSERT_TRUE(soon([&] { return list.userByNick(nick) != nullptr; })) << nick;
        list.selectUser(list.userByNick(nick));
        GUIPopup& menu = *world().gui()->getUserMenu();
        ASSERT_TRUE(soon([&] { return menu.getIsOpen() && GameStage::texts(&menu).size() > 1; }));
        list.addWidgetAction(&menu, int(action), GUIWidget::Click, 0);
        frame();
        frame();
    }
    void press(const std::string& russian) {
        const std::string caption = world().translate(russian);
        auto* const button = GameStage::findIn<Gui::ThinButton>(world().gui(), [&](Gui::ThinButton& it) {
            return GameStage::texts(&it) == std::vector{caption};
        });
        ASSERT_TRUE(button) << caption;
        button->addWidgetAction(button, 0, GUIWidget::Click, 0);
        frame();
        frame();
    }
};

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

TEST_F(ChatOnTheServer, PlayersTalkWhereverTheyBelongTogether) {
    play();
    const std::string juniper = R"({"cmd": "sendChatMessage", "to": [], "lang": "en", "channel": )";
    say(L"good morning");
    EXPECT_SOON(canRead("good morning"));
    openTab("chatTab#clan");
    say(L"clan mates");
    EXPECT_SOON(canRead("clan mates"));
    EXPECT_FALSE(canRead("good morning")) << "that was said elsewhere";
    as("Juniper", juniper + R"(4, "msg": "here I am"})");
    EXPECT_SOON(canRead("here I am"));
    chat().addPrivateMessagesNicks({"Juniper"});
    say(L"are you there?");
    EXPECT_SOON(canRead("Yes. Of course. When do we start?"));

    server.control("player?nick=Rowan", R"({"gag": {"period": 600, "reason": "shouting"}})");
    openTab("chatTab#common");
    EXPECT_SOON(user().gag.period > 0);
    say(L"one word more");
    EXPECT_TRUE(canRead("shouting"));
    EXPECT_EQ(input().getWString(), L"one word more");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ChatOnTheServer, AStrangersMarksAreShownAsHeWroteThem) {
    play();
    server.control("stranger?area=2");
    const std::string nick = "<b>{sys Stranger, 0xFF0000}";
    GUIChatUsersList& near = openList(GUIChatUsersList::Near);
    EXPECT_SOON(near.userByNick(nick));
    chat().addPrivateMessagesNicks({nick});
    say(L"who are you?");
    EXPECT_SOON(canRead("5000}</b>"));
    EXPECT_TRUE(canRead("{sys") && canRead("<br>"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ChatOnTheServer, ALateAnswerBringsNoPartyBack) {
    play();
    openList(GUIChatUsersList::Party);
    server.control("late?seconds=3&cmd=sendPartyRequest");
    press("Создать группу");
    as("Rowan", R"({"cmd": "dissolveParty"})");
    for (int i = 0; i < 50; ++i) frame(0.1f);
    EXPECT_FALSE(user().checkParty());
    EXPECT_FALSE(chat().getChannelTabs()->tabByDataId("chatTab#party"));
}

TEST_F(ChatOnTheServer, GroupsAreFoundedLedAndLeft) {
    play();
    const auto tabs = [] { return chat().getChannelTabs(); };
    GUIChatUsersList& party = openList(GUIChatUsersList::Party);
    press("Создать группу");
    EXPECT_SOON(tabs()->tabByDataId("chatTab#party"));
    choose(openList(GUIChatUsersList::Friends), "Juniper", InviteToParty);
    EXPECT_SOON(user().party.members.size() == 2);
    openList(GUIChatUsersList::Party);
    choose(party, "Juniper", LeadParty);
    press("Да");
    EXPECT_SOON(!user().isMePartyLeader());
    press("Выход");
    press("Да");
    EXPECT_SOON(!user().checkParty() && !tabs()->tabByDataId("chatTab#party"));

    openList(GUIChatUsersList::Raid);
    press("Создать рейд");
    EXPECT_SOON(tabs()->tabByDataId("chatTab#raid"));
    choose(openList(GUIChatUsersList::Friends), "Juniper", InviteToRaid);
    EXPECT_SOON(user().raid.members.size() == 2);
    openList(GUIChatUsersList::Raid);
    press("Выход");
    press("Да");
    EXPECT_SOON(!user().checkRaid() && !tabs()->tabByDataId("chatTab#raid"));

    openList(GUIChatUsersList::Clan);
    const double paidTill = user().clan.getDissolveTime();
    auto* const pay = GameStage::findIn<Gui::ThinButton>(chat().getUsersList(GUIChatUsersList::Clan));
    ASSERT_TRUE(pay) << "the tax is due in six days";
    pay->addWidgetAction(pay, 0, GUIWidget::Click, 0);
    EXPECT_SOON(user().clan.getDissolveTime() > paidTill);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ChatOnTheServer, AHealerNeedsHisKit) {
    play();
    GUIChatUsersList& near = openList(GUIChatUsersList::Near);
    choose(near, "Pebble", Heal);
    EXPECT_TRUE(world().gui()->window(MainGUI::Window::Alert)->getIsOpen());
    server.control("player?nick=Rowan", R"({"items": {"147": 1}})");
    const ItemData* kit = nullptr;
    ASSERT_TRUE(soon([&] { return (kit = user().bag.getItemDataByItemTplId(147, "bag")) != nullptr; }));
    Vesko::Network::Default::Request::itemToSlots(kit->getId(), 0);
    ASSERT_TRUE(soon([] { return user().bag.getItemDataByItemTplId(147, "slots") != nullptr; }));
    choose(near, "Pebble", Heal);
    EXPECT_SOON(world().gui()->getHealerDialog()->getIsOpen());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ChatOnTheServer, WhatThePlayerChoseIsThereAtTheNextLogin) {
    play();
    GUIChatUsersList& near = openList(GUIChatUsersList::Near);
    choose(near, "Pebble", Ignore);
    EXPECT_TRUE(user().isIgnored("Pebble"));
    near.filteredByLevelsAndInjured(2, 4, true);
    near.saveFilterSettings();
    GUIChatChannelTab* const tab = chat().getChannelTabs()->tabByDataId("chatTab#common");
    ChatTabData data = tab->data;
    data.title = "Mine";
    tab->setData(data);
    chat().saveChannelTabs();
    const size_t count = chat().getChannelTabs()->getChannelTabs().size();
    ASSERT_TRUE(
        soon([&] { return server.control("received?kind=command").find("\"chat\"") != std::string::npos; }));

    end();
    play();
    EXPECT_TRUE(user().isIgnored("Pebble"));
    EXPECT_EQ(chat().getUsersList(GUIChatUsersList::Near)->getFilter().levelTo, 4);
    EXPECT_EQ(chat().getChannelTabs()->tabByDataId("chatTab#common")->data.title, "Mine");
    EXPECT_EQ(chat().getChannelTabs()->getChannelTabs().size(), count);
}

/// Whose tabs were stored before.
TEST_F(ChatOnTheServer, TheTabOfANewClanIsThereAtTheNextLogin) {
    play();
    const auto clanTab = [] { return chat().getChannelTabs()->tabByDataId("chatTab#clan"); };
    as("Juniper", R"({"cmd": "removeClanMember", "nick": "Rowan"})");
    EXPECT_SOON(!user().checkClan() && !clanTab());
    as("Juniper", R"({"cmd": "sendClanRequest", "nick": "Rowan"})");
    EXPECT_SOON(!GameStage::texts(world().gui()->window(MainGUI::Window::NotificationItems)).empty());
    Vesko::Network::Default::Request::acceptClanRequest(1);
    EXPECT_SOON(user().checkClan() && clanTab());
    fight.dispatchEvent(EvtFightStateSet, {});
    fight.dispatchEvent(EvtFightFinishCmd, {});
    frame();

    end();
    play();
    openTab("chatTab#clan");
    as("Juniper", R"({"cmd": "sendChatMessage", "to": [], "lang": "en", "channel": 4, "msg": "welcome"})");
    EXPECT_SOON(canRead("welcome"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(ChatOnTheServer, AFightInterruptsThePlayerAndItsTeamTalks) {
    play(600);
    input().attachWithIME();
    input().setWString(L"I was just");
    frame();
    attackWolf();
    ASSERT_TRUE(playUntil([&] { return screen() == MainGUI::Fight && fight.getEnemyInfo(); }, 0.05f));
    EXPECT_FALSE(input().getIsAttached());
    EXPECT_EQ(input().getWString(), L"I was just");
    server.control("player?nick=Juniper", R"({"areaId": 2})");
    as("Juniper", R"({"cmd": "attack", "team": 1, "assaultId": 0, "fightId": ")" + fight.getId() + "\"}");
    ASSERT_TRUE(playUntil([] { return chat().getChannelTabs()->tabByDataId("team") != nullptr; }, 0.05f));
    openTab("team");
    say(L"to me!");
    EXPECT_SOON(canRead("to me!"));
    host->savePicture(SOURCE_DIR "/build/pictures/chat/team_600.png");
}

}  // namespace
