#pragma once

#include <boost/optional.hpp>
#include <boost/unordered/unordered_set.hpp>
#include <iosfwd>
#include <string>
#include <vector>

namespace Vesko::Network::Http {

struct Cookie {
    std::string name, value;

    /// Names alone count, and not the case of their letters.
    bool operator==(const Cookie& other) const;
};

std::size_t hash_value(const Cookie& cookie);
std::ostream& operator<<(std::ostream& out, const Cookie& cookie);

/// The cookie of a header line "Set-Cookie: name=value; attributes", if it is one.
boost::optional<Cookie> getCookieOptionalFromSetCookieHeader(const std::string& line);

/// What one server or account has set: at most one cookie of a name.
class CookieSet : public boost::unordered::unordered_set<Cookie> {
public:
    using boost::unordered::unordered_set<Cookie>::unordered_set;

    /// Newer values replace older ones.
    void update(const std::vector<Cookie>& cookies);
    std::vector<Cookie> list() const { return {begin(), end()}; }
};

}  // namespace Vesko::Network::Http
