#pragma once

#include "game/fight/serv_cmd.h"

class FightUserVO;

/// A fighter loses health, or gets some back.
class DamageCmd : public ServEvt, public EventListener {
public:
    /// async: the queue waits until the dead has fallen.
    DamageCmd(const std::string& name, BaseEvent* event, bool async);

    void execute() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    /// What his figure has to show of it.
    const core::Amf& getReactions() const { return reactions; }
    void setReactions(const core::Amf& value) { reactions = value; }
    void setReaction(const char* name, const core::Amf& value) { reactions[name] = value; }

private:
    void showHit(FightUserVO& he);
    void changeHp(FightUserVO& he) const;
    void changeMountHp(FightUserVO& he) const;
    void playSubEvents() const;
    void checkComplete();
    core::Amf getHit() const;

    core::Amf reactions = core::Amf::Type::Array;
    int pendingAnims = 0;
};
