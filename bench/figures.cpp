// Ten fighters in their clothes, all in the middle of an attack. What a frame of them costs on the processor
// before the driver draws it: everything is clipped away.

#include <benchmark/benchmark.h>

#include <algorithm>

#include "desktop/host.h"
#include "desktop/window.h"
#include "engine/files.h"
#include "engine/loop.h"
#include "engine/quads.h"
#include "engine/screen.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/assets/figures/bundle.h"
#include "game/assets/figures/figure_caches.h"
#include "game/assets/figures/hero_outfit.h"
#include "game/core/amf_map.h"
#include "game/core/background_tasks.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/events/records/user_looks.h"

using namespace engine;

namespace {

// A hair longer than a frame of the fight, so that rounding can't leave an update just short of
// the next one.
constexpr float OneFrame = BattleSprite::FIGHT_FRAME_TIME * 1.001f;
constexpr long Mail = 112, Robe = 117;

// Holds what figures need without a whole game: tables, unpacked bundles and the figures
// themselves. Only one may exist at a time, because it fills shared managers and points a global
// at its own tables, and its end clears them for everybody.
class Arena {
public:
    Arena() {
        // One window serves all arenas, as it is made by the first and stays to the end of the
        // process.
        static desktop::Window window(1024, 768, true);
        Screen::shared().open(window.width(), window.height());
        Files::setPackage({PACKAGE_DIR});
        for (const std::string name :
             {"enum", "settings", "skeletons", "itemTpls", "slots", "parts", "looks", "lookGroups"}) {
            const auto file = adopt(Data::fromFile("static/tables/" + name + ".amf?ux=0"));
            tables.install(name, reinterpret_cast<const char*>(file->bytes()), file->size());
        }
        // Points into this object, so the destructor has to take it back before the tables go.
        worldTables = &tables;
        // Both kinds of armour are unpacked in advance, so a later change of clothes needs no
        // file.
        for (const long armour : {Mail, Robe}) {
            for (const std::string& bundle :
                 Skeleton(heroOutfit(1, looks(), clothes(armour), "")).getBundles())
                unpack(bundle);
        }
    }
    ~Arena() {
        // The figures go first, while the animations and pictures they were made from are still
        // with the managers. Those are shared, and emptying them lets the next arena begin afresh.
        figures.clear();
        BackgroundTasks::resetSharedInstance();
        SkeletonAnimationManager::sharedInstance()->clear();
        SkeletonDecorationManager::sharedInstance()->clear();
        worldTables = nullptr;
        Loop::shared().reset();
    }

    /// Everything that the game does in a frame to prepare figures. Answers its time in milliseconds.
    double prepare() {
        // The events come before the background work, and both are timed together as one frame.
        const double begin = desktop::processorTime();
        Model::sharedInstance()->dispatchAllScheduledEvents();
        BackgroundTasks::sharedInstance()->update(0);
        return desktop::processorTime() - begin;
    }
    /// The time of the longest frame on the way.
    double unpack(const std::string& name) {
        // Set by the callback, which refers to this function's own variables. So the function must
        // not return before the callback has run, and the loop below sees to that.
        bool done = false;
        const auto archive =
            adopt(Data::fromFile(PACKAGE_DIR "/downloads/" + name.substr(0, name.find('?'))));
        unpackBundle(archive.get(), [&](const Bundle& bundle) {
            // A bundle may hold pictures alone.
            if (bundle.animation)
                SkeletonAnimationManager::sharedInstance()->add(name, bundle.animation.get());
            SkeletonDecorationManager::sharedInstance()->add(
                name, adopt(new SkeletonArmorDecoration(bundle.pictures)).get());
            done = true;
        });
        // The longest single call and not their sum: calls of 2, 5 and 3 ms answer 5. Reading the
        // file above isn't part of it.
        double longest = 0;
        while (!done) longest = std::max(longest, prepare());
        return longest;
    }

    // Without a canvas the figure gets a null pointer. The answer stays valid when more figures
    // are added, for the list holds pointers and growing it doesn't move them.
    BattleSprite& add(Canvas* canvas) {
        figures.push_back(adopt(BattleSprite::battleSpriteThreadSafe(canvas)));
        return *figures.back();
    }
    double dress(BattleSprite& figure, long armour) {
        const double begin = desktop::processorTime();
        figure.initFromSkeletonName(1, looks(), clothes(armour), "");
        // The call that asks for the clothes counts as the first frame. Then frames are prepared
        // for as long as the figure is empty.
        double longest = desktop::processorTime() - begin;
        while (figure.getLoadState() == BattleSprite::Empty) longest = std::max(longest, prepare());
        return longest;
    }

    void frame() {
        for (const auto& figure : figures) {
            // Starts the attack again as soon as it is over, so no pass measures figures that
            // stand still.
            if (figure->isAnimationEnded()) figure->playAnim("attack", 0, 0);
            figure->update(OneFrame);
        }
        // All figures have moved on before the first is visited, and the collector is there for
        // all ten visits.
        const QuadCollector collector;
        for (const auto& figure : figures) figure->visit();
    }

private:
    static UserLooks looks() {
        core::Amf outward;
        for (const long look : {1L, 3L, 5L}) outward["looks"][std::to_string(look)] = look;
        return UserLooks(outward);
    }
    /// From head to foot, with sword and shield.
    static AmfLongMap<long> clothes(long armour) {
        AmfLongMap<long> worn;
        // The armour is the key here, 112 or 117, with the same value for both. The other pieces
        // don't change.
        worn.insert(
            {{101, 2}, {102, 4}, {111, 8192}, {armour, 8388608}, {114, 1024}, {115, 2048}, {116, 4096}});
        return worn;
    }

    // Declared before the figures and therefore destroyed after them.
    Tables tables;
    std::vector<intrusive_ptr<BattleSprite>> figures;
};

void tenFigures(benchmark::State& state) {
    Arena arena;
    for (int i = 0; i < 10; ++i) arena.dress(arena.add(nullptr), Mail);
    // Only after the figures are dressed, so that the empty rectangle applies to the measured
    // frames alone.
    Image::pushClipRect({});
    for (auto _ : state) arena.frame();
    Image::popClipRect();
}

/// Beyond the edges of their canvases; but these are cleared.
void tenFiguresOnCanvases(benchmark::State& state) {
    Arena arena;
    std::vector<intrusive_ptr<Canvas>> canvases;
    for (int i = 0; i < 10; ++i) {
        canvases.emplace_back(Canvas::create(1024, 512));
        // The figure knows its canvas and its offset before it is dressed. The canvas is 1024
        // wide, so an offset of 5000 leaves nothing of it inside.
        BattleSprite& figure = arena.add(canvases.back().get());
        figure.setFramesOffset(5000, 0);
        arena.dress(figure, Mail);
    }
    for (auto _ : state) arena.frame();
}

/// From the first wish to the figure that can play, with all bundles at hand.
void dressFigure(benchmark::State& state) {
    Arena arena;
    BattleSprite& figure = arena.add(nullptr);
    double longest = 0;
    long armour = Mail;
    // The sum of both numbers less the present one gives the other: 229 - 112 = 117, and 229 - 117
    // = 112. So the first pass puts on the robe, and no pass asks for what the figure wears
    // already.
    for (auto _ : state) longest = std::max(longest, arena.dress(figure, armour = Mail + Robe - armour));
    // The worst frame of all passes, while the reported time is the average of a whole change of
    // clothes.
    state.counters["longest_frame_ms"] = longest;
}

void unpackFigure(benchmark::State& state) {
    Arena arena;
    double longest = 0;
    // The same bundle is read and added under the same name in every pass. Reading it counts in
    // the reported time but not in the longest frame.
    for (auto _ : state) longest = std::max(longest, arena.unpack("figures/bay_horse.tar"));
    state.counters["longest_frame_ms"] = longest;
}

}  // namespace

BENCHMARK(tenFigures)->Unit(benchmark::kMicrosecond);
BENCHMARK(tenFiguresOnCanvases)->Unit(benchmark::kMicrosecond);
BENCHMARK(dressFigure)->Unit(benchmark::kMicrosecond);
BENCHMARK(unpackFigure)->Unit(benchmark::kMicrosecond);
