// The bars of the game screen with full belts and many buffs: what a frame of them costs on the processor, and
// how often it calls the driver. What the driver does then is left out: here it draws in software.

#include <GLES/gl.h>
#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>

#include "desktop/host.h"
#include "engine/data.h"
#include "engine/files.h"
#include "engine/loop.h"
#include "engine/quads.h"
#include "engine/screen.h"
#include "game/app/main_layer.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/items.h"
#include "game/events/event_factory.h"
#include "game/model/user_vo.h"
#include "game/net/message.h"
#include "game/screens/main/main_gui.h"

using namespace engine;
using Window = MainGUI::Window;
using Row = std::map<std::string, core::Amf>;

static long drawCalls = 0;

extern "C" void glDrawArrays(GLenum, GLint, GLsizei) { ++drawCalls; }
extern "C" void glDrawElements(GLenum, GLsizei, GLenum, const GLvoid*) { ++drawCalls; }

namespace {

/// Somebody with 24 kinds of things in each belt, and as many buffs.
Row player() {
    Row items, buffs;
    for (const auto& [id, article] : World::sharedInstance()->itemTpls) {
        const std::string number = std::to_string(items.size() + 1);
        if (items.size() == 72) break;
        const char* const place = items.size() < 24 ? "belt" : items.size() < 48 ? "moroksBelt" : "bag";
        items[number] = Row{{"id", number}, {"itemTplId", id}, {"place", Row{{place, 3}}}};
        if (buffs.size() < 24)
            buffs[number] = Row{{"id", long(buffs.size())}, {"itemTplId", id}, {"expireTime", 1e9}};
    }
    return {{"evt", "userInfo"},
            {"nick", "Rowan"},
            {"level", 5},
            {"kind", 1},
            {"gender", 1},
            {"areaId", 1},
            {"money", Row{{"1", 12345}, {"2", 700}}},
            {"skills", Row{{"beltSize", 99.}, {"moroksBeltSize", 99.}, {"bagSize", 50.}, {"maxHp", 480.}}},
            {"items", items},
            {"buffs", buffs},
            {"customData", Row{}}};
}

/// As if they had been downloaded.
void bringPictures() {
    for (const auto& [id, article] : World::sharedInstance()->itemTpls) {
        const std::string file = article.picture.substr(0, article.picture.find('?'));
        const boost::intrusive_ptr<Data> data(adopt(Data::fromFile(PACKAGE_DIR "/downloads/" + file)));
        if (!data) continue;
        Model::sharedInstance()->scheduleEvent(
            EvtResourceLoaded,
            {{"url", article.picture}, {"success", true}, {"retina", false}, {"data", data}});
    }
}

MainGUI& enterGame() {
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
    const boost::intrusive_ptr<Array> events(EventFactory::constructArray(Row{{"1", player()}}, 1));
    for (const auto& event : *events)
        world.user()->onMessage(create<ServerMessage>(static_cast<BaseEvent*>(event.get()), events.get()));
    for (int i = 0; i < 3; ++i) Loop::shared().frame(1 / 60.f);
    bringPictures();
    for (int i = 0; i < 100; ++i) Loop::shared().frame(1 / 60.f);
    return *world.gui();
}

void frameOfTheBars(benchmark::State& state) {
    const Pool all;
    MainGUI& screen = enterGame();
    state.counters["widgets"] = 0;
    for (const Window name : {Window::TopPanel, Window::BottomPanel, Window::ButtonPanel})
        state.counters["widgets"] += screen.window<GUIFrame>(name)->getTotalWidgets();
    drawCalls = 0;
    for (auto _ : state) {
        const Pool pool;
        for (const Window name : {Window::TopPanel, Window::BottomPanel, Window::ButtonPanel}) {
            screen.window(name)->update(1 / 60.f);
            const QuadCollector collector;
            screen.window(name)->visit();
        }
    }
    state.counters["draw calls"] = double(drawCalls) / double(state.iterations());
    desktop::endGame();
}

}  // namespace

BENCHMARK(frameOfTheBars)->Unit(benchmark::kMillisecond);
