#include "game/net/news_in_order.h"

#include <algorithm>
#include <utility>

#include "game/core/amf_map.h"

namespace {

/// In seconds. One line may lag behind the other: a packet that is lost twice comes after 1 + 2.
constexpr float LongestWait = 5;

/// An event can bring along others, and they are numbered with it.
void findNumbers(const core::Amf& events, long long& first, long long& last) {
    for (const auto& [name, event] : events) {
        const auto number = core::tableKey(name);
        if (!number || !event.find("evt")) continue;
        first = first ? std::min<long long>(first, *number) : *number;
        last = std::max<long long>(last, *number);
        if (const core::Amf* const inner = event.find("events")) findNumbers(*inner, first, last);
    }
}

}  // namespace

void NewsInOrder::add(Line line, core::Amf frame) {
    Told told;
    if (const core::Amf* const events = frame.find("events")) findNumbers(*events, told.first, told.last);
    if (frame.find("seq") || frame.find("status")) isStateAwaited = false;
    told.frame = std::move(frame);
    lines[line].push_back(std::move(told));
}

std::optional<core::Amf> NewsInOrder::next() {
    if (isStateAwaited) return {};
    auto& [commands, longPoll] = lines;
    // Each line keeps its order, so when both have brought something, nothing older can come.
    const bool haveBoth = !commands.empty() && !longPoll.empty();
    const bool isFromPoll = haveBoth ? longPoll.front().first < commands.front().first : commands.empty();
    auto& line = isFromPoll ? longPoll : commands;
    if (line.empty()) return {};

    const auto [first, last] = std::pair(line.front().first, line.front().last);
    const long long gap = first && latest ? first - latest - 1 : 0;
    // Where a gap has stayed open, the server counts otherwise: nobody waits in vain twice.
    if (gap > 0 && !haveBoth && !missing && line.front().waited < LongestWait) return {};
    missing = std::max(0LL, missing + (gap < 0 ? first - last - 1 : gap));
    latest = std::max(latest, last);
    core::Amf frame = std::move(line.front().frame);
    line.pop_front();
    return frame;
}

void NewsInOrder::pass(float seconds) {
    for (auto& line : lines)
        for (Told& told : line) told.waited += seconds;
}
