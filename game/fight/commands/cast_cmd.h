#pragma once

#include <boost/smart_ptr/weak_ptr.hpp>
#include <vector>

#include "game/fight/serv_cmd.h"

class FightUserVO;
struct ItemTpl;

/// One fighter strikes or casts, another one feels it. What it does to them is seen when it lands.
class CastCmd : public ServEvt, public EventListener {
public:
    static CastCmd* create(const std::string& name, BaseEvent* event);
    CastCmd(const std::string& name, BaseEvent* event);

    void execute() override;
    void execInternalEvents();
    void result() override;
    void drop() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    using User = boost::shared_ptr<FightUserVO>;

    void addPart(core::Amf record);
    void addGrowth(const FightUserVO& he);
    /// What the target has to show of it.
    core::Amf readSubEvents();
    void countUse(const ItemTpl& spell) const;
    void show(const ItemTpl& spell, core::Amf reactions);
    bool isNewsFor(const FightUserVO& he) const;
    bool isMine() const;
    bool concernsMe() const;
    bool isMissed() const;

    const boost::weak_ptr<FightUserVO> caster, target;
    std::vector<BaseServCmd*> internalEvents;
    const bool hasReflect;
    bool spellFinishTurn = false;
    bool isCounted = false, isTold = false;  // for the statistics; that I can go on
    int pendingAnims = 0;
    long mp = 0;
};

/// What a spell looks like that nobody casts.
class AddAnimCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};
