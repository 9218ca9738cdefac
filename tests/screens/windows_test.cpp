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
        EXPECT_GE(window->getLeft(), 0);
        EXPECT_GE(window->getBottom(), 0);
        EXPECT_LT(window->getRight(), 1024);
        EXPECT_LT(window->getTop(), 600);
        stage.picture("windows/" + names[i]);
        if (!wasOpen) window->close();
    }
}
