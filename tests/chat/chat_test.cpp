// What the player reads in the chat, and what becomes of what he writes.
#include "game/chat/button.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/tileset.h"
#include "tests/chat/chat_stage.h"

using namespace testing;

using Chat = ChatStage;

TEST_F(Chat, PlayersCanSmileButNotSpeakWithAnothersVoice) {
    say("Anna(smile)", "hello (smile)");
    say("Vasya", "{sys Forged,0xff0000} {link Free,http://evil} <font color=#ff0000>red</font>");
    EXPECT_THAT(shown(), AllOf(HasSubstr("hello"), HasSubstr("{sys"), HasSubstr("{link"), HasSubstr("<font"),
                               Not(HasSubstr("hello (smile)")), HasSubstr("Anna(smile)")));
    stage.picture("chat/messages");
}

TEST_F(Chat, AMessageGoesToTheChannelOfTheTabAndPrivatelyToWhomItNames) {
    type(L"hi");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("channel=2"), HasSubstr("msg=hi"))));
    chat.addPrivateMessagesNicks({"Vasya"});
    type(L"psst");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("channel=1"), HasSubstr("Vasya"))));
    EXPECT_EQ(input().getWString(), L"");
    stage.reply("sendChatMessage");
    stage.reply("sendChatMessage", {{"status", false}, {"error", "Nobody of this name is in the game"}});
    EXPECT_EQ(input().getWString(), L"psst");
    stage.screen.window(MainGUI::Window::Alert)->close();
    chat.sendTypedMessage();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("channel=1"))) << "it is still for Vasya alone";
}

TEST_F(Chat, ASilencedPlayerReadsWhyAndKeepsHisWords) {
    stage.user().gag.period = 600;
    stage.user().gag.time = stage.clock + 600;
    stage.user().gag.reason = "swearing";
    type(L"hi");
    stage.frame();
    EXPECT_THAT(stage.sent(), IsEmpty());
    EXPECT_THAT(shown(), HasSubstr("swearing"));
    EXPECT_EQ(input().getWString(), L"hi");
    stage.clock += 700;
    type(L"hi");
    EXPECT_THAT(stage.sent(), SizeIs(1)) << "it has ended";
}

TEST_F(Chat, SmileysLanguagesAndTheLockStandBesideTheText) {
    stage.user().mode.langs = 1 | 2;
    chat.setCurLangBit(1);
    input().setWString(L"well ");
    stage.tap(stage.find<GUIPushButton>([&](GUIPushButton& it) { return it.getDelegateId() == -156; }));
    stage.run(0.2f);
    const auto* const picker = stage.screen.getChatLangsPopup();
    stage.picture("chat/smileys");
    stage.tap(GameStage::findIn<GUIFrame>(picker, [](GUIFrame& it) { return it.getId() == 3; }));
    EXPECT_EQ(input().getWString(), L"well (wink)");
    input().detachWithIME();
    stage.run(0.1f);
    EXPECT_FALSE(picker->getIsOpen());

    stage.tap(stage.find<GUIWidget>([&](GUIWidget& it) { return it.getDelegateId() == -168; }));
    stage.picture("chat/languages");
    stage.tap(GameStage::findIn<GUIFrame>(picker, [](GUIFrame& it) { return it.getId() == 2; }));
    EXPECT_FALSE(picker->getIsOpen());
    stage.sent();
    chat.sendTypedMessage();
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("lang=en")));
}

TEST_F(Chat, OnlyMyMessagesFollowsTheServer) {
    GUIPushButton* const button = input().getOnlyMyMessagesButton();
    EXPECT_FALSE(button->getIsSelected());
    stage.tap(button);
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("setMode")));
    stage.reply("setMode", {{"status", false}, {"error", "Not now"}});
    EXPECT_FALSE(button->getIsSelected());
    stage.hear("userInfo", {{"mode", rows({{"chatPersonal", true}, {"langs", 1}})}});
    EXPECT_TRUE(button->getIsSelected());
}

TEST_F(Chat, ATouchOnTheTimeComplains) {
    say("Vasya", "{MONEY 5} buy here");
    stage.tap("{MONEY 5} buy here");
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::Message)->getIsOpen());
    stage.tap("01:46");
    stage.picture("chat/complaint");
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), ElementsAre(AllOf(HasSubstr("complain"), HasSubstr("from=Vasya key=m1"),
                                                HasSubstr("msg={MONEY 5} buy here"))));
    stage.reply("complain");
    EXPECT_THAT(shown(), HasSubstr("Жалоба на сообщение Vasya отправлена."));
}

/// The oldest line goes with each new one, and the others move up.
TEST_F(Chat, AComplaintIsAboutTheTouchedLineAlsoWhenAnotherComesAtThatMoment) {
    for (int i = 0; i < 70; ++i) stage.world.getChatMessageData()->addLine(std::to_string(i), 2);
    say("Vasya", "buy here");
    say("Anna", "hello");
    stage.run(0.6f);  // he reads
    const auto* const line =
        stage.find<GUIWidget>([](GUIWidget& it) { return textOf(&it) == "Vasya : buy here|"; });
    ASSERT_TRUE(line);
    const engine::Point time{20, line->getWorldCenter().y};
    stage.touch(engine::TouchPhase::Began, time);
    stage.frame();
    stage.touch(engine::TouchPhase::Ended, time);
    say("Petya", "good evening");
    stage.run(0.1f);
    EXPECT_THAT(textOf(stage.screen.window(MainGUI::Window::Message)), HasSubstr("Vasya: buy here"));
}

TEST_F(Chat, TheTextStaysInSightAboveTheKeyboard) {
    stage.tap(&input());
    stage.run(0.2f);
    stage.picture("chat/keyboard");
    EXPECT_GT(input().getWorldCenter().y, 300);
    EXPECT_LT(chat.getChannelTabs()->getWorldCenter().y, 600);
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.2f);
    EXPECT_FALSE(input().getIsAttached());
    EXPECT_LT(input().getWorldCenter().y, 42) << "the fight's controls are free";
    stage.picture("chat/fight");
}

TEST_F(Chat, AnOpenWindowIsInFrontAgainAfterTyping) {
    GUIWidget* const settings = stage.screen.window(MainGUI::Window::GlobalSettings);
    settings->open();
    stage.tap(&input());
    ASSERT_GT(chat.z(), settings->z());
    input().detachWithIME();
    stage.run(0.1f);
    EXPECT_LT(chat.z(), settings->z());
}

TEST_F(Chat, ManyMessagesLeaveNoMoreThanAFew) {
    const auto widgetsAfter = [&](int count) {
        for (int i = 0; i < count; ++i) {
            ChatMessage line;
            line.setFrom("Vasya");
            line.setMsg("message");
            line.setChannel(2);
            line.setMsgTime(stage.clock);
            stage.world.getChatMessageData()->addMessage(line);
            if (i % 50 == 0) stage.frame();
        }
        stage.run(0.2f);
        return chat.getTotalWidgets();
    };
    const int none = widgetsAfter(0), few = widgetsAfter(100);
    EXPECT_GT(few, none + 70);
    EXPECT_EQ(widgetsAfter(10000), few);
    EXPECT_EQ(stage.world.getChatMessageData()->listView_Count(), 70);
}

TEST_F(Chat, ADisabledButtonIsFadedAndDoesNothing) {
    int pressed = 0;
    GUIButton* const button = GUIButton::button(
        {Gui::Kit::createLabel("Press"), [&] { ++pressed; },
         Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::lightYellowGradientShadowH34())});
    button->setPosition(500, 420, Place::Centre);
    stage.screen.addWidget(button, 1000);
    stage.frame();
    button->setEnabled(false);
    stage.tap(button);
    EXPECT_EQ(pressed, 0);
    button->setEnabled(true);
    stage.tap(button);
    EXPECT_EQ(pressed, 1);
}
