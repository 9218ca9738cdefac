/*
 * Lists what a fight has cost in a scrolling column: effects the player inflicted, effects he
 * received, then worn and destroyed things. setData rebuilds the column from nothing, and append
 * shows the frame with the first panel, so a result without losses leaves it hidden. The height
 * isn't set there: the owner has to call setMostHeight after the content changes.
 */
#include "game/fight/view/results/negative_awards.h"

#include <algorithm>

#include "game/core/services.h"
#include "game/events/records/result_data.h"
#include "game/fight/view/results/negative_damaged_items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/items/cells/buff_frame.h"

using namespace Gui::Kit;

GUINegativeAwards::GUINegativeAwards(int width)
    : GUIFrame(width, 0), list(GUIListPanel::listPanel(false)), panels(column(-2)) {
    setLayout(Column)->setIsAutoHeight(true)->setClientMargin(3, 3, 3, 0);
    Tileset* const skin = Tileset::tilesetWithPattern(0, "static/data/gui/panels/default");
    for (const int tile : {Tileset::Body, Tileset::TopLeft, Tileset::Top, Tileset::TopRight})
        skin->setTile(tile, "");
    addTileset(skin);
    list->addListItem(panels);
    addWidget(list);
    clearData();
}

void GUINegativeAwards::clearData() {
    // Reset together with the widgets, as refresh would otherwise go on using a panel that has
    // left the column.
    damagedPanel = nullptr;
    panels->removeAllWidgets();
    setIsVisible(false);
}

void GUINegativeAwards::setData(const FightResultVO& result) {
    clearData();
    const int width = getClientWidth();
    if (!result.getAppliedInjuries().empty())
        append(GUIBuffsAwards::buffsAwards(width, result.getAppliedInjuries(), true));
    if (!result.getInjuries().empty())
        append(GUIBuffsAwards::buffsAwards(width, result.getInjuries(), false));
    if (result.getDamagedItems().empty() && result.getDestroyedItems().empty()) return;
    damagedPanel = GUINegativeDamagedItems::negativeDamagedItems(width, result);
    append(damagedPanel);
}

void GUINegativeAwards::append(GUIWidget* panel) {
    // A line goes only between two panels, so three panels get two lines. The count is read again
    // for the panel itself, which puts it after the line just added.
    if (panels->getWidgetCount()) {
        GUISeparator* const line = createSeparator(0);
        line->setColor({128, 128, 128});
        line->setOpacity(128);
        panels->addWidget(line, 1, panels->getWidgetCount());
    }
    panels->addWidget(panel, 0, panels->getWidgetCount());
    setIsVisible(true);
}

void GUINegativeAwards::setMostHeight(int height) {
    // Takes the smaller of content and limit: with a limit of 186, panels of 120 keep their 120,
    // while panels of 300 get 186.
    list->setWidthAndHeight(getClientWidth(), std::min(panels->getHeight(), height));
}

void GUINegativeAwards::refresh() {
    // Of the panels, only this one reads the bag; the injuries stay as the result gave them. Cells
    // can vanish here, so the owner has to fit its layout again afterwards.
    if (damagedPanel) damagedPanel->refreshCells();
}

GUIBuffsAwards::GUIBuffsAwards(int width, const AmfLongMap<Injury>& injuries, bool applied)
    : GUIFrame(width, 0) {
    constexpr int CellSize = 48;
    setIsAutoHeight(true)->setLayout(Column, 4)->setClientMargin(4, 4, 4, 4);
    addTileset(Tileset::tilesetWithBody(
        0, applied ? "static/data/gui/fight/greenC.png" : "static/data/gui/fight/redC.png"));
    GUIBuffFrame* const row = GUIBuffFrame::buffFrameRow(2, CellSize, CellSize);
    for (const auto& [id, injury] : injuries) {
        GUIBuffData buff(injury);
        // Judged from the player's side: what he inflicted is marked positive, what he received
        // isn't.
        buff.setPositive(applied);
        row->setInjure(id, buff);
    }
    row->refresh();
    GUIListPanel* const list = GUIListPanel::listPanel(true);
    list->setWidthAndHeight(getClientWidth(), CellSize);
    list->setMinListAnchor(Place::Centre);
    list->addListItem(row);
    stack(this,
          {createLabel((applied ? TRANSLATE("Вы нанесли эффекты") : TRANSLATE("Вы получили эффекты")) + ":",
                       applied ? engine::Rgb{184, 255, 93} : engine::Rgb{255, 184, 93},
                       Gui::Default::Font::smallOutlined()),
           list});
}
