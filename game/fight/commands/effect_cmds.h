#pragma once

#include "engine/containers.h"
#include "game/fight/serv_cmd.h"

/// An effect begins.
class EffAddCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

/// An effect ends, and with it all of the same fighter that end in the same moment: one of them can tell that
/// his mount died of it.
class EffDropCmd : public ServEvt {
public:
    EffDropCmd(const std::string& name, BaseEvent* event, const engine::Array* batch);
    void execute() override;

private:
    bool mountDeath = false;
    boost::intrusive_ptr<engine::Array> drops;
};
