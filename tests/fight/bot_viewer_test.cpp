/*
 * Opens the viewer on a stage, compares its list with the table of bots, then taps a bot and one
 * of its movements and reads the texts shown for them.
 */
#include "game/fight/view/bot_viewer.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <set>

#include "game/data/bots.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

// Has to match the viewer's text to the letter, since entries are both counted and tapped by it.
std::string entryOf(const BotTpl& bot) {
    return std::to_string(bot.id) + ", " + bot.title + " [" + std::to_string(bot.level) + "]";
}

}  // namespace

TEST(BotViewer, ShowsWhatEachFigureCanDo) {
    GameStage stage;
    const engine::intrusive_ptr<GUIBotViewer> viewer = GUIBotViewer::botViewer();
    stage.screen.addWidget(viewer.get(), 100);
    viewer->open();
    stage.run(0.1f);

    std::set<std::string> seen;
    for (auto it = stage.world.botTpls.begin(); seen.size() < 7; ++it) {
        // Bots that share a figure get one entry, for the first of them in the table: 1 is
        // expected for him and 0 for the others. The loop has no other end than seven different
        // figures, so the table must hold that many.
        const bool isNew = seen.insert(it->second.fightSwfMobile).second;
        EXPECT_EQ(std::ranges::count(stage.texts(), entryOf(it->second)), isNew) << it->second.title;
    }

    stage.tap(entryOf(stage.world.botTpls.at(1)));
    stage.load();
    EXPECT_THAT(stage.texts(), AllOf(Contains(StartsWith("Anim: \"idle\"")), Contains("Contact: -1")));
    stage.picture("fight/bot_viewer");
    stage.tap("attack_1");
    EXPECT_THAT(stage.texts(), Contains(StartsWith("Anim: \"attack_1\"")));
    // Idle has no contact and shows -1. An attack has one, so the -1 must be gone.
    EXPECT_THAT(stage.texts(), Not(Contains("Contact: -1")));
}
