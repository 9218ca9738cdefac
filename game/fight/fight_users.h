#pragma once

#include <boost/smart_ptr/shared_ptr.hpp>
#include <map>
#include <optional>

#include "game/core/event_dispatcher.h"

class BaseEvent;
class FightUserVO;
namespace core {
class Amf;
}

/// Everybody who takes part in the fight. The fight's model tells who came (EvtFightUserAdded), who leaves
/// (EvtFightUserRemoved) and that somebody died or rose (EvtFightUsersChanged).
class FightUsers : public EventListener {
public:
    using Map = std::map<long, boost::shared_ptr<FightUserVO>>;

    /// The whole list of the server. Those who are known already keep their records, with figure and views.
    void init(const core::Amf& list, const BaseEvent* source = nullptr);
    void clear();

    /// Makes or updates the fighter that the record is about.
    boost::shared_ptr<FightUserVO> setUser(BaseEvent* record);
    boost::shared_ptr<FightUserVO> addUser(const boost::shared_ptr<FightUserVO>& user);
    /// Empty when he doesn't take part.
    boost::shared_ptr<FightUserVO> getUser(long id) const;
    void removeUser(long id);
    const Map& collection() const { return users; }

    /// Another player fights on our side.
    bool checkTeamBattle() const;
    /// Two or more opponents are left, or the player's own one lies on the ground.
    bool checkOppTeamMass() const;
    long getUserCntByTeam(long team) const;
    long getUserDeadCntByTeam(long team) const;

    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void forget(FightUserVO& user);
    template <class Test>
    long count(long team, Test test) const;

    Map users;
    std::optional<long> leaving;
};
