#pragma once

#include <string>

#include "game/data/farms.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/window.h"
#include "game/windows/professions/farm/farm_require_item_cell.h"

class GUILabel;

/// The seeds or the improvements for a farm point, side by side, the simplest first.
template <class Record>
class GUIFarmAssortmentLine : public Gui::Showing<GUIListPanel> {
public:
    GUIFarmAssortmentLine(const FarmPoint* point, int width);
    static bool sortItemsFunction(const Record& a, const Record& b);

protected:
    void fill() override;

private:
    const FarmPoint* const point;
    Gui::Rows<GUIFarmRequireItemCell> cells;
};

using GUISeedsAssortmentLine = GUIFarmAssortmentLine<FarmSeed>;
using GUIImproveAssortmentLine = GUIFarmAssortmentLine<FarmImprove>;

/// What to sow.
class GUISeedPage : public GUIPropertyPage {
public:
    GUISeedPage(const FarmPoint* point, const Farm& farm, GUILabel* header);
    void onLoad() override;

private:
    const FarmPoint* const point;
    const Farm& farm;
    GUILabel* const header;
};

/// What to improve the ground with, and what improves it now.
class GUIImprovePage : public GUIPropertyPage {
public:
    GUIImprovePage(const FarmPoint* point, const Farm& farm, GUILabel* header);
    void onLoad() override;
    void update(float dt) override;

private:
    std::string statusText() const;

    const FarmPoint* const point;
    const Farm& farm;
    GUILabel* const header;
    GUILabel* status = nullptr;
};

/// The net that is set on the point, with a button that takes it off.
class GUICurrentNetFrame : public GUIFrame {
public:
    GUICurrentNetFrame();
    /// Closed without a net.
    void setData(long newPointId, const std::string& netItemId);

private:
    long farmPointId = 0;
    std::string shownNet;
};

/// What the player can do to a farm point: sow, improve it, take its net off.
class GUIFarmSeedWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUIFarmSeedWindow* farmSeedWindow();
    GUIFarmSeedWindow();

    void openFarmSeedWindow(const FarmPoint* newPoint);
    void onClose() override;

protected:
    void fill() override;

private:
    const FarmPoint* point = nullptr;
    GUIPropertySheet* sheet;
    GUILabel* header;
    GUICurrentNetFrame* net;
};
