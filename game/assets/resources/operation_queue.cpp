#include "game/assets/resources/operation_queue.h"

#include "engine/clock.h"
#include "engine/log.h"

namespace {
bool servesRequester(const boost::shared_ptr<Operation>& operation) { return !operation->changesFiles(); }
}  // namespace

OperationQueue::OperationQueue() : worker([this] { main(); }) {}

OperationQueue::~OperationQueue() {
    forgetRequesters();
    {
        const std::lock_guard lock(mutex);
        stopped = true;
    }
    changed.notify_one();
    worker.join();
}

void OperationQueue::push(const boost::shared_ptr<Operation>& operation) {
    {
        const std::lock_guard lock(mutex);
        pending.push_back(operation);
    }
    changed.notify_one();
}

std::list<boost::shared_ptr<Operation>> OperationQueue::popFinishedOperations(unsigned limit) {
    std::unique_lock lock(mutex);
    // However long it takes: a held clock stands still meanwhile.
    if (engine::Clock::isHeld()) changed.wait(lock, [this] { return pending.empty() && !isRunning; });
    std::list<boost::shared_ptr<Operation>> result;
    const auto end = std::next(finished.begin(), std::min<size_t>(limit, finished.size()));
    result.splice(result.end(), finished, finished.begin(), end);
    return result;
}

bool OperationQueue::isIdle() {
    const std::lock_guard lock(mutex);
    return pending.empty() && !isRunning && finished.empty();
}

void OperationQueue::forgetRequesters() {
    const std::lock_guard lock(mutex);
    std::erase_if(pending, servesRequester);
    std::erase_if(finished, servesRequester);
    isRunningForgotten = true;
}

void OperationQueue::main() {
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return stopped || !pending.empty(); });
        if (pending.empty()) return;
        const boost::shared_ptr<Operation> operation = std::move(pending.front());
        pending.pop_front();
        isRunningForgotten = false;
        isRunning = true;

        lock.unlock();
        engine::guarded("a file operation", [&operation] { operation->execute(); });
        lock.lock();
        isRunning = false;
        if (!isRunningForgotten || operation->changesFiles()) finished.push_back(operation);
        changed.notify_one();
    }
}
