/*
 * Fills the bag page and turns it to the items that a goal asks for. A goal set from outside is
 * kept in `goal` and applied by fill(), which shows its tab only while the goal counts as new and
 * frames its items each time. Opening the bag renews the goal first, so the page turns to it
 * again.
 */
#include "game/windows/items/bag_frame.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/model/task_vo.h"

GUIBag* GUIBag::createBag(int columns, int rows, int tabButtonOffset) {
    return engine::create<GUIBag>(columns, rows, tabButtonOffset);
}

GUIBag::GUIBag(int columns, int rows, int tabButtonOffset) : GUITypedItemsPanel(columns, rows) {
    withRepairTab = true;
    tabs->setButtonOffset(0, tabButtonOffset);
    follow({EvtAutochargeChanged});
    follow(*FightModel::shared(), {EvtFightStateApplied, EvtFightFinished, EvtFightUpdated});
    beginClosed();
    setPositionToWinCenter(this, Place::Centre);
}

void GUIBag::onOpen() {
    goal.renew();
    GUITypedItemsPanel::onOpen();
}

void GUIBag::fill() {
    // The answer is kept in a variable because it is needed twice: the type is chosen before the
    // base class fills the cells, the tab is scrolled to afterwards. An index below 0 becomes 0,
    // the first tab.
    const bool isNewGoal = goal.takeNew();
    if (isNewGoal) {
        const ItemTpl* const wanted = World::sharedInstance()->itemTpls.get(goal.getFirst());
        const ItemType* const type = GUIItemCells::getItemTypeByArticle(wanted);
        selectType(type ? int(type->getId()) : ItemFilter::AllItems);
    }
    GUITypedItemsPanel::fill();
    if (isNewGoal)
        tabs->setVisibleTabs(std::max(tabs->getTabIndexById(filter.type), 0), tabs->getVisibleCount());
    cells->refreshAutocharge();
    cells->selectCellsByTplId(goal.getIds());
}

void GUIBag::selectFirstTab() {
    selectType(ItemFilter::AllItems);
    refresh();
}

void GUIBag::setGoalHilight(const TargetObjectVO& target) {
    goal.set(goalItems(target));
    refresh();
}

void GUIBag::removeGoalHilight() {
    goal.clear();
    refresh();
}

std::vector<long> goalItems(const TargetObjectVO& goal) {
    // The source counts only when the goal has no ids of its own; with neither the list is empty.
    if (!goal.getIds().empty() || !goal.getSrc()) return goal.getIds();
    return {goal.getSrc()};
}
