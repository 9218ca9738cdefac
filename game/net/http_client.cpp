#include "game/net/http_client.h"

#include <netinet/tcp.h>

#include <algorithm>
#include <array>
#include <boost/asio/connect.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/write.hpp>
#include <boost/smart_ptr/enable_shared_from_this.hpp>
#include <boost/smart_ptr/make_shared.hpp>
#include <chrono>
#include <functional>
#include <ostream>
#include <utility>

#include "engine/clock.h"
#include "game/core/settings.h"
#include "game/net/response_parser.h"

using boost::asio::ip::tcp;
using boost::system::error_code;

namespace Vesko::Network::Http {

namespace {

/// Never destroyed: that would wait for a name lookup that is under way, for many seconds without a network.
boost::asio::io_context& service() {
    static auto& instance = *new boost::asio::io_context;
    return instance;
}

std::string getMethod(Method method) { return method == Method::get ? "GET" : "POST"; }

std::string getContentType(ContentType type) {
    return type == ContentType::applicationOctetStream ? "application/octet-stream"
                                                       : "application/x-www-form-urlencoded";
}

std::string composeHead(const Request& request) {
    std::string head =
        getMethod(request.method) + ' ' + request.path + " HTTP/1.0\r\nHost: " + request.server + "\r\n";
    if (request.contentType) head += "Content-Type: " + getContentType(*request.contentType) + "\r\n";
    if (!request.body.empty()) head += "Content-Length: " + std::to_string(request.body.size()) + "\r\n";
    const char* separator = "Cookie: ";
    for (const Cookie& cookie : request.cookies) {
        head += separator + cookie.name + '=' + cookie.value;
        separator = "; ";
    }
    if (!request.cookies.empty()) head += "\r\n";
    return head + "Connection: close\r\n\r\n";
}

}  // namespace

std::ostream& operator<<(std::ostream& out, Method method) {
    return out << "Method::" << (method == Method::get ? "get" : "post");
}

std::ostream& operator<<(std::ostream& out, ContentType type) {
    return out << "ContentType::"
               << (type == ContentType::applicationOctetStream ? "applicationOctetStream"
                                                               : "applicationXWwwFormUrlencoded");
}

/// One attempt. It tells the client of its end, unless the client abandons it.
struct Client::Exchange : boost::enable_shared_from_this<Exchange> {
    Exchange(Client* client, const boost::shared_ptr<const Request>& request, unsigned failedRequestCount)
        : client(client),
          request(request),
          failedRequestCount(failedRequestCount),
          head(composeHead(*request)) {}

    /// Keeps this attempt alive until the handler has run.
    template <class Handler>
    auto then(Handler handler) {
        return std::bind_front(handler, shared_from_this());
    }

    void start() {
        expectTraffic();
        resolver.async_resolve(request->server, "", tcp::resolver::address_configured,
                               then(&Exchange::handleResolve));
    }

    void abandon() {
        client = nullptr;
        resolver.cancel();
        error_code ignored;
        socket.close(ignored);
    }

    /// Whether another attempt does no harm after this one has failed.
    bool mayRepeat(const error_code& error) const {
        // News that went into a dead line are lost, and only a new login brings everything: somebody has to
        // hear of it.
        if (request->creates || request->isLongPoll) return !hasLeft;
        return !request->isPlayerWaiting || error != boost::asio::error::timed_out;
    }

    uint16_t port() const {
        error_code ignored;
        return socket.local_endpoint(ignored).port();
    }

    bool isOverdue() const { return engine::Clock::now() > deadline; }
    void timeOut() { end(boost::asio::error::timed_out); }

    Client* client;
    const boost::shared_ptr<const Request> request;
    const unsigned failedRequestCount;
    ResponseParser answer;

private:
    void end(const error_code& error) {
        Client* const owner = client;
        abandon();
        owner->onExchangeEnd(shared_from_this(), error);
    }

    void expectTraffic() {
        const std::chrono::duration<double> limit(settings().requestTimeout);
        deadline = engine::Clock::now() + std::chrono::duration_cast<engine::Clock::duration>(limit);
    }

    void handleResolve(const error_code& error, const tcp::resolver::results_type& results) {
        if (!client) return;
        if (error) return end(error);
        std::vector<tcp::endpoint> endpoints;
        for (const auto& result : results) {
            endpoints.emplace_back(result.endpoint().address(), request->port.value_or(80));
        }
        if (endpoints.empty()) return end(Error::make(Error::unresolvedEndpoint));
        expectTraffic();
        boost::asio::async_connect(socket, endpoints, then(&Exchange::handleConnect));
    }

    void handleConnect(const error_code& error, const tcp::endpoint&) {
        if (!client) return;
        if (error) return end(error);
        expectTraffic();
        if (request->isLongPoll) watchLine();
        hasLeft = true;
        const std::array parts{boost::asio::buffer(head), boost::asio::buffer(request->body)};
        boost::asio::async_write(socket, parts, then(&Exchange::handleWriteRequest));
    }

    void handleWriteRequest(const error_code& error, size_t) {
        if (!client) return;
        if (error) return end(error);
        readMore();
    }

    /// Has the system find out when a line is dead, from half a minute of silence on: nobody waits for an
    /// answer.
    void watchLine() {
        const auto set = [this](int level, int option, int value) {
            setsockopt(socket.native_handle(), level, option, &value, sizeof value);
        };
        set(SOL_SOCKET, SO_KEEPALIVE, 1);
        set(IPPROTO_TCP, TCP_KEEPIDLE, 15);
        set(IPPROTO_TCP, TCP_KEEPINTVL, 5);
        set(IPPROTO_TCP, TCP_KEEPCNT, 3);
    }

    void readMore() {
        // A server can send the head of its answer long before there is any news.
        if (request->isLongPoll && answer.body.empty())
            deadline = engine::Clock::time_point::max();
        else
            expectTraffic();
        socket.async_read_some(boost::asio::buffer(buffer), then(&Exchange::handleRead));
    }

    void handleRead(const error_code& error, size_t size) {
        if (!client) return;
        if (error == boost::asio::error::eof) return end(answer.finish());
        if (error) return end(error);
        if (const error_code fault = answer.read(buffer.data(), size)) return end(fault);
        readMore();
    }

    const std::string head;
    bool hasLeft = false;
    tcp::resolver resolver{service()};
    tcp::socket socket{service()};
    engine::Clock::time_point deadline;
    std::array<char, 16 << 10> buffer;
};

Client::~Client() {
    for (const auto& exchange : exchanges) exchange->abandon();
}

void Client::request(Request request) {
    request.number = ++requests;
    start(boost::make_shared<Request>(std::move(request)), 0);
}

void Client::start(const boost::shared_ptr<const Request>& request, unsigned failedRequestCount) {
    const auto exchange = boost::make_shared<Exchange>(this, request, failedRequestCount);
    exchanges.insert(exchange);
    exchange->start();
}

void Client::onExchangeEnd(const boost::shared_ptr<Exchange>& exchange, const error_code& error) {
    exchanges.erase(exchange);
    const unsigned failed = exchange->failedRequestCount + 1;
    if (error && failed < maxAttempts && exchange->mayRepeat(error)) return start(exchange->request, failed);

    const auto response = boost::make_shared<Response>(Response{exchange->request, error, {}, {}});
    if (!error) {
        response->body = std::move(exchange->answer.body);
        response->cookies = std::move(exchange->answer.cookies);
    }
    finished.push_front(response);
}

void Client::poll() {
    // On a fast network there is always more to read, but a frame has other things to do.
    const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(2);
    service().restart();
    while (service().poll_one()) {
        if (std::chrono::steady_clock::now() >= end) return;
    }
    // All is read that has come.
    const auto isOverdue = [](const auto& exchange) { return exchange->isOverdue(); };
    while (true) {
        const auto late = std::ranges::find_if(exchanges, isOverdue);
        if (late == exchanges.end()) return;
        (*late)->timeOut();
    }
}

void Client::sortResponses() {
    std::ranges::sort(finished, std::greater(),
                      [](const auto& response) { return response->request->number; });
}

std::vector<uint16_t> Client::ports() const {
    std::vector<uint16_t> all;
    for (const auto& exchange : exchanges) all.push_back(exchange->port());
    return all;
}

boost::shared_ptr<const Response> Client::getResponseSharedPtrsBack() const {
    return finished.empty() ? nullptr : finished.back();
}

void Client::popBackResponse() { finished.pop_back(); }

}  // namespace Vesko::Network::Http
