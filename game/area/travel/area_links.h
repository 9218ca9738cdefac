#pragma once

#include <string>

#include "game/gui/kit/showing.h"

class ActionPointer;
class GUIAreaLinksButton;
class GUILinksPanel;
class GUISprite;

/// A picture that swells and fades until the player looks at it.
class Blinking {
public:
    void update(float dt, GUISprite& picture);

private:
    float time = 0;
    bool isFading = false;
};

/// The ways out of an area, its people and its houses, below three tabs at the foot of the area. A tab opens
/// the list of its kind; a quest that leads there marks it.
class GUIAreaLinks : public Gui::Showing<GUIFrame> {
public:
    static GUIAreaLinks* areaLinks();
    GUIAreaLinks();

    void closeLinks();
    /// With a quest's pointer that stands on a tab.
    int getFullHeight() const;
    /// The player has just arrived somewhere.
    void disableLocationButton(long seconds);
    void onClose() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;
    void listNewLinks();
    void hilightButtons();
    void openTab(GUIAreaLinksButton* tab);

    GUIAreaLinksButton* npcTab;
    GUIAreaLinksButton* locationTab;
    GUIAreaLinksButton* storeTab;
    GUILinksPanel* panel;
    bool hasNewLinks = true;
};

/// One tab.
class GUIAreaLinksButton : public GUIFrame {
public:
    /// group: of the ways that it lists. icon: a part of its pictures' names.
    GUIAreaLinksButton(const std::string& group, const std::string& icon, const std::string& caption);

    const std::string& getGroup() const { return group; }
    /// The picture of what a quest wants there; empty for nothing.
    void setHilight(const std::string& icon);
    int getPointerHeight() const;
    /// In seconds.
    void setDisableTimeout(double seconds);

    void update(float dt) override;
    void setIsSelected(bool selected) override;
    void setIsEnabled(bool enabled) override;
    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void refreshState();

    const std::string group;
    GUISprite* activeIcon;
    GUISprite* inactiveIcon;
    ActionPointer* pointer;
    Tileset* skin;
    std::string hint;
    double disabledFor = 0;
    Blinking blinking;
};
