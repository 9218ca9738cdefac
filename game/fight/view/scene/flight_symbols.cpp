#include "game/fight/view/scene/flight_symbols.h"

FlightSymbols* FlightSymbols::flightSymbols(const core::Amf&, int, float) {
    return engine::create<FlightSymbols>();
}

void FlightSymbols::update(float dt) {
    GUIFrame::update(dt);
    done = true;
}
