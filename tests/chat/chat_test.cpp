// The chat: what the player reads there, and what becomes of what he writes.
#include <gmock/gmock.h>

#include "engine/containers.h"
#include "game/chat/chat_panel.h"
#include "game/chat/chat_users_data.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/events/party.h"
#include "game/events/records/player_data.h"
#include "game/gui/entry/text_edit.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

class Chat : public testing::Test {
protected:
    Chat() {
        stage.screen.hideLoader();
        chat.openChat();
        stage.run(0.2f);
        stage.sent();
    }
    void say(const std::string& from, const std::string& text, long channel = 2) {
        stage.hear(
            "chatMessage",
            {{"msg", text}, {"from", from}, {"channel", channel}, {"msgTime", stage.clock}, {"kind", 2}});
        stage.frame();
    }
    std::string shown() const {
        std::string all;
        for (const std::string& line : GameStage::texts(&chat)) all += line + "|";
        return all;
    }
    void type(const std::wstring& text) {
        GameStage::findIn<GUITextEdit>(&chat)->setWString(text);
        chat.sendTypedMessage();
    }

    GameStage stage;
    GUIChatPanel& chat = *stage.screen.getChatPanel();
};

}  // namespace

TEST_F(Chat, PlayersCanSmileButNotSpeakWithAnothersVoice) {
    say("Vasya", "hello (smile)");
    say("Vasya", "{sys Forged,0xff0000} {link Free,http://evil} <font color=#ff0000>red</font>");
    EXPECT_THAT(shown(), AllOf(HasSubstr("hello"), HasSubstr("{sys"), HasSubstr("{link"), HasSubstr("<font"),
                               Not(HasSubstr("(smile)"))));
    stage.load();
    stage.picture("chat/messages");
}

TEST_F(Chat, AMessageGoesToTheChannelOfTheTabAndPrivatelyToWhomItNames) {
    type(L"hi");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("channel=2"), HasSubstr("msg=hi"))));
    chat.addPrivateMessagesNicks({"Vasya"});
    type(L"psst");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("channel=1"), HasSubstr("Vasya"))));
}

TEST_F(Chat, ASilencedPlayerReadsWhyAndKeepsHisWords) {
    stage.user().gag.period = 600;
    stage.user().gag.time = stage.clock + 600;
    stage.user().gag.reason = "swearing";
    type(L"hi");
    stage.frame();
    EXPECT_THAT(stage.sent(), IsEmpty());
    EXPECT_THAT(shown(), HasSubstr("swearing"));
    EXPECT_EQ(GameStage::findIn<GUITextEdit>(&chat)->getWString(), L"hi");
    stage.clock += 700;
    type(L"hi");
    EXPECT_THAT(stage.sent(), SizeIs(1)) << "it has ended";
}

TEST_F(Chat, PlayersWhoComeAndGoAreListedAndCounted) {
    const auto user = [](long id, const char* nick) {
        return rows({{"id", id}, {"nick", nick}, {"level", 5}, {"kind", 2}});
    };
    stage.hear("chatUsers", {{"users", rows({{"7", user(7, "Vasya")}, {"8", user(8, "Petya")}})}});
    stage.run(0.2f);
    EXPECT_THAT(shown(), AllOf(HasSubstr("Vasya"), HasSubstr("Petya"), HasSubstr("Рядом: 2")));
    stage.picture("chat/players");
    stage.hear("chatUsersDiff", {{"usersIn", rows({})}, {"usersOut", rows({{"0", 8}})}});
    stage.run(0.2f);
    EXPECT_THAT(shown(), AllOf(HasSubstr("Vasya"), Not(HasSubstr("Petya")), HasSubstr("Рядом: 1")));
}

TEST_F(Chat, GroupsBringTheirTabOnceAndTakeItAlong) {
    stage.user().party.setId("p1");
    const int before = chat.getChannelTabs()->getChannelTabCount();
    chat.onGroupInOut("party", true);
    chat.onGroupInOut("party", true);
    EXPECT_EQ(chat.getChannelTabs()->getChannelTabCount(), before + 1);
    chat.closeChat();
    stage.frame();
    stage.picture("chat/closed");
    chat.onGroupInOut("party", false);
    EXPECT_EQ(chat.getChannelTabs()->getChannelTabCount(), before);
}

TEST_F(Chat, TheMenuOfAPlayerActsOnHimAlone) {
    const auto vasya = rows({{"id", 7}, {"nick", "Vasya"}, {"level", 5}, {"kind", 2}});
    stage.hear("chatUsers", {{"users", rows({{"7", vasya}})}});
    stage.run(0.2f);
    stage.tap("Vasya");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("getUserPubData"), HasSubstr("Vasya"))));
    stage.reply("getUserPubData", {{"user", vasya}});
    stage.run(0.2f);
    stage.picture("chat/menu");
    stage.tap("Предложить дружбу");
    stage.run(0.1f);
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("riendRequest"), HasSubstr("Vasya"))));
    EXPECT_FALSE(stage.screen.getUserMenu<GUIWidget>()->getIsOpen());
}
