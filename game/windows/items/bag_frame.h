#pragma once

#include <vector>

#include "game/screens/main/marked_goal.h"
#include "game/windows/items/items_panel.h"

struct TargetObjectVO;

/// The player's bag, a page of the character window. It follows his things and the fight by itself.
class GUIBag : public GUITypedItemsPanel {
public:
    /// tabButtonOffset: room at the right end of the tabs.
    static GUIBag* createBag(int columns, int rows, int tabButtonOffset);
    GUIBag(int columns, int rows, int tabButtonOffset);

    void selectFirstTab();
    /// Frames what a goal asks for, and turns to it when the goal is new, or the bag opens.
    void setGoalHilight(const TargetObjectVO& target);
    void removeGoalHilight();

    void onOpen() override;

protected:
    void fill() override;

private:
    MarkedGoal goal;
};

/// The items that a goal asks for.
std::vector<long> goalItems(const TargetObjectVO& goal);
