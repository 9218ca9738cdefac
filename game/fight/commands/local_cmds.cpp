/*
 * Holds the steps that only change what is seen: figures that flee, load or change their pose, the
 * arena, and the widgets bound to a fighter. Fighters are held weakly and looked up again when the
 * step runs, since they may be gone by then. Steps that take time listen to the figure or the
 * arena and end in onEvent(); the others call result() at the end of execute(). Escape and mount
 * death override result() to tidy up the fighter, and skip that by calling the base directly when
 * there is no figure.
 */
#include "game/fight/commands/local_cmds.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/scene/model_mc.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr float EscapeTime = 5, FigureTime = 7, ArenaTime = 30;  // seconds

// Names the step for its fighter at creation, for example "escape (id=12 lvl=5)"; if he is already
// gone, the bare step name remains.
std::string nameOf(const std::string& step, const WeakFighter& fighter) {
    const auto he = fighter.lock();
    if (!he) return step;
    return step + " (id=" + std::to_string(he->getId()) + " lvl=" + std::to_string(he->getLevel()) + ")";
}

/// A movement ends when it is over, or when he has to make room for another one.
void awaitEnd(Char& figure, EventListener& listener) {
    for (const Evt evt : {EvtCharActionDone, EvtCharReady})
        figure.addEventListener(evt, listener.weakFromThis());
}

// The figure is looked up anew, because he may have gone or lost it since awaitEnd().
void forgetEnd(const WeakFighter& fighter, EventListener& listener) {
    const auto he = fighter.lock();
    if (!he || !he->getChar()) return;
    for (const Evt evt : {EvtCharActionDone, EvtCharReady})
        he->getChar()->removeEventListener(evt, listener.weakFromThis());
}

}  // namespace

// EscapeCmd

EscapeCmd* EscapeCmd::create(const WeakFighter& fighter) { return makeCommand<EscapeCmd>(fighter); }

EscapeCmd::EscapeCmd(const WeakFighter& fighter) : BaseServCmd(nameOf("escape", fighter)), fighter(fighter) {
    timeout = EscapeTime;
}

void EscapeCmd::execute() {
    const auto he = fighter.lock();
    if (!he) return BaseServCmd::result();
    // The opponent's panel closes even if he has no figure, so this stands before the check for
    // one.
    if (MainGUI* const screen = World::sharedInstance()->gui(); he->isCurEnemy() && screen)
        if (GUIWidget* const panel = screen->window(MainGUI::Window::OppPanel)) panel->close();
    // The base version is enough here: there is no listener to remove and no figure to reset.
    if (!he->getChar()) return BaseServCmd::result();
    const bool isOutOfSight = !he->fromNearPair() && FightModel::shared()->canSkipAnim();
    // Nothing to play, but our own result() still runs, so that the figure is reset and he has to
    // enter anew next time.
    if (he->getBodyRest() || he->getDead() || isOutOfSight) return result();
    // Listen first, then move: a movement that ends at once is not missed.
    awaitEnd(*he->getChar(), *this);
    he->getChar()->escape();
}

void EscapeCmd::onEvent(Evt, EventDispatcher&, const EventParams&) { result(); }

// Reached from execute() or from either of the two events. The listeners go before reset(), so
// that nothing the figure tells during the reset leads back in here.
void EscapeCmd::result() {
    if (isDone()) return;
    forgetEnd(fighter, *this);
    if (const auto he = fighter.lock()) {
        he->setNeedEnter(true);
        if (he->getChar()) he->getChar()->reset(false);
    }
    BaseServCmd::result();
}

// MountDieCmd

MountDieCmd* MountDieCmd::create(const WeakFighter& fighter) { return makeCommand<MountDieCmd>(fighter); }

MountDieCmd::MountDieCmd(const WeakFighter& fighter)
    : BaseServCmd(nameOf("mountDie", fighter)), fighter(fighter) {
    timeout = FigureTime;
}

void MountDieCmd::execute() {
    const auto he = fighter.lock();
    if (!he || !he->getChar()) return BaseServCmd::result();
    awaitEnd(*he->getChar(), *this);
    he->playMountDie();
}

void MountDieCmd::onEvent(Evt, EventDispatcher&, const EventParams&) { result(); }

// The mount is cleared here and not in execute(), so that it stays until the movement is over.
// EvtFightMountDied comes after that, and its listeners find him on foot. If he has gone, the
// event is still told, but without persId.
void MountDieCmd::result() {
    if (isDone()) return;
    forgetEnd(fighter, *this);
    EventParams params;
    if (const auto he = fighter.lock()) {
        he->clearMount();
        params["persId"] = he->getId();
    }
    FightModel::shared()->dispatchEvent(EvtFightMountDied, params);
    BaseServCmd::result();
}

// LoadCharacterCmd

LoadCharacterCmd* LoadCharacterCmd::create(const WeakFighter& fighter, Char* figure) {
    return makeCommand<LoadCharacterCmd>(fighter, figure);
}

// The figure is held by a counted pointer and lives at least as long as the command. It may be
// null; execute() then ends at once.
LoadCharacterCmd::LoadCharacterCmd(const WeakFighter& fighter, Char* figure)
    : BaseServCmd(nameOf("loadChar", fighter)), fighter(fighter), figure(figure) {
    timeout = FigureTime;
}

void LoadCharacterCmd::execute() {
    const auto he = fighter.lock();
    // Without a near pair nobody is looking at the scene, and nothing is loaded.
    const bool isSeen = FightModel::shared()->getNearPair();
    if (!he || !figure || !isSeen) return result();
    for (const Evt evt : {EvtCharLoaded, EvtCharReady})
        figure->addEventListener(evt, EventListener::weakFromThis());
    // Must come before load(), which gets the fighter with this flag as it stands.
    if (FightModel::shared()->canSkipAnim() && he->fromDistantPair()) he->setNeedEnter(false);
    figure->load(he);
}

void LoadCharacterCmd::onEvent(Evt, EventDispatcher&, const EventParams&) {
    // Whichever of the two comes first ends the command. Both are removed, or the second would
    // call result() again.
    for (const Evt evt : {EvtCharLoaded, EvtCharReady})
        figure->removeEventListener(evt, EventListener::weakFromThis());
    result();
}

// LoadArenaCmd

LoadArenaCmd* LoadArenaCmd::create(Arena* arena) { return makeCommand<LoadArenaCmd>(arena); }

LoadArenaCmd::LoadArenaCmd(Arena* arena) : BaseServCmd("loadArena"), arena(arena) { timeout = ArenaTime; }

void LoadArenaCmd::execute() {
    if (!arena) return result();
    // Registered before load(), in case the graphics are there at once.
    arena->addEventListener(EvtArenaGraphicsLoaded, EventListener::weakFromThis());
    arena->load();
}

void LoadArenaCmd::onEvent(Evt, EventDispatcher&, const EventParams&) {
    arena->removeEventListener(EvtArenaGraphicsLoaded, EventListener::weakFromThis());
    result();
}

// Those that end at once

GotoLoopAnimCmd* GotoLoopAnimCmd::create(const WeakFighter& fighter, const std::string& label) {
    return makeCommand<GotoLoopAnimCmd>(fighter, label);
}

GotoLoopAnimCmd::GotoLoopAnimCmd(const WeakFighter& fighter, const std::string& label)
    : BaseServCmd(nameOf("gotoLoopAnim", fighter)), fighter(fighter), label(label) {}

void GotoLoopAnimCmd::execute() {
    const auto he = fighter.lock();
    // Only the two standing poses are refused to the dead: RESERVE leaves a dead fighter lying,
    // while any other label is still passed on to his figure.
    const bool isStanding = label == ModelLabels::IDLE || label == ModelLabels::RESERVE;
    if (he && he->getChar() && !(he->getDead() && isStanding)) he->getChar()->gotoLoopAnim(label);
    result();
}

CatchUpCmd* CatchUpCmd::create(const WeakFighter& fighter) { return makeCommand<CatchUpCmd>(fighter); }

CatchUpCmd::CatchUpCmd(const WeakFighter& fighter)
    : BaseServCmd(nameOf("catchUp", fighter)), fighter(fighter) {}

void CatchUpCmd::execute() {
    const auto he = fighter.lock();
    if (he && he->getChar()) he->getChar()->catchUp();
    // Told for my own fighter even when he has no figure to catch up.
    if (he && he->isMe()) FightModel::shared()->dispatchEvent(EvtFightEffectsDropped, {});
    result();
}

FightBindAvatarCmd* FightBindAvatarCmd::create(const WeakFighter& fighter, GUIFightIndices* indices,
                                               GUIFightEffects* effects) {
    return makeCommand<FightBindAvatarCmd>(fighter, indices, effects);
}

// Keeps weak pointers only, because a widget may be destroyed before the command's turn. execute()
// then passes null, just as for a widget that was never given.
FightBindAvatarCmd::FightBindAvatarCmd(const WeakFighter& fighter, GUIFightIndices* indices,
                                       GUIFightEffects* effects)
    : BaseServCmd(nameOf("fightBindAvatar", fighter)),
      fighter(fighter),
      indices(indices ? indices->handle : nullptr),
      effects(effects ? effects->handle : nullptr) {}

void FightBindAvatarCmd::execute() {
    if (const auto he = fighter.lock()) {
        he->setIndices(indices.lock().get());
        he->setAvatarEffIcons(effects.lock().get());
        // Comes after the binding, so that the new widgets are filled and not the former ones.
        he->updateIndices();
        he->updateEffects();
    }
    result();
}

ItemStatusDispatchCmd* ItemStatusDispatchCmd::create() { return makeCommand<ItemStatusDispatchCmd>(); }

void ItemStatusDispatchCmd::execute() {
    FightModel::shared()->dispatchEvent(EvtFightUpdated, {});
    result();
}
