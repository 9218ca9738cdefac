#pragma once

#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

struct Reputation;

namespace Gui::Reputations {

class Frame;

/// The player's standing in all reputations.
class Window : public Gui::Showing<GUIWindow2> {
public:
    Window();

    void openOnCurrentReputationRank(long reputationId);

protected:
    void fill() override;

private:
    static std::vector<const Reputation*> defaultReputationPtrs();

    Frame* frame;
};

}  // namespace Gui::Reputations
