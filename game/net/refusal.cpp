#include "game/net/refusal.h"

#include <algorithm>
#include <iterator>

#include "game/core/amf.h"

bool isForPlayer(const std::string& reason) {
    static constexpr const char* Failures[] = {"Request error", "Unauthorized request", "Unhandled message",
                                               "Undefined error message"};
    return std::none_of(std::begin(Failures), std::end(Failures),
                        [&](const char* failure) { return reason.find(failure) != std::string::npos; });
}

std::optional<std::string> getRefusalReason(const core::Amf& answer) {
    const core::Amf* const error = answer.find("error");
    if (!error || error->isNull() || error->isUndef()) return {};
    const std::string reason = *error;
    return isForPlayer(reason) ? std::optional(reason) : std::nullopt;
}
