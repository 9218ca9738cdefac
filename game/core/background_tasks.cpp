#include "game/core/background_tasks.h"

#include <exception>
#include <utility>

#include "engine/clock.h"
#include "engine/log.h"

namespace {

void runGuarded(BackgroundTasks::RunnableTask& task) {
    try {
        task.run();
    } catch (const std::exception& error) {
        engine::androidLog(engine::LogError, "Vesko", "A background task failed: %s", error.what());
    } catch (...) {
        engine::androidLog(engine::LogError, "Vesko", "A background task failed");
    }
}

}  // namespace

std::unique_ptr<BackgroundTasks> BackgroundTasks::m_sharedInstanceScopedPtr;

BackgroundTasks* BackgroundTasks::sharedInstance() {
    if (!m_sharedInstanceScopedPtr) m_sharedInstanceScopedPtr.reset(new BackgroundTasks);
    return m_sharedInstanceScopedPtr.get();
}

BackgroundTasks::BackgroundTasks() : worker(&BackgroundTasks::work, this) {}

BackgroundTasks::~BackgroundTasks() {
    {
        std::lock_guard lock(mutex);
        stopped = true;
    }
    changed.notify_one();
    worker.join();
}

void BackgroundTasks::addTask(RunnableTask* task) {
    {
        std::lock_guard lock(mutex);
        pending.emplace_back(task);
    }
    changed.notify_one();
}

void BackgroundTasks::drop(engine::intrusive_ptr<engine::Object> object) {
    {
        std::lock_guard lock(mutex);
        unwanted.push_back(std::move(object));
    }
    changed.notify_one();
}

bool BackgroundTasks::isIdle() {
    std::lock_guard lock(mutex);
    return pending.empty() && !isRunning && finished.empty();
}

void BackgroundTasks::work() {
    engine::Pool pool;
    std::unique_lock lock(mutex);
    while (true) {
        changed.wait(lock, [this] { return stopped || !pending.empty() || !unwanted.empty(); });
        if (stopped) return;
        if (pending.empty()) {
            auto dropped = std::exchange(unwanted, {});
            lock.unlock();
            dropped.clear();
            lock.lock();
            continue;
        }
        auto task = std::move(pending.front());
        pending.pop_front();
        isRunning = true;

        lock.unlock();
        runGuarded(*task);
        pool.drain();
        lock.lock();
        finished.push_back(std::move(task));
        isRunning = false;
        changed.notify_one();
    }
}

void BackgroundTasks::update(float) {
    RunnableTask* task;
    {
        std::unique_lock lock(mutex);
        // However long it takes: a held clock stands still meanwhile.
        if (engine::Clock::isHeld()) changed.wait(lock, [this] { return pending.empty() && !isRunning; });
        if (finished.empty()) return;
        task = finished.front().release();
        finished.pop_front();
    }
    task->onTaskDone();
}
