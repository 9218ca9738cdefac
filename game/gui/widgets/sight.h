#pragma once

#include <deque>
#include <memory>
#include <vector>

#include "engine/types.h"

class GUIWidget;

namespace Gui {

/// For what may be tapped the moment it comes: the blows of a fight, which the player knows by heart, and the
/// chat, which always moves.
class NeedsNoLook {
public:
    virtual ~NeedsNoLook() = default;
};

/// What lay where on the screen in the last second, as far as a touch would have reached it.
class Sight {
public:
    /// Looks at all that is shown now. time: in seconds.
    void look(GUIWidget& screen, double time);
    /// What a touch there would reach, as of the last look; null for nothing.
    std::weak_ptr<GUIWidget> at(const engine::Point& point) const;
    /// Something else lay there after that time.
    bool hasChanged(const engine::Point& point, double since) const;

private:
    struct Thing {
        engine::Rect place;
        std::weak_ptr<GUIWidget> widget;
    };
    struct Look {
        double time;
        std::vector<Thing> things;  // the topmost comes last

        std::weak_ptr<GUIWidget> at(const engine::Point& point) const;
    };
    static void collect(GUIWidget& widget, const engine::Rect& seen, std::vector<Thing>& things);

    std::deque<Look> looks;
};

/// The same one, also after its end. Another one may have its address by then.
bool isSame(const std::weak_ptr<GUIWidget>& a, const std::weak_ptr<GUIWidget>& b);

}  // namespace Gui
