#pragma once

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/frame.h"

class GUIFightBaseControl;
class GUIFightSpellsBar;
class GUIFightStands;
class GUILabel;
class GUIRoundTime;
class GUISpriteButton;
class GUIStateButtonsPad;

/// All that the player does in a fight: his blows at the right, his spells at the left, and between them his
/// mana, the stances, the time, and what else he can do.
class GUIFightControls : public GUIFrame, public EventListener {
public:
    static GUIFightControls* fightControls(int width) { return engine::create<GUIFightControls>(width); }
    explicit GUIFightControls(int width);

    /// Those for whom the player steers now.
    void selectControl();
    void hideCurControl();
    void clear();
    void checkStands();
    /// Whose turn it is.
    void checkNearFightMode();
    void setHintsVisible(bool visible);

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void onEvent(Evt evt, EventDispatcher& sender, const EventParams& params) override;

private:
    void refreshControls();
    void placeControl();
    void removeControl();
    void onAttackNow();
    void onOppWait();
    void onShowStateButton(const EventParams& params);

    engine::intrusive_ptr<GUIFightBaseControl> control;
    GUIFightStands* stands = nullptr;
    GUIStateButtonsPad* stateButtons;
    GUIFightSpellsBar* spells;
    GUIRoundTime* roundTime;
    GUISpriteButton* hintsSwitch;
    GUILabel* hintsLabel;
    bool hintsVisible = true;
};
