/*
 * Owns the near and the distant pair, drives both, and passes on what their figures report. A
 * contact in one pair sets off reactions waiting in the other, a key frame in the near pair goes
 * to FightModel, and loading news from the distant pair goes to the observers view.
 */
#include "game/fight/view/scene/pairs.h"

#include "game/core/events.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_views.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/model_mc.h"

namespace {

constexpr float DistantScale = 0.7f;

}  // namespace

Pairs::Pairs(GUIFightObservers* observers)
    : observers(observers), nearPair(CharPair::charPair()), distantPair(CharPair::charPair()) {
    distantPair->setScale(DistantScale);
    // Contacts come from the models, the signals below from the figures themselves.
    for (const auto& pair : {nearPair, distantPair})
        for (Char* const figure : {pair->getLeftChar(), pair->getRightChar()})
            figure->getModel()->addEventListener(EvtModelContact, weakFromThis());
    for (Char* const figure : {nearPair->getLeftChar(), nearPair->getRightChar()})
        figure->addEventListener(EvtPairSignal9, weakFromThis());
    for (Char* const figure : {distantPair->getLeftChar(), distantPair->getRightChar()})
        for (const Evt evt : {EvtPairSignal7, EvtPairSignal8, EvtPairSignal10})
            figure->addEventListener(evt, weakFromThis());
}

// Defined here because the header only declares CharPair, and releasing the pointers needs the
// whole type.
Pairs::~Pairs() = default;

void Pairs::update(float dt) {
    nearPair->update(dt);
    distantPair->update(dt);
}

void Pairs::onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) {
    const long* const id = findEventParam<long>(params, "persId");
    switch (evt) {
        case EvtModelContact: return charContactHandler(sender);
        case EvtPairSignal9: return FightModel::shared()->dispatchEvent(EvtPairNearKeyFrame, {});
        case EvtPairSignal7:
            if (id) observers->charLoading(*id);
            break;
        // Signals 8 and 10 both end here and both count as unloaded. An event without "persId"
        // tells the observers nothing.
        default:
            if (id) observers->charUnloaded(*id);
    }
}

/// A blow can be aimed at somebody in the other duel.
void Pairs::charContactHandler(EventDispatcher& sender) {
    // A sender that isn't one of the two near models is taken to be distant. Reactions within the
    // striking pair aren't started here.
    const bool isNear =
        &sender == nearPair->getLeftChar()->getModel() || &sender == nearPair->getRightChar()->getModel();
    const CharPair& other = isNear ? *distantPair : *nearPair;
    for (Char* const figure : {other.getLeftChar(), other.getRightChar()})
        if (figure->hasPendingReaction()) figure->reaction();
}
