#pragma once

#include <boost/any.hpp>
#include <boost/optional.hpp>
#include <boost/smart_ptr/shared_ptr.hpp>
#include <boost/system/error_code.hpp>
#include <cstdint>
#include <deque>
#include <iosfwd>
#include <string>
#include <unordered_set>
#include <vector>

#include "game/net/cookie.h"

namespace Vesko::Network::Http {

enum class Method { get, post };
enum class ContentType { applicationOctetStream, applicationXWwwFormUrlencoded };

std::ostream& operator<<(std::ostream& out, Method method);
std::ostream& operator<<(std::ostream& out, ContentType type);

struct Request {
    std::string server;
    /// With the query.
    std::string path;
    boost::optional<uint16_t> port;
    Method method = Method::get;
    boost::optional<ContentType> contentType;
    std::string body;
    std::vector<Cookie> cookies;
    /// The sender's mark; comes back with the response.
    boost::any tag;
    /// The server may take its time before it answers, and gives out its news only once.
    bool isLongPoll = false;
    /// He can do nothing else meanwhile, but try again himself.
    bool isPlayerWaiting = false;
    /// It makes something new, and would make another one if it came twice.
    bool creates = false;
    /// The client counts them.
    unsigned number = 0;
};

/// The answer, or the error of the last attempt.
struct Response {
    boost::shared_ptr<const Request> request;
    boost::system::error_code error;
    std::vector<char> body;
    std::vector<Cookie> cookies;
};

/// HTTP/1.0, one connection for each request. Nothing waits: poll() does what can be done at once.
class Client {
public:
    explicit Client(unsigned maxAttempts) : maxAttempts(maxAttempts) {}
    ~Client();
    Client(const Client&) = delete;
    Client& operator=(const Client&) = delete;

    /// Ends in exactly one response.
    void request(Request request);
    void poll();
    /// Puts the responses into the order of their requests.
    void sortResponses();
    /// On this side, of each request under way; 0 before it has one.
    std::vector<uint16_t> ports() const;

    /// The oldest response that was not yet removed; null when there is none.
    boost::shared_ptr<const Response> getResponseSharedPtrsBack() const;
    void popBackResponse();

private:
    struct Exchange;

    void start(const boost::shared_ptr<const Request>& request, unsigned failedRequestCount);
    void onExchangeEnd(const boost::shared_ptr<Exchange>& exchange, const boost::system::error_code& error);

    const unsigned maxAttempts;
    unsigned requests = 0;
    std::unordered_set<boost::shared_ptr<Exchange>> exchanges;
    /// Newest first.
    std::deque<boost::shared_ptr<const Response>> finished;
};

}  // namespace Vesko::Network::Http
