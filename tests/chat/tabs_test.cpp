// The chat's tabs: what they show, and when they come and go.
#include "game/core/events.h"
#include "game/data/game_settings.h"
#include "game/events/party.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/lists/chat_rows.h"
#include "game/gui/lists/list_panel.h"
#include "tests/chat/chat_stage.h"

using namespace testing;

namespace {

class ChatTabs : public ChatStage {
protected:
    void SetUp() override { stage.user().party.setId("p1"); }
    size_t count() const { return chat.getChannelTabs()->getChannelTabs().size(); }
    std::string settings() const { return textOf(stage.screen.getTabSettingsPopup()); }
};

}  // namespace

TEST_F(ChatTabs, ATabShowsWhatThePlayerHasChosenForIt) {
    stage.tap("Основной");
    EXPECT_THAT(settings(), AllOf(HasSubstr("Название вкладки"), HasSubstr("Удалить")));
    stage.picture("chat/tab_settings");
    const auto* const popup = stage.screen.getTabSettingsPopup();
    EXPECT_LE(popup->getWorldCenter().y + popup->getHeight() / 2, 600);
    GameStage::findIn<GUITextEdit>(popup)->setWString(L"Funde");
    const engine::Point boxes = GameStage::findIn<GUIListPanel>(popup)->getWorldCenter();
    stage.drag(boxes, {boxes.x, boxes.y + 100});
    stage.tap("Finds");
    stage.tap("Сохранить");
    EXPECT_FALSE(popup->getIsOpen());
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("storeCustomData key=chat")));
    say("", "a hat", 2, "drop");
    say("", "a level", 2, "exp");
    EXPECT_THAT(shown(), AllOf(HasSubstr("Funde"), HasSubstr("a level"), Not(HasSubstr("a hat"))));

    stage.tap("Funde");
    stage.tap("Отменить");
    EXPECT_FALSE(popup->getIsOpen());
    stage.tap("Funde");
    stage.tap("Удалить");
    EXPECT_THAT(shown(), Not(HasSubstr("Funde")));
}

TEST_F(ChatTabs, TheGamesOwnOnesSpeakThePlayersLanguage) {
    const auto keptBy = [this](GUIChatPanel& panel) {
        panel.saveChannelTabs();
        const std::string command = stage.sent().back(), value = "val=";
        return command.substr(command.find(value) + value.size());
    };
    chat.getChannelTabs()->addTab({.id = "his own", .title = "Новая вкладка", .mask = 1});
    const std::string kept = keptBy(chat);
    stage.user().loadCustomData("chat", kept);
    core::services().translate = [](const std::string& text) { return "in German: " + text; };
    const engine::intrusive_ptr<GUIChatPanel> again(engine::create<GUIChatPanel>(1024));
    again->onUserInfo();
    EXPECT_EQ(again->getChannelTabs()->tabByDataId("chatTab#common")->data.title, "in German: Основной");
    EXPECT_EQ(again->getChannelTabs()->tabByDataId("his own")->data.title, "in German: Новая вкладка");
    EXPECT_EQ(keptBy(*again), kept) << "for the next language";
}

TEST_F(ChatTabs, SettingsCloseWithTheirTab) {
    chat.onGroupInOut("party", true);
    EXPECT_EQ(current(), "chatTab#party");
    stage.tap("Групповой");
    EXPECT_TRUE(stage.screen.getTabSettingsPopup()->getIsOpen());
    chat.onGroupInOut("party", false);
    stage.run(0.1f);
    EXPECT_FALSE(stage.screen.getTabSettingsPopup()->getIsOpen());
}

TEST_F(ChatTabs, GroupsBringTheirTabOnceAndLeaveATypingPlayerWhereHeIs) {
    const size_t before = count();
    const std::string open = current();
    input().setWString(L"I think");
    chat.onGroupInOut("party", true);
    chat.onGroupInOut("party", true);
    EXPECT_EQ(count(), before + 1);
    EXPECT_EQ(current(), open);
    chat.onGroupInOut("party", false);
    EXPECT_EQ(count(), before);
}

TEST_F(ChatTabs, AGroupsTabIsKeptUntilThePlayerDeletesIt) {
    chat.onGroupInOut("party", true);
    EXPECT_THAT(stage.sent(), Contains(HasSubstr("storeCustomData key=chat"))) << "for the next login";
    stage.tap("Групповой");
    stage.tap("Удалить");
    chat.onGroupInOut("party", true);  // told again, after a lost line for instance
    EXPECT_FALSE(chat.getChannelTabs()->tabByDataId("chatTab#party"));
}

TEST_F(ChatTabs, WhoseGroupEndsWhileHeTypesMustLookBeforeHeSpeaksOn) {
    chat.onGroupInOut("party", true);
    stage.tap(&input());
    input().setWString(L"the key is under");
    stage.user().dissolveParty();
    stage.run(0.1f);
    EXPECT_FALSE(input().getIsAttached());
    EXPECT_EQ(input().getWString(), L"the key is under");
}

TEST_F(ChatTabs, APartyWithoutAnIdIsNone) {
    const size_t before = count();
    const core::Amf none = rows({{"id", ""}});
    stage.hear("userInfo", {{"party", none}, {"raid", none}});
    EXPECT_EQ(count(), before);
}

/// A new one has no channel yet.
TEST_F(ChatTabs, ASilencedPlayerReadsItInWhateverTabHeWrites) {
    stage.hear("userInfo", {{"gag", rows({{"period", 600L}, {"time", stage.clock + 600}})}});
    stage.tap(chat.getChannelTabs()->getTabById(GUIChannelTabPanel::PlusId));
    stage.picture("chat/new_tab");
    EXPECT_THAT(settings(), HasSubstr("Trade")) << "it asks for channels first";
    stage.tap("Отменить");
    type(L"may I?");
    stage.frame();
    EXPECT_THAT(shown(), HasSubstr("Заклинание тишины"));
    EXPECT_EQ(stage.find<PrivateMsgArrow>(), nullptr) << "nobody can answer the game";
    stage.tap("SYSTEM");
    EXPECT_THAT(input().getPromptItems(), IsEmpty());
}

TEST_F(ChatTabs, HisLevelOpensATabAlsoWhenItIsPassed) {
    const long tradeLevel = stage.world.getSettings().tradeMinLevel;
    const auto hasTab = [](GUIChatPanel& panel) {
        return panel.getChannelTabs()->tabByDataId("chatTab#trade") != nullptr;
    };
    stage.user().level = tradeLevel - 1;
    const engine::intrusive_ptr<GUIChatPanel> panel(engine::create<GUIChatPanel>(1024));
    panel->onUserInfo();
    EXPECT_FALSE(hasTab(*panel));
    stage.hear("userInfo", {{"level", tradeLevel + 1}});
    EXPECT_TRUE(hasTab(*panel));
}

TEST_F(ChatTabs, AFightOfTeamsHasItsOwn) {
    const std::string before = current();
    FightModel::shared()->setId("f1");
    FightModel::shared()->dispatchEvent(EvtFightStateSet, {});
    EXPECT_EQ(current(), "team");
    type(L"to me!");
    EXPECT_THAT(stage.sent(), ElementsAre(HasSubstr("channel=8")));
    stage.frame();
    EXPECT_THAT(shown(), HasSubstr("Вкладка текущего боя."));
    stage.tap("Текущий бой");
    EXPECT_FALSE(stage.screen.getTabSettingsPopup()->getIsOpen());
    FightModel::shared()->dispatchEvent(EvtFightFinishCmd, {});
    EXPECT_EQ(current(), before);

    FightModel::shared()->dispatchEvent(EvtFightStateSet, {});
    stage.enter();
    EXPECT_EQ(current(), before) << "it ended while his line was lost";

    FightModel::shared()->dispatchEvent(EvtFightStateSet, {});  // or went on
    stage.frame();
    const std::string all = shown(), greeting = "Вкладка текущего боя.";
    EXPECT_THAT(all, HasSubstr(greeting));
    EXPECT_EQ(all.find(greeting), all.rfind(greeting)) << "he has read it";
}
