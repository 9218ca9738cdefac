#include "game/net/response_parser.h"

#include <boost/asio/error.hpp>
#include <charconv>
#include <cstring>
#include <sstream>

using boost::system::error_code;

namespace Vesko::Network::Http {

const Error::Category& Error::Category::get() {
    static const Category category;
    return category;
}

const char* Error::Category::name() const noexcept { return "Vesko::Network::Http::Error::Category"; }

std::string Error::Category::message(int value) const {
    const std::string prefix = "Vesko::Network::Http::Error::Value::";
    switch (value) {
        case unresolvedEndpoint: return prefix + "unresolvedEndpoint";
        case notHttpProtocol: return prefix + "notHttpProtocol";
        case not200StatusCode: return prefix + "not200StatusCode";
        case notEqualContentLengthAndRespondedLength:
            return prefix + "notEqualContentLengthAndRespondedLength";
        default: return std::string(name()) + "::default";
    }
}

error_code ResponseParser::read(const char* data, size_t size) {
    while (size && part != Part::Body) {
        const void* const lineFeed = std::memchr(data, '\n', size);
        const size_t length = lineFeed ? static_cast<const char*>(lineFeed) - data + 1 : size;
        headSize += length;
        if (headSize > MaxHead) return boost::asio::error::message_size;
        line.append(data, length);
        data += length;
        size -= length;
        if (!lineFeed) break;
        if (const error_code error = readLine()) return error;
        line.clear();
    }
    if (size > MaxBody - body.size()) return boost::asio::error::message_size;
    body.insert(body.end(), data, data + size);
    return {};
}

error_code ResponseParser::finish() const {
    if (part != Part::Body) return boost::asio::error::eof;
    if (contentLength && *contentLength != body.size())
        return Error::make(Error::notEqualContentLengthAndRespondedLength);
    return {};
}

error_code ResponseParser::readLine() {
    line.pop_back();
    if (line.ends_with('\r')) line.pop_back();

    if (part == Part::StatusLine) {
        part = Part::Headers;
        return readStatusLine();
    }
    if (!line.empty()) {
        readHeader();
        return {};
    }
    part = Part::Body;
    if (contentLength && *contentLength > MaxBody) return boost::asio::error::message_size;
    body.reserve(static_cast<size_t>(contentLength.value_or(0)));
    return {};
}

error_code ResponseParser::readStatusLine() const {
    std::istringstream words(line);
    std::string version;
    unsigned status = 0;
    if (!(words >> version >> status) || !version.starts_with("HTTP/"))
        return Error::make(Error::notHttpProtocol);
    return status == 200 ? error_code() : Error::make(Error::not200StatusCode);
}

void ResponseParser::readHeader() {
    std::istringstream words(line);
    std::string name;
    words >> name;
    if (name == "Content-Length:") {
        uint64_t length = 0;
        if (words >> length) contentLength = length;
    } else if (name == "Set-Cookie:") {
        if (const auto cookie = getCookieOptionalFromSetCookieHeader(line)) cookies.push_back(*cookie);
    }
}

}  // namespace Vesko::Network::Http
