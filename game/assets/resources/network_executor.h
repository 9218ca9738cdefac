#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <list>

#include "game/assets/resources/operations.h"

/// Downloads files through the game's HTTP client, a few at a time and in the order of their coming. The
/// client works while it is asked for answers, so this needs no thread.
class NetworkExecutor {
public:
    using Operations = std::list<boost::shared_ptr<NetworkOperation>>;

    void push(const boost::shared_ptr<NetworkOperation>& operation) { pending.push_back(operation); }
    /// Collects what has arrived and asks for more.
    void update();
    /// Takes the oldest finished ones.
    Operations popFinishedOperations(unsigned limit);

    bool isIdle() const { return pending.empty() && inFlight.empty() && finished.empty(); }

    /// The client has forgotten its requests: they are sent again.
    void restart();
    /// Everything that hasn't arrived yet has failed.
    void failAll();

private:
    void tryRequestMoreOperations();

    Operations pending, inFlight, finished;
};
