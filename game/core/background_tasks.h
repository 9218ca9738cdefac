#pragma once

#include <condition_variable>
#include <deque>
#include <memory>
#include <mutex>
#include <thread>

#include "engine/object.h"

/// Runs slow jobs one after the other on a thread of its own and hands them back, one in each frame.
class BackgroundTasks : public engine::Object {
public:
    class RunnableTask {
    public:
        virtual ~RunnableTask() = default;
        /// On the worker: no autorelease, no scene, no events. What it throws is logged.
        virtual void run() = 0;
        /// On the frame thread, also when run() threw. Announces the result and deletes the task.
        virtual void onTaskDone() = 0;
    };

    static BackgroundTasks* sharedInstance();
    /// Null before the first task.
    static BackgroundTasks* getInstance() { return m_sharedInstanceScopedPtr.get(); }
    static void resetSharedInstance() { m_sharedInstanceScopedPtr.reset(); }

    /// Waits for the running task; no task is handed back any more.
    ~BackgroundTasks() override;

    /// Takes over the task.
    void addTask(RunnableTask* task);
    /// Lets go of something large that takes a frame's time to delete. Nobody else may hold it.
    void drop(engine::intrusive_ptr<engine::Object> unwanted);
    /// All were handed back.
    bool isIdle();
    void update(float dt) override;

private:
    using Queue = std::deque<std::unique_ptr<RunnableTask>>;

    BackgroundTasks();
    void work();

    static std::unique_ptr<BackgroundTasks> m_sharedInstanceScopedPtr;

    std::mutex mutex;
    std::condition_variable changed;
    Queue pending, finished;
    std::vector<engine::intrusive_ptr<engine::Object>> unwanted;
    bool isRunning = false, stopped = false;
    std::thread worker;  // last: it uses all of the above
};
