#pragma once

#include <utility>
#include <vector>

/// What the followed quest asks for in one window. The main screen takes all marks away and sets them again
/// with each news of quests. So a window asks when it shows itself whether to lead the player there: when it
/// has opened, or when the goal is another one. Then he is free to leave it.
class MarkedGoal {
public:
    void set(const std::vector<long>& things) { ids = things; }
    void clear() { ids.clear(); }
    const std::vector<long>& getIds() const { return ids; }
    /// 0 for none.
    long getFirst() const { return ids.empty() ? 0 : ids.front(); }

    /// Once.
    bool isNew() { return !ids.empty() && std::exchange(known, ids) != ids; }
    /// The window opens.
    void renew() { known.clear(); }
    /// The window opens for something else.
    void skip() { known = ids; }

private:
    std::vector<long> ids, known;
};
