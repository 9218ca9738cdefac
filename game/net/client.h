#pragma once

#include <functional>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "game/net/http_client.h"

namespace Vesko::Network {

/// Marks of requests, by which each sender knows its own responses.
namespace Tag {
struct Undefined {};
struct Generic {};
namespace Game {
struct Request {};
struct Session {};
}  // namespace Game
namespace Authentication {
struct Login {};
struct Enter {};
struct BindSocial {};
}  // namespace Authentication
namespace MobilePayment {
struct ValidatePurchase {};
}  // namespace MobilePayment
}  // namespace Tag

/// The mark of a request that waits for its turn in a queue.
struct OrderedRequestData {
    using AnyTag =
        std::variant<Tag::Undefined, Tag::Game::Request, Tag::Game::Session, Tag::Authentication::Login,
                     Tag::Authentication::Enter, Tag::Authentication::BindSocial>;
    AnyTag tag;
    unsigned requestDequeId = 0;
    bool creates = false;  // see Http::Request
};

class Response {
public:
    explicit Response(const boost::shared_ptr<const Http::Response>& http) : http(http) {}

    std::string getUrl() const;
    const std::vector<char>& getData() const { return http->body; }
    const std::vector<Http::Cookie>& getCookies() const { return http->cookies; }
    const boost::any& getAnyData() const { return http->request->tag; }
    /// 0 when all went well.
    int getError() const { return http->error.value(); }
    std::string getErrorDescription() const { return http->error.message(); }
    Http::Method getMethod() const { return http->request->method; }
    const boost::optional<Http::ContentType>& getContentTypeOptional() const {
        return http->request->contentType;
    }

private:
    const boost::shared_ptr<const Http::Response> http;
};

/// The one way to the game's servers. All who send share one queue of responses: look at the next one, and
/// take it only when its tag is yours.
class Client {
public:
    using Form = std::map<std::string, std::string>;

    /// Each request is tried so many times.
    explicit Client(unsigned maxAttempts) : http(maxAttempts) {}

    void unorderedRequest(const boost::any& tag, const std::string& url);
    void unorderedRequest(const boost::any& tag, const std::string& url, const std::string& body);
    void unorderedRequest(const boost::any& tag, const std::string& url, const Form& form,
                          const std::vector<Http::Cookie>& cookies = {});

    /// The requests of a queue go out one after another, each when the response to the one before was taken.
    unsigned getAndAddNextRequestDequeId();
    template <class... Payload>
    void orderedRequest(const OrderedRequestData& data, const std::string& url, const Payload&... payload) {
        queues.at(data.requestDequeId).waiting.push_back([=, this] {
            unorderedRequest(data, url, payload...);
        });
        doOrderedRequestIfCan(data.requestDequeId);
    }

    /// Null when there is none.
    boost::shared_ptr<Response> peekNextResponse();
    boost::shared_ptr<Response> nextResponse();
    /// While the clock is held, answers come in by this call alone, in an order that doesn't depend on their
    /// speed. Tells this side's port of each request that still waits.
    std::vector<uint16_t> receive();

    /// Leaves its outputs alone when the URL can't be read.
    static void getServerAndPath(std::string& server, std::string& path, boost::optional<uint16_t>& port,
                                 const std::string& url);

private:
    struct Queue {
        std::deque<std::function<void()>> waiting;
        bool inFlight = false;
    };

    void doOrderedRequestIfCan(unsigned id);
    void send(const boost::any& tag, const std::string& url, Http::Method method,
              const boost::optional<Http::ContentType>& contentType, const std::string& body,
              const std::vector<Http::Cookie>& cookies);

    Http::Client http;
    std::vector<Queue> queues;
};

namespace Default {

/// Created on first use.
Client* getClient();
/// Forgets every request that is waiting or under way, and every response.
void resetClient();

}  // namespace Default

}  // namespace Vesko::Network
