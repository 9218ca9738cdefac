#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>

#include "game/core/amf.h"
#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class Arena;
class Char;
class FightUserVO;
class GUIFightControls;
class GUIFightPopups;
class GUIFightTeam;
class GUIObsAvatarsPad;
class Pairs;
struct FightResultVO;

/// The screen of a fight: the arena, and around it all that the player reads and does. It waits closed for
/// the next fight, and opens when that fight's arena is there.
class GUIFightWidgets : public GUIFrame, public EventListener {
public:
    static GUIFightWidgets* fightWidgets() { return engine::create<GUIFightWidgets>(); }
    GUIFightWidgets();
    ~GUIFightWidgets() override;

    // What the player has chosen.
    void hideFightHints(bool hide);
    void showFightAllyDeads(bool show);
    void showFightEnemyDeads(bool show);

    /// How far to the side the duel has moved: the camera follows it.
    void moveCamera(float x) { pairOffset = x; }
    /// One step of the camera.
    void sliding(float dt);

    /// Ends the fight on the screen, whatever became of it.
    void onClose() override;
    void update(float dt) override;
    void updateClosed(float dt) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    using User = boost::shared_ptr<FightUserVO>;

    void addArena();
    void startFight();
    void stopFight();
    void onFightFinish();
    void onNotice(const FightResultVO& result);
    void createMyChar();
    void checkForCreateEnemy();
    void checkObsState();
    void loadCharacter(const User& user, Char* figure);
    void reloadCharacter(const User& user, const core::Amf& options);
    void deleteDistantPair();
    void onMyDeath();

    void onArenaLoadComplete();
    void onArenaMove();
    void updateCamera(float dt);
    void updateMusic(float dt);
    void awaitResults(float dt);

    const int topPanelHeight;
    boost::intrusive_ptr<Pairs> pairs;
    boost::intrusive_ptr<Arena> arena;
    Tileset* backTile;
    GUIFrame* arenaWindow;
    engine::Node* arenaHolder;
    GUIObsAvatarsPad* observers;
    GUIFightTeam* allies;
    GUIFightTeam* enemies;
    GUIFightControls* controls;
    GUIFightPopups* popups;

    bool isIdle = true;  // no fight runs on the screen
    User me;             // whose death it waits for
    float cameraOffset = 0, cameraTarget = 0, pairOffset = 0;
    float silence = 0, musicDelay = 0;  // seconds; no delay: no music
    float resultsTime = 0;              // seconds until the player may go without them
};
