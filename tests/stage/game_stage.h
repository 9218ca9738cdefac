#pragma once

#include "game/app/world.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "tests/stage/stage.h"

/// The game itself on the stage, in Russian and without a server: its main screen, an unknown player, and
/// empty tables.
///
///     GameStage stage(MainGUI::Normal);
///     stage.user.level = 5;
///     stage.screen.showAlert("Сообщение", "...");
///     stage.frame();
///     stage.tap(stage.find<GUIAlert>());
class GameStage : public Stage {
public:
    explicit GameStage(MainGUI::State state, int width = 1024, int height = 768);
    ~GameStage();

    /// Files are loading meanwhile.
    void waitFor(MainGUI::State state);

    World& world;
    MainGUI& screen;
    UserVO& user() { return *world.user(); }
    /// Of the server, in seconds.
    double& clock;

private:
    MainGUI& start();
};
