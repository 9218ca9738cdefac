#pragma once

#include "game/assets/resources/network_executor.h"
#include "game/assets/resources/operation_queue.h"

/// Runs all operations and reports each finished one on the frame thread.
class Executor {
public:
    void pushIOOperation(const boost::shared_ptr<Operation>& operation) { files.push(operation); }
    void pushNetworkOperation(const boost::shared_ptr<NetworkOperation>& operation) {
        network.push(operation);
    }

    /// Once in each frame.
    void update();
    bool isIdle() { return network.isIdle() && files.isIdle(); }

    /// Nobody waits for results any more. What is to be written is still written.
    void reset();
    void restartDownloads() { network.restart(); }

private:
    OperationQueue files;
    NetworkExecutor network;
};
