// What a frame costs on the processor before the driver draws it: everything is clipped away.

#include <benchmark/benchmark.h>

#include "desktop/window.h"
#include "engine/files.h"
#include "engine/label.h"
#include "engine/loop.h"
#include "engine/quads.h"
#include "engine/screen.h"

using namespace engine;

namespace {

struct Scene {
    Scene() {
        static desktop::Window window(1024, 768, true);
        Screen::shared().open(window.width(), window.height());
        Loop::shared().run(root.get());
        const Rgba white;
        texture->initWithRgba(&white, 1, 1);
    }
    ~Scene() { Loop::shared().reset(); }

    Sprite* sprite(int i) {
        auto* made = create<Sprite>(texture.get());
        made->setPosition({float(i % 1000) + 2000, float(i / 1000)});
        made->setScale(2);
        made->setRotation(float(i % 4));
        return made;
    }

    intrusive_ptr<Node> root = adopt(new Node);
    intrusive_ptr<Texture> texture = adopt(new Texture);
};

void visitNodes(benchmark::State& state) {
    Scene scene;
    for (int i = 0; i < state.range(0); ++i) {
        Node* parent = create<Node>();
        parent->setPosition({float(i), 5});
        scene.root->addChild(parent);
    }
    for (auto _ : state) scene.root->visit();
    state.SetComplexityN(state.range(0));
}

void drawBatch(benchmark::State& state) {
    Scene scene;
    auto* batch = create<Batch>(scene.texture.get());
    scene.root->addChild(batch);
    for (int i = 0; i < state.range(0); ++i) batch->add(scene.sprite(i));
    for (auto _ : state) scene.root->visit();
    state.SetComplexityN(state.range(0));
}

void drawSprites(benchmark::State& state) {
    Scene scene;
    for (int i = 0; i < state.range(0); ++i) scene.root->addChild(scene.sprite(i));
    for (auto _ : state) scene.root->visit();
    state.SetComplexityN(state.range(0));
}

/// Things side by side, each with a picture of its own and a number.
void collectThings(benchmark::State& state) {
    Scene scene;
    const Rgba white;
    for (int i = 0; i < state.range(0); ++i) {
        const auto picture = adopt(new Texture);
        picture->initWithRgba(&white, 1, 1);
        for (Texture* texture : {picture.get(), scene.texture.get()}) {
            auto* sprite = create<Sprite>(texture);
            sprite->setPosition({float(i % 100 * 2) + 2000, float(i / 100 * 2)});
            scene.root->addChild(sprite);
        }
    }
    for (auto _ : state) {
        const QuadCollector collector;
        scene.root->visit();
    }
    state.SetComplexityN(state.range(0));
}

/// Rich text makes one label for each word.
void makeWords(benchmark::State& state) {
    Scene scene;
    Files::setPackage({PACKAGE_DIR});
    for (auto _ : state) {
        Pool pool;
        for (int i = 0; i < state.range(0); ++i) Label::create("приключение ", "static/data/font/normal.fnt");
    }
    state.SetComplexityN(state.range(0));
}

}  // namespace

BENCHMARK(visitNodes)->RangeMultiplier(2)->Range(500, 8000)->Unit(benchmark::kMicrosecond)->Complexity();
BENCHMARK(drawBatch)->RangeMultiplier(2)->Range(500, 8000)->Unit(benchmark::kMicrosecond)->Complexity();
BENCHMARK(drawSprites)->RangeMultiplier(2)->Range(500, 8000)->Unit(benchmark::kMicrosecond)->Complexity();
BENCHMARK(collectThings)->RangeMultiplier(2)->Range(125, 4000)->Unit(benchmark::kMicrosecond)->Complexity();
BENCHMARK(makeWords)->RangeMultiplier(2)->Range(500, 2000)->Unit(benchmark::kMicrosecond)->Complexity();
