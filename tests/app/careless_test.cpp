#include "desktop/careless.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <sstream>

#include "paths.h"
#include "tests/stage/server.h"

/// CARELESS="7 600" in the environment: another one, for ten minutes.
TEST(Careless, WhateverHeDoesTheGameAgreesWithTheServer) {
    unsigned seed = 1;
    double seconds = 30;
    if (const char* const wish = std::getenv("CARELESS")) std::istringstream(wish) >> seed >> seconds;
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Server server;
    server.control("stranger");
    desktop::Options options;
    options.offScreen = true;
    options.packages = {server.package(), PACKAGE_DIR};
    options.language = "en";
    desktop::Careless somebody(options, seed, SOURCE_DIR "/build/pictures/careless-" + std::to_string(seed));
    EXPECT_NO_THROW(somebody.play(seconds));
}
