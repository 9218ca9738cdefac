/*
 * Runs a queue of loading steps one after another and reports their progress to a view. startNext
 * picks a step and startCurrent requests its files; the answers come back as EvtResourceLoaded
 * events, which onEvent hands to the step. When its files are done, finishCurrent either moves on
 * or keeps the failed step for retry. The step and the view may stop the loading from within their
 * calls, so current is checked again after them.
 */
#include "game/assets/loading/load_controller.h"

#include <algorithm>

#include "engine/data.h"
#include "engine/log.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/events.h"
#include "game/core/model.h"

namespace {

constexpr size_t BatchSize = 10;

void readFile(const std::string& name) {
    if (!name.empty() && URI(name).url() == name) return ResourceManager::sharedInstance()->readFile(name);
    // No answer would carry this name, and the step would wait for ever.
    Model::sharedInstance()->scheduleEvent(EvtResourceLoaded,
                                           {{"url", name}, {"success", false}, {"retina", false}});
}

}  // namespace

LoadController::LoadController() {
    Model::sharedInstance()->addEventListener(EvtResourceLoaded, weakFromThis());
}

LoadController::~LoadController() {
    Model::sharedInstance()->removeEventListener(EvtResourceLoaded, weakFromThis());
}

void LoadController::startLoad(LoadViewInterface* progress, const Items& items) {
    view = progress;
    remaining = items;
    totalItems = static_cast<unsigned>(items.size());
    startNext();
}

void LoadController::stopLoad() {
    // Requests already sent aren't called back; with no current step their answers are ignored.
    remaining.clear();
    current.reset();
}

void LoadController::startNext() {
    current.reset();
    while (!current && !remaining.empty()) {
        const auto item = remaining.front();
        remaining.pop_front();
        item->initLoad();
        // A step without files is dropped here, and its finishLoad is never called.
        if (item->getTotalFilesCount() > 0) current = item;
    }
    if (current) startCurrent();
}

void LoadController::startCurrent() {
    isWaitingForRetry = false;
    batch.clear();  // the player may have skipped the rest of the last step's
    if (current->getCanSkip()) {
        readSomeFiles();
    } else {
        for (const std::string& name : current->getFileNames()) readFile(name);
    }
    if (view)
        view->onNextLoadItemInterface(current->getLoadText(), current->getTotalFilesCount(),
                                      current->getCanSkip());
}

// Takes from the front of the names still awaited, so it relies on the step to remove those that
// were answered. 25 files go out as 10, 10 and 5.
void LoadController::readSomeFiles() {
    const auto& names = current->getFileNames();
    const auto end = std::next(names.begin(), std::min(BatchSize, names.size()));
    batch = {names.begin(), end};
    for (const std::string& name : batch) readFile(name);
}

void LoadController::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    if (evt != EvtResourceLoaded || !current) return;
    const auto& name = eventParam<std::string>(params, "url");
    // The event reaches every listener, so it may concern a file that others asked for.
    if (!current->inFileNames(name)) return;

    const auto item = current;  // the step or the view may stop the loading
    handOver(*item, name, params);
    if (current != item) return;
    // The next batch waits for the whole last one. For steps that can't be skipped batch is empty,
    // erase returns 0 and nothing happens.
    if (batch.erase(name) && batch.empty()) readSomeFiles();
    if (view) {
        bool skip = false;
        view->setLoadProgress(skip, getTotalLoadPercent(), item->getReceivedFileCount());
        if (skip) item->skip();
    }
    if (current == item && item->getIsAllFilesReceived()) finishCurrent();
}

void LoadController::handOver(LoadItemInterface& item, const std::string& name, const EventParams& params) {
    bool handled = false;
    if (eventParam<bool>(params, "success")) {
        engine::guarded(name.c_str(), [&] {
            const auto& data = eventParam<boost::intrusive_ptr<engine::Data>>(params, "data");
            item.onFileReceived(name, data.get(), eventParam<bool>(params, "retina"));
            // Reached only if onFileReceived returned normally, so a step that throws gets
            // onFileError like one whose file is missing.
            handled = true;
        });
    }
    if (!handled) item.onFileError(name);
}

void LoadController::finishCurrent() {
    if (!current->hasFailed()) {
        current->finishLoad();
        return startNext();
    }
    // Set before onFailure, so that the callback may call retry at once. The step stays current,
    // and the queue stands still until then.
    isWaitingForRetry = true;
    engine::androidLog(engine::LogError, "Vesko", "Loading stopped at \"%s\"",
                       current->getLoadText().c_str());
    if (onFailure) onFailure(current->getLoadText());
}

void LoadController::retry() {
    if (!current || !isWaitingForRetry) return;
    // Forgets the step's files and collects them afresh, since initLoad adds them again.
    current->clear();
    current->initLoad();
    current->getTotalFilesCount() > 0 ? startCurrent() : startNext();
}

unsigned LoadController::getTotalLoadPercent() const {
    if (!current || totalItems == 0) return 100;
    // The current step is neither done nor in remaining, hence the 1. With 4 steps, 1 remaining
    // and the current one at 50, done is 2 and the result (200 + 50) / 4 = 62.
    const size_t done = totalItems - 1 - remaining.size();
    return std::min<size_t>((done * 100 + current->getLoadPercent()) / totalItems, 100);
}
