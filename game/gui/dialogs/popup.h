#pragma once

#include <boost/function.hpp>

#include "game/gui/widgets/frame.h"

namespace Gui {

/// Shows any widget beside another one, with an arrow that points there. The main screen keeps several, and
/// closes them when the player touches elsewhere.
class Popup : public GUIFrame {
public:
    static Popup* create();
    Popup();

    /// side: the point of the popup that touches the target, as place flags: Right | CentreY stands left of
    /// it. centerOnTarget: in the middle of the target instead of at its edge. offset: moves the content to
    /// the right over an arrow below it.
    void open(GUIWidget* content, GUIWidget* target, int side, bool centerOnTarget = false, int offset = 0);
    void onClose() override;

    /// Called once, when the popup closes next.
    boost::function<void()> onCloseCallback;

private:
    void fill(GUIWidget* content, int side, int offset);
    engine::Point pointOnTarget(const GUIWidget& target, int side, bool centre) const;
};

}  // namespace Gui
