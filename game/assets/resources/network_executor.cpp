#include "game/assets/resources/network_executor.h"

#include <algorithm>

#include "game/net/client.h"

namespace {

constexpr size_t MaxInFlight = 5;

/// Tells our answers from those for the game session.
struct RequestTag {
    boost::shared_ptr<NetworkOperation> operation;
};

}  // namespace

void NetworkExecutor::update() {
    Vesko::Network::Client* const client = Vesko::Network::Default::getClient();
    while (const auto next = client->peekNextResponse()) {
        const auto* const tag = boost::any_cast<RequestTag>(&next->getAnyData());
        if (!tag) break;  // the session takes it in its own time
        const auto response = client->nextResponse();
        const auto operation = std::find(inFlight.begin(), inFlight.end(), tag->operation);
        if (operation == inFlight.end()) continue;
        if (response->getError() == 0) {
            const auto& body = response->getData();
            (*operation)->setData(engine::adopt(new engine::Data(body.data(), body.size())).get());
        }
        finished.splice(finished.end(), inFlight, operation);
    }
    tryRequestMoreOperations();
}

void NetworkExecutor::tryRequestMoreOperations() {
    while (inFlight.size() < MaxInFlight && !pending.empty()) {
        const auto& operation = pending.front();
        Vesko::Network::Default::getClient()->unorderedRequest(RequestTag{operation},
                                                               operation->uri().fullUrl());
        inFlight.splice(inFlight.end(), pending, pending.begin());
    }
}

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
