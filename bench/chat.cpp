// 500 players at one place: what the frame in which they are listed costs on the processor before the driver
// draws it, and every frame after that.

#include <benchmark/benchmark.h>

#include "bench/game_screen.h"
#include "engine/quads.h"
#include "game/chat/chat_panel.h"
#include "game/chat/players/chat_users_list.h"
#include "game/core/image.h"

using namespace engine;

namespace {

Row player() {
    return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5},
            {"kind", 1},         {"areaId", 1},     {"customData", Row{}}};
}

// The name is only the beginning of each nick. Ids run from 1 to 500 in every crowd, so two crowds
// differ in their nicks alone. Levels go round from 1 to 20: player 19 has level 20, and player 20
// has level 1 again.
Row crowd(const std::string& name) {
    Row users;
    const Row clan{{"id", 1}, {"title", "Ash Watch"}, {"icon", "clan.png"}};
    for (long i = 1; i <= 500; ++i) {
        const std::string number = std::to_string(i);
        users[number] = Row{
            {"id", i},   {"nick", name + number}, {"level", 1 + i % 20}, {"kind", 1 + i % 2}, {"trend", 1},
            {"rank", 5}, {"clan", clan}};
    }
    return {{"evt", "chatUsers"}, {"users", users}};
}

GUIChatPanel& chat() {
    // The game is entered once, and both measurements share this screen.
    static MainGUI& screen = enterGame(player);
    screen.getChatPanel()->openChat();
    return *screen.getChatPanel();
}

void frame(GUIChatPanel& chat) {
    // Scheduled events go out before the update and the visit, so what they change still belongs
    // to this frame.
    Model::sharedInstance()->dispatchAllScheduledEvents();
    chat.update(1 / 60.f);
    const QuadCollector collector;
    chat.visit();
}

void arriveAmongHundreds(benchmark::State& state) {
    const Pool all;
    GUIChatPanel& panel = chat();
    const Row crowds[] = {crowd("Stranger "), crowd("Traveller ")};
    Image::pushClipRect({});  // nothing is rasterised
    size_t count = 0;
    for (auto _ : state) {
        const Pool pool;
        // The two crowds take turns, beginning with the second, so that each pass brings other
        // nicks than the last one.
        hear(crowds[++count % 2]);
        frame(panel);
    }
    Image::popClipRect();
    // Shows beside the time how many players the list really held.
    state.counters["players"] = double(panel.getSelectedChatUsersList()->getAllItems().size());
}

void standAmongHundreds(benchmark::State& state) {
    const Pool all;
    GUIChatPanel& panel = chat();
    // Told once, before the loop: the passes only repeat the frame.
    hear(crowd("Stranger "));
    Image::pushClipRect({});
    for (auto _ : state) {
        const Pool pool;
        frame(panel);
    }
    Image::popClipRect();
    state.counters["players"] = double(panel.getSelectedChatUsersList()->getAllItems().size());
}

}  // namespace

BENCHMARK(arriveAmongHundreds)->Unit(benchmark::kMillisecond);
BENCHMARK(standAmongHundreds)->Unit(benchmark::kMillisecond);
