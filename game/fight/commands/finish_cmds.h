#pragma once

#include "game/fight/serv_cmd.h"

struct FightResultVO;

/// The fight is decided: at once for new commands, in its turn for the eye.
class FightFinishCmd : public ServEvt {
public:
    FightFinishCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

/// What the player has gained and lost.
class FightResultsCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
    void drop() override;

private:
    const FightResultVO& keep() const;
};
