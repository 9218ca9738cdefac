#include "tests/stage/game_stage.h"

#include <chrono>
#include <cstdlib>
#include <stdexcept>
#include <thread>

#include "game/app/main_layer.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/model.h"
#include "game/net/vesko_server.h"

GameStage::GameStage(MainGUI::State state, int width, int height)
    : Stage(width, height),
      world(*World::sharedInstance()),
      screen(start()),
      clock(VeskoServer::shared()->serverTime) {
    world.translations.clear();
    screen.setState(state);
    frame();
}

MainGUI& GameStage::start() {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    auto* const layer = engine::create<MainLayer>();
    layer->init();
    show(layer);
    waitFor(MainGUI::Login);
    return *world.gui();
}

void GameStage::waitFor(MainGUI::State state) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!world.gui() || world.gui()->getState() != state) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("the screen doesn't change");
        frame(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

GameStage::~GameStage() {
    show(nullptr);
    World::resetSharedInstance();
    ResourceManager::resetSharedInstance();
    Model::resetSharedInstance();
}
