#pragma once

#include <string>

#include "game/gui/kit/showing.h"
#include "game/gui/lists/scroll_panel.h"
#include "game/screens/main/game_window.h"

class ActionPointer;
class GUILabel;
class GUISpriteButton;

/// A button of the menu. It reports to the main screen, once the player has reached its level.
class GUIButtonPanelItem : public GUIScrollItem {
public:
    /// code: under which the tables have its level.
    GUIButtonPanelItem(const std::string& picture, const std::string& title, const std::string& code, int id);

    void setHilight(const TargetObjectVO& target);
    void removeHilight();
    /// Tinted as long as it is locked.
    void refreshColor();
    void setItemOpacity(int opacity) override;
    void setItemColor(const engine::Rgb& color) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    std::string title, code;
    GUISpriteButton* pictureButton;
    GUILabel* captionLabel;
    ActionPointer* hintPointer;
};

/// The menu at the right edge, between the chat and the top bar.
class GUIButtonPanel : public Gui::Showing<GUIScrollPanel>, public GameWindow {
public:
    GUIButtonPanel();

    /// By one button, while another panel stands above it.
    void setIsShortened(bool value) { isShortened = value; }

    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;
    void update(float dt) override;

protected:
    void fill() override;

private:
    void fitBetweenBars();
    void leadToGoal();

    bool isShortened = false;
    // The place of the button that a quest needs, -1 for none: now, and when the menu last led there.
    int marked = -1, known = -1;
};
