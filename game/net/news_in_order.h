#pragma once

#include <deque>
#include <optional>

#include "game/core/amf.h"

/// Commands and the long poll have a line each, and what was told later can come first. The server numbers
/// the events of a session: a gap means that something older is still on its way on the other line.
class NewsInOrder {
public:
    enum Line { Commands, LongPoll };

    void add(Line line, core::Amf frame);
    /// The player enters: what is told waits for the answer with his whole state, however long it takes.
    void awaitState() { isStateAwaited = true; }
    /// The next frame to be heard; none while it has to wait.
    std::optional<core::Amf> next();
    /// Time goes on, and nothing waits for ever.
    void pass(float seconds);

private:
    struct Told {
        core::Amf frame;
        long long first = 0, last = 0;  // the numbers of its events; 0 without any
        float waited = 0;
    };

    std::deque<Told> lines[2];
    long long latest = 0, missing = 0;
    bool isStateAwaited = false;
};
