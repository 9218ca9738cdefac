#pragma once

#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <boost/smart_ptr/shared_ptr.hpp>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <utility>

#include "game/core/amf_map.h"
#include "game/core/event_dispatcher.h"
#include "game/events/base_event.h"
#include "game/fight/fight_users.h"

class Char;
class CharPair;
struct ItemTpl;

/// What the server tells of a fight as a whole.
struct FightHeader {
    RECORD(FightHeader)
    PROPERTY(std::string, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(core::Amf, Vars, "vars")
    PROPERTY(core::Amf, BgInfo, "bgInfo")
    PROPERTY(long, AreaId, "areaId")
    PROPERTY(long, ArenaAreaId, "areaArenaId")  // whose arena it is fought on; 0: that of the area itself
    PROPERTY(long, AssaultId, "assaultId")
    PROPERTY(long, Level, "level")
    MADE_PROPERTY(long, Closed)  // -1: nobody else may join
    PROPERTY(bool, NoUnbind, "noUnbind")
    PROPERTY(bool, Pvp, "pvp")
    PROPERTY(bool, FreeAssault, "freeAssault")
    PROPERTY(bool, NotClosable, "notClosable")
    PROPERTY(bool, NoVuroduSwitch, "noVuroduSwitch")
    PROPERTY(bool, Epic, "epic")
};

struct FightFinishVO {
    RECORD(FightFinishVO)
    PROPERTY(long, WinnerTeam, "winnerTeam")
};

/// The fight that the player is in. Its events go to its own listeners, at once:
///
///     FightModel::shared()->addEventListener(EvtFightUpdated, weakFromThis());
///     if (FightModel::shared()->inFight()) ...
///
/// "I" am the fighter whom the player steers: his hero, or the hero's dragon. The near pair is me and my
/// opponent, the distant pair the one whom I observe and his. All of them can be missing.
class FightModel : public EventDispatcher, public EventListener, public FightHeader {
public:
    using UserPtr = boost::shared_ptr<FightUserVO>;

    static FightModel* shared();
    static void resetSharedInstance();
    /// What figures and the player ask of the fight.
    static void installServices();
    ~FightModel() override;

    bool inFight() const { return started && !finished; }
    /// Nothing can be done in it any more, though the last blow may still be shown.
    bool isOver() const { return !inFight() || getPrepareFinish(); }

    // The fight as a whole.
    /// source: the event that a record was a part of.
    void setState(const core::Amf& state, const BaseEvent* source = nullptr);
    /// Only the header.
    void deserialize(const core::Amf& header);
    void clear();
    void setPersList(const core::Amf& list, const BaseEvent* source = nullptr) { users.init(list, source); }
    FightUsers& getUsers() { return users; }
    bool getStarted() const { return started; }
    void setStarted(bool value) { started = value; }
    bool getFinished() const { return finished; }
    void setFinished(bool value) { finished = value; }
    /// Null before the end of the first fight.
    const FightFinishVO* getFightFinishVO() const { return finish ? &*finish : nullptr; }
    void setFightFinishVO(const FightFinishVO& value);
    MADE_PROPERTY(bool, TeamBattle)     // other players fight on our side
    MADE_PROPERTY(bool, PrepareFinish)  // it is decided, though not all of it was shown yet
    bool isContest() const;
    /// Of a battle that isn't told by rounds, only when anyRound is true.
    bool isTournament(bool anyRound) const;
    double checkVar(const std::string& name) const;

    // Who is who.
    MADE_PROPERTY(long, SelfUserId)
    MADE_PROPERTY(long, SelfUserTeam)
    MADE_PROPERTY(UserPtr, OwnerInfo)  // the hero
    MADE_PROPERTY(UserPtr, SelfInfo)   // me
    MADE_PROPERTY(UserPtr, ObsInfo)    // whom I observe
    MADE_PROPERTY(UserPtr, TrgAllyInfo)
    MADE_PROPERTY(UserPtr, TrgEnemyInfo)
    UserPtr getEnemyInfo() const;
    UserPtr getObsOppInfo() const;
    /// Mine, once I have fallen; null when there is none that I could steer.
    UserPtr getDragonToSteer() const;
    bool isMyId(long id) const { return id == getSelfUserId(); }
    bool isCurEnemyId(long id) const;
    bool isObsId(long id) const;
    bool isObsOppId(long id) const;
    bool fromNearPairId(long id) const;

    // What the server tells of them.
    void selfInfoData(const core::Amf& record, const BaseEvent* source = nullptr);
    void vuroduInfoData(const core::Amf& record, const BaseEvent* source = nullptr);
    /// Takes over from my own record whose turn it is, for how long, and whom I observe.
    void checkPairState();
    void parseSelfPairStateTargets();
    /// An empty record ends the observation. byId: he takes part already.
    void obsInfoData(const core::Amf& record, bool byId, const BaseEvent* source = nullptr);
    /// "persId" 0 drops the target of that team.
    void trgInfoData(const core::Amf& record, bool notify, const BaseEvent* source = nullptr);
    /// The hero stands for himself again.
    void revertSelfInfo();
    /// Chooses a target, or drops it when it is one already.
    void setTargetCommand(const UserPtr& user);

    // Turns.
    MADE_PROPERTY(long, NearPairMode)  // BaseEvent::TypeAttackNow, TypeAttackWait, TypeOppWait or 0
    MADE_PROPERTY(long, DistantPairMode)
    double getRoundTime() const { return roundTime; }  // when the turn ends, in server time
    void setRoundTime(double seconds);
    MADE_PROPERTY(AmfLongMap<long>, NextStands)
    /// waited: seconds since the event came. silent: the controls hear of it later. False when a later turn
    /// has overtaken it.
    bool modeData(const BaseEvent* event, double waited, bool silent);
    void newRound(const core::Amf& record);
    MADE_PROPERTY(bool, CanAttack)
    MADE_PROPERTY(bool, InAttack)       // my blow is on its way to the server
    MADE_PROPERTY(bool, WaitingMyCast)  // it is accepted, but not shown yet
    MADE_PROPERTY(bool, WaitingSwitchedToVurodu)

    // Spells.
    /// Whether a spell or an item can be used now. Unless checkOnly, it also is; but once the fight is
    /// decided, nothing is sent, whatever the answer. place: "book", or where the item lies.
    bool useItem(const std::string& itemId, const ItemTpl* tpl, const std::string& place, bool checkOnly);
    MADE_PROPERTY(AmfLongMap<long>, SpellCD)
    void initSpellGroup();
    /// The group can be used after this round.
    void setSpellGroupRound(long group, long round);
    long getSpellGroupRound(long group) const;
    /// Factor of the mana that its spells cost.
    void setSpellGroupCost(long group, double cost);
    double getSpellGroupCost(long group) const;

    // What I have achieved.
    void setStats(long damage, long killed);
    long getFullDamage() const { return fullDamage; }
    long getKilledUsers() const { return killedUsers; }

    // The arena.
    void setPairs(CharPair* nearPair, CharPair* distantPair);
    CharPair* getNearPair() const { return nearPair.get(); }
    CharPair* getDistantPair() const { return distantPair.get(); }
    /// Where he stands in the distant pair.
    Char* getDistantChar(const UserPtr& user) const;
    MADE_PROPERTY(long, PairChangeProcessCnt)  // changes that came and weren't shown yet
    MADE_PROPERTY(long, ObsNewProcessCnt)
    MADE_PROPERTY(float, AnimLag)  // milliseconds
    /// The device is too slow for what only happens in the distance.
    bool canSkipAnim() const { return getAnimLag() > 500; }

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    struct FightSpellGroup {
        long round = 0;
        double cost = 1;
    };

    FightModel();
    static std::unique_ptr<FightModel>& sharedPtr();
    void setTarget(const UserPtr& target, long team);
    void refreshItemCounts();

    FightUsers users;
    bool started = false, finished = false;
    std::optional<FightFinishVO> finish;
    double roundTime = 0;
    std::pair<double, long> lastTurn;  // server time and id of the event that told it
    std::map<long, FightSpellGroup> spellGroups;
    long fullDamage = 0, killedUsers = 0;
    boost::intrusive_ptr<CharPair> nearPair, distantPair;
};
