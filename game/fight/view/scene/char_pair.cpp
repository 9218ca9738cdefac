/*
 * Holds the two figures of a duel and passes the blows between them. When one acts, the other is
 * told how soon the blow lands; when the model makes contact, the waiting reaction is set off. The
 * action has to be heard before its contact, because it decides whether the actor reacts as well.
 */
#include "game/fight/view/scene/char_pair.h"

#include "game/core/events.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/model_mc.h"

CharPair::CharPair() : left(Char::createChar(CharTypeLeft)), right(Char::createChar(CharTypeRight)) {
    setAnchorPoint({0.5f, 0});
    for (const auto& figure : {left, right}) {
        // Actions come from the figure itself, contacts and centres from its model. The handlers
        // tell left from right by the sender and so must compare with the matching one.
        figure->addEventListener(EvtCharPairSignal12, weakFromThis());
        figure->getModel()->addEventListener(EvtModelContact, weakFromThis());
        figure->getModel()->addEventListener(EvtModelCenterMoved, weakFromThis());
        addChild(figure.get());
    }
}

CharPair::~CharPair() = default;

void CharPair::destroy() {
    left->unload();
    right->unload();
    leftCenter = rightCenter = {};
}

void CharPair::update(float dt) {
    const boost::intrusive_ptr<CharPair> kept(this);  // the end of a blow can end the fight
    left->update(dt);
    right->update(dt);
}

void CharPair::onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) {
    if (evt == EvtCharPairSignal12) return charActionHandler(sender, params);
    if (evt == EvtModelContact) return charContactHandler(sender);
    (&sender == left->getModel() ? leftCenter : rightCenter) =
        eventParam<engine::Point>(params, "centerPoint");
}

void CharPair::charActionHandler(EventDispatcher& sender, const EventParams& params) {
    Char& actor = &sender == left.get() ? *left : *right;
    Char& defender = &sender == left.get() ? *right : *left;
    const int* const frames = findEventParam<int>(params, "framesToContact");
    const bool* const inTarget = findEventParam<bool>(params, "actorInTarget");
    // Set anew by each action, so an earlier spell on oneself doesn't linger; a missing value
    // counts as false.
    actorInTarget = inTarget && *inTarget;
    // Without a number of frames the blow counts as landing now.
    defender.danger(frames ? *frames : 0);
    setChildZ(&actor, 0);  // in front of the other
}

void CharPair::charContactHandler(EventDispatcher& sender) {
    const bool isLeft = &sender == left->getModel();
    // The other one reacts in either case: with nothing pending, his reaction() still plays the
    // effect and reports an end.
    if (actorInTarget) (isLeft ? left : right)->reaction();
    (isLeft ? right : left)->reaction();
}
