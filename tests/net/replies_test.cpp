#include "game/net/replies.h"

#include <gmock/gmock.h>

#include "game/gui/kit/default_buttons.h"
#include "game/gui/kit/resting_frame.h"
#include "game/net/request.h"
#include "game/net/vesko_server.h"
#include "tests/stage/game_stage.h"

using testing::ElementsAre;
namespace Request = Vesko::Network::Default::Request;

namespace {

class Replies : public testing::Test {
protected:
    void ask(const std::string& nick) {
        awaitReply(Request::curse("1", nick), [this, nick](const Reply& reply) {
            told.push_back(nick + ":" + std::to_string(reply.outcome) + ":" +
                           std::to_string(stage.user().level));
        });
    }

    std::vector<std::string> told;
    GameStage stage;
};

TEST_F(Replies, EachCommandIsToldOnceAfterTheModelHasFollowed) {
    ask("Vasya");
    ask("Petya");
    stage.run(1);
    EXPECT_THAT(told, ElementsAre());
    stage.reply("curse");
    stage.frame();
    stage.reply("curse", {{"status", false}});
    stage.run(1);
    EXPECT_THAT(told, ElementsAre("Vasya:0:5", "Petya:1:5"));
}

/// His whole state, too, for which all other news wait.
TEST_F(Replies, ComeByTheLongPollAsWell) {
    VeskoServer& session = *VeskoServer::shared();
    awaitReply(session.getSeq(), [this](const Reply&) { told.push_back("entered"); });
    session.enter();
    stage.reply("enter");
    EXPECT_THAT(told, ElementsAre("entered"));
}

TEST_F(Replies, WhatIsLostIsToldAsUnanswered) {
    ask("Vasya");
    stage.frame();
    VeskoServer::shared()->reset(VeskoServer::ResetKeepLogin);
    ask("Petya");  // without a session nothing is sent
    stage.frame();
    stage.frame();
    EXPECT_THAT(told, ElementsAre("Vasya:2:5", "Petya:2:5"));
}

TEST_F(Replies, OnlyTheAnswerToTheLastQuestionCounts) {
    LatestReply list;
    const auto askFor = [&](const std::string& nick) {
        list.await(Request::curse("1", nick), [this, nick](const Reply&) { told.push_back(nick); });
    };
    askFor("Vasya");
    askFor("Petya");
    stage.reply("curse");
    stage.reply("curse");
    stage.run(1);
    EXPECT_THAT(told, ElementsAre("Petya"));
    EXPECT_FALSE(list.isAwaited());
}

TEST_F(Replies, AButtonRestsUntilItsCommandIsAnswered) {
    auto* const buttons = engine::create<GUIRestingFrame>();
    auto* const button = Gui::Default::Button::createHugeGuiButtonFrame(
        "Buy", [&] { buttons->restFor(Request::curse("1", "Vasya")); });
    buttons->addWidget(button);
    buttons->setPosition(300, 300, Place::BottomLeft);
    stage.screen.addWidget(buttons, 5000);
    stage.sent();
    stage.tap(button);
    stage.tap(button);
    EXPECT_THAT(stage.sent(), ElementsAre("curse id=1 nick=Vasya"));
    stage.reply("curse", {{"status", false}});
    stage.frame();
    stage.tap(button);
    EXPECT_THAT(stage.sent(), ElementsAre("curse id=1 nick=Vasya"));
}

}  // namespace
