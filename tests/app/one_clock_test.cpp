// What a test of the living game sees depends on the test alone.

#include <gtest/gtest.h>

#include <algorithm>

#include "desktop/person.h"
#include "engine/loop.h"
#include "paths.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/home.h"
#include "tests/stage/server.h"

namespace {

/// All that can be read in each frame, from the login to a fight.
std::vector<std::string> play() {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Server server;
    const Home home;
    desktop::Options options;
    options.offScreen = options.unseen = true;
    options.packages = {server.package(), PACKAGE_DIR};
    options.home = home.path;
    options.language = "en";

    std::vector<std::string> frames;
    desktop::Person rowan(options);
    rowan.start();
    rowan.game().onFrame = [&](double) {
        frames.push_back(testing::PrintToString(GameStage::texts(engine::Loop::shared().scene())));
    };
    rowan.logIn("rowan@example.com", "rowan");
    rowan.enterAs("Rowan");
    rowan.seeGame();
    server.control("lively?on=1");
    server.control("late?kind=poll&seconds=0.5");
    server.control("player", R"({"areaId": 2})");
    server.control("player", R"({"exp": 1500})");
    rowan.play(1);
    server.control("clock?forward=600");
    rowan.play(1);
    rowan.end();
    return frames;
}

}  // namespace

TEST(OneClock, BringsTheSameEachTime) {
    const std::vector<std::string> first = play(), second = play();
    const auto [one, other] = std::ranges::mismatch(first, second);
    EXPECT_TRUE(one == first.end() && other == second.end())
        << "frame " << one - first.begin() << " of " << first.size() << " and " << second.size() << "\n"
        << (one == first.end() ? "" : *one) << "\n"
        << (other == second.end() ? "" : *other);
}
