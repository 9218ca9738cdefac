#include "game/windows/items/bag_frame.h"

#include <algorithm>
#include <utility>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/fight/fight_model.h"
#include "game/gui/tabs/tab_panel.h"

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
    if (!goalItems(goal).empty()) turnToGoal();
    GUITypedItemsPanel::onOpen();
}

void GUIBag::fill() {
    GUITypedItemsPanel::fill();
    if (std::exchange(hasTurned, false))
        tabs->setVisibleTabs(std::max(tabs->getTabIndexById(filter.type), 0), tabs->getVisibleCount());
    cells->refreshAutocharge();
    cells->selectCellsByTplId(goalItems(goal));
}

void GUIBag::selectFirstTab() {
    selectType(ItemFilter::AllItems);
    refresh();
}

void GUIBag::setGoalHilight(const TargetObjectVO& target) {
    goal = target;
    if (getIsOpen() && !goalItems(goal).empty()) turnToGoal();
    refresh();
}

void GUIBag::removeGoalHilight() {
    goal = {};
    refresh();
}

void GUIBag::turnToGoal() {
    const World& world = *World::sharedInstance();
    const ItemType* const type =
        GUIItemCells::getItemTypeByArticle(world.itemTpls.get(goalItems(goal).front()));
    selectType(type ? int(type->getId()) : ItemFilter::AllItems);
    hasTurned = true;
}

std::vector<long> goalItems(const TargetObjectVO& goal) {
    if (!goal.getIds().empty() || !goal.getSrc()) return goal.getIds();
    return {goal.getSrc()};
}
