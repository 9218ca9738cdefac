#pragma once

#include <boost/smart_ptr/enable_shared_from_this.hpp>
#include <boost/smart_ptr/intrusive_ptr.hpp>
#include <string>

#include "game/core/amf_map.h"
#include "game/core/expression_tree.h"
#include "game/data/forward.h"
#include "game/events/base_event.h"
#include "game/events/records/user_looks.h"
#include "game/fight/fight_effects.h"

class Char;
class FightModel;
class FightMountVO;

/// Where a fighter has a spell from, and how often.
struct SpellSrc {
    RECORD(SpellSrc)
    PROPERTY(long, SrcType, "srcType")
    PROPERTY(long, SrcId, "srcId")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(long, Cnt, "cnt")
};

// An answer to conditions, too.
#define ANSWER(Name, key)                                \
    FIELD(long, m_##Name, key)                           \
    long get##Name() const override { return m_##Name; } \
    void set##Name(long value) { m_##Name = value; }

/// One who takes part in the fight: a player, a bot, a dragon or a mount. FightUsers has them all.
///
/// EvtFightUserChanged on himself tells that something about him has changed, and EvtFightUserDead that he
/// died or rose. Who shows him binds a view instead (setIndices() and the two below), which always has his
/// newest values.
class FightUserVO : public boost::enable_shared_from_this<FightUserVO>,
                    public EventDispatcher,
                    public ExpressionObject {
public:
    FIELDS(FightUserVO)
    static boost::shared_ptr<FightUserVO> create(BaseEvent* record);
    FightUserVO();
    ~FightUserVO() override;

    /// Takes over what a record of the server tells.
    virtual void setUser(BaseEvent* record);
    /// Whether an event of the fight is news, after a record that already had everything up to its own time.
    bool actualData(double time, long evtId) const;
    /// The new maxima that an event brings along.
    void updateHpMpValues(const core::Amf& record);
    /// Who is left without health dies of it.
    void calcHpMpRate();
    void dispatchChange(const EventParams& changes = {});

    // Who he is.
    ANSWER(Id, "id")
    PROPERTY(std::string, Nick, "nick")
    ANSWER(Level, "level")
    ANSWER(Kind, "kind")
    ANSWER(Gender, "gender")
    ANSWER(Rank, "rank")
    ANSWER(Rank2, "rank2")
    PROPERTY(long, Honor2, "honor2")
    PROPERTY(long, Trend, "trend")
    PROPERTY(core::Amf, Clan, "clan")
    PROPERTY(std::string, FightId, "fightId")
    ANSWER(Team, "team")  // 1 or 2
    long getOppTeam() const { return 3 - getTeam(); }
    PROPERTY(long, OwnerId, "ownerId")  // whose dragon or mount he is
    ANSWER(Vurodu, "vurodu")            // 0 for all but dragons
    ANSWER(Bot, "bot")                  // 0 for players
    ANSWER(BotTplId, "botTplId")
    MADE_PROPERTY(const BotTpl*, BotArticle)  // null for players, and when the tables don't know him
    PROPERTY(bool, HaveVurodu, "haveVurodu")
    PROPERTY(long, SummonedVuroduId, "summonedVuroduId")
    PROPERTY(bool, SwitchedToVurodu, "switchedToVurodu")  // his player steers the dragon

    // How he looks and sounds.
    PROPERTY(std::string, Skel, "skel")
    MADE_PROPERTY(std::string, SkelFile)
    PROPERTY(core::Amf, Parts, "parts")
    PROPERTY(UserLooks, Outward, "outward")
    PROPERTY(core::Amf, Sounds, "sounds")
    PROPERTY(bool, Gost, "ghost")
    PROPERTY(bool, Invis, "invis")
    MADE_PROPERTY(bool, Humanoid)
    MADE_PROPERTY(bool, DefaultBody)
    std::string getBodySound() const { return getSound("body", "derm"); }
    std::string getLeftHandSound() const { return getSound("leftHand", "body"); }
    std::string getRightHandSound() const { return getSound("rightHand", "body"); }
    std::string getGenderName() const;

    // How he is.
    ANSWER(Hp, "hp")  // -1 until the server tells it
    /// A mount's follows from its template and what it wears.
    FIELD(long, m_MaxHp, "maxHp")
    long getMaxHp() const override { return m_MaxHp; }
    void setMaxHp(long value) { m_MaxHp = value; }
    ANSWER(Mp, "mp")
    PROPERTY(long, MaxMp, "maxMp")
    MADE_PROPERTY(long, HpRate)  // in hundredths of the maximum
    MADE_PROPERTY(long, MpRate)
    long getDead() const override { return dead; }
    void setDead(long value);
    MADE_PROPERTY(bool, BodyRest)  // he lies on the ground
    PROPERTY(bool, Injured, "injured")
    PROPERTY(bool, NoAssaulted, "noAssaulted")
    PROPERTY(bool, Unbound, "unbound")  // he has left the fight
    MADE_PROPERTY(long, ResurrectItemTplId)

    // His turn.
    PROPERTY(bool, Ready, "ready")
    ANSWER(Active, "active")
    long getRound() const { return round; }
    void setRound(long value);
    const FightStand* getCurStand() const { return curStand; }
    void setCurStand(long standId);
    PROPERTY(long, FightGraphPointId, "fightGraphicsPointId")

    // His spells.
    PROPERTY(AmfLongMap<AmfMap<SpellSrc>>, Spells, "spells")  // by kind of source and source
    PROPERTY(AmfLongMap<double>, SpellCosts, "spellCosts")    // factors, by spell group
    void changeSpellCost(long groupId, double cost);
    PROPERTY(core::Amf, SpellUsedCnt, "spellUsedCnt")
    long getActiveBeltSrcType() const { return activeBeltSrcType; }
    void setActiveBeltSrcType(long value);
    void incItemsUsedCountByTplId(long tplId);
    long itemUsedCountByTplId(long tplId) const;
    void incSpellUsedCountByTplId(long tplId);

    // His opponent.
    PROPERTY(core::Amf, PairState, "pairState")
    const boost::shared_ptr<FightUserVO>& getOppUser() const { return oppUser; }
    void setOppUser(const boost::shared_ptr<FightUserVO>& value) { oppUser = value; }
    /// What the server has told of the next one.
    BaseEvent* getOppData() const { return oppData.get(); }
    void setOppData(BaseEvent* value) { oppData = value; }
    /// The next one takes his place. quiet: he stands there already.
    void applyOppData(bool quiet);
    void destroyOpponent();

    // His mount.
    PROPERTY(core::Amf, Mount, "mount")
    const boost::shared_ptr<FightMountVO>& getMountVO() const { return mountVO; }
    void setMountVO(const boost::shared_ptr<FightMountVO>& value) { mountVO = value; }
    MADE_PROPERTY(bool, ProcessMountDie)
    bool aliveMount() const;
    void clearMount();
    void playMountDie();

    // His effects.
    FightEffects& getFightEffects() { return effects; }
    const FightEffects& getFightEffects() const { return effects; }
    void addEffect(BaseEvent* event);
    /// noMountCheck: his mount's death is told by itself.
    void dropEffects(const engine::Array* events, bool noMountCheck);

    // His figure; null while he isn't on the arena.
    Char* getChar() const { return figure; }
    void setChar(Char* value) { figure = value; }
    MADE_PROPERTY(bool, Init)
    MADE_PROPERTY(bool, InLoading)
    MADE_PROPERTY(bool, NeedEnter)  // he has yet to step onto the arena
    MADE_PROPERTY(bool, NeedDlt)
    MADE_PROPERTY(bool, InAttack)
    MADE_PROPERTY(bool, InReaction)

    // Who shows him. Null unbinds; a view that goes unbinds itself.
    void setIndices(GUIFightIndices* view);
    void setAvatarEffIcons(GUIFightEffects* view);
    void setTrgEffIcons(GUIFightEffects* view);
    /// Unless others show him by now.
    void unbind(const GUIFightIndices* view, const GUIFightEffects* effectsView);
    void updateIndices();
    void updateEffects();
    void addEffectsIndices();

    // What he is to the player, by now.
    bool isMe() const;
    bool isOwner() const;  // the player's hero, whether or not he steers his dragon
    bool isMyVurodu() const;
    bool isCurEnemy() const;
    bool isObserved() const;
    bool isObsOpponent() const;
    bool fromNearPair() const;
    bool fromDistantPair() const;
    bool isFriend() const;
    bool inTarget() const;

    // The record that he was read from last, and whether it already had what earlier events tell.
    BaseEvent* getData() const { return data.get(); }
    void setData(BaseEvent* value) { data = value; }
    MADE_PROPERTY(bool, UrgentCurOff)

    static FightModel* getFightMod();

    // Other answers to conditions.
    long getStun() const override { return effects.getStuns() > 0; }
    long findEffect(long group, long count) const override { return effects.findEffectByGroup(group, count); }
    long getAllyArea() const override;
    long getEnemyArea() const override;
    long spellCountByItemTplId(long tplId) const override;
    long spellUsedCountByTplId(long tplId) const override;
    long checkBotGroupId(long groupId) const override;
    long checkActiveMountWeapon() const override;
    long getOpponentId() const override;
    long getPvP() const override;
    long getTournament() const override;
    long getAreaId() const override;
    long persBotTplIdInTeam(long botTplId, long opposite, long aliveOnly) const override;
    long checkVar(const std::string& name) const override;
    long getAssaultId() const override;
    double getAttr(const std::string& name) const override;
    long getNotClosableFight() const override;

private:
    std::string getSound(const char* part, const char* missing) const;
    void readBotTemplate(long tplId);
    void readPairState(const BaseEvent& record);
    void readMount(const BaseEvent& record);

    long dead = 0, round = 0, activeBeltSrcType = 0;
    const FightStand* curStand = nullptr;
    core::Amf itemsUsedCnt;
    FightEffects effects;
    boost::shared_ptr<FightUserVO> oppUser;
    boost::shared_ptr<FightMountVO> mountVO;
    boost::intrusive_ptr<BaseEvent> data, oppData;
    Char* figure = nullptr;
    boost::weak_ptr<GUIFightIndices> indices;
    boost::weak_ptr<GUIFightEffects> avatarEffIcons, trgEffIcons;
};

#undef ANSWER
