#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <boost/asio/error.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <chrono>
#include <list>
#include <sstream>
#include <thread>

#include "game/core/settings.h"
#include "game/net/client.h"
#include "game/net/response_parser.h"

using namespace Vesko::Network;
using boost::asio::ip::tcp;
using Http::Cookie;
using Http::CookieSet;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

TEST(Cookies, AreReadFromTheirHeaderLines) {
    const struct {
        const char *line, *cookie;
    } cases[] = {
        {"Set-Cookie: sid=a1; path=/; secure\r", "sid|a1"},
        {"Set-Cookie: sid=a1\r", "sid|a1"},
        {"Set-Cookie: sid=; path=/\r", "sid|"},
        {"Set-Cookie: sid=\"a b\"\r", "none"},
        {"Set-Cookie: sid=\"ab\"; path=/\r", "sid|\"ab\""},
        {"Set-Cookie: sid=\"ab; path=/\r", "none"},
        {"Set-Cookie: sid=ab;path=/\r", "none"},
        {"Set-Cookie: s id=ab\r", "none"},
        {"Set-Cookie: =ab\r", "none"},
        {"Set-Cookie: sid=ab; title=\xc3\xa4\r", "none"},
        {"set-cookie: sid=ab\r", "none"},
        {"Set-Cookie: ", "none"},
    };
    for (const auto& [line, expected] : cases) {
        const auto cookie = Http::getCookieOptionalFromSetCookieHeader(line);
        EXPECT_EQ(cookie ? cookie->name + "|" + cookie->value : "none", expected) << line;
    }
}

TEST(Cookies, OfOneNameReplaceEachOther) {
    CookieSet cookies{{"sid", "old"}, {"lang", "en"}};
    cookies.update({{"SID", "first"}, {"Sid", "second"}});
    EXPECT_EQ(cookies.size(), 2u);
    EXPECT_EQ(cookies.find({"sid", ""})->value, "second");
}

/// The body and cookies of an answer, or what is wrong with it. However it is cut into pieces.
std::string parse(const std::string& answer) {
    std::string result;
    for (size_t piece : {answer.size(), size_t(1), size_t(7)}) {
        Http::ResponseParser parser;
        boost::system::error_code error;
        for (size_t at = 0; at < answer.size() && !error; at += piece)
            error = parser.read(answer.data() + at, std::min(piece, answer.size() - at));
        if (!error) error = parser.finish();

        std::ostringstream text;
        if (error) {
            text << error.message();
        } else {
            text << std::string(parser.body.begin(), parser.body.end());
            for (const Cookie& cookie : parser.cookies) text << '|' << cookie.name << '=' << cookie.value;
        }
        EXPECT_TRUE(result.empty() || result == text.str()) << "in pieces of " << piece << ": " << text.str();
        result = text.str();
    }
    return result.substr(result.rfind(':') + 1);
}

TEST(HttpAnswers, AreReadOrRefused) {
    EXPECT_EQ(parse("HTTP/1.1 200 OK\r\nContent-Length: 5\r\nSet-Cookie: a=1\r\nSet-Cookie: a=2; "
                    "path=/\r\n\r\nh\ni\r\n"),
              "h\ni\r\n|a=1|a=2");
    EXPECT_EQ(parse("HTTP/1.0 200\r\n\r\nwithout a length"), "without a length");
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\ncontent-length: 9\r\n\r\nhi"), "hi");

    EXPECT_EQ(parse("HTTP/1.0 404 Not Found\r\n\r\n"), "not200StatusCode");
    EXPECT_EQ(parse("HTTP/1.0 302 Found\r\n\r\n"), "not200StatusCode");
    EXPECT_EQ(parse("SSH-2.0 200 OK\r\n\r\n"), "notHttpProtocol");
    EXPECT_EQ(parse("HTTP/1.0 OK\r\n\r\n"), "notHttpProtocol");
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\nContent-Length: 3\r\n\r\nhi"),
              "notEqualContentLengthAndRespondedLength");
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\nContent-Length: 1\r\n\r\nhi"),
              "notEqualContentLengthAndRespondedLength");
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\nContent-Len"), "End of file");

    const std::string tooLong = make_error_code(boost::asio::error::message_size).message();
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\nContent-Length: 99999999999\r\n\r\nhi"), tooLong);
    EXPECT_EQ(parse("HTTP/1.0 200 OK\r\nX: " + std::string(70'000, 'x') + "\r\n\r\nhi"), tooLong);
}

/// Takes one connection for each answer, and keeps what was asked there. An empty answer never comes; a form
/// feed in one stands for a pause.
class ScriptedServer {
public:
    explicit ScriptedServer(std::vector<std::string> answers)
        : thread([this, answers = std::move(answers)] {
              for (const std::string& answer : answers) {
                  tcp::iostream& line = lines.emplace_back();
                  acceptor.accept(line.socket());
                  requests.push_back(readRequest(line));
                  if (answer.empty()) continue;
                  std::istringstream pieces(answer);
                  for (std::string piece; std::getline(pieces, piece, '\f');) {
                      line << piece << std::flush;
                      if (!pieces.eof()) std::this_thread::sleep_for(std::chrono::milliseconds(200));
                  }
                  line.close();
              }
          }) {}
    ~ScriptedServer() { thread.join(); }

    std::string url(const std::string& path) const {
        return "http://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()) + path;
    }

    /// Complete when the last answer has come.
    std::vector<std::string> requests;

private:
    static std::string readRequest(std::istream& line) {
        std::string request, header;
        size_t length = 0;
        while (std::getline(line, header) && header != "\r") {
            request += header + '\n';
            if (header.starts_with("Content-Length: ")) length = std::stoul(header.substr(16));
        }
        std::string body(length, 0);
        line.read(body.data(), length);
        return request + '\n' + body;
    }

    boost::asio::io_context service;
    tcp::acceptor acceptor{service, {boost::asio::ip::address_v4::loopback(), 0}};
    std::list<tcp::iostream> lines;
    std::thread thread;
};

const std::string Good = "HTTP/1.0 200 OK\r\n\r\ngood", Bad = "HTTP/1.0 500 No\r\n\r\n", Never;

class NetworkClient : public testing::Test {
protected:
    /// What comes next: the body, or the error.
    std::string next() {
        const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
        while (std::chrono::steady_clock::now() < end) {
            if (const auto response = client.nextResponse()) {
                if (response->getError()) return response->getErrorDescription();
                return {response->getData().begin(), response->getData().end()};
            }
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return "nothing";
    }
    void TearDown() override { settings() = {}; }

    Client client{3};
};

TEST_F(NetworkClient, WritesItsRequestsAsTheServerExpectsThem) {
    ScriptedServer server({Good, Good, Good, Good});
    client.unorderedRequest(1, server.url("/tables/areas.amf?ux=5"));
    EXPECT_EQ(next(), "good");
    client.unorderedRequest(1, server.url("/session"), std::string("\0\n", 2));
    EXPECT_EQ(next(), "good");
    client.unorderedRequest(1, server.url("/auth.php"),
                            {{"tokenData[token]", "a b/c~ü&="}, {"email", "x@y.z"}},
                            {{"sid", "1"}, {"lang", "en"}});
    EXPECT_EQ(next(), "good");
    client.unorderedRequest(1, server.url(""), Client::Form());
    EXPECT_EQ(next(), "good");
    EXPECT_THAT(
        server.requests,
        ElementsAre("GET /tables/areas.amf?ux=5 HTTP/1.0\r\nHost: 127.0.0.1\r\nConnection: close\r\n\n",
                    std::string("POST /session HTTP/1.0\r\nHost: 127.0.0.1\r\n"
                                "Content-Type: application/octet-stream\r\nContent-Length: 2\r\n"
                                "Connection: close\r\n\n") +
                        std::string("\0\n", 2),
                    "POST /auth.php HTTP/1.0\r\nHost: 127.0.0.1\r\n"
                    "Content-Type: application/x-www-form-urlencoded\r\nContent-Length: 55\r\n"
                    "Cookie: sid=1; lang=en\r\nConnection: close\r\n\n"
                    "email=x%40y.z&tokenData%5Btoken%5D=a%20b/c~%C3%BC%26%3D",
                    "POST / HTTP/1.0\r\nHost: 127.0.0.1\r\n"
                    "Content-Type: application/x-www-form-urlencoded\r\nConnection: close\r\n\n"));
}

TEST_F(NetworkClient, TriesThreeTimesAndTellsTheLastError) {
    ScriptedServer server(
        {Bad, "garbage\r\n", Good, Bad, Bad, "HTTP/1.0 200 OK\r\nContent-Length: 9\r\n\r\n"});
    client.unorderedRequest(1, server.url("/a"), "body");
    EXPECT_EQ(next(), "good");
    EXPECT_EQ(server.requests[0], server.requests[2]);
    client.unorderedRequest(1, server.url("/b"));
    EXPECT_THAT(next(), HasSubstr("notEqualContentLengthAndRespondedLength"));

    client.unorderedRequest(1, "no address");
    EXPECT_EQ(next(), make_error_code(boost::asio::error::host_not_found).message());
}

TEST_F(NetworkClient, SendsNothingAgainThatWouldCountTwice) {
    const std::string head = "HTTP/1.0 200 OK\r\nContent-Length: 9\r\n\r\n";
    const std::vector<std::string> lostNews{head + "news", head, Bad, "\f"};
    std::vector<std::string> answers{Bad};
    answers.insert(answers.end(), lostNews.begin(), lostNews.end());
    ScriptedServer server(answers);
    const unsigned commands = client.getAndAddNextRequestDequeId();
    client.orderedRequest({Tag::Authentication::Enter(), commands, true}, server.url("/createGuest"), "");
    EXPECT_THAT(next(), HasSubstr("not200StatusCode"));
    for (const std::string& answer : lostNews) {
        client.orderedRequest({Tag::Game::Session(), commands}, server.url("/poll"), "?");
        while (!client.peekNextResponse()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        EXPECT_NE(client.nextResponse()->getError(), 0) << answer;
    }
}

TEST_F(NetworkClient, GivesUpOnASilentServerButNotOnALongPoll) {
    settings().requestTimeout = 0.05;
    ScriptedServer server({Never, Never, Never, Never, Never});
    const unsigned account = client.getAndAddNextRequestDequeId();
    client.orderedRequest({Tag::Authentication::Login(), account}, server.url("/login"), "");
    EXPECT_EQ(next(), make_error_code(boost::asio::error::timed_out).message()) << "who waits wants to know";
    client.orderedRequest({Tag::Game::Session(), client.getAndAddNextRequestDequeId()}, server.url("/poll"),
                          "?");
    client.unorderedRequest(1, server.url("/file"));
    EXPECT_EQ(next(), make_error_code(boost::asio::error::timed_out).message());
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    EXPECT_EQ(client.nextResponse(), nullptr);
}

TEST_F(NetworkClient, WaitsForTheNewsOfALongPollThatHasBegun) {
    settings().requestTimeout = 0.05;
    ScriptedServer server({"HTTP/1.0 200 OK\r\n\r\n\fnews"});
    client.orderedRequest({Tag::Game::Session(), client.getAndAddNextRequestDequeId()}, server.url("/poll"),
                          "?");
    EXPECT_EQ(next(), "news");
}

TEST_F(NetworkClient, SendsOrderedRequestsOneAfterAnother) {
    ScriptedServer server({Good, Good, Good});
    const unsigned commands = client.getAndAddNextRequestDequeId(),
                   poll = client.getAndAddNextRequestDequeId();
    client.orderedRequest({Tag::Game::Request(), commands}, server.url("/1"), "a");
    client.orderedRequest({Tag::Game::Request(), commands}, server.url("/2"), "b");
    const auto path = [&] {
        while (!client.peekNextResponse()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        const std::string url = client.peekNextResponse()->getUrl();
        return url.substr(url.rfind('/'));
    };
    EXPECT_EQ(path(), "/1");
    client.orderedRequest({Tag::Game::Session(), poll}, server.url("/poll"), "?");
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    EXPECT_EQ(next(), "good");
    EXPECT_EQ(path(), "/poll");
    EXPECT_EQ(next(), "good");
    EXPECT_EQ(path(), "/2");
}

}  // namespace
