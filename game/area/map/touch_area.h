#pragma once

#include "game/assets/swf/alpha_test_node.h"

class TSWFPlayer;

/// Where something of a movie can be touched: on its opaque pixels or in its rectangle; what is smaller than
/// a fingertip in a circle around it.
class TouchArea {
public:
    enum Precision { Rectangle, Pixels };

    /// drawn: plays what can be touched, and stands nowhere yet. scale: in which it will be seen.
    void measure(TSWFPlayer* drawn, Precision precision, const engine::Point& scale = {1, 1});
    void clear();

    /// frame: where the movie stands. point: in the space of the outermost node above it.
    engine::Point getMiddle() const;
    bool contains(const engine::Node& frame, const engine::Point& point) const;

private:
    engine::Rect area;
    bool isSmall = false;
    engine::intrusive_ptr<engine::Node> holder;  // of the mask, in the movie's own size
    engine::intrusive_ptr<AlphaTestNode> mask;
};
