#include "game/windows/economy/trade/trade.h"

#include <gmock/gmock.h>

#include "game/core/events.h"
#include "game/core/model.h"
#include "game/gui/values/input_number.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/windows/economy/trade/my_trade_frame.h"
#include "game/windows/economy/trade/trade_condition.h"
#include "game/windows/economy/trade/trade_dialog.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/windows/economy/reading.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr long Ore = 254, Sword = 104, Unknown = 999999;

TEST(TradeDuty, GrowsMoreSlowlyThanTheOffer) {
    const struct {
        long long worth, money, duty;
    } cases[] = {{0, 0, 0},
                 {0, 100, 1},
                 {5000, 0, 300},
                 {10000, 0, 400},
                 {50000, 0, 1569},
                 {1000000, 0, 20000},
                 {100000000, 0, 1000000},
                 {1000000, 2500, 20025},
                 {1, 0, 1},
                 {3000000000, 0, 30000000}};
    for (const auto& [worth, money, duty] : cases) EXPECT_EQ(tradeDuty(worth, money), duty) << worth;
}

using Row = GameStage::Row;

/// Rowan has ten pieces of ore, the thing "70", and nothing else.
class Trading : public testing::Test {
protected:
    Trading() {
        stage.player["items"] = rows({});
        stage.enter();
        hearOre(10, 0);
    }

    static core::Amf thing(const std::string& id, long itemTplId, long count) {
        return rows({{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"trade", count}})}});
    }
    /// As the server does. mine and theirs: money, note, confirm.
    void tell(const std::string& nick, bool ready, Row mine = {}, Row theirs = {}, const Row& things = {}) {
        for (Row* const side : {&mine, &theirs})
            side->merge(Row{{"money", 0L}, {"note", ""}, {"confirm", false}});
        theirs["user"] = rows({{"nick", nick}, {"level", 7L}, {"items", rows(things)}});
        mine["opp"] = rows(theirs);
        mine["ready"] = ready;
        stage.hear("tradeInfo", mine);
    }
    void hearOre(long inBag, long offered) {
        stage.hear("itemInfo",
                   {{"id", "70"}, {"itemTplId", Ore}, {"place", rows({{"bag", inBag}, {"trade", offered}})}});
    }
    GUITradeDialog& dialog() const { return *stage.screen.getTradeDialog(); }
    bool sees(const std::string& words) const { return reads(dialog(), words); }
    /// In gold.
    void enterMoney(int digit) {
        stage.tap(GameStage::findIn<GUIInputNumber>(&moneyEntry(dialog())));
        const auto* const pad = stage.screen.window<GUIFrame>(MainGUI::Window::Numpad);
        for (const int key : {digit, -2}) stage.tap(pad->getWidgetById(key));
    }

    GameStage stage;
};

TEST_F(Trading, ARequestWaitsAmongTheNotices) {
    tell("Juniper", false, {}, {{"money", 30000L}, {"note", "<b>honey</b> {MONEY 5}"}},
         {{"9", thing("9", Sword, 1)}});
    stage.hear("tradeOppItemInfo", {{"id", "12"}, {"itemTplId", Ore}, {"place", rows({{"trade", 4L}})}});
    EXPECT_FALSE(dialog().getIsOpen());
    stage.tap("Согласиться");
    EXPECT_TRUE(dialog().getIsOpen());
    EXPECT_TRUE(sees("Juniper") && sees("Предлагает (предметов: 2)"));
    EXPECT_EQ(dialog().getOppCond()->getString(), "<b>honey</b> {MONEY 5}");
    EXPECT_THAT(stage.sent(), IsEmpty());

    dialog().close();
    EXPECT_THAT(stage.sent(), ElementsAre("tradeCancel"));
    stage.hear("tradeClose");
    tell("Pebble", false);
    stage.hear("tradeClose");
    EXPECT_THAT(stage.texts(), Not(Contains(HasSubstr("предлагает торговлю")))) << "nobody can accept it";
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(Trading, WhatLiesInTradeIsOffered) {
    tell("Juniper", true);
    stage.tap("Добавить предметы из рюкзака");
    const engine::Point ore = GameStage::findIn<GUIItemCell>(&dialog(), [](GUIItemCell& it) {
                                  return it.itemId() == "70";
                              })->getWorldCenter();
    stage.touch(engine::TouchPhase::Began, ore);
    stage.run(0.7f);  // he takes his time
    stage.touch(engine::TouchPhase::Ended, ore);
    stage.frame();
    stage.tap("Все");
    EXPECT_THAT(stage.sent(), ElementsAre("tradeAddItem cnt=10 id=70"));
    hearOre(0, 10);
    stage.tap("Закрыть рюкзак");
    EXPECT_TRUE(sees("Вы предлагаете (предметов: 1)"));

    tell("Juniper", true, {{"money", 700L}});
    EXPECT_TRUE(sees("Вы предлагаете (предметов: 1)")) << "the server tells of the trade again";
    stage.tap(GameStage::findIn<GUISpriteButton>(GameStage::findIn<GUITradeItem>(&dialog())));
    EXPECT_THAT(stage.sent(), ElementsAre("tradeRemoveItem id=70"));
    stage.reply("tradeRemoveItem");
    hearOre(10, 0);
    EXPECT_TRUE(sees("Вы предлагаете (предметов: 0)"));

    stage.hear("itemInfo", {{"id", "71"}, {"itemTplId", Unknown}, {"place", rows({{"trade", 1L}})}});
    stage.tap(GameStage::findIn<GUISpriteButton>(GameStage::findIn<GUITradeItem>(&dialog())));
    EXPECT_THAT(stage.sent(), ElementsAre("tradeRemoveItem id=71")) << "the tables lack it";
}

TEST_F(Trading, MoneyThatIsRefusedIsNotOffered) {
    tell("Juniper", true);
    enterMoney(3);
    EXPECT_THAT(stage.sent(), ElementsAre("tradeSetMoney amount=30000"));
    stage.reply("tradeSetMoney");
    enterMoney(9);
    stage.reply("tradeSetMoney", {{"status", false}, {"error", "Слишком много"}});
    EXPECT_EQ(moneyEntry(dialog()).getMoney(), 30000);
}

/// The server would take her agreement to the last offer for one to this one.
TEST_F(Trading, HisAgreementWaitsUntilTheOtherOneCanHaveSeenHisChange) {
    tell("Juniper", true);
    enterMoney(3);
    stage.tap("Согласен");
    EXPECT_TRUE(sees("Отмена"));
    stage.reply("tradeSetMoney");
    stage.run(3);
    EXPECT_THAT(stage.sent(), ElementsAre("tradeSetMoney amount=30000"));
    stage.run(2);
    EXPECT_THAT(stage.sent(), ElementsAre("tradeConfirm"));
    stage.reply("tradeConfirm");
    EXPECT_TRUE(sees("Отмена"));
    stage.run(1);
    stage.hear("tradeOppNote", {{"text", ""}});
    stage.run(0.1f);
    EXPECT_THAT(stage.sent(), IsEmpty()) << "she may offer less before the server hears of it";
    EXPECT_TRUE(sees("Согласен")) << "it has forgotten that he has agreed";

    enterMoney(4);
    stage.tap("Согласен");
    stage.reply("tradeSetMoney");
    EXPECT_TRUE(sees("Отмена")) << "he has agreed to what he offers now";
    stage.hear("tradeOppMoney", {{"amount", 5L}});
    stage.run(5);
    EXPECT_TRUE(sees("Согласен")) << "he hasn't seen that";

    stage.tap("Согласен");
    stage.reply("tradeConfirm");
    stage.sent();
    enterMoney(9);
    stage.hear("tradeOppMoney", {{"amount", 6L}});
    stage.run(1);
    stage.tap("Согласен");
    stage.reply("tradeSetMoney", {{"status", false}, {"error", "Слишком много"}});
    stage.run(5);
    EXPECT_TRUE(sees("Согласен")) << "he offers something else than he thought";
    EXPECT_THAT(stage.sent(), Not(Contains("tradeConfirm")));
}

/// The server ends a trade only for one who doesn't agree to it.
TEST_F(Trading, WhoHasAgreedCanAlwaysLeave) {
    const auto leave = [this] {
        stage.sent();
        dialog().close();
        return stage.sent();
    };
    tell("Juniper", true);
    stage.tap("Согласен");
    EXPECT_THAT(leave(), ElementsAre("tradeCancel", "tradeCancel")) << "there is no answer yet";
    stage.reply("tradeConfirm");
    stage.hear("tradeClose");

    tell("Pebble", true);
    stage.tap("Согласен");
    stage.reply("tradeConfirm");
    enterMoney(9);
    stage.reply("tradeSetMoney", {{"status", false}, {"error", "Слишком много"}});
    EXPECT_TRUE(sees("Отмена")) << "nothing has changed";
    EXPECT_THAT(leave(), ElementsAre("tradeCancel", "tradeCancel"));
}

TEST_F(Trading, WhoHasAgreedCanTakeItBackAtAnyMoment) {
    tell("Juniper", true);
    for (const bool isAnswered : {false, true}) {
        stage.run(2);
        const engine::Point agree = GameStage::findIn<GUILabel>(&dialog(), [](GUILabel& it) {
                                        return it.getString() == "Согласен";
                                    })->getWorldCenter();
        const engine::Point both{agree.x - 30, agree.y};  // "Отмена" will lie there too
        stage.tapAtOnce(both);
        stage.run(1);
        if (isAnswered) stage.reply("tradeConfirm");
        stage.run(0.1f);
        stage.tapAtOnce(both);
        EXPECT_THAT(stage.sent(), ElementsAre("tradeConfirm", "tradeCancel")) << isAnswered;
        if (!isAnswered) stage.reply("tradeConfirm");
        EXPECT_TRUE(sees("Отмена") && !sees("Согласен")) << "the trade may be made by now";
        stage.reply("tradeCancel");
        stage.run(0.8f);
        stage.tapAtOnce(both);
        stage.run(0.1f);
        EXPECT_TRUE(sees("Согласен") && !sees("Отмена")) << "who taps on doesn't agree again";
        EXPECT_THAT(stage.sent(), IsEmpty());
    }
}

/// The server may have forgotten his agreement with the first change, and would end the trade.
TEST_F(Trading, WhoseChangesHaveNoAnswerYetAgreesToNothing) {
    for (const bool isAccepted : {true, false}) {
        for (const bool thinksTwice : {true, false}) {
            tell("Juniper", true, {{"note", "jam"}});
            stage.run(5);
            stage.tap("Согласен");
            stage.reply("tradeConfirm");
            stage.sent();
            enterMoney(3);
            if (thinksTwice) {
                stage.tap("Согласен");
                stage.run(2);
                stage.tap("Отмена");
            } else {
                stage.tap("Удалить Ваше условие");
            }
            EXPECT_THAT(stage.sent(), ElementsAre("tradeSetMoney amount=30000", HasSubstr("tradeSetNote")));
            stage.reply("tradeSetMoney", {{"status", isAccepted}, {"error", "Слишком много"}});
            stage.reply("tradeSetNote");
            stage.run(5);
            EXPECT_TRUE(sees("Согласен")) << isAccepted << thinksTwice;
            EXPECT_THAT(stage.sent(), IsEmpty()) << isAccepted << thinksTwice;
            stage.screen.window(MainGUI::Window::Alert)->close();  // why it was refused
            stage.hear("tradeClose");
        }
    }
}

TEST_F(Trading, NobodyAgreesToWhatHeHasntSeen) {
    tell("Juniper", true);
    const auto agreeButton = [&] {
        return GameStage::findIn<GUILabel>(&dialog(),
                                           [](GUILabel& it) { return it.getString() == "Согласен"; });
    };
    for (const bool isFingerDown : {true, false}) {
        stage.run(1);  // he reads the offer
        const engine::Point at = agreeButton()->getWorldCenter();
        if (isFingerDown) stage.touch(engine::TouchPhase::Began, at);
        stage.frame();
        stage.hear("tradeOppMoney", {{"amount", isFingerDown ? 5L : 4L}});
        stage.run(0.1f);
        if (!isFingerDown) stage.touch(engine::TouchPhase::Began, at);
        stage.frame();
        stage.touch(engine::TouchPhase::Ended, at);
        stage.run(0.1f);
        EXPECT_THAT(stage.sent(), IsEmpty()) << "it has just changed";
    }

    stage.tap("Согласен");
    EXPECT_THAT(stage.sent(), ElementsAre("tradeConfirm"));
    stage.hear("tradeOppMoney", {{"amount", 1L}});
    stage.reply("tradeConfirm");
    EXPECT_THAT(stage.sent(), ElementsAre("tradeSetNote text=")) << "they crossed on the line";
    stage.hear("tradeOppConfirm");
    stage.reply("tradeSetNote");
    EXPECT_TRUE(sees("Игрок ещё не согласен на сделку")) << "he had agreed to the last offer";

    stage.hear("tradeOppConfirm");
    EXPECT_TRUE(sees("Игрок согласен на сделку") && sees("Игрок ожидает Вашего решения"));
    stage.run(5);
    stage.tap("Согласен");
    stage.reply("tradeConfirm", {{"status", false}, {"error", "Не хватает на налог"}});
    EXPECT_TRUE(agreeButton()) << "he can try again";
    stage.hear("tradeOppCancel");
    EXPECT_TRUE(sees("Игрок ещё не согласен на сделку"));
}

TEST_F(Trading, EndsOnBothSides) {
    tell("Juniper", true);
    stage.tap("Добавить Ваше условие");
    EXPECT_TRUE(dialog().getMyCond()->getIsOpen());
    dialog().getMyCond()->setString("и песню");
    stage.tap("Отправить условие");
    EXPECT_THAT(stage.sent(), ElementsAre("tradeSetNote text=и песню"));
    stage.reply("tradeSetNote");
    stage.run(5);
    stage.tap("Согласен");
    stage.reply("tradeConfirm");
    dialog().getOppCond()->open();
    stage.sent();
    dialog().close();
    EXPECT_THAT(stage.sent(), ElementsAre("tradeCancel", "tradeCancel")) << "the agreement, and the trade";
    EXPECT_FALSE(dialog().getOppCond()->getIsOpen());
    stage.hear("tradeClose");
    stage.sent();

    tell("Pebble", true);
    EXPECT_EQ(dialog().getMyCond()->getString(), "") << "that was for somebody else";
    EXPECT_TRUE(sees("Добавить Ваше условие"));
    tell("Thistle", true);
    EXPECT_TRUE(dialog().getIsOpen() && sees("Thistle"));
    EXPECT_THAT(stage.sent(), IsEmpty()) << "it would end the new trade";
    hearOre(7, 3);
    stage.hear("itemDrop", {{"id", "70"}});
    stage.hear("tradeClose");
    EXPECT_FALSE(dialog().getIsOpen());
    EXPECT_THAT(stage.sent(), ElementsAre("tradeRemoveItem id=70")) << "another trade may have begun";
}

TEST_F(Trading, NothingThatComesUpMeanwhileEndsIt) {
    constexpr long Quartermaster = 5;  // opens by itself when it is finished
    tell("Juniper", true);
    stage.hear("taskInfo", {{"taskId", Quartermaster}, {"finish", true}, {"finished", false}});
    stage.run(0.5f);
    const GUIWidget& quest = *stage.screen.getTaskWindow<GUIWidget>();
    EXPECT_FALSE(quest.getIsOpen()) << "the reward can wait";

    Model::sharedInstance()->scheduleEvent(EvtUserFullPubDataReply);
    stage.run(0.1f);
    auto* const profile = stage.screen.window(MainGUI::Window::UserInfoExt);
    EXPECT_TRUE(profile->getIsOpen());
    profile->close();
    stage.tap("Развернуть");
    stage.run(0.5f);
    stage.picture("trade_chat");
    EXPECT_TRUE(dialog().getIsOpen());
    EXPECT_THAT(stage.sent(), Not(Contains("tradeCancel")));
    stage.tap("Свернуть");
    stage.run(0.5f);
    stage.picture("trade_after_chat");
    stage.tap("Согласен");
    EXPECT_THAT(stage.sent(), Contains("tradeConfirm")) << "nothing covers it";

    stage.hear("tradeClose");
    stage.run(0.5f);
    EXPECT_TRUE(quest.getIsOpen());
}

TEST_F(Trading, AThingThatIsGoneAfterALostLineIsNotTakenBack) {
    tell("Juniper", true);
    hearOre(7, 3);
    stage.sent();
    stage.comeBack();
    EXPECT_THAT(stage.sent(), Not(Contains(HasSubstr("trade"))));
    EXPECT_FALSE(dialog().getIsOpen());
}

TEST_F(Trading, ALongConditionIsReadFromTheBeginning) {
    tell("Juniper", true);
    EXPECT_FALSE(sees("Игрок добавил условие"));
    std::string note;
    for (int i = 1; i <= 30; ++i) note += std::to_string(i) + " <b>jars</b>\n";
    tell("Juniper", true, {}, {{"note", note}});
    GUITradeCondition& condition = *dialog().getOppCond();
    condition.open();
    stage.run(0.1f);
    stage.picture("trade_long_condition");
    auto* const list = GameStage::findIn<GUIListPanel>(&condition);
    EXPECT_EQ(list->getScrollPosition(), 0);
    const engine::Point at = list->getWorldCenter();
    stage.drag(at, {at.x, at.y + 100});
    EXPECT_GT(list->getScrollPosition(), 50);
}

TEST_F(Trading, AFightEndsIt) {
    tell("Juniper", true);
    dialog().getMyCond()->open();
    stage.screen.setState(MainGUI::Fight);
    EXPECT_FALSE(dialog().getIsOpen() || dialog().getMyCond()->getIsOpen());
    EXPECT_THAT(stage.sent(), Contains("tradeCancel"));
}

TEST(TradeDialog, CanBeReadOnEveryScreen) {
    const auto thing = [](const std::string& id, long itemTplId, long count) {
        return Row{{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"bag", 7L}, {"trade", count}})}};
    };
    for (const int height : {768, 600}) {
        GameStage stage(MainGUI::Normal, 1024, height);
        for (const std::string language : {"ru", "en", "de"}) {
            speak(stage, language);
            stage.hear("itemInfo", thing("70", Ore, 3));
            const core::Amf things = rows({{"9", rows(thing("9", Sword, 1))}});
            const core::Amf user = rows({{"nick", "Juniper"}, {"level", 7L}, {"items", things}});
            stage.hear("tradeInfo", {{"money", 10203L},
                                     {"note", "jam"},
                                     {"ready", true},
                                     {"opp", rows({{"user", user}, {"money", 12345L}, {"confirm", true}})}});
            GUITradeDialog& dialog = *stage.screen.getTradeDialog();
            const std::string name = "trade_" + language + "_" + std::to_string(height);
            stage.picture(name);
            EXPECT_THAT(textsOutside(dialog), IsEmpty()) << name;
            dialog.getMyFrame()->switchListFrame();
            stage.picture(name + "_bag");
            EXPECT_THAT(textsOutside(dialog), IsEmpty()) << name;
            dialog.getMyCond()->open();
            stage.picture(name + "_condition");
        }
    }
}

}  // namespace
