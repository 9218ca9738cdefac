#pragma once

#include "game/fight/serv_cmd.h"

class FightUserVO;

// Who takes part, whom the player observes and aims at, and who rises again.

class PersListCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

/// One has joined or changed.
class PersListChangeCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

/// Health and mana of many, in hundredths.
class PersListStateCmd : public ServEvt {
public:
    PersListStateCmd(const std::string& name, BaseEvent* event);
    void execute() override;

private:
    bool isOutdated(const FightUserVO& he) const;
};

/// One has left the fight.
class PersUnboundCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

class ObsNewCmd : public ServEvt {
public:
    ObsNewCmd(const std::string& name, BaseEvent* event);
    ~ObsNewCmd() override;
    void execute() override;
    void drop() override;

private:
    void count(int change);
    bool isCounted = false;
};

/// Whom a fighter gets as his next opponent.
class OppNewCmd : public ServEvt {
public:
    OppNewCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

class TrgNewCmd : public ServEvt {
public:
    TrgNewCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

/// The player steers his dragon now.
class PersVuroduInfoCmd : public ServEvt {
public:
    PersVuroduInfoCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

class ResurrectCmd : public ServEvt {
public:
    ResurrectCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};
