#pragma once

#include <functional>
#include <map>
#include <string>

#include "engine/clock.h"

namespace desktop {

/// Compares what the game knows and shows of the player and of all around him with what the server would tell
/// if he came in now: things, money, health, quests, groups, beasts, people, the fight. So it finds news that
/// the game didn't understand, kept too long or lost, a moment after it happened.
class LookOut {
public:
    /// order: gives an order to the playground's server, and answers what it says.
    explicit LookOut(std::function<std::string(const std::string& order)> order) : order(std::move(order)) {}

    /// After each frame; it takes a look each second, when nothing is on its way between the two. Throws
    /// std::runtime_error when they have differed for a while, with what happened before.
    void look();
    /// Has all windows show the model anew: whatever changes was out of date, and somebody doesn't follow the
    /// news. No time passes meanwhile. Throws std::runtime_error, too; false while something still comes.
    bool lookAtScreen();

private:
    using Facts = std::map<std::string, std::string>;
    struct Difference {
        std::string known, told;
        engine::Clock::time_point since;
    };

    void compare(const Facts& known, const Facts& told);

    const std::function<std::string(const std::string& order)> order;
    engine::Clock::time_point next;
    std::map<std::string, Difference> differences;
};

}  // namespace desktop
