#include "game/fight/view/scene/arena.h"

namespace {

class EmptyArena : public Arena {
    bool load() override { return false; }
    void unload() override {}
    void moveArenaTo(float) override {}
    void moveCameraTo(float) override {}
};

}  // namespace

Arena* Arena::createArena(engine::Node* nearPair, engine::Node* distantPair) {
    auto* const arena = engine::create<EmptyArena>();
    arena->addChild(distantPair);
    arena->addChild(nearPair);
    return arena;
}
