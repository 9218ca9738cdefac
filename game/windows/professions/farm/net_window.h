#pragma once

#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUIArrowScroll;
class GUIFarmItemCell;
class GUIItemCells;
struct FarmPoint;

/// Puts a net on a farm point: above the nets that fit, to be bought, below those that the player has.
class GUINetWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUINetWindow* netWindow();
    GUINetWindow();

    void openWithFarmPoint(const FarmPoint* newPoint);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    void setNet(const std::string& itemId);

    const FarmPoint* point = nullptr;
    GUIListPanel* assortment;
    Gui::Rows<GUIFarmItemCell> nets;
    GUIItemCells* bag;
    GUIArrowScroll* scroll;
};
