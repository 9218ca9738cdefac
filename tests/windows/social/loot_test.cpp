#include <gmock/gmock.h>

#include "game/chat/players/chat_user.h"
#include "game/core/model.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/windows/items/info/item_count.h"
#include "game/windows/social/loot/loot_distribution.h"
#include "game/windows/social/loot/loot_popup.h"
#include "game/windows/social/loot/party_loot_dialog.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

enum Mode : long { Random = 1, Leader, Vote };
enum Articles : long { Draught = 201, Bread = 202, Feather = 601 };

class PartyLoot : public Test {
protected:
    PartyLoot() : PartyLoot(768) {}
    explicit PartyLoot(int height) : stage(MainGUI::Normal, 1024, height) {
        stage.user().nick = "Rowan";
        window.open();
        stage.sent();
    }

    void found(Mode mode, bool leads, int level = 5) {
        std::map<std::string, core::Amf> members;
        for (const std::string nick : {"Rowan", "Fern", "Flint"})
            members[std::to_string(members.size() + 1)] =
                rows({{"nick", nick}, {"level", level}, {"leader", (nick == "Rowan") == leads}});
        stage.hear("partyInfo", {{"id", "p1"}, {"dropMode", mode}, {"members", rows(members)}});
        stage.sent();  // the chat keeps the party's tab
    }
    void drop(const std::string& id, long itemTplId, const std::string& mode, long count = 1, long vote = 0) {
        stage.hear("partyItemInfo",
                   {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{mode, count}})}, {"vote", vote}});
    }
    void lead(const std::string& nick) { stage.hear("partyLeaderChanged", {{"nick", nick}}); }
    std::vector<std::string> texts() { return GameStage::texts(&window); }

    GameStage stage;
    GUIPartyLootDialog& window = *stage.screen.getPartyLootDialog();
    GUILootPopup& popup = *stage.screen.getLootPopup();
    GUILootDistribution& distribution = *stage.screen.getLootDistribution();
};

TEST_F(PartyLoot, IsVotedOn) {
    found(Vote, false);
    drop("7", Bread, "3");
    drop("8", Bread, "3", 4);
    drop("9", Draught, "what?");
    drop("10", Draught, "1");
    stage.picture("loot_vote");
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("draught")))) << "nobody votes on these";
    stage.tap("Не откажусь");
    stage.tap("Нужно");  // its answer isn't here yet
    EXPECT_THAT(stage.sent(), ElementsAre("voteForItem itemId=7 vote=3"));
    drop("7", Bread, "3", 1, 3);
    stage.reply("voteForItem");
    stage.picture("loot_voted");
    EXPECT_THAT(texts(), Contains("Вы уже проголосовали: Не откажусь"));
    stage.tap("Нужно");
    EXPECT_THAT(stage.sent(), ElementsAre("voteForItem itemId=8 vote=2"));
    stage.hear("partyItemDrop", {{"id", "7"}});
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("проголосовали"))));
}

/// With the last vote the thing goes, and the next one slides under his finger.
TEST_F(PartyLoot, WhoTapsOnVotesOnce) {
    found(Vote, false);
    drop("7", Bread, "3");
    drop("8", Draught, "3");
    stage.run(1);
    const auto isRefusal = [](GUIWidget& it) {
        return GameStage::texts(&it) == std::vector<std::string>{"Отказаться"};
    };
    const engine::Point place = GameStage::findIn<GUIWidget>(&window, isRefusal)->getWorldCenter();
    stage.tapAtOnce(place);
    EXPECT_THAT(stage.sent(), ElementsAre("voteForItem itemId=7 vote=1"));
    stage.reply("voteForItem");
    stage.hear("partyItemDrop", {{"id", "7"}});
    stage.run(1);
    stage.tapAtOnce(place);
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.run(2);
    stage.tapAtOnce(place);
    EXPECT_THAT(stage.sent(), ElementsAre("voteForItem itemId=8 vote=1"));
}

TEST_F(PartyLoot, TheLeaderHandsItOut) {
    found(Leader, false);
    drop("7", Bread, "2", 5);
    drop("8", Draught, "2");
    EXPECT_THAT(texts(), Contains(HasSubstr("Ожидайте")));
    lead("Rowan");
    stage.picture("loot_leader");
    stage.tap("Выбрать получателя предмета");
    ASSERT_TRUE(popup.getIsOpen());
    stage.picture("loot_popup");
    stage.tap("Fern");
    ASSERT_TRUE(distribution.getIsOpen());
    EXPECT_FALSE(popup.getIsOpen());
    GameStage::findIn<GUIItemCount>(&distribution)->setCount(2);
    stage.picture("loot_distribution");
    stage.tap("Распределить");
    EXPECT_THAT(stage.sent(), ElementsAre("dropToPartyMember cnt=2 itemId=7 nick=Fern"));
    EXPECT_FALSE(distribution.getIsOpen());

    stage.tap("Выбрать получателя предмета");
    stage.tap("Flint");
    stage.tap("Все(5)");  // no answer yet
    EXPECT_THAT(stage.sent(), IsEmpty());
    drop("7", Bread, "2", 3);
    stage.reply("dropToPartyMember");
    ASSERT_TRUE(distribution.getIsOpen()) << "else he believes that Flint has them";
    stage.tap("Все(3)");
    EXPECT_THAT(stage.sent(), ElementsAre("dropToPartyMember cnt=3 itemId=7 nick=Flint"));
}

TEST_F(PartyLoot, ItsReceiversAreShownAsTheyAreNow) {
    for (const int level : {5, 6}) {
        found(Leader, true, level);
        drop("7", Bread, "2");
        stage.tap("Выбрать получателя предмета");
        EXPECT_THAT(stage.texts(&popup), Contains(HasSubstr(std::to_string(level))));
        popup.close();
    }
}

TEST_F(PartyLoot, WhatHasGoneCantBeGiven) {
    found(Leader, true);
    drop("7", Bread, "2", 5);
    stage.tap("Выбрать получателя предмета");
    stage.hear("partyItemDrop", {{"id", "7"}});
    EXPECT_FALSE(popup.getIsOpen());

    drop("8", Bread, "2", 5);
    stage.tap("Выбрать получателя предмета");
    stage.tap("Fern");
    drop("8", Bread, "2", 3);
    EXPECT_THAT(stage.texts(&distribution), Contains("Все(3)"));
    stage.hear("partyMemberRemoved", {{"nick", "Fern"}});
    EXPECT_FALSE(distribution.getIsOpen());

    stage.tap("Выбрать получателя предмета");
    stage.tap("Flint");
    lead("Flint");
    EXPECT_FALSE(distribution.getIsOpen());
    EXPECT_THAT(stage.sent(), IsEmpty());
}

/// The names move when somebody leaves, and what is given can't be had back.
TEST_F(PartyLoot, GoesToNobodyWhoHasJustComeUnderTheFinger) {
    found(Leader, true);
    drop("7", Bread, "2");
    stage.tap("Выбрать получателя предмета");
    stage.run(1);
    const auto* const fern = GameStage::findIn<GUIChatUser>(
        &popup, [&](GUIChatUser& it) { return Matches(Contains(HasSubstr("Fern")))(stage.texts(&it)); });
    engine::Point aim = fern->getWorldCenter();
    aim.y -= 10;
    stage.hear("partyMemberRemoved", {{"nick", "Flint"}});
    const auto tapAfter = [&](float seconds) {
        stage.run(seconds);
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
            stage.touch(phase, aim);
            stage.run(0.1f);
        }
        return stage.sent();
    };
    EXPECT_THAT(tapAfter(0.1f), IsEmpty()) << "he meant Fern";
    EXPECT_THAT(tapAfter(1), ElementsAre("dropToPartyMember cnt=1 itemId=7 nick=Rowan")) << "now he sees it";
}

TEST_F(PartyLoot, EndsWithTheParty) {
    found(Vote, true);
    drop("7", Bread, "3");
    EXPECT_THAT(texts(), Contains("Нужно"));
    stage.hear("partyDissolved");
    EXPECT_THAT(texts(), Not(Contains("Нужно")));
}

TEST_F(PartyLoot, OnlyTheLeaderChoosesHowItIsShared) {
    found(Vote, false);
    stage.tap(GameStage::findIn<GUITabPanel>(&window)->getTabById(1));
    stage.picture("loot_options");
    stage.tap("Случайное");
    EXPECT_THAT(stage.sent(), IsEmpty());
    lead("Rowan");
    stage.tap("Голосование");  // as it is
    stage.tap("Случайное");
    EXPECT_THAT(stage.sent(), ElementsAre("changePartyDropMode dropMode=1"));
}

}  // namespace
