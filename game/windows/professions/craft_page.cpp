#include "game/windows/professions/craft_page.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/crafting.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/professions/craft_info.h"
#include "game/windows/professions/professions_window.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int ListWidth = 310;

bool isVisible(const Recipe* recipe) {
    if (recipe->admin && !user().isAdmin()) return false;
    return !recipe->hideMissing || user().getRecipeById(recipe->id);
}

}  // namespace

namespace Gui::Professions::Craft {

// The rows

List::GroupItem::GroupItem(const RecipeGroup* group) : group(group) {
    setClientMargin(15, 0, 15, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column);
    addWidget(createLabel(group->title, Brown, Font::normalBold()));
}

List::Item::Item(const Recipe* recipe, int width) : recipe(recipe) {
    setClientMargin(15, 0, 15, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    const ItemTpl* const item = world().itemTpls.get(recipe->itemTplId);
    const Quality* const quality = item ? world().qualities.get(item->quality) : nullptr;
    if (item) {
        cell = GUIItemCell::itemCell("static/data/gui/icons/notification/iconbg.png", "",
                                     "static/data/gui/userInfo/item_info_overlay_41_41.png");
        cell->setCell(item->id);
        cell->setRequiredCount(1);
        cell->setIsEnchantsVisible(false);
        cell->setDelegate(nullptr, 0);  // a tap chooses the recipe
        addWidget(cell);
    }
    const int textWidth = width - 30 - (cell ? cell->getWidth() + 10 : 0);
    GUILabel* const title = createText(recipe->title, textWidth, Left, Font::normalBold());
    if (quality) title->setColor(engine::Rgb(quality->getColor()));
    addWidget(title);
    refresh();
}

void List::Item::refresh() {
    if (!cell) return;
    cell->setQuantity(user().getRecipeById(recipe->id) ? 1 : 0);
    cell->setIsVisibleQuantityLabel(false);
    cell->updateOverlayEnable();
}

namespace {

long groupOf(const Gui::Expand::GroupItem::Frame* group) {
    const auto* const header = dynamic_cast<List::GroupItem*>(group->getExpandButtonFrameInnerWidget());
    return header ? header->getRecipeGroup()->id : 0;
}

const Recipe* recipeOf(const Gui::Expand::Item::Frame* item) {
    const auto* const row = dynamic_cast<List::Item*>(item->getInnerWidget());
    return row ? row->getRecipe() : nullptr;
}

}  // namespace

// The page

Page::Page(Window* window, int width, int height, const Prof* prof)
    : Showing(prof->tabBigPicture, Image::m_retina, ""), window(window), prof(prof) {
    setupRecipes();
    setWidthAndHeight(width, height);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    rankLabel = createLabel("", Brown, Font::largeBold());
    progress = column();
    header = row(10, Place::Left | Place::CentreY);
    header->addWidget(createLabel(prof->title, Brown, Font::largeBold()))->addWidget(rankLabel);
    header->addWidget(progress);

    auto* const observer = static_cast<Gui::Expand::List::Observer*>(this);
    list = engine::create<Gui::Expand::List::Frame>(observer, ListWidth, height);
    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/panels/defaultR.png", height, true);
    info = Info::createProfessionsCraftInfo(width - ListWidth - line->getWidth(), height);
    addWidget(list)->addWidget(line)->addWidget(info);
    follow({EvtUserEntered, EvtBagChanged, EvtRecipesChanged, EvtUserAttrsChanged});
}

void Page::onLoad() {
    Callback showCollection;
    if (prof->collectionId) {
        showCollection = [id = prof->collectionId] {
            World::sharedInstance()->gui()->showCollectionWindowUsingCollectionId(id);
        };
    }
    window->setPropertySheetHeader(header.get(), prof->link,
                                   prof->collectionId ? TRANSLATE("К коллекции") : "", showCollection);
}

void Page::updateHeader() {
    const ReputationRank *current = nullptr, *next = nullptr;
    long points = 0;
    Reputations::Detail::getReputationRankParameters(current, next, points, prof->reputationId);
    rankLabel->setString(current ? "(" + current->title + ")" : "");
    rankLabel->setIsVisible(current);
    progress->removeAllWidgets();
    progress->addWidget(Reputations::Detail::getReputationProgressFrame(prof->reputationId));
}

// The list

void Page::setupRecipes() {
    for (const auto& [id, recipe] : world().recipes) {
        if (recipe.profId == prof->id) recipePtrsByGroupId[recipe.recipeGroupId].push_back(&recipe);
    }
    for (auto& [groupId, recipes] : recipePtrsByGroupId) {
        std::ranges::stable_sort(recipes, {}, &Recipe::order);
        if (const RecipeGroup* const group = world().recipeGroups.get(groupId))
            recipeGroupPtrs.push_back(group);
    }
    std::ranges::stable_sort(recipeGroupPtrs, {}, &RecipeGroup::order);
}

std::vector<const RecipeGroup*> Page::getVisibleGroups() const {
    std::vector<const RecipeGroup*> groups;
    for (const RecipeGroup* const group : recipeGroupPtrs) {
        if (std::ranges::any_of(recipePtrsByGroupId.at(group->id), isVisible)) groups.push_back(group);
    }
    return groups;
}

void Page::fill() {
    updateHeader();
    const std::vector<const RecipeGroup*> groups = getVisibleGroups();
    if (groups != shownGroups) fillList(groups);
    for (Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        for (Gui::Expand::Item::Frame* const item : group->getItemFrameRange()) {
            if (auto* const row = dynamic_cast<List::Item*>(item->getInnerWidget())) row->refresh();
        }
    }
    info->updateData();
}

void Page::fillList(const std::vector<const RecipeGroup*>& groups) {
    const int position = list->getListPanelScrollPosition();
    shownGroups = groups;
    list->clearItems();
    for (const RecipeGroup* const group : groups) list->addGroupItem(engine::create<List::GroupItem>(group));
    openExpandOnLastState();
    list->setListPanelScrollPosition(position);
}

void Page::openExpandOnLastState() {
    if (lastSelectedRecipe && selectRecipe(lastSelectedRecipe)) return;
    for (Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        if (groupOf(group) == lastExpandedGroupId) return list->expand(group);
    }
}

void Page::showRecipeByRecipeId(long recipeId, bool hilight) {
    if (const Recipe* const recipe = world().recipes.get(recipeId)) showRecipe(recipe, hilight);
}

void Page::showRecipeByItemTplId(long itemTplId) {
    const auto& recipes = world().getRecipesByItemTplId(itemTplId);
    if (!recipes.empty()) showRecipe(recipes.front(), true);
}

void Page::showRecipe(const Recipe* recipe, bool hilight) {
    fill();
    Gui::Expand::Item::Frame* const row = selectRecipe(recipe);
    if (!row || !hilight) return;
    info->setData(recipe, true);
    list->setListPanelScrollPositionToWidget(row);
}

Gui::Expand::Item::Frame* Page::selectRecipe(const Recipe* recipe) {
    for (Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        if (groupOf(group) != recipe->recipeGroupId) continue;
        if (!group->getIsExpanded()) list->expand(group);
        for (Gui::Expand::Item::Frame* const row : group->getItemFrameRange()) {
            if (recipeOf(row) != recipe) continue;
            group->select(row);
            return row;
        }
    }
    return nullptr;
}

/// The recipes are made when they are first seen. Each stands above those before it.
void Page::onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) {
    lastSelectedRecipe = nullptr;
    lastExpandedGroupId = group->getIsExpanded() ? groupOf(group) : 0;
    info->setData(nullptr, false);
    if (!lastExpandedGroupId || !group->getIsItemFrameRangeEmpty()) return;
    for (const Recipe* const recipe : recipePtrsByGroupId.at(lastExpandedGroupId))
        group->addItem(engine::create<List::Item>(recipe, group->getExpandButtonFrameInnerWidgetMaxWidth()));
}

void Page::onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) {
    lastSelectedRecipe = recipeOf(item);
    info->setData(lastSelectedRecipe, false);
}

}  // namespace Gui::Professions::Craft
