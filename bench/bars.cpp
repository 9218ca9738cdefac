// The bars of the game screen with full belts and many buffs: what a frame of them costs on the processor,
// and how often it calls the driver. What the driver does then is left out: here it draws in software.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "engine/data.h"
#include "game/app/end_game.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/items.h"

using namespace engine;
using Window = MainGUI::Window;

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

void frameOfTheBars(benchmark::State& state) {
    const Pool all;
    MainGUI& screen = enterGame(player);
    bringPictures();
    for (int i = 0; i < 100; ++i) Loop::shared().frame(1 / 60.f);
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
    endGame();
}

}  // namespace

BENCHMARK(frameOfTheBars)->Unit(benchmark::kMillisecond);
