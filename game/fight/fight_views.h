#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <boost/smart_ptr/weak_ptr.hpp>
#include <map>

#include "game/core/event_dispatcher.h"

// What the fight asks of those who show its fighters. Either side may go first.

class FightEffectVO;
class FightUserVO;

/// By their ids.
using FightEffectMap = std::map<long, boost::shared_ptr<FightEffectVO>>;

/// Shows a fighter's health and mana. See FightUserVO::setIndices().
class GUIFightIndices {
public:
    GUIFightIndices() = default;
    GUIFightIndices(const GUIFightIndices&) = delete;
    virtual ~GUIFightIndices() = default;

    virtual void setIndices(const boost::shared_ptr<FightUserVO>& fighter) = 0;

private:
    friend class FightUserVO;
    friend class FightBindAvatarCmd;
    const boost::shared_ptr<GUIFightIndices> handle{this, Vesko::SmartPtr::NullDeleter()};
};

/// Shows a fighter's effects. See FightUserVO::setAvatarEffIcons() and setTrgEffIcons().
class GUIFightEffects {
public:
    GUIFightEffects() = default;
    GUIFightEffects(const GUIFightEffects&) = delete;
    virtual ~GUIFightEffects() = default;

    /// clearFirst: in place of those that it shows, not beside them.
    virtual void addEffects(const FightEffectMap& effects, bool clearFirst) = 0;
    virtual void onNewRound() = 0;

private:
    friend class FightUserVO;
    friend class FightBindAvatarCmd;
    const boost::shared_ptr<GUIFightEffects> handle{this, Vesko::SmartPtr::NullDeleter()};
};

/// Shows who fights in the distant pair.
class GUIFightObservers {
public:
    virtual ~GUIFightObservers() = default;
    virtual void charLoading(long persId) = 0;
    virtual void charUnloaded(long persId) = 0;
};
