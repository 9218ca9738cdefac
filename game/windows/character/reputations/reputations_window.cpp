#include "game/windows/character/reputations/reputations_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/levels.h"
#include "game/windows/character/reputations/reputations_frame.h"

Gui::Reputations::Window::Window() : Showing(Big) {
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "reputations.mp3");
    setSuperTitle(TRANSLATE("Репутации"));
    setDefaultSizeAndPlace();
    frame = engine::create<Frame>(this, defaultReputationPtrs(), getClientWidth(), getClientHeight(), true);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column)->addWidget(frame);
    follow({EvtUserEntered, EvtBagChanged, EvtUserAttrsChanged, EvtUserLevelChanged});
}

std::vector<const Reputation*> Gui::Reputations::Window::defaultReputationPtrs() {
    std::vector<const Reputation*> reputations;
    for (const auto& [id, reputation] : World::sharedInstance()->reputations) {
        if (!reputation.notRep) reputations.push_back(&reputation);
    }
    std::ranges::stable_sort(reputations, {}, &Reputation::order);
    return reputations;
}

void Gui::Reputations::Window::fill() { frame->updateWidgets(); }

void Gui::Reputations::Window::openOnCurrentReputationRank(long reputationId) {
    open();
    frame->openOnCurrentReputationRank(reputationId);
}
