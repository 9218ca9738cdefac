#pragma once

#include <vector>

#include "game/fight/serv_cmd.h"

/// I, or the one whom I observe, get another opponent: the old ones leave, then the new ones enter.
class PairChangeCmd : public ServEvt, public EventListener {
public:
    PairChangeCmd(const std::string& name, BaseEvent* event);
    ~PairChangeCmd() override;

    void execute() override;
    void result() override;
    void drop() override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

    /// I have nobody to fight with.
    static void nearPairOppWait();

private:
    using Steps = std::vector<BaseServCmd*>;
    using Phase = void (PairChangeCmd::*)();

    void escapePhase();
    void enterPhase();
    /// The next phase begins when all these steps have ended.
    void play(const Steps& steps, Phase next);
    void end();
    void changePairChangeProcessCnt(int change);

    long oppId = 0, obsOppId = 0;
    bool enemyWasObserved = false;
    bool isCounted = false;
    Steps running;
    Phase nextPhase = nullptr;
};
