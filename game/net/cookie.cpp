#include "game/net/cookie.h"

#include <algorithm>
#include <ostream>
#include <string_view>

namespace Vesko::Network::Http {

namespace {

char toLower(char letter) { return letter >= 'A' && letter <= 'Z' ? letter - 'A' + 'a' : letter; }

bool isAscii(char c) { return static_cast<unsigned char>(c) < 128; }
bool isVisible(char c) { return c > ' ' && c < 127; }
bool isSpace(char c) { return c == ' ' || (c >= '\t' && c <= '\r'); }

bool isTokenCharacter(char c) {
    return isVisible(c) && std::string_view("()<>@,;:\\\"/[]?={}").find(c) == std::string_view::npos;
}

bool isValueCharacter(char c) {
    return isVisible(c) && std::string_view("\",;\\").find(c) == std::string_view::npos;
}

/// Cuts off the front of the text as long as its characters fit.
std::string_view take(std::string_view& text, bool (*fits)(char)) {
    const size_t length = std::find_if_not(text.begin(), text.end(), fits) - text.begin();
    const std::string_view front = text.substr(0, length);
    text.remove_prefix(length);
    return front;
}

bool takeOne(std::string_view& text, char c) {
    if (!text.starts_with(c)) return false;
    text.remove_prefix(1);
    return true;
}

}  // namespace

bool Cookie::operator==(const Cookie& other) const {
    return std::equal(name.begin(), name.end(), other.name.begin(), other.name.end(),
                      [](char a, char b) { return toLower(a) == toLower(b); });
}

std::size_t hash_value(const Cookie& cookie) {
    uint32_t seed = 0;
    for (const char letter : cookie.name) {
        seed ^= static_cast<unsigned char>(toLower(letter)) + 0x9e3779b9 + (seed << 6) + (seed >> 2);
    }
    return seed;
}

std::ostream& operator<<(std::ostream& out, const Cookie& cookie) {
    return out << "Vesko::Network::Http::Cookie = (" << cookie.name << ' ' << cookie.value << ')';
}

boost::optional<Cookie> getCookieOptionalFromSetCookieHeader(const std::string& line) {
    constexpr std::string_view header = "Set-Cookie: ";
    std::string_view rest = line;
    if (!rest.starts_with(header)) return {};
    rest.remove_prefix(header.size());
    if (rest.ends_with('\r')) rest.remove_suffix(1);

    const std::string_view name = take(rest, isTokenCharacter);
    if (name.empty() || !takeOne(rest, '=')) return {};

    // Quotes around a value belong to it.
    std::string_view value = rest;
    const bool quoted = takeOne(rest, '"');
    take(rest, isValueCharacter);
    if (quoted && !takeOne(rest, '"')) return {};
    value.remove_suffix(rest.size());

    const bool hasAttributes = rest.size() >= 2 && rest[0] == ';' && isSpace(rest[1]);
    if (!rest.empty() && !hasAttributes) return {};
    if (!std::all_of(rest.begin(), rest.end(), isAscii)) return {};
    return Cookie{std::string(name), std::string(value)};
}

void CookieSet::update(const std::vector<Cookie>& cookies) {
    for (const Cookie& cookie : cookies) {
        erase(cookie);
        insert(cookie);
    }
}

}  // namespace Vesko::Network::Http
