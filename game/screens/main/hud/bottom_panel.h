#pragma once

#include <string>

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/screens/main/game_window.h"

class ActionPointer;
class GUIBeltProgress;
class GUIItemCells;
class GUILabel;
class GUIProgressIndicator;

/// The bag, with a gauge of how full it is.
class GUIBagButton : public GUIFrame {
public:
    GUIBagButton();

    void refresh();
    void showActiveTicker(bool show);
    void setColor(const engine::Rgb& value);
    void setIsTouched(bool touched) override;

private:
    /// One for a bag with room in it, one for a full bag.
    struct Gauge {
        GUIProgressIndicator* indicator;
        GUISprite* ticker;
        GUILabel* label;
    };

    Gauge addGauge(const std::string& suffix, const std::string& tickerSuffix, const engine::Rgb& fill);
    void updateColors();

    Gauge green, red;
    engine::Rgb color;
};

/// Switches between the player's two belts.
class GUIBeltSwitcher : public GUISpriteButton {
public:
    GUIBeltSwitcher();

    void switchBelt(const std::string& belt);

private:
    GUISprite* addMark(const std::string& name, int offset, int placeFlags);

    GUISprite* firstSelected;
    GUISprite* firstUnselected;
    GUISprite* secondSelected;
    GUISprite* secondUnselected;
};

/// The bar at the bottom: the map, the player's belts and shortcuts, and his bag. He shares the room between
/// them out with the sliders.
class GUIBottomPanel : public Gui::Showing<GUIFrame>, public GameWindow {
public:
    GUIBottomPanel();

    using Showing::refresh;
    /// With the loads of the belts, which stand on it: what comes above begins there.
    int getFullHeight() const;
    /// The badge on the map: farm points that want him.
    void setExclamationValue(long count);

    void setFightMode(bool fight) override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void addMapButton();
    void addBagButton();
    void addZones();
    GUISpriteButton* createSlider();
    GUIItemCells* createCells(const std::string& place);

    void refreshBelts();
    void refreshShortcuts();
    void refreshFightState();
    void refreshButtonsColor();
    void restoreSettings();
    static void storeBelt(const std::string& belt);
    /// The sliders snap to the cells while no finger holds one.
    void layoutZones();
    void placeZone(GUIItemCells* cells, GUIBeltProgress* load, int left, int right);

    GUIFrame* mapFrame = nullptr;
    GUISpriteButton* mapButton = nullptr;
    GUIFrame* exclamationFrame = nullptr;
    GUILabel* exclamationLabel = nullptr;
    GUIBagButton* bagButton = nullptr;
    ActionPointer* goalPointer = nullptr;

    GUIBeltSwitcher* beltSwitcher = nullptr;
    GUISpriteButton* leftSlider = nullptr;
    GUISpriteButton* rightSlider = nullptr;  // only with the second kind of belt
    GUIItemCells* beltCells = nullptr;
    GUIItemCells* moroksBeltCells = nullptr;
    GUIItemCells* shortcutCells = nullptr;
    GUIBeltProgress* beltProgress = nullptr;
    GUIBeltProgress* moroksBeltProgress = nullptr;
    int cellWidth = 0, cellHeight = 0;
    Gui::News fightNews;
};
