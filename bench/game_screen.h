#pragma once

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <string>

#include "desktop/window.h"
#include "engine/files.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/main_layer.h"
#include "game/app/world.h"
#include "game/assets/resources/resource_manager.h"
#include "game/chat/chat_users_data.h"
#include "game/events/event_factory.h"
#include "game/fight/fight_controller.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"
#include "game/screens/main/main_gui.h"

using Row = std::map<std::string, core::Amf>;

/// The server tells the game something.
inline void hear(const Row& event) {
    static long number = 0;
    const boost::intrusive_ptr<engine::Array> events(
        EventFactory::constructArray(Row{{std::to_string(++number), event}}, double(number)));
    World& world = *World::sharedInstance();
    for (const auto& it : *events) {
        const auto message = engine::create<ServerMessage>(static_cast<BaseEvent*>(it.get()), events.get());
        world.user()->onMessage(message);
        FightController::shared()->onMessage(message);
        world.getChatUsersData()->onMessage(message);
    }
}

/// The game screen with the playground's tables. player: makes what the server tells of him, once the tables
/// are there.
inline MainGUI& enterGame(Row (*player)()) {
    using namespace engine;
    static desktop::Window surface(1024, 768, true);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Screen::shared().open(surface.width(), surface.height());
    Files::setPackage({PACKAGE_DIR});
    Files::setWritablePath(std::filesystem::temp_directory_path());
    auto* const layer = create<MainLayer>();
    layer->init();
    Loop::shared().run(layer);
    World& world = *World::sharedInstance();
    while (!world.gui() || world.gui()->getState() != MainGUI::Login) Loop::shared().frame(1);
    for (const auto& file : std::filesystem::directory_iterator(PACKAGE_DIR "/assets/static/tables")) {
        std::ifstream bytes(file.path());
        const std::string table(std::istreambuf_iterator<char>(bytes), {});
        const std::string name = file.path().filename();
        if (!name.starts_with("translation"))
            world.install(name.substr(0, name.find('.')), table.data(), table.size());
    }
    world.gui()->setState(MainGUI::Normal);
    hear(player());
    for (int i = 0; i < 100 || !ResourceManager::sharedInstance()->isIdle(); ++i)
        Loop::shared().frame(1 / 60.f);
    return *world.gui();
}
