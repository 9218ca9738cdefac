// The top bar in a fight: who fights whom, and how they are.
#include <gmock/gmock.h>

#include <utility>

#include "game/core/image.h"
#include "game/data/bots.h"
#include "game/data/looks.h"
#include "game/events/records/user_looks.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/widgets/sprite.h"
#include "game/net/net_services.h"
#include "game/screens/main/hud/opp_panel.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"
#include "tests/stage/game_stage.h"

using namespace testing;
using Window = MainGUI::Window;

namespace {

core::Amf fighter(long id, long team, const std::string& nick, long hp, GameStage::Row more = {}) {
    more.insert({{"id", id},
                 {"team", team},
                 {"nick", nick},
                 {"level", 7},
                 {"hp", hp},
                 {"maxHp", 200},
                 {"mp", 20},
                 {"maxMp", 40},
                 {"gender", 2},
                 {"kind", 1},
                 {"ready", true}});
    return more;
}

}  // namespace

TEST(Fighters, TheBarShowsThemUntilTheFightIsOver) {
    GameStage stage;
    const auto textsOf = [&](Window name) {
        std::string all;
        for (const std::string& line : GameStage::texts(stage.screen.window(name))) all += line + "|";
        return all;
    };
    const auto meet = [&](const core::Amf& opponent) {
        core::Amf me = fighter(1, 1, "Rowan", 90);
        me["pairState"] = rows({{"active", true}, {"remained", 30}, {"opp", opponent}});
        stage.hear("fightState", {{"id", "f1"}, {"persList", list({me, opponent})}, {"persSelf", me}});
        stage.run(0.2f);
    };
    stage.load();
    meet(fighter(2, 2, "Moss", 150));
    stage.screen.setState(MainGUI::Fight);
    EXPECT_THAT(textsOf(Window::PersPanel), AllOf(HasSubstr("Rowan"), HasSubstr("90/200")));
    EXPECT_THAT(textsOf(Window::OppPanel),
                AllOf(HasSubstr("Moss"), HasSubstr("150/200"), HasSubstr("20/40")));
    stage.hear("vuroduInfo", {{"botTplId", 21L}});
    EXPECT_TRUE(GameStage::findIn<GUIVuroduAvatar>(stage.screen.getPersPanel()))
        << "who enters in the middle of a fight hears of his dragon then";
    stage.picture("bars/fight");
    netServices().onSessionReset();
    stage.run(0.2f);
    EXPECT_THAT(textsOf(Window::PersPanel), HasSubstr("90/200")) << "nobody heals because the line is lost";

    const BotTpl& bot = stage.world.botTpls.begin()->second;
    meet(fighter(3, 2, "", 200, {{"bot", 1}, {"botTplId", bot.id}}));
    EXPECT_THAT(textsOf(Window::OppPanel), AllOf(HasSubstr(bot.title), Not(HasSubstr("Moss"))));
    stage.picture("bars/fight_bot");
    meet(fighter(4, 2, "", 200, {{"bot", 1}, {"botTplId", bot.id}, {"mp", 0}, {"maxMp", 0}}));
    EXPECT_THAT(textsOf(Window::OppPanel), Not(HasSubstr("/40"))) << "somebody else's mana";

    stage.hear("fightFinish", {{"winnerTeam", 1}});
    stage.run(0.2f);
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.2f);
    EXPECT_EQ(textsOf(Window::OppPanel), "");
    EXPECT_THAT(textsOf(Window::PersPanel), HasSubstr("/" + std::to_string(stage.user().getMaxHp())));
}

TEST(Fighters, AHeroIsWellWhenOnlyHisDragonHasFallen) {
    GameStage stage;
    stage.load();
    const core::Amf me = fighter(1, 1, "Rowan", 150, {{"switchedToVurodu", true}, {"summonedVuroduId", -1}});
    const core::Amf foe = fighter(-2, 2, "Moss", 150);
    const core::Amf dragon =
        fighter(-1, 1, "Ember", 0, {{"vurodu", 1}, {"ownerId", 1}, {"dead", 1}, {"botTplId", 21}});
    stage.hear(
        "fightState",
        {{"id", "f1"}, {"persList", list({me, dragon, foe})}, {"persSelf", me}, {"persVurodu", dragon}});
    stage.run(0.2f);
    stage.screen.setState(MainGUI::Fight);
    const auto shown = [&] { return GameStage::texts(stage.screen.window(Window::PersPanel)); };
    EXPECT_THAT(shown(), Contains("0/200")) << "whom he steers";
    stage.hear("fightFinish", {{"winnerTeam", 2}});
    stage.run(0.2f);
    const std::string most = std::to_string(stage.user().getMaxHp());
    EXPECT_THAT(shown(), Contains(most + "/" + most)) << "while the results are read";
}

/// They can wait for him longer than he has been away.
TEST(Fighters, AHeroHealsWhileHeReadsTheResultsAfterALostLine) {
    GameStage stage;
    const core::Amf me = fighter(1, 1, "Rowan", 90);
    stage.hear("fightState", {{"id", "f1"}, {"persList", list({me})}, {"persSelf", me}});
    stage.load();
    ASSERT_EQ(stage.screen.getState(), MainGUI::Fight);
    stage.hear("fightFinish", {{"winnerTeam", 1}});
    stage.hear("fightResults", {{"fightId", "f1"}, {"finish", true}});
    stage.player["hpT0"] = stage.clock - 30;
    stage.player["hpT1"] = stage.clock + 30;
    stage.comeBack();
    stage.run(10);
    EXPECT_TRUE(stage.screen.isFightResultOpen());
    const std::string health =
        std::to_string(stage.user().getHp()) + "/" + std::to_string(stage.user().getMaxHp());
    EXPECT_THAT(GameStage::texts(stage.screen.getPersPanel()), Contains(health));
}

TEST(Fighters, ManyOfThemLeaveNothingBehind) {
    GameStage stage;
    GUIOppPanel& panel = *stage.screen.getOppPanel();
    panel.showPanel();
    std::vector<const BotTpl*> bots;
    for (const auto& [id, bot] : stage.world.botTpls)
        if (!bot.avatar.empty() && bots.size() < 10) bots.push_back(&bot);
    const auto meetAll = [&] {
        for (const BotTpl* bot : bots) {
            panel.setBotAvatar(bot->avatar, bot->level, 1);
            stage.load();
            panel.setUserAvatar(stage.user().looks, 5, 1, 1, 1);
            stage.load();
        }
        return std::pair(panel.getTotalWidgets(), Image::getTotalTexture());
    };
    // The screen around them still loads pictures of its own at first. What stayed of each would never
    // settle.
    auto before = meetAll();
    auto now = meetAll();
    for (int round = 0; now != before && round < 8; ++round) before = std::exchange(now, meetAll());
    EXPECT_EQ(now, before);
}

/// A blow changes his health, and tells the portrait anew.
TEST(Fighters, KeepTheirHairWithEachBlowThoughAFileIsMissing) {
    GameStage stage;
    Look& missing = stage.world.looks.at(1);
    missing.swfMobile = "looks/nowhere.tar";
    GUIOppPanel& panel = *stage.screen.getOppPanel();
    panel.showPanel();
    const UserLooks looks(rows({{"looks", rows({{"1", 1}, {"2", 4}})}}));
    const auto blow = [&] { panel.setUserAvatar(looks, 5, 1, 1, 1); };
    const auto countPictures = [&] {
        int count = 0;
        GameStage::findIn<GUISprite>(&panel, [&](GUISprite&) { return ++count, false; });
        return count;
    };
    blow();
    const int bald = countPictures();
    stage.load();
    stage.run(1);
    stage.picture("bars/fighter_without_face");
    const int whole = countPictures();
    EXPECT_GT(whole, bald);
    blow();
    EXPECT_EQ(countPictures(), whole);
}
