#pragma once

#include <boost/optional.hpp>
#include <boost/system/error_code.hpp>
#include <string>
#include <vector>

#include "game/net/cookie.h"

namespace Vesko::Network::Http {

namespace Error {

enum Value {
    unresolvedEndpoint = 1,
    notHttpProtocol,
    not200StatusCode,
    notEqualContentLengthAndRespondedLength,
};

class Category : public boost::system::error_category {
public:
    static const Category& get();
    const char* name() const noexcept override;
    std::string message(int value) const override;
};

inline boost::system::error_code make(Value value) { return {value, Category::get()}; }

}  // namespace Error

/// Reads an answer piece by piece, as it comes in. Only the status 200 is an answer.
class ResponseParser {
public:
    static constexpr size_t MaxHead = 64 << 10;
    static constexpr size_t MaxBody = 128 << 20;

    /// An error ends the reading.
    boost::system::error_code read(const char* data, size_t size);
    /// The server has closed the connection: is the answer complete?
    boost::system::error_code finish() const;

    std::vector<char> body;
    std::vector<Cookie> cookies;

private:
    boost::system::error_code readLine();
    boost::system::error_code readStatusLine() const;
    void readHeader();

    enum class Part { StatusLine, Headers, Body } part = Part::StatusLine;
    std::string line;
    size_t headSize = 0;
    boost::optional<uint64_t> contentLength;
};

}  // namespace Vesko::Network::Http
