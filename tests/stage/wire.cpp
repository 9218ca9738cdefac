#include "tests/stage/wire.h"

#include <boost/asio/read.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/write.hpp>
#include <boost/endian/conversion.hpp>
#include <fstream>
#include <iterator>
#include <sstream>
#include <utility>

#include "paths.h"
#include "tests/data/table_files.h"

namespace asio = boost::asio;
using asio::ip::tcp;
using boost::system::error_code;

namespace {

/// Of the body, by the head.
size_t contentLength(const std::string& head) {
    const std::string name = "Content-Length: ";
    const size_t at = head.find(name);
    return at == std::string::npos ? 0 : std::stoul(head.substr(at + name.size()));
}

}  // namespace

/// One request and its answer; it ends when nobody holds it any more.
struct Wire::Line : std::enable_shared_from_this<Line> {
    explicit Line(tcp::socket socket) : socket(std::move(socket)) {}

    void answer(const std::string& body, const char* status = "200 OK") {
        text = std::string("HTTP/1.0 ") + status + "\r\n\r\n" + body;
        asio::async_write(socket, asio::buffer(text), [self = shared_from_this()](error_code, size_t) {});
    }

    tcp::socket socket;
    std::string text;
};

Wire::Wire() : acceptor(io, {asio::ip::address_v4::loopback(), 0}) {
    url = "http://127.0.0.1:" + std::to_string(acceptor.local_endpoint().port()) + "/";
    accept();
}

void Wire::poll() {
    io.restart();
    io.poll();
}

void Wire::accept() {
    acceptor.async_accept([this](error_code error, tcp::socket socket) {
        if (error) return;
        read(std::make_shared<Line>(std::move(socket)));
        accept();
    });
}

void Wire::read(const std::shared_ptr<Line>& line) {
    const auto onHead = [this, line](error_code error, size_t headSize) {
        if (error) return;
        const std::string head = line->text.substr(0, headSize);
        std::istringstream words(head);
        std::string method, path;
        words >> method >> path;
        const size_t rest = headSize + contentLength(head) - line->text.size();
        const auto onBody = [this, line, path, headSize](error_code failure, size_t) {
            if (!failure) take(line, path, line->text.substr(headSize));
        };
        asio::async_read(line->socket, asio::dynamic_buffer(line->text), asio::transfer_exactly(rest),
                         onBody);
    };
    asio::async_read_until(line->socket, asio::dynamic_buffer(line->text), "\r\n\r\n", onHead);
}

void Wire::take(const std::shared_ptr<Line>& line, const std::string& path, const std::string& body) {
    if (path == "/enter") {
        received.clear();
        news.clear();
        return line->answer(fileOf(session()));
    }
    if (path != "/session") return giveFile(line, path.substr(1, path.find('?') - 1));
    if (body == std::string(1, '\0')) {
        longPoll = line;
        return answerPoll();
    }
    received.emplace_back().decode(body.data(), int(body.size()));
    line->answer("");
}

core::Amf Wire::session() const {
    return rows({{"status", true},
                 {"cid", 101},
                 {"lang", "ru"},
                 {"http", url + "session"},
                 {"info_domain", url},
                 {"game_domain", url},
                 {"mobile_domain", url}});
}

void Wire::giveFile(const std::shared_ptr<Line>& line, const std::string& name) {
    std::ifstream file(PACKAGE_DIR "/downloads/" + name, std::ios::binary);
    if (!file) return line->answer("", "404 Not Found");
    line->answer({std::istreambuf_iterator<char>(file), {}});
}

void Wire::say(const core::Amf& frame) {
    const std::string bytes = fileOf(frame);
    const auto length = boost::endian::native_to_big(uint32_t(bytes.size()));
    news.append(reinterpret_cast<const char*>(&length), sizeof length).append(bytes);
    answerPoll();
}

void Wire::answerPoll() {
    if (longPoll && !news.empty()) std::exchange(longPoll, nullptr)->answer(std::exchange(news, {}));
}
