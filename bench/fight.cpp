// The queue and the model of a fight of forty: what a frame costs without its figures.

#include <benchmark/benchmark.h>

#include "game/app/world.h"
#include "game/data/items.h"
#include "game/events/event_factory.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/net/message.h"

namespace {

constexpr long Fighters = 40;
using Row = std::map<std::string, core::Amf>;

void tell(const Row& event) {
    // Goes on counting through every fight of the process, so each event has a higher number than
    // those before it.
    static long lastEvent = 0;
    const boost::intrusive_ptr<engine::Array> batch(
        EventFactory::constructArray(Row{{std::to_string(++lastEvent), event}}, double(lastEvent)));
    for (const auto& it : *batch)
        FightController::shared()->onMessage(
            engine::create<ServerMessage>(static_cast<BaseEvent*>(it.get()), batch.get()));
}

// Even ids are in team 1 and odd ones in team 2. With a million points, blows of one point hardly
// change anybody.
Row fighter(long id) {
    return {{"id", id},           {"team", 1 + id % 2}, {"hp", 1'000'000},
            {"maxHp", 1'000'000}, {"mp", 50},           {"maxMp", 50}};
}

/// Ten blows a second, and every three seconds how all of them are.
void frameOfAFight(benchmark::State& state) {
    engine::Pool all;
    // The blows below name article 1, so there has to be one, even if it is blank.
    World::sharedInstance()->itemTpls[1] = {};
    std::vector<core::Amf> rows;
    Row states{{"evt", "persListState"}};
    for (long id = 1; id <= Fighters; ++id) {
        rows.push_back(fighter(id));
        // Two numbers in one: the lower seven bits hold 100 and those above them another 100,
        // together 12900.
        states[std::to_string(id)] = 100 | 100 << 7;
    }
    Row me = fighter(1);
    // Fighter 2 is in the other team, as an opponent must be.
    me["pairState"] = Row{{"opp", fighter(2)}};
    tell({{"evt", "fightState"}, {"id", "f1"}, {"persList", rows}, {"persSelf", me}});

    long frame = 0;
    for (auto _ : state) {
        engine::Pool pool;
        if (++frame % 6 == 0) {
            // Everybody strikes his neighbour, who is always in the other team. In frame 6 fighter
            // 2 strikes 3; in frame 234 fighter 40 strikes 1.
            const long from = 1 + frame / 6 % Fighters, to = 1 + from % Fighters;
            const Row damage{{"evt", "damage"}, {"targetId", to}, {"hp", -1}};
            tell({{"evt", "cast"},
                  {"persId", from},
                  {"targetId", to},
                  {"itemTplId", 1},
                  {"events", Row{{"1", damage}}}});
        }
        // Such a frame is also a sixth one, so it carries a blow as well.
        if (frame % 180 == 0) tell(states);
        FightController::shared()->update(1 / 60.f);
    }
    // Both are shared and outlive this function, which the library may call several times while it
    // looks for the number of passes. Each call must begin without the old fight.
    FightController::shared()->clear();
    FightModel::shared()->clear();
}
BENCHMARK(frameOfAFight)->Unit(benchmark::kMillisecond);

}  // namespace
