// Two duels are seen, and 20 fighters stand on each side: what a frame of the whole game costs on the
// processor before the driver draws it.

#include <benchmark/benchmark.h>

#include <set>

#include "bench/game_screen.h"
#include "engine/data.h"
#include "engine/quads.h"
#include "game/assets/figures/hero_outfit.h"
#include "game/assets/figures/skeleton.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/areas.h"
#include "game/events/records/user_looks.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/model_mc.h"

using namespace engine;

namespace {

constexpr long Fighters = 40, Moor = 2, Blow = 311;
const Row Looks{{"1", 1}, {"3", 3}, {"5", 5}};
/// From head to foot, with sword and shield.
const Row Clothes{{"101", 2},    {"102", 4},    {"111", 8192}, {"112", 8388608},
                  {"114", 1024}, {"115", 2048}, {"116", 4096}};

// Stands on the moor, where the fight takes place too.
Row player() {
    return {{"evt", "userInfo"}, {"nick", "Rowan"}, {"level", 5},         {"kind", 1},
            {"gender", 1},       {"areaId", Moor},  {"customData", Row{}}};
}

// The looks and clothes are the ones from which the list of files is made below. Change them in
// one place only, or the figures would ask for files that nobody has read.
Row fighter(long id) {
    return {{"id", id},        {"team", 1 + id % 2}, {"nick", "Fighter " + std::to_string(id)},
            {"level", 5},      {"gender", 1},        {"kind", 1},
            {"hp", 1'000'000}, {"maxHp", 1'000'000}, {"mp", 50},
            {"maxMp", 50},     {"ready", true},      {"outward", Row{{"looks", Looks}}},
            {"parts", Clothes}};
}

/// What the server would send for the fight, from its folder.
std::map<std::string, intrusive_ptr<Data>> readFiles() {
    const core::Amf outward = Row{{"looks", Looks}};
    // A set, because the name of a bundle may come up more than once and one reading is enough.
    std::set<std::string> names =
        Skeleton(heroOutfit(1, UserLooks(outward), AmfLongMap<long>(core::Amf(Clothes)), "")).getBundles();
    // The moor must be in the world and have an arena: a missing area throws here, and the arena's
    // name is read without a test.
    names.insert(*World::sharedInstance()->areas.at(Moor).arenaAndroid);
    std::map<std::string, intrusive_ptr<Data>> files;
    for (const std::string& name : names)
        files[name] = adopt(Data::fromFile(PACKAGE_DIR "/downloads/" + name.substr(0, name.find('?'))));
    return files;
}

void begin() {
    std::vector<core::Amf> all;
    for (long id = 1; id <= Fighters; ++id) all.push_back(fighter(id));
    // Two pairs: the player is fighter 1 and faces 2, while 3 and 4 are the duel that he watches.
    // The fight itself is told first, and the watched pair after it.
    Row me = fighter(1), watched = fighter(3);
    me["pairState"] = Row{{"active", true}, {"remained", 30}, {"opp", fighter(2)}};
    watched["pairState"] = Row{{"opp", fighter(4)}};
    watched["evt"] = "obsNew";
    hear({{"evt", "fightState"}, {"id", "f1"}, {"areaId", Moor}, {"persList", all}, {"persSelf", me}});
    hear(watched);
    const auto files = readFiles();
    // Ten seconds of the game. All files are announced anew in each frame, because requests may
    // come at any time on the way.
    for (int i = 0; i < 600; ++i) {  // whoever asks has his file with the next frame
        for (const auto& [name, data] : files)
            Model::sharedInstance()->scheduleEvent(
                EvtResourceLoaded, {{"url", name}, {"success", true}, {"retina", false}, {"data", data}});
        Loop::shared().frame(1 / 60.f);
    }
}

// A fighter may be unknown or have no figure yet, and both count as not seen.
bool isSeen(long id) {
    const auto he = FightModel::shared()->getUsers().getUser(id);
    return he && he->getChar() && he->getChar()->getModel()->isMainShown();
}

/// All four strike again and again, and every three seconds the others are told of.
void goOn(long frame) {
    if (frame % 30 == 0) {
        // Two blows a second, each within its own pair: in frame 30 fighter 2 strikes 1, in frame
        // 60 it is 3 who strikes 4, then 4 strikes 3, then 1 strikes 2.
        const long from = 1 + frame / 30 % 4, to = from % 2 ? from + 1 : from - 1;
        const Row damage{{"evt", "damage"}, {"targetId", to}, {"hp", -1}};
        hear({{"evt", "cast"},
              {"persId", from},
              {"targetId", to},
              {"itemTplId", Blow},
              {"stand", 1},
              {"events", Row{{"1", damage}}}});
    }
    if (frame % 180) return;
    Row states{{"evt", "persListState"}};
    // The lower number falls by one with each report, from 99 in frame 180 down to 51, and then
    // starts again at 100. So each report differs from the last, and the number always fits in the
    // seven bits below the other one.
    for (long id = 1; id <= Fighters; ++id) states[std::to_string(id)] = (100 - frame / 180 % 50) | 100 << 7;
    hear(states);
}

/// Whoever measures again goes on with the same fight.
MainGUI& openFight() {
    static MainGUI* screen = nullptr;
    if (screen) return *screen;
    const Pool all;
    screen = &enterGame(player);
    begin();
    return *screen;
}

void frameOfTheFight(benchmark::State& state) {
    MainGUI& screen = openFight();
    // Checked before any timing, since a frame without one of the four figures would look cheaper
    // than it is.
    for (const long id : {1, 2, 3, 4})
        if (!isSeen(id)) return state.SkipWithError("a figure is missing");
    state.counters["widgets"] = screen.getTotalWidgets();
    // The frames that opened the fight have been counted as well, and must not enter the average.
    drawCalls = 0;
    long frame = 0;
    for (auto _ : state) {
        const Pool pool;
        // Counted from 1 in each call, so the first blow comes with the thirtieth pass.
        goOn(++frame);
        World::sharedInstance()->update(1 / 60.f);
        const QuadCollector collector;
        screen.visit();
    }
    // The library divides the sum by the number of passes.
    state.counters["draw calls"] = benchmark::Counter(double(drawCalls), benchmark::Counter::kAvgIterations);
}

}  // namespace

BENCHMARK(frameOfTheFight)->Unit(benchmark::kMillisecond);
