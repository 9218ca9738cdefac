#pragma once

#include <string>

#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/sprite_button.h"

class GUILabel;

/// What the player can do in his turn: a picture, with a hint beside it.
class GUIFightAttackButton : public GUISpriteButton {
public:
    GUIFightAttackButton();

    // The lines of the hint; an empty text leaves its line out.
    void setTitle(const std::string& text) { setHint(title, text); }
    void setBonus(const std::string& text) { setHint(bonus, text); }
    void setHintsVisible(bool visible);

    /// What the server gets to hear when it is pressed.
    long getSrcId() const { return srcId; }
    virtual void setSrcId(long id) { srcId = id; }

    void showPointer(bool show);
    void update(float dt) override;
    /// The player knows it by heart, and may press it the moment it comes.
    void listTouchable(const engine::Point&, const engine::Rect&, std::vector<Gui::Touchable>&) override {}

private:
    void setHint(GUILabel* label, const std::string& text);

    GUIFrame* hint;
    GUILabel* title;
    GUILabel* bonus;
    long srcId = 0;
    engine::intrusive_ptr<ActionPointer> pointer;
};

class GUIFightTurnButton : public GUIFightAttackButton {
public:
    static GUIFightTurnButton* fightTurnButton() { return engine::create<GUIFightTurnButton>(); }
    GUIFightTurnButton();
};
