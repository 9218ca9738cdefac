// Each window of the main screen opens, fits the smallest screen, and can be looked at:
// build/pictures/windows/
#include <gtest/gtest.h>

#include <typeinfo>

#include "desktop/window_names.h"
#include "tests/stage/game_stage.h"

TEST(Windows, EachOpensAndFitsTheSmallestScreen) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    const std::vector<std::string> names = desktop::windowNames();
    for (size_t i = 0; i < names.size(); ++i) {
        SCOPED_TRACE(names[i]);
        GUIWidget* const window = stage.screen.window(MainGUI::Window(i));
        ASSERT_TRUE(window);
        if (typeid(*window) == typeid(GUIFrame)) continue;  // not written yet
        const bool wasOpen = window->getIsOpen();
        window->open();
        stage.run(0.1f);
        const engine::Point middle = window->getWorldCenter();
        EXPECT_GE(middle.x, window->getWidth() / 2);
        EXPECT_GE(middle.y, window->getHeight() / 2);
        EXPECT_LE(middle.x + window->getWidth() / 2, 1024);
        EXPECT_LE(middle.y + window->getHeight() / 2, 600);
        stage.picture("windows/" + names[i]);
        if (!wasOpen) window->close();
    }
}
