#include "desktop/evening.h"

#include <gtest/gtest.h>

#include "paths.h"
#include "tests/stage/server.h"

TEST(Evening, ANewHeroPlaysIt) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    const Server server;
    desktop::Options options;
    options.offScreen = options.unseen = true;
    options.packages = {server.package(), PACKAGE_DIR};
    options.language = "en";
    EXPECT_NO_THROW(desktop::Evening(options, SOURCE_DIR "/build/pictures/evening", false).play());
}
