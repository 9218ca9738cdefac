#pragma once

#include <vector>

#include "engine/types.h"

namespace engine {

/// One finger. The location runs from the view's top left, in points.
struct Touch {
    int id = 0;
    Point location;
};

/// Passed on unread.
struct Event {};

/// Fingers of one report, never none.
class TouchSet {
public:
    TouchSet(std::initializer_list<Touch> touches) : touches(touches) {}
    explicit TouchSet(std::vector<Touch> touches) : touches(std::move(touches)) {}

    int count() const { return int(touches.size()); }
    const Touch& any() const { return touches.front(); }
    auto begin() const { return touches.begin(); }
    auto end() const { return touches.end(); }

private:
    std::vector<Touch> touches;
};

enum class TouchPhase { Began, Moved, Ended, Cancelled };

/// Where a cancelled touch ends: on no widget.
constexpr Point Nowhere{-100000, -100000};

}  // namespace engine
