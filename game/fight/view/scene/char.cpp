/*
 * Turns what befalls one fighter into labels of his model, effects, sounds and events. load()
 * places him, arrive() makes him known at once or when his entrance ends, and reset() lets him go.
 * In a blow currentReaction() stores the answer of the one who is struck; danger() starts it early
 * if it is a defence, otherwise reaction() plays it on contact. For danger() to find it, it has to
 * be stored before the opponent's attack(). Movements end in modelAnimationComplete(), even those
 * the figure lacks, so that listeners hear of them too.
 */
#include "game/fight/view/scene/char.h"

#include <algorithm>
#include <utility>

#include "game/app/world.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/core/amf_map.h"
#include "game/core/events.h"
#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_mount_vo.h"
#include "game/fight/view/scene/flight_symbols.h"
#include "game/fight/view/scene/model_mc.h"

using namespace ModelLabels;

namespace {

constexpr float FromMiddle = 150;
constexpr float SymbolHeight = 200;
// A bot whose scale isn't above this is drawn at scale 1.
constexpr float LeastScale = 0.01f;
// This spell makes contact by a timer that attack() sets, and currentReaction() leaves its answer
// waiting for that contact.
constexpr char LongSpell[] = "spell_7";
constexpr double LongSpellContact = 0.8;  // seconds

// These answers start before the blow lands, in danger(); the others wait for the contact.
bool isDefence(const std::string& label) { return label == BLOCK || label == DODGE; }

bool contains(const std::string& text, const std::string& part) {
    return text.find(part) != std::string::npos;
}

}  // namespace

Char::Char(CharType type) : model(ModelMc::modelMc()) {
    model->setAnchorPoint({0.5f, 0});
    addChild(model.get());
    for (const Evt evt : {EvtModelAnimLooped, EvtModelPlaySound})
        model->addEventListener(evt, EventListener::weakFromThis());
    const bool isLeft = type == CharTypeLeft;
    setPosition({isLeft ? -FromMiddle : FromMiddle, 0});
    setScaleX(isLeft ? 1 : -1);
}

Char::~Char() {
    // He may stand at another Char by now, and that link must stay.
    if (fighter && fighter->getChar() == this) fighter->setChar(nullptr);
}

void Char::dispatchEvent(Evt evt, const EventParams& params) {
    EventParams named = params;
    // The id is added only while a fighter is held, so events about his leaving have to go out
    // before he is let go.
    if (fighter) named["persId"] = fighter->getId();
    EventDispatcher::dispatchEvent(evt, named);
}

void Char::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    const auto* const animation = findEventParam<std::string>(params, "animation");
    const std::string label = animation ? *animation : "";
    if (evt == EvtModelAnimLooped) return modelAnimationComplete(label);
    if (fighter) sounds.modelPlaySound(label, *fighter, attacker.get(), currentSpell);
}

bool Char::has(const std::string& label) const { return model->getFrameLabelByName(label); }

// Without the label the figure goes straight to the loop, if one is given, and the movement is
// reported as finished. Whoever waits for its end thus isn't kept waiting.
void Char::play(const std::string& label, long delayFrames, const std::string& loop) {
    if (has(label)) {
        model->gotoLabel(label, delayFrames, loop);
        return;
    }
    if (!loop.empty()) model->gotoLabel(loop, 0, loop);
    modelAnimationComplete(label);
}

// Coming and going

bool Char::load(const boost::shared_ptr<FightUserVO>& user) {
    reset(true);
    // Arms the next reset(), which does nothing while this is true.
    resetDone = false;
    setIsVisible(true);
    fighter = user;
    // The dead are placed without an entrance. So is the player himself once he is ready, and
    // another fighter who needn't enter. For the rest arrive() waits until ENTER ends.
    const bool isHere = user->getDead() || (user->isMe() ? user->getReady() : !user->getNeedEnter());
    const bool isShown = model->loadModelForUser(user);
    isRiding = user->aliveMount();
    sounds.load(*user);
    const BotTpl* const bot = user->getBotArticle();
    model->setScale(bot && bot->fightSwfScale > LeastScale ? float(bot->fightSwfScale) : 1);

    const std::string& loop = user->getDead() ? BODY_REST : user->getStun() ? STUN_LOOP : IDLE;
    if (user->getDead()) {
        model->gotoLabel(BODY_REST, 0, BODY_REST);
        user->setBodyRest(true);
    } else if (isHere) {
        model->gotoLabel(IDLE, 0, loop);
    } else {
        // play() isn't used for a figure that can't be shown yet: if its ENTER label weren't
        // found, the entrance would count as over.
        model->setFirstFrame(getHiddenFrames());
        if (isShown)
            play(ENTER, 0, loop);
        else
            model->gotoLabel(ENTER, 0, loop);  // as soon as there is something to show
    }
    if (isHere) arrive();
    // Listeners called by arrive() may have changed who stands here, and then this event would
    // carry a wrong id or none.
    if (fighter == user) dispatchEvent(EvtPairSignal7, {});
    return isShown;
}

/// He stands here from now on.
void Char::arrive() {
    if (fighter) {
        fighter->setChar(this);
        fighter->setInLoading(false);
    }
    // Read before the event goes out, since a listener may send the fighter away.
    const bool isEnemy = fighter && fighter->isCurEnemy();
    dispatchEvent(EvtCharLoaded, {});
    if (isEnemy) FightModel::shared()->dispatchEvent(EvtCharacterLoaded, {});
}

/// The first frames of a way onto or off the arena lie outside of what can be seen.
int Char::getHiddenFrames() const {
    const bool isNarrow =
        fighter && !fighter->fromNearPair() && fighter->isObserved() && !FightModel::shared()->getEnemyInfo();
    return isNarrow ? 8 : 12;
}

void Char::unload() {
    reset(false);
    // Needed although reset() clears the model too, because a repeated reset() returns early.
    model->clear();
}

void Char::reset(bool silent) {
    if (resetDone) return;
    // Set before any event is sent, so a listener that calls reset() again gets no further than
    // the check.
    resetDone = true;
    sounds.clear();
    dispatchEvent(EvtPairSignal8, {});
    // Set directly, because the setters take 0 as "now" and would send their event or force a
    // contact.
    keyFrameTimeOut = contactTimeOut = bodyFade = reactionDelay = 0;
    model->setScale(1);
    model->setIsVisible(true);
    isDefending = false;
    model->clear();
    for (const auto& text : std::exchange(symbols, {})) removeChild(text.get(), false);
    if (!silent) dispatchEvent(EvtCharReady, {});
    pendingReaction.clear();
    attacker.reset();
    currentSpell = nullptr;
    // The local pointer keeps him alive while the field is already empty. His link is cleared only
    // if it still leads here.
    const auto leaving = std::move(fighter);
    fighter.reset();
    if (!leaving) return;
    leaving->setInLoading(false);
    if (leaving->getChar() == this) leaving->setChar(nullptr);
}

// With the label, modelAnimationComplete() hides him when the movement ends. Without it he is
// hidden now, and the empty label reports the end.
void Char::escape() {
    if (has(ESCAPE)) {
        model->setSkipFramesCnt(getHiddenFrames());
        model->gotoLabel(ESCAPE);
    } else {
        setIsVisible(false);
        modelAnimationComplete({});
    }
}

// Blows

bool Char::checkOpp(const User* a, const User* b) {
    return !a->getOppUser() || a->getOppUser()->getId() != b->getId();
}

// True means the ordinary labels and effects. The spell's own oppSpellAnim counts only if it is
// set, both fighters are known and at least one has the other as his opponent.
bool Char::checkEnemySpellAnim(const User* a, const User* b, const ItemTpl* spell) {
    if (!a || !b || (checkOpp(a, b) && checkOpp(b, a))) return true;
    return !spell || spell->oppSpellAnim.empty();
}

// The spell must not be null: its labels are read without a check.
void Char::attack(const ItemTpl* spell, const boost::shared_ptr<FightUserVO>& target) {
    currentSpell = spell;
    const bool isPlain = checkEnemySpellAnim(fighter.get(), target.get(), spell);
    std::string label = isPlain ? spell->getActorSpellLabel() : spell->oppSpellAnim;
    if (isPlain) setModelEffect(spell->getActorSpellView());
    if (label == "charge") model->playCharge();
    // An attack or spell that the figure lacks is shown as its plain attack. If that is missing
    // too, nothing is played and the contact is forced below.
    if (!has(label) && (contains(label, ATTACK) || contains(label, SPELL))) label = ATTACK_1;
    const bool isPlayed = has(label);
    if (isPlayed) model->gotoLabel(label);

    const int framesToContact = model->getFramesToKey(readyFrame::ContactBit, label);
    const bool actorInTarget = target && fighter && target->getId() == fighter->getId();
    // Has to precede any forced contact: CharPair learns from this event whether the actor aims at
    // himself, and warns the defender, who may start his guard.
    dispatchEvent(
        EvtCharPairSignal12,
        {{"currentAction", label}, {"framesToContact", framesToContact}, {"actorInTarget", actorInTarget}});
    if (!isPlayed) forceContact();
    // Compares the label after the fallback, so a figure without this spell gets no timer.
    if (label == LongSpell) setContactTimeOut(LongSpellContact);
}

// Later checks override earlier ones: wound, crit, the spell's own label, defence, death. A hit
// with both "crit" and "death" thus ends as DIE. As in attack(), the spell must not be null.
void Char::currentReaction(const core::Amf& hit, const ItemTpl* spell,
                           const boost::shared_ptr<FightUserVO>& newAttacker) {
    const auto is = [&](const char* what) { return hit.find(what) != nullptr; };
    std::string label;
    if (is("wound")) label = WOUND_1;
    if (is("crit")) label = model->isMainShown() ? WOUND_2 : WOUND_1;
    if (checkEnemySpellAnim(newAttacker.get(), fighter.get(), spell)) {
        if (!spell->getTargetSpellLabel().empty()) label = spell->getTargetSpellLabel();
        setModelEffect(spell->getTargetSpellView());
        reactionDelay = spell->getTargetSpellLabelDelay();
    }
    if (is("block") || is("dodge") || is("reflect")) {
        if (!model->isMainShown()) {
            label = DODGE;
        } else if (is("magicShield") || is("reflect")) {
            // A shield or a reflection shows only its effect, so the label of a wound or spell
            // chosen above is dropped.
            label.clear();
            setModelEffect(is("magicShield") ? "magicShield" : "reflect");
        } else {
            label = is("block") ? BLOCK : DODGE;
        }
    }
    if (is("death")) {
        label = DIE;
        // A figure without DIE starts to fade now, if it is an opponent, and moves as for WOUND_1
        // through the fallback below.
        if (!has(DIE)) hideDeadOpponent();
    }
    if (!label.empty()) {
        pendingReaction = has(label) ? label : WOUND_1;
        isDefending = false;
    }
    attacker = newAttacker;
    currentSpell = spell;
    if (spell->getActorSpellLabel() == LongSpell) return;
    // Nothing to wait for: the attacker has no figure whose contact could set this off, there is
    // no movement to play, or the hit is the result of a reflection.
    if ((attacker && !attacker->getChar()) || pendingReaction.empty() || is("reflectResult")) reaction();
}

void Char::reaction() {
    if (!fighter) return;
    if (pendingReaction.empty()) {
        model->playEffect();
        return modelAnimationComplete({});
    }
    // Emptied before play(), which can report an end at once and so reach listeners who ask
    // whether a reaction is pending.
    const std::string label = std::exchange(pendingReaction, {});
    const double delay = std::exchange(reactionDelay, 0);
    // danger() has already started this defence, and playing it now would begin it a second time.
    if (std::exchange(isDefending, false)) return attacker.reset();
    if (delay > 0) model->playEffect();
    // The effect starts now and the movement follows after whole frames: if a frame took 0.05
    // seconds, a delay of 0.52 would become 10 frames.
    play(label, static_cast<long>(delay / BattleSprite::FIGHT_FRAME_TIME));
    // Kept until here, since a sound that the model asks for during play() is chosen by the
    // attacker's weapon.
    attacker.reset();
    dispatchEvent(EvtPairSignal9, {});
}

void Char::danger(long framesToContact) {
    if (pendingReaction.empty()) return dispatchEvent(EvtPairSignal9, {});
    if (!isDefence(pendingReaction)) return;
    isDefending = true;
    // The guard should be up when the blow lands: with 20 frames to contact and 6 to the guard it
    // starts after 14. With only 4 to contact it starts at once.
    const long toGuard = model->getFramesToKey(readyFrame::GuardKeyBit, pendingReaction);
    setKeyFrameTimeOut(model->gotoLabel(pendingReaction, std::max(0L, framesToContact - toGuard)));
}

void Char::showFlightSymbols(const core::Amf& hit) {
    clearKeyFrameTimeOut();
    auto* const text = FlightSymbols::flightSymbols(hit, static_cast<int>(getScaleX()), SymbolHeight);
    text->setPosition(0, 0, Place::CentreX | Place::Bottom);
    addChild(text);
    symbols.emplace_back(text);
    // A death that hasn't been played is played now. Body rest marks one that has, so he doesn't
    // fall twice.
    if (!hit.find("death") || !fighter || fighter->getBodyRest()) return;
    pendingReaction = DIE;
    // Otherwise reaction() would take DIE for a defence under way and skip it.
    isDefending = false;
    reaction();
}

// Other movements

void Char::startStun() {
    play(STUN, 0, STUN_LOOP);
    core::Amf text(core::Amf::Type::Array);
    text["stun"] = true;
    showFlightSymbols(text);
}

void Char::stopStun() {
    if (!fighter) return;
    if (fighter->getDead())
        play(DIE, 0, BODY_REST);
    else
        play(IDLE, 0, IDLE);
}

// Goes through reaction(), so a figure without this label is hidden at once.
void Char::mountDie() {
    pendingReaction = MOUNT_DIE;
    isDefending = false;
    reaction();
}

void Char::gotoLoopAnim(const std::string& label) {
    const bool isStunned = label == IDLE && fighter && fighter->getStun();
    const std::string& loop = label == RESERVE ? RESERVE_LOOP : isStunned ? STUN_LOOP : label;
    // A loop that already runs isn't started again, so this can be called repeatedly without a
    // jerk.
    if (model->getLoopLabel() != loop && has(label)) model->gotoLabel(label, 0, loop);
}

void Char::catchUp() {
    // Keeps him alive through load(), whose reset() lets go of the field.
    const boost::shared_ptr<User> he = fighter;
    if (!he) return;
    if (he->getDead()) {
        if (!he->getBodyRest()) play(DIE, 0, BODY_REST);
    } else if (model->getLoopLabel() == BODY_REST) {
        he->setNeedEnter(false);
        load(he);
    } else if (isRiding && !he->aliveMount()) {
        FightModel::shared()->dispatchEvent(EvtFightMountDied, {{"persId", he->getId()}});
    } else if (model->getLoopLabel() != RESERVE_LOOP) {
        gotoLoopAnim(IDLE);
    }
}

void Char::playEffect(long itemTplId) {
    const ItemTpl* const item = World::sharedInstance()->itemTpls.get(itemTplId);
    if (!item) return;
    if (has(item->getActorSpellLabel())) model->gotoLabel(item->getActorSpellLabel());
    setModelEffect(item->getActorSpellView());
    model->playEffect();
}

void Char::setModelEffect(const std::string& name) {
    if (!name.empty() && fighter) model->setEffect(name);
}

void Char::hideDeadOpponent() {
    // Only an opponent fades, and updateBody() reports the end. Others stay lying and are reported
    // now.
    if (fighter && (fighter->isCurEnemy() || fighter->isObsOpponent()))
        bodyFade = HideBodyTime;
    else
        dispatchEvent(EvtCharActionDone, {{"anim", DIE}});
}

// Time

void Char::setKeyFrameTimeOut(double seconds) {
    keyFrameTimeOut = seconds;
    // Exactly 0 sets it off. update() clamps at 0 for this reason: with 0.01 left and a step of
    // 0.016 a negative rest would be missed.
    if (!seconds) dispatchEvent(EvtPairSignal9, {});
}

void Char::setContactTimeOut(double seconds) {
    contactTimeOut = seconds;
    if (!seconds) forceContact();
}

void Char::forceContact() {
    // CharPair answers the model's contact with the reactions, so those run before the blow is
    // reported as done.
    model->dispatchContact();
    modelAnimationComplete({});
}

void Char::modelAnimationComplete(const std::string& label) {
    if (label == ENTER) {
        arrive();
    } else if (label == DIE) {
        model->stopAnim(BODY_REST);
        if (fighter) {
            fighter->setBodyRest(true);
            hideDeadOpponent();
        }
    } else if (label == MOUNT_DIE) {
        // Stays hidden until reset() shows the model again for the next fighter.
        model->setIsVisible(false);
    } else if (label == BODY_REST) {
        if (model->isMainShown()) model->stopAnim(BODY_REST);
    } else if (label == RESERVE) {
        model->gotoLabel(RESERVE_LOOP, 0, RESERVE_LOOP);
    } else if (label == ESCAPE) {
        setIsVisible(false);
        dispatchEvent(EvtPairSignal10, {});
    }
    // IDLE is a state and not an action, so its rounds aren't reported.
    if (label != IDLE) dispatchEvent(EvtCharActionDone, {{"animation", label}});
}

void Char::update(float dt) {
    updateBody(dt);
    updateSymbols(dt);
    model->update(dt);
    if (keyFrameTimeOut > 0) setKeyFrameTimeOut(std::max(0., keyFrameTimeOut - dt));
    if (contactTimeOut > 0) setContactTimeOut(std::max(0., contactTimeOut - dt));
}

void Char::updateBody(float dt) {
    if (bodyFade <= 0) return;
    bodyFade = std::max(0., bodyFade - dt);
    // Halfway, with 0.1 of 0.2 seconds left, this gives 127 of 255.
    model->setOpacity(static_cast<int>(255 * bodyFade / HideBodyTime));
    if (!bodyFade) dispatchEvent(EvtCharActionDone, {{"anim", DIE}});
}

void Char::updateSymbols(float dt) {
    for (const auto& text : symbols) text->update(dt);
    std::erase_if(symbols, [&](const auto& text) {
        // The list still holds the text here, so it outlives its removal from the scene.
        if (text->isDone()) removeChild(text.get(), false);
        return text->isDone();
    });
}
