#pragma once

#include "engine/node.h"
#include "game/core/event_dispatcher.h"

/// The place where the fight is seen. Tells its listeners that it can be shown (EvtArenaGraphicsLoaded).
class Arena : public engine::Node, public EventDispatcher {
public:
    /// With the two duels on it.
    static Arena* createArena(engine::Node* nearPair, engine::Node* distantPair);

    /// The one of the fight's area. False when it has none: then nobody hears of it.
    virtual bool load() = 0;
    virtual void unload() = 0;
    virtual void moveArenaTo(float x) = 0;
    virtual void moveCameraTo(float x) = 0;
};
