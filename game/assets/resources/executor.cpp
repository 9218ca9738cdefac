#include "game/assets/resources/executor.h"

#include "engine/screen.h"

void Executor::update() {
    network.update();
    const unsigned limit = engine::Screen::shared().isSupportedDevice() ? 100 : 1;  // of each kind in a frame
    for (const auto& operation : files.popFinishedOperations(limit)) operation->notify();
    for (const auto& operation : network.popFinishedOperations(limit)) operation->notify();
}

void Executor::reset() {
    files.forgetRequesters();
    network.failAll();
}
