/*
 * Runs the fight screen from the events of the model and the arena. When a fight's state is
 * applied, startFight queues the loading of the arena and the figures; once the arena reports its
 * graphics, the screen is laid out to the arena's size and the main screen is put into its Fight
 * state. From then on update drives the figures, the camera and the music. The end of a fight
 * starts a countdown that leads back to the Normal state, while stopFight is what empties the
 * screen. isIdle keeps a repeated event from starting a running fight anew.
 */
#include "game/fight/view/fight_widgets.h"

#include <algorithm>

#include "engine/sound.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/events/records/result_data.h"
#include "game/fight/commands/local_cmds.h"
#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/read_key.h"
#include "game/fight/view/controls/fight_controls.h"
#include "game/fight/view/controls/fight_popups.h"
#include "game/fight/view/scene/arena.h"
#include "game/fight/view/scene/char.h"
#include "game/fight/view/scene/char_pair.h"
#include "game/fight/view/scene/pairs.h"
#include "game/fight/view/teams/fight_team.h"
#include "game/fight/view/teams/obs_avatar.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr int ArenaWidth = 740, ArenaHeight = 430;
constexpr int SmallScreen = 720;  // lower ones show the arena smaller
constexpr float SmallScale = 0.75f;
constexpr int BlowsWidth = 110;                             // there they are as high as the scene
constexpr float AfterStartTune = 1.5f, BetweenTunes = 120;  // seconds
constexpr float ResultsTime = 10, NoticeTime = 2;           // seconds

FightModel& fight() { return *FightModel::shared(); }
FightController& queue() { return *FightController::shared(); }

// Options of a queued command travel as a map, here with one entry.
core::Amf option(const char* name, bool value) { return std::map<std::string, core::Amf>{{name, value}}; }

}  // namespace

GUIFightWidgets::GUIFightWidgets()
    : topPanelHeight(screen().getTopPanelHeight()),
      backTile(Tileset::tilesetWithBody(0, "static/data/gui/fight/tile2.png")),
      observers(GUIObsAvatarsPad::obsAvatarsPad()) {
    beginClosed();
    setPosition(0, screen().getHeight() - topPanelHeight, Place::Left | Place::Top);
    setWidth(screen().getWidth());
    addChild(backTile, -1);
    addArena();

    const int half = topPanelHeight / 2;
    allies = GUIFightTeam::fightTeam(true, half, half);
    allies->setPosition(0, -half, Place::BottomLeft);
    addWidget(allies);
    enemies = GUIFightTeam::fightTeam(false, half, half);
    enemies->setPosition(getWidth(), -half, Place::Bottom | Place::Right);
    addWidget(enemies);

    // The controls and popups get the width that the two teams leave free, so the teams have to be
    // made first.
    const int between = getClientWidth() - allies->getWidth() - enemies->getWidth();
    controls = GUIFightControls::fightControls(between);
    controls->setPosition(getWidth() / 2, 0, Place::CentreX | Place::Bottom);
    popups = GUIFightPopups::fightPopups(between);
    popups->setPosition(getWidth() / 2, -50, Place::CentreX | Place::Bottom);
    addWidget(controls);
    addWidget(observers);
    addWidget(popups);

    // EvtFightUserDead isn't listed here, because it is heard from the player's own user:
    // createMyChar subscribes to it there.
    for (const Evt evt : {EvtFightStateApplied, EvtFightFinished, EvtFightVuroduInfo, EvtFightUserResurrected,
                          EvtFightViewChanged, EvtFightUserList, EvtFightObserverNew, EvtFightStateChanging,
                          EvtFightMountDied, EvtFightObserveSet, EvtFightViewUrgent, EvtFightResults})
        fight().addEventListener(evt, EventListener::weakFromThis());
    arena->addEventListener(EvtArenaGraphicsLoaded, EventListener::weakFromThis());
    Model::sharedInstance()->addEventListener(EvtGameEntered, EventListener::weakFromThis());
}

GUIFightWidgets::~GUIFightWidgets() = default;

void GUIFightWidgets::addArena() {
    // The pairs need the observers' pad, which the constructor's initializer has made by now,
    // though it becomes a widget later.
    pairs = Pairs::pairs(observers);
    arenaWindow = frame(ArenaWidth, ArenaHeight);
    arenaWindow->addTileset(
        Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/arealinks/locFrame", Tileset::ATLAS1));
    arenaWindow->setIsClipChildren(true, true);
    arenaWindow->setClientMargin(12, 12, 12, 12);
    // Lowered by its own bottom margin, so that the inside of the window, not its frame, begins at
    // the screen's lower edge.
    arenaWindow->setPosition(getWidth() / 2, -arenaWindow->getClientBottom(), Place::CentreX | Place::Bottom);
    addWidget(arenaWindow);
    arenaHolder = engine::create<engine::Node>();
    // Anchored at the middle of its lower edge: when onArenaLoadComplete scales it, the arena
    // stays centred and keeps standing on the ground line.
    arenaHolder->setAnchorPoint({0.5f, 0});
    arenaWindow->addChild(arenaHolder);
    arena = Arena::createArena(pairs->getNearPair(), pairs->getDistantPair());
    arenaHolder->addChild(arena.get());
}

void GUIFightWidgets::hideFightHints(bool hide) { controls->setHintsVisible(!hide); }
void GUIFightWidgets::showFightAllyDeads(bool show) { allies->showDeads(show); }
void GUIFightWidgets::showFightEnemyDeads(bool show) { enemies->showDeads(show); }

void GUIFightWidgets::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    switch (evt) {
        case EvtFightUserDead: return onMyDeath();
        case EvtFightStateChanging: return stopFight();
        case EvtGameEntered:  // the fight can have ended without him
            if (!fight().inFight()) stopFight();
            return;
        case EvtFightStateApplied: return startFight();
        case EvtFightFinished: return onFightFinish();
        case EvtFightResults: return onNotice(eventParam<FightResultVO>(params, "vo"));
        case EvtArenaGraphicsLoaded: return onArenaLoadComplete();
        case EvtFightViewUrgent: return onArenaMove();
        case EvtFightVuroduInfo: createMyChar(); return checkForCreateEnemy();
        case EvtFightUserResurrected:
        case EvtFightUserList: return createMyChar();
        case EvtFightObserveSet:
            deleteDistantPair();
            // Without an opponent the player would have nothing in front of him, so the window
            // opens, unless a switch is still being waited for.
            if (!fight().getEnemyInfo() && !fight().getWaitingSwitchedToVurodu()) popups->showObsInfoWindow();
            return;
        case EvtFightObserverNew:
            popups->hideWindow();
            deleteDistantPair();
            return checkObsState();
        case EvtFightMountDied:
            // An event without the id is ignored, and so is an id that no user has:
            // reloadCharacter checks for null.
            if (const long* const id = findEventParam<long>(params, "persId"))
                reloadCharacter(fight().getUsers().getUser(*id), option("foremost", true));
            return;
        case EvtFightViewChanged:
            if (const auto* const amf = findEventParam<core::Amf>(params, "amf"))
                reloadCharacter(fight().getUsers().getUser(readKey<long>(*amf, "id")), option("async", true));
            return;
        default: break;
    }
}

// The course of a fight

void GUIFightWidgets::startFight() {
    if (!isIdle || !fight().getSelfInfo()) return;
    // stopFight leaves this countdown as it is, so the rest of an earlier one has to go before the
    // new fight opens.
    resultsTime = 0;
    queue().addAsyncCmd(LoadArenaCmd::create(arena.get()));
    // Has to come before the figures: createMyChar and checkForCreateEnemy do nothing while the
    // model has no near pair.
    fight().setPairs(pairs->getNearPair(), pairs->getDistantPair());
    createMyChar();
    if (fight().getSelfInfo()->getReady() || fight().getPrepareFinish()) {
        queue().addSyncCmd(ItemStatusDispatchCmd::create());
    } else {
        // Readiness is queued behind the player's own figure and ahead of the item states. If he
        // is ready already, or the fight is about to finish, it isn't sent again.
        queue().addAsyncCmd(ServCmd::createFightReady());
        queue().addSyncCmd(ItemStatusDispatchCmd::create(), option("urgent", false));
    }
    checkForCreateEnemy();
    checkObsState();
    if (fight().getPrepareFinish()) onFightFinish();
    // Set after onFightFinish, which makes the screen idle: a fight that is finishing as it starts
    // still counts as running here, so the same event coming again doesn't load it twice.
    isIdle = false;
}

/// The one whom the player steers: his hero, or the dragon.
void GUIFightWidgets::createMyChar() {
    // User lists and resurrections can be told after stopFight has taken the pairs away; they end
    // here.
    if (!fight().getSelfInfo() || !fight().getNearPair()) return;
    controls->selectControl();
    controls->checkStands();
    controls->checkNearFightMode();
    popups->checkNearPairMode();
    // The listener moves from the former user to the present one, since getSelfInfo can return
    // another. Removing it first also covers the case that both are the same.
    if (me) me->removeEventListener(EvtFightUserDead, EventListener::weakFromThis());
    me = fight().getSelfInfo();
    me->addEventListener(EvtFightUserDead, EventListener::weakFromThis());
    loadCharacter(me, pairs->getNearPair()->getLeftChar());
}

void GUIFightWidgets::checkForCreateEnemy() {
    if (fight().getNearPair()) loadCharacter(fight().getEnemyInfo(), pairs->getNearPair()->getRightChar());
}

void GUIFightWidgets::checkObsState() {
    const auto observed = fight().getObsInfo();
    if (!observed) return;
    // The watched user already stands in the near pair as the opponent, so nothing is loaded into
    // the distant one.
    if (observed->isCurEnemy()) return observed->setNeedEnter(true);
    loadCharacter(observed, fight().getDistantChar(observed));
    loadCharacter(fight().getObsOppInfo(), fight().getDistantChar(fight().getObsOppInfo()));
}

void GUIFightWidgets::loadCharacter(const User& user, Char* figure) {
    // Null is a normal case here: there may be no opponent yet, or nobody against the one being
    // watched.
    if (user) queue().addAsyncCmd(LoadCharacterCmd::create(user, figure));
}

void GUIFightWidgets::reloadCharacter(const User& user, const core::Amf& options) {
    // Replaces the figure that the user already has. Who has none is passed over; he gets his
    // figure through loadCharacter.
    if (!user || !user->getChar()) return;
    user->setReady(true);
    user->setNeedEnter(false);
    user->updateIndices();
    queue().addSyncCmd(LoadCharacterCmd::create(user, user->getChar()), options);
}

// Empties the distant pair but keeps its objects, so that checkObsState can fill the same figures
// with the next duel.
void GUIFightWidgets::deleteDistantPair() {
    observers->clear();
    pairs->getDistantPair()->getLeftChar()->reset(false);
    pairs->getDistantPair()->getRightChar()->reset(false);
}

void GUIFightWidgets::onMyDeath() {
    // One death is enough: the listener goes now and comes back with the next createMyChar, for
    // instance after a resurrection.
    if (me) me->removeEventListener(EvtFightUserDead, EventListener::weakFromThis());
    if (!fight().getEnemyInfo()) popups->showObsInfoWindow();
}

void GUIFightWidgets::onFightFinish() {
    silence = musicDelay = 0;
    // Lets the next fight start, though the figures of this one stay in view until stopFight.
    isIdle = true;
    resultsTime = ResultsTime;
    popups->showWaitingResult();
    controls->hideCurControl();
}

/// No window with results will open, and no other round begins.
void GUIFightWidgets::onNotice(const FightResultVO& result) {
    // Shortens a running countdown and can't start or lengthen one: 10 seconds become 2, 1.2 stay
    // 1.2, and 0 stays 0.
    if (result.getFightId() == fight().getId() && result.getNextFightId().empty())
        resultsTime = std::min(resultsTime, NoticeTime);
}

void GUIFightWidgets::stopFight() {
    // Can run with no fight on the screen, as both events and onClose lead here, hence the check
    // for null.
    if (me) me->removeEventListener(EvtFightUserDead, EventListener::weakFromThis());
    me.reset();
    isIdle = true;
    silence = musicDelay = 0;
    if (GUIWidget* const opponent = screen().window(MainGUI::Window::OppPanel)) opponent->close();
    popups->hideWindow();
    arena->unload();
    controls->clear();
    observers->clear();
    allies->clear();
    enemies->clear();
    pairs->getNearPair()->destroy();
    pairs->getDistantPair()->destroy();
    fight().setPairs(nullptr, nullptr);  // whatever else is told needs no figures
    // The caches are cleared after the arena is unloaded and the pairs are destroyed; earlier,
    // their animations and textures could still count as used.
    SkeletonAnimationManager::sharedInstance()->removeUnusedAnimations();
    SkeletonDecorationManager::sharedInstance()->removeUnusedDecorators();
    cameraOffset = cameraTarget = pairOffset = 0;
    Image::removeUnusedTextures();
}

void GUIFightWidgets::onClose() {
    GUIFrame::onClose();
    stopFight();
}

// The arena

void GUIFightWidgets::onArenaLoadComplete() {
    // The fight can end while its arena is loading. Then the screen isn't opened at all.
    if (fight().isOver()) return stopFight();  // the player stays where he is
    const float scale = screen().getHeight() < SmallScreen ? SmallScale : 1;
    const engine::Size size = arena->getContentSize();
    setHeight(int(size.height * scale));
    backTile->setContentSize({getWidth(), getHeight() + topPanelHeight});
    // On a screen 700 high the scale is 0.75 and the window 740 * 0.75 = 555 wide; at exactly 720
    // it keeps its 740. Both margins are added to the height, so that the inside is as high as the
    // scene.
    arenaWindow->setWidthAndHeight(
        int(ArenaWidth * scale), getHeight() + arenaWindow->getClientBottom() + arenaWindow->getClientTop());
    arenaHolder->setContentSize(size);
    arenaHolder->setScale(scale);
    arenaHolder->setPosition({float(arenaWindow->getWidth() / 2), float(arenaWindow->getClientBottom())});
    arena->setPosition({0, 0});
    controls->setHeight(getHeight());
    // On a low screen the blows reach up to the observers' row, so 110 is left free on both sides,
    // 220 in all.
    observers->setWidth(controls->getWidth() - (scale < 1 ? 2 * BlowsWidth : 0));
    observers->setPosition(getWidth() / 2, getHeight() - (scale < 1 ? 0 : 10), Place::CentreX | Place::Top);
    allies->setHeight(getHeight() + topPanelHeight);
    enemies->setHeight(getHeight() + topPanelHeight);
    popups->setHeight(getHeight());
    screen().setState(MainGUI::Fight);
    // Without music musicDelay stays 0, which keeps updateMusic quiet too.
    if (!World::sharedInstance()->user()->isMusicEnabled()) return;
    engine::Sound::shared().playMusic("static/data/sounds/start_fight.mp3", false);
    musicDelay = AfterStartTune;
}

/// Who has no opponent sees the duel that he watches. Otherwise both fit, and no button covers his own.
void GUIFightWidgets::onArenaMove() {
    float shift = 0;
    cameraTarget = 0;
    if (!fight().getEnemyInfo()) {
        shift = 100;
        // The arena is given its shift at once, while the camera glides to this target in sliding,
        // frame by frame.
        cameraTarget = -180;
    }
    arena->moveArenaTo(shift);
}

void GUIFightWidgets::updateClosed(float dt) {
    // update calls this as well, so the arena gets its time both before the screen opens and
    // after.
    arena->update(dt);
    if (fight().isOver()) arena->stopWaiting();
    GUIFrame::updateClosed(dt);
}

void GUIFightWidgets::update(float dt) {
    updateClosed(dt);
    // While the screen is closed the countdown to leave stands still, along with camera and music.
    if (getIsOpen()) {
        pairs->update(dt);
        updateCamera(dt);
        updateMusic(dt);
        awaitResults(dt);
    }
    GUIFrame::update(dt);
}

void GUIFightWidgets::updateCamera(float dt) {
    constexpr float Follow = 0.5f * 1.25f;
    const CharPair& duel = *pairs->getNearPair();
    // With centres at 300 and 340 the offset is (300 - 340) * 0.625 = -25. It is stored before
    // sliding, which uses it in the same frame.
    moveCamera((duel.getLeftCenter().x - duel.getRightCenter().x) * Follow);
    sliding(dt);
}

void GUIFightWidgets::sliding(float dt) {
    cameraOffset = glide(cameraOffset, cameraTarget, dt);
    // Only cameraOffset is smoothed. The pair's offset is added as it is, so the camera keeps up
    // with the duel.
    arena->moveCameraTo(cameraOffset + pairOffset);
}

void GUIFightWidgets::updateMusic(float dt) {
    engine::Sound& sound = engine::Sound::shared();
    if (musicDelay <= 0 || sound.isMusicPlaying() || !World::sharedInstance()->user()->isMusicEnabled())
        return;
    // Silence is counted while no music plays. The battle tune therefore comes 1.5 seconds after
    // the opening one has ended, and later ones 120 seconds after the one before.
    silence += dt;
    if (silence < musicDelay) return;
    silence = 0;
    musicDelay = BetweenTunes;
    sound.playMusic("static/data/sounds/battle_bg.mp3", false);
}

/// Results can be late, or only a notice: the player isn't held for them.
void GUIFightWidgets::awaitResults(float dt) {
    // Zero or less means that no countdown runs, so the state is changed once and not again in the
    // next frame.
    if (resultsTime <= 0) return;
    if (screen().isFightResultOpen()) {
        resultsTime = 0;
    } else if ((resultsTime -= dt) <= 0) {
        screen().setState(MainGUI::Normal);
    }
}
