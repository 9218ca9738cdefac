#pragma once

#include "game/core/amf.h"
#include "game/gui/widgets/frame.h"

/// What a blow has done, rising from the one who was hit.
class FlightSymbols : public GUIFrame {
public:
    /// side: 1 for the left fighter, -1 for the right one.
    static FlightSymbols* flightSymbols(const core::Amf& hit, int side, float height);

    void update(float dt) override;
    bool isDone() const { return done; }

private:
    bool done = false;
};
