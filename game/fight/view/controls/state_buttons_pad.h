#pragma once

#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class BaseServCmd;
class GUIFightBaseControl;
class GUISetButton;
class ServCmd;

/// What else the player can do: summon his dragon, and once he has fallen steer it, rise again or leave. The
/// last three take the place of his blows.
class GUIStateButtonsPad : public GUIFrame, public EventListener {
public:
    static GUIStateButtonsPad* stateButtonsPad(int width) {
        return engine::create<GUIStateButtonsPad>(width);
    }
    explicit GUIStateButtonsPad(int width);

    /// Whose place it takes. Null for nobody's.
    void setControl(GUIFightBaseControl* control);
    void setSuperPadVisible(bool visible);
    /// In place of the blows; else those come back.
    void setPadVisible(bool visible);
    void clear();

    // What can be done now.
    void vuroduControl();
    void exitFight();
    void checkResurrection();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    GUISetButton* makeButton(const std::string& color, const std::string& text, int width);
    void onItemStatusChange();
    void onAnswer(const BaseServCmd& command);
    void summon();
    void ask(ServCmd* request);
    void steerDragon();
    void leave();
    void resurrect();

    GUISetButton* summonButton;
    GUIFrame* superPad;
    GUISetButton* vuroduButton;
    GUISetButton* exitButton;
    GUISetButton* resurrectButton;
    engine::intrusive_ptr<GUIFightBaseControl> control;
    bool isAsking = false;  // to steer, to rise or to leave
};
