#include "game/assets/resources/network_executor.h"

#include <algorithm>

// Until the HTTP client is here, every download fails.
void NetworkExecutor::update() { failAll(); }

NetworkExecutor::Operations NetworkExecutor::popFinishedOperations(unsigned limit) {
    Operations result;
    const auto end = std::next(finished.begin(), std::min<size_t>(limit, finished.size()));
    result.splice(result.end(), finished, finished.begin(), end);
    return result;
}

void NetworkExecutor::restart() { pending.splice(pending.begin(), inFlight); }

void NetworkExecutor::failAll() {
    finished.splice(finished.end(), inFlight);
    finished.splice(finished.end(), pending);
}
