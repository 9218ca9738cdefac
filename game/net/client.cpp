/*
 * Sends HTTP requests and hands out their responses, either at once or through queues that have
 * one request under way at a time. An ordered request waits as a closure until
 * doOrderedRequestIfCan runs it, and then passes through send like the others. Its tag carries the
 * queue's id, by which nextResponse frees the queue and starts the next request. A response that
 * is only peeked at therefore holds up its queue.
 */
#include "game/net/client.h"

#include <boost/smart_ptr/make_shared.hpp>
#include <boost/url/encode.hpp>
#include <boost/url/parse.hpp>
#include <boost/url/rfc/unreserved_chars.hpp>
#include <boost/url/url_view.hpp>
#include <charconv>
#include <memory>

#include "engine/clock.h"

namespace urls = boost::urls;

namespace Vesko::Network {

namespace {

std::string encodeForm(const Client::Form& form) {
    // Encoding keeps a '&' or '=' within a value from splitting the form: "a&b/c" becomes
    // "a%26b/c".
    constexpr auto plain = urls::unreserved_chars + urls::grammar::lut_chars('/');
    std::string text;
    for (const auto& [name, value] : form) {
        if (!text.empty()) text += '&';
        text += urls::encode(name, plain) + '=' + urls::encode(value, plain);
    }
    return text;
}

// Undefined counts as an account action too, since only the two game tags are excluded.
bool isAccountAction(const OrderedRequestData::AnyTag& tag) {
    return !std::holds_alternative<Tag::Game::Request>(tag) &&
           !std::holds_alternative<Tag::Game::Session>(tag);
}

std::unique_ptr<Client>& clientScopedPtr() {
    static std::unique_ptr<Client> instance;
    return instance;
}

}  // namespace

std::string Response::getUrl() const {
    const Http::Request& request = *http->request;
    const std::string port = request.port ? ':' + std::to_string(*request.port) : "";
    return "http://" + request.server + port + request.path;
}

void Client::unorderedRequest(const boost::any& tag, const std::string& url) {
    send(tag, url, Http::Method::get, {}, {}, {});
}

void Client::unorderedRequest(const boost::any& tag, const std::string& url, const std::string& body) {
    send(tag, url, Http::Method::post, Http::ContentType::applicationOctetStream, body, {});
}

void Client::unorderedRequest(const boost::any& tag, const std::string& url, const Form& form,
                              const std::vector<Http::Cookie>& cookies) {
    send(tag, url, Http::Method::post, Http::ContentType::applicationXWwwFormUrlencoded, encodeForm(form),
         cookies);
}

void Client::send(const boost::any& tag, const std::string& url, Http::Method method,
                  const boost::optional<Http::ContentType>& contentType, const std::string& body,
                  const std::vector<Http::Cookie>& cookies) {
    Http::Request request;
    getServerAndPath(request.server, request.path, request.port, url);
    request.method = method;
    request.contentType = contentType;
    request.body = body;
    request.cookies = cookies;
    request.tag = tag;
    // Null for a tag of another type, which leaves all three flags false for unordered requests.
    const auto* ordered = boost::any_cast<OrderedRequestData>(&tag);
    request.isLongPoll = ordered && std::holds_alternative<Tag::Game::Session>(ordered->tag);
    request.isPlayerWaiting = ordered && isAccountAction(ordered->tag);
    request.creates = ordered && ordered->creates;
    http.request(std::move(request));
}

unsigned Client::getAndAddNextRequestDequeId() {
    queues.emplace_back();
    // The id is an index into queues, so entries must never be removed or reordered.
    return static_cast<unsigned>(queues.size() - 1);
}

void Client::doOrderedRequestIfCan(unsigned id) {
    Queue& queue = queues[id];
    if (queue.waiting.empty() || queue.inFlight) return;
    // The closure is taken out and the queue marked busy before the call, so a nested call for
    // this queue sends nothing.
    const auto send = std::move(queue.waiting.front());
    queue.waiting.pop_front();
    queue.inFlight = true;
    send();
}

boost::shared_ptr<Response> Client::peekNextResponse() {
    // Polling under a held clock would let answers in before receive() has sorted them.
    if (!engine::Clock::isHeld()) http.poll();
    const auto next = http.getResponseSharedPtrsBack();
    return next ? boost::make_shared<Response>(next) : nullptr;
}

boost::shared_ptr<Response> Client::nextResponse() {
    const auto response = peekNextResponse();
    if (!response) return nullptr;
    http.popBackResponse();
    if (const auto* data = boost::any_cast<OrderedRequestData>(&response->getAnyData())) {
        // A failed response frees the queue as well, and the next request leaves before the caller
        // has seen this result.
        queues[data->requestDequeId].inFlight = false;
        doOrderedRequestIfCan(data->requestDequeId);
    }
    return response;
}

std::vector<uint16_t> Client::receive() {
    http.poll();
    http.sortResponses();
    return http.ports();
}

void Client::getServerAndPath(std::string& server, std::string& path, boost::optional<uint16_t>& port,
                              const std::string& url) {
    const auto parsed = urls::parse_uri(url);
    if (!parsed) return;
    server = parsed->encoded_host();
    path = parsed->encoded_path();
    if (path.empty()) path = '/';
    if (!parsed->encoded_query().empty()) path.append(1, '?').append(parsed->encoded_query());
    if (!parsed->encoded_fragment().empty()) path.append(1, '#').append(parsed->encoded_fragment());

    const std::string text = parsed->port();
    uint16_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text must be a number that fits 16 bits: "8080" is taken, while "70000" or no port
    // leaves the output as it was.
    if (!text.empty() && error == std::errc() && end == text.data() + text.size()) port = number;
}

Client* Default::getClient() {
    if (!clientScopedPtr()) clientScopedPtr() = std::make_unique<Client>(3);
    return clientScopedPtr().get();
}

// Pointers from getClient() dangle after this, and queue ids are void: the next client starts
// without queues.
void Default::resetClient() { clientScopedPtr().reset(); }

}  // namespace Vesko::Network
