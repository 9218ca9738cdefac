// The lists of players beside the chat, their menu, and the buttons below them.
#include "game/chat/chat_users_data.h"
#include "game/chat/players/chat_user_actions.h"
#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "tests/chat/chat_stage.h"

using namespace testing;

namespace {

class Players : public ChatStage {
protected:
    GUIChatUsersList& list(int type) const { return *chat.getUsersList(type); }
    void joinClan() {
        stage.hear("userInfo",
                   {{"clan", rows({{"id", 5},
                                   {"title", "Ash Watch"},
                                   {"members", rows({{"1", player(9, "Fern")},
                                                     {"2", player(10, "Moss", {{"online", false}})}})}})}});
        stage.tap("Клан");
        stage.sent();
    }
    /// What the menu offers about him.
    std::string offers(const BaseUser& user, const BaseUser& userData = {}) {
        std::string all;
        for (const auto& [id, item] : ChatUserActions().getActionButtons(&user, userData))
            all += item.title + "|";
        return all;
    }
};

}  // namespace

TEST_F(Players, WhoComesAndGoesIsListedAndCounted) {
    meet({{"7", player(7, "Vasya")}, {"8", player(8, "Petya", {{"injured", true}, {"level", 12}})}});
    EXPECT_THAT(shown(), AllOf(HasSubstr("Vasya"), HasSubstr("Petya"), HasSubstr("Рядом: 2")));
    stage.picture("chat/players");
    stage.hear("chatUsersDiff", {{"usersIn", rows({})}, {"usersOut", rows({{"0", 8}})}});
    stage.run(0.1f);
    EXPECT_THAT(shown(), AllOf(HasSubstr("Vasya"), Not(HasSubstr("Petya")), HasSubstr("Рядом: 1")));
}

TEST_F(Players, TheMenuActsOnTheOneItWasOpenedFor) {
    meet({{"7", player(7, "Vasya")}});
    stage.tap("Vasya");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("getUserPubData"), HasSubstr("Vasya"))));
    stage.reply("getUserPubData", {{"user", player(7, "Vasya")}});
    stage.run(0.2f);
    stage.picture("chat/menu");
    stage.tap("Предложить дружбу");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("riendRequest"), HasSubstr("Vasya"))));
    const auto* const menu = stage.screen.getUserMenu<GUIWidget>();
    EXPECT_FALSE(menu->getIsOpen());

    stage.tap("Vasya");
    meet({{"8", player(8, "Petya")}});
    EXPECT_FALSE(menu->getIsOpen()) << "he has left";
    stage.tap("Petya");
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    stage.reply("getUserPubData", {{"user", player(7, "Vasya")}});
    stage.reply("getUserPubData", {{"user", player(8, "Petya")}});
    stage.run(0.1f);
    EXPECT_FALSE(menu->getIsOpen()) << "a fight goes first";
}

TEST_F(Players, WhatTheAnswerBringsTakesTheNextTapAtOnce) {
    const auto answer = [this](const char* command) {
        stage.run(0.3f);  // until it is here
        stage.reply(command, {{"user", player(7, "Vasya")}});
        stage.run(0.1f);
    };
    meet({{"7", player(7, "Vasya")}});
    stage.tap("Vasya");
    answer("getUserPubData");
    stage.tapAtOnce(stage.find<GUILabel>([](GUILabel& it) { return it.getString() == "Информация"; }));
    answer("getUserFullPubData");
    const auto* const page = stage.screen.window(MainGUI::Window::UserInfoExt);
    EXPECT_TRUE(page->getIsOpen());
    stage.tapAtOnce(GameStage::findIn<GUISpriteButton>(page));
    EXPECT_FALSE(page->getIsOpen());
}

TEST_F(Players, WhoChangesHisMindTapsOnce) {
    meet({{"7", player(7, "Vasya")}, {"8", player(8, "Petya")}});
    for (const char* nick : {"Vasya", "Petya"}) stage.tap(nick);
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("Vasya"), HasSubstr("Petya")));
    for (const auto& [id, nick] : {std::pair(7, "Vasya"), {8, "Petya"}})
        stage.reply("getUserPubData", {{"user", player(id, nick)}});
    stage.run(0.1f);
    stage.tap("Предложить дружбу");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("Petya")));
}

TEST_F(Players, TheLongestMenuHasRoomForAll) {
    const std::string me = stage.user().nick;
    const core::Amf leader = player(1, me.c_str(), {{"leader", true}}),
                    vasya = player(7, "Vasya", {{"injured", true}});
    const core::Amf members = rows({{"1", leader}, {"7", vasya}});
    stage.hear("raidInfo", {{"id", "r1"}, {"members", members}});
    stage.hear("partyInfo", {{"id", "p1"}, {"members", rows({{"1", leader}})}});
    stage.hear("userInfo", {{"clan", rows({{"id", 5}, {"members", rows({{"1", leader}})}})}});
    meet({{"7", vasya}});
    stage.tap("Рядом");
    stage.tap("Vasya");
    stage.reply("getUserPubData", {{"user", vasya}});
    stage.picture("chat/longest_menu");
    const auto* const menu = stage.screen.getUserMenu<GUIWidget>();
    EXPECT_GT(menu->getHeight(), 500);
    EXPECT_LE(menu->getTop(), 600);
    EXPECT_GE(menu->getBottom(), 0);
}

TEST_F(Players, AQuestionAboutAMemberHoldsAsLongAsHeIsOne) {
    const BaseUser vasya(player(7, "Vasya"));
    const core::Amf leader = player(1, stage.user().nick.c_str(), {{"leader", true}});
    const auto found = [&](const char* party) {
        stage.hear("partyInfo",
                   {{"id", party}, {"members", rows({{"1", leader}, {"7", player(7, "Vasya")}})}});
        stage.sent();
    };
    found("p1");
    ChatUserActions().onExecuteAction(135, &vasya, {});
    found("p2");  // the next party
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), IsEmpty());
    ChatUserActions().onExecuteAction(135, &vasya, {});
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), ElementsAre("removePartyMember nick=Vasya"));
}

TEST_F(Players, TheMenuOffersWhatIsPossible) {
    stage.user().areaId = 1;
    stage.user().kind = stage.user().getArea()->kind;
    const BaseUser enemy(player(7, "Vasya", {{"kind", 3 - stage.user().kind}, {"injured", true}}));
    EXPECT_THAT(offers(enemy), Not(HasSubstr("Напасть"))) << "he isn't here";
    meet({{"7", player(7, "Vasya")}});
    EXPECT_THAT(offers(enemy), AllOf(HasSubstr("Напасть"), HasSubstr("Лечить"), HasSubstr("Наложить порчу")));
    EXPECT_THAT(offers(enemy, BaseUser(player(7, "Vasya", {{"fightId", "f1"}}))),
                AllOf(Not(HasSubstr("Напасть")), Not(HasSubstr("порчу"))));
    stage.user().party.setId("p1");
    stage.user().party.members = {enemy};
    EXPECT_THAT(offers(enemy), Not(HasSubstr("Напасть")));

    BaseUser me;
    me.nick = stage.user().nick;
    EXPECT_EQ(offers(me), "Информация|Создать рейд|Выйти из группы|");
}

TEST_F(Players, APunishedPlayerReadsWhatHeMayNotDo) {
    const BaseUser vasya(player(7, "Vasya"));
    ChatUserActions actions;
    stage.user().punishments[1] = {};
    for (const auto& [action, reason] :
         std::map<long, std::string>{{121, "Нападение запрещено при наличии наказания"},
                                     {133, "В данный момент Вы не можете создать группу"},
                                     {138, "На Вас наложен запрет торговли"},
                                     {139, "Вы не можете накладывать порчу при наличии наказания"}}) {
        actions.onExecuteAction(action, &vasya, {});
        stage.frame();
        EXPECT_THAT(stage.texts(), Contains(reason));
        stage.tap("Закрыть");
    }
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(Players, AreShownAsThePlayerWants) {
    meet({{"7", player(7, "Vasya", {{"level", 3}})}, {"8", player(8, "Petya", {{"injured", true}})}});
    const auto openFilter = [&] {
        stage.tap(stage.find<GUISpriteButton>(
            [](GUISpriteButton& it) { return it.getWorldCenter().y < 42 && it.getWorldCenter().x > 600; }));
    };
    openFilter();
    stage.picture("chat/filter");
    stage.tap("Только травмированные");
    stage.tap("Сохранить");
    stage.run(0.1f);
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("storeCustomData key=playersTabsFilters")));
    EXPECT_THAT(shown(), AllOf(Not(HasSubstr("Vasya")), HasSubstr("Рядом: 1")));
    openFilter();
    stage.tap("Сбросить");
    stage.run(0.1f);
    EXPECT_THAT(shown(), HasSubstr("Vasya"));
    list(GUIChatUsersList::Near).filteredByLevelsAndInjured(20, 4, false);
    stage.run(0.1f);
    EXPECT_THAT(shown(), AllOf(Not(HasSubstr("Vasya")), HasSubstr("Petya"))) << "from 4 to 20";

    joinClan();
    openFilter();
    EXPECT_THAT(textOf(stage.screen.getChatFilterPopup()), HasSubstr("Отображать вне игры"));
    chat.removeClanTab();
    stage.run(0.1f);
    EXPECT_FALSE(stage.screen.getChatFilterPopup()->getIsOpen());
}

TEST_F(Players, ButtonsBelowThemFollowTheGroup) {
    stage.user().friends.clear();
    stage.tap("Друзья");
    stage.tap("Очистить");
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::Message)->getIsOpen());
    stage.tap("Пригласить");
    GameStage::findIn<GUITextEdit>(stage.screen.window(MainGUI::Window::EditText))->setWString(L"Vasya ");
    stage.picture("chat/invite");
    stage.tap(stage.find<GUIFrame>([&](GUIFrame& it) {
        return it.getDelegate() == &it && textOf(&it) == "Пригласить|" && it.getWorldCenter().x < 700;
    }));
    EXPECT_THAT(stage.sent(), ElementsAre(EndsWith("nick=Vasya"))) << "the keyboard adds the blank";

    stage.tap("Группа");
    stage.picture("chat/no_party");
    stage.tap("Создать группу");
    stage.tap("Создать группу");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("sendPartyRequest"))) << "once";
    stage.reply("sendPartyRequest");
    const std::string me = stage.user().nick;
    stage.hear(
        "partyInfo",
        {{"id", "p1"},
         {"members", rows({{"1", player(1, me.c_str(), {{"leader", true}})}, {"7", player(7, "Vasya")}})}});
    stage.run(0.1f);
    stage.picture("chat/party");
    stage.tap("Выход");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Лидерство группы будет передано")));
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("removePartyMember")));
    stage.reply("removePartyMember", {{"status", false}});
    stage.run(0.1f);
    EXPECT_THAT(shown(), Not(HasSubstr("Создать группу"))) << "he may not leave";
    stage.tap("Выход");
    stage.tap("Да");
    stage.reply("removePartyMember");
    stage.run(0.1f);
    EXPECT_THAT(shown(), HasSubstr("Создать группу"));
}

TEST_F(Players, TheClanPaysItsTaxInTime) {
    joinClan();
    const double interval = stage.world.getClanSettings().taxInterval;
    const auto paidFor = [&](double seconds) {
        stage.user().clan.setDissolveTime(stage.clock + seconds);
        list(GUIChatUsersList::Clan).onClanInfo(0);
        stage.run(0.1f);
        stage.picture(seconds > interval ? "chat/clan" : "chat/clan_tax");
        return shown();
    };
    EXPECT_THAT(paidFor(interval + 3 * 86400), Not(HasSubstr("Оплатить налог")));
    EXPECT_THAT(paidFor(-1.5 * 86400), HasSubstr("Оплачено на -1 д."));
    stage.tap("Оплатить налог");
    stage.tap("Оплатить налог");
    EXPECT_THAT(stage.sent(), ElementsAre("payClanTax"));
}

TEST_F(Players, HundredsAtOnePlaceHoldOnlyWhatIsSeen) {
    GameStage::Row crowd;
    for (long i = 1; i <= 500; ++i)
        crowd[std::to_string(i)] = player(i, ("Stranger " + std::to_string(i)).c_str());
    const int before = stage.screen.getTotalWidgets();
    meet(crowd);
    EXPECT_EQ(list(GUIChatUsersList::Near).getAllItems().size(), 500u);
    EXPECT_LT(stage.screen.getTotalWidgets() - before, 700);
    stage.picture("chat/crowd");
}

TEST_F(Players, StandInPopupsToo) {
    stage.hear("partyRequest", {{"id", "p7"},
                                {"nick", "Vasya"},
                                {"level", 5},
                                {"expireTime", 60.},
                                {"members", rows({{"1", player(7, "Vasya")}, {"2", player(8, "Petya")}})}});
    stage.tap("Состав группы");
    stage.run(0.1f);
    stage.picture("chat/members");
    stage.tap("Petya");
    stage.reply("getUserPubData", {{"user", player(8, "Petya")}});
    stage.run(0.1f);
    stage.tap("Игнорировать");
    EXPECT_TRUE(stage.user().isIgnored("Petya"));

    stage.user().addMapSettings("clan", true);
    GUIWidget* const map = stage.screen.getMapWindow<GUIWidget>();
    map->open();
    stage.load();
    const core::Amf members =
        rows({{"1", player(9, "Fern", {{"areaId", 2}})}, {"2", player(10, "Moss", {{"areaId", 3}})}});
    stage.hear("userInfo", {{"clan", rows({{"id", 5}, {"title", "Ash Watch"}, {"members", members}})}});
    stage.tap(GameStage::findIn<GUIWidget>(map, [](GUIWidget& it) { return it.getDelegateId() == -141; }));
    stage.run(0.1f);
    stage.picture("chat/map");
    EXPECT_THAT(textOf(stage.screen.getPopup()), AllOf(HasSubstr("Fern"), Not(HasSubstr("Moss"))));
}
