// 40 news a second about who waits for battles: what a frame costs on the processor with the window of
// battles open and with it closed, before the driver draws it.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "engine/quads.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/data/queues.h"

using Window = MainGUI::Window;

namespace {

constexpr long Queues = 20, Joined = 3;

Row player() { return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5}, {"areaId", 1}}; }

Row queue(const char* event, long id, long waiting) {
    return {
        {"evt", event}, {"id", id}, {"queueTplId", id}, {"startTime", 1e6}, {"info", Row{{"1", waiting}}}};
}

MainGUI& enter() {
    MainGUI& screen = enterGame(player);
    auto& templates = World::sharedInstance()->queueTpls;
    const QueueTpl duel = templates.at(1);
    for (long id = 1; id <= Queues; ++id) {
        templates[id] = duel;
        templates[id].setId(id);
        hear(queue(id <= Joined ? "queueUpdated" : "queueInfo", id, 5));
    }
    return screen;
}

void frameWithQueueNews(benchmark::State& state) {
    const engine::Pool all;
    static MainGUI& screen = enter();
    GUIWidget* const arena = screen.window(Window::Arena);
    state.range(0) ? arena->open() : arena->close();
    Image::pushClipRect({});  // nothing is rasterised
    long number = 0;
    for (auto _ : state) {
        const engine::Pool pool;
        ++number;
        if (number % 3) hear(queue("queueInfo", number % Queues + 1, number));  // in two of three frames
        Model::sharedInstance()->dispatchAllScheduledEvents();
        arena->update(1 / 60.f);
        screen.window(Window::ArenaReminder)->update(1 / 60.f);
        if (!arena->getIsOpen()) continue;
        const engine::QuadCollector collector;
        arena->visit();
    }
    Image::popClipRect();
}

}  // namespace

BENCHMARK(frameWithQueueNews)->ArgName("open")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);
