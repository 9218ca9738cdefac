#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUICheckBox;
class GUIListPanel;
class GUIMoney;
struct ItemTpl;

// What the healer's window and that of his patient have in common.

constexpr int HealingWidth = 400;

/// An injury in a list, ticked when it is to be cured.
class GUIInjuryRow : public GUIFrame {
public:
    /// injury: the item that stands for it.
    explicit GUIInjuryRow(const ItemTpl& injury);

    GUICheckBox* getCheckBox() const { return checkBox; }

private:
    GUICheckBox* checkBox;
};

GUIListPanel* createInjuryList();
/// Three rows are seen at once, or fewer where the window would be higher than the screen.
void fitInjuryList(GUIListPanel* list, const GUIFrame* window);

GUIFrame* createPriceRow(const std::string& caption, GUIMoney* price);
