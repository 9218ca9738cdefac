#pragma once

#include <GLES/gl.h>
#include <malloc.h>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <map>
#include <string>
#include <thread>

#include "desktop/window.h"
#include "engine/files.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/main_layer.h"
#include "game/app/world.h"
#include "game/assets/asset_services.h"
#include "game/assets/resources/resource_manager.h"
#include "game/chat/chat_users_data.h"
#include "game/data/items.h"
#include "game/events/event_factory.h"
#include "game/fight/fight_controller.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"
#include "game/screens/main/main_gui.h"

using Row = std::map<std::string, core::Amf>;

/// Nothing is rasterised: here the driver would do that on the processor.
inline long drawCalls = 0;
extern "C" void glClear(GLbitfield) {}
extern "C" void glDrawArrays(GLenum, GLint, GLsizei) { ++drawCalls; }
extern "C" void glDrawElements(GLenum, GLsizei, GLenum, const GLvoid*) { ++drawCalls; }

/// All that the game does between two swaps. As with these, the driver then lets go of what isn't drawn any
/// more.
inline void frame() {
    engine::Loop::shared().frame(1 / 60.f);
    glFinish();
}

inline double memoryInKB() { return double(mallinfo2().uordblks + mallinfo2().hblkhd) / 1024; }

/// Copies of its rows, until there are so many.
template <class Table>
void multiply(Table& table, size_t count, long firstId = 1000) {
    const Table rows = table;
    for (long id = firstId; table.size() < count; ++id) {
        auto copy = std::next(rows.begin(), id % long(rows.size()))->second;
        if constexpr (requires { copy.setId(id); })
            copy.setId(id);
        else
            copy.id = id;
        table[id] = copy;
    }
}

/// One of the player's things; each is of another kind.
inline Row thing(long id, long count) {
    const auto& articles = World::sharedInstance()->itemTpls;
    const long article = std::next(articles.begin(), id % long(articles.size()))->first;
    return {{"id", std::to_string(id)}, {"itemTplId", article}, {"place", Row{{"bag", count}}}};
}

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

/// Gives out the playground's pictures and movies until the process ends. Answers its address.
inline std::string serveFiles() {
    using boost::asio::ip::tcp;
    static auto& io = *new boost::asio::io_context;
    static auto& door = *new tcp::acceptor(io, {boost::asio::ip::address_v4::loopback(), 0});
    std::thread([] {
        for (;;) {
            tcp::socket line = door.accept();
            boost::system::error_code gone;
            std::string request;  // "GET /images/items/sword.png?ux=1 HTTP/1.1"
            boost::asio::read_until(line, boost::asio::dynamic_buffer(request), "\r\n\r\n", gone);
            const size_t name = request.find('/') + 1;
            std::ifstream file(PACKAGE_DIR "/downloads/" +
                               request.substr(name, request.find_first_of("? ", name) - name));
            const std::string answer = file ? "HTTP/1.0 200 OK\r\n\r\n" : "HTTP/1.0 404 Not Found\r\n\r\n";
            const std::string body{std::istreambuf_iterator<char>(file), {}};
            boost::asio::write(line, boost::asio::buffer(answer + body), gone);
        }
    }).detach();
    return "http://127.0.0.1:" + std::to_string(door.local_endpoint().port()) + "/";
}

/// Until the files have come that the game waits for.
inline void load() {
    for (int i = 0; i < 100 || !ResourceManager::sharedInstance()->isIdle(); ++i) frame();
}

/// The game screen with the playground's tables. player: makes what the server tells of him, once the tables
/// are there. grow: adds to the tables.
inline MainGUI& enterGame(
    Row (*player)(), void (*grow)(World&) = [](World&) {}) {
    using namespace engine;
    static desktop::Window surface(1024, 768, true);
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    Screen::shared().open(surface.width(), surface.height());
    Files::setPackage({PACKAGE_DIR});
    const auto home = std::filesystem::temp_directory_path() / "vesko-bench";
    std::filesystem::create_directories(home);
    Files::setWritablePath(home);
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
    assetServices().domains = [address = serveFiles()] { return AssetServices::Domains{address, address}; };
    grow(world);
    world.gui()->setState(MainGUI::Normal);
    hear(player());
    load();
    return *world.gui();
}
