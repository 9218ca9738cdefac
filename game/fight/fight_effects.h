#pragma once

#include <string>

#include "game/core/event_dispatcher.h"
#include "game/core/record.h"
#include "game/fight/fight_views.h"

class BaseEvent;
struct ItemTpl;
namespace engine {
class Array;
}

/// What an item or a spell has left on a character. Tells its listeners when it was renewed or is gone.
class BaseEffectVO : public EventDispatcher {
public:
    FIELDS(BaseEffectVO)
    BaseEffectVO() = default;
    explicit BaseEffectVO(const BaseEvent& event);

    /// Takes over what the record tells.
    virtual void deserialize(const core::Amf& record);

    PROPERTY(long, Id, "id")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(bool, AnyDrop, "anyDrop")
    PROPERTY(long, InjuryId, "injuryId")
};

/// An effect on a fighter, for the length of a fight at most.
class FightEffectVO : public BaseEffectVO {
public:
    /// What an immunity covers.
    enum Cover { First = 1, Second = 2, Both = 3 };

    FIELDS(FightEffectVO)
    explicit FightEffectVO(const core::Amf& record);
    /// It never ends sooner than was told before.
    void deserialize(const core::Amf& record) override;

    PROPERTY(long, TargetId, "targetId")
    PROPERTY(long, MaxHp, "maxHp")
    MADE_PROPERTY(long, DropRound)
    PROPERTY(double, CreateTime, "createTime")  // of the server
    MADE_PROPERTY(double, ExpireTime)
    PROPERTY(long, Immuns, "immuns")     // a mask of damage types
    MADE_PROPERTY(long, DirectValue)     // immune to direct spells, to all others, or to both
    MADE_PROPERTY(long, BotCastValue)    // to what bots cast, to what others cast, or to both
    PROPERTY(std::string, Type, "type")  // "stuns", "mounts" or other
};

/// All effects on one fighter.
class FightEffects {
public:
    MADE_PROPERTY(long, Immuns)
    MADE_PROPERTY(long, Direct)
    MADE_PROPERTY(long, BotCast)
    MADE_PROPERTY(long, Stuns)          // how many stun him
    MADE_PROPERTY(long, MountEffectId)  // what keeps him in the saddle; 0 for nothing

    /// In place of those that he has.
    void addEffects(const core::Amf& table, long targetId);
    void addEffect(const core::Amf& record);
    void putEff(const boost::shared_ptr<FightEffectVO>& effect);
    /// By the "id" of the event. False when he hasn't got it.
    bool dropEffect(const BaseEvent* event);
    void dropEffects(const engine::Array* events);
    void clearEffects();

    /// Null when he hasn't got it.
    FightEffectVO* getEffectById(long id) const;
    const FightEffectMap& getEffects() const { return effects; }
    void updateImmuns();
    void updateImmunByEffect(const FightEffectVO& effect);
    /// Whether so many of them belong to a spell group.
    bool findEffectByGroup(long groupId, long count) const;
    bool checkImmuns(const ItemTpl* spell, bool casterIsBot) const;

private:
    FightEffectMap effects;
};
