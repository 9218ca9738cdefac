#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <condition_variable>
#include <deque>
#include <list>
#include <mutex>
#include <thread>

#include "game/assets/resources/operations.h"

/// Runs file operations one after the other, in the order of their coming, on a thread of its own.
class OperationQueue {
public:
    OperationQueue();
    /// Waits until all files are written that were to be; nothing is reported any more.
    ~OperationQueue();

    void push(const boost::shared_ptr<Operation>& operation);
    /// Takes the oldest finished ones.
    std::list<boost::shared_ptr<Operation>> popFinishedOperations(unsigned limit);
    /// Nothing is to be done, and nothing waits to be taken.
    bool isIdle();
    /// Drops the operations that only bring something to somebody.
    void forgetRequesters();

private:
    void main();

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<boost::shared_ptr<Operation>> pending;
    std::list<boost::shared_ptr<Operation>> finished;
    bool isRunning = false, isRunningForgotten = false;
    bool stopped = false;
    std::thread worker;  // last: it uses all of the above
};
