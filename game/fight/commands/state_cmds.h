#pragma once

#include "game/fight/serv_cmd.h"

// How the fight stands, whose turn it is, and what his spells cost.

/// The whole fight, when it begins or the player comes back.
class FightStateCmd : public ServEvt {
public:
    FightStateCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

/// Whose turn it is in a duel.
class FightModeCmd : public ServEvt {
public:
    FightModeCmd(const std::string& name, BaseEvent* event, const engine::Array* batch);
    void execute() override;

private:
    bool isMine() const;

    bool hasOppChange = false;
};

class FightInfoCmd : public ServEvt {
public:
    FightInfoCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

class NewRoundCmd : public ServEvt {
public:
    NewRoundCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

class ManaCmd : public ServEvt {
public:
    ManaCmd(const std::string& name, BaseEvent* event);
    void execute() override;
};

class SpellCostCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

class SpellCountChangeCmd : public ServEvt {
public:
    using ServEvt::ServEvt;
    void execute() override;
};

/// A fighter looks different now.
class ViewChangeCmd : public ServEvt {
public:
    ViewChangeCmd(const std::string& name, BaseEvent* event);
    void execute() override;

    /// The screen doesn't hear of it.
    bool getNoDispathSrvEvent() const { return noDispathSrvEvent; }
    void setNoDispathSrvEvent(bool value) { noDispathSrvEvent = value; }

private:
    bool noDispathSrvEvent = false;
};
