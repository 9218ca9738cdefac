#pragma once

#include <map>
#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/lists/expand.h"
#include "game/gui/tabs/property_sheet.h"

class GUIItemCell;
class GUILabel;
struct Prof;
struct Recipe;
struct RecipeGroup;

namespace Gui::Professions {

class Window;

namespace Craft {

class Info;

namespace List {

/// The header of a group of recipes.
class GroupItem : public GUIFrame {
public:
    explicit GroupItem(const RecipeGroup* group);
    const RecipeGroup* getRecipeGroup() const { return group; }

private:
    const RecipeGroup* group;
};

/// One of its recipes. What the player hasn't learned is covered.
class Item : public GUIFrame {
public:
    Item(const Recipe* recipe, int width);

    const Recipe* getRecipe() const { return recipe; }
    /// The player may have learned it.
    void refresh();

private:
    const Recipe* recipe;
    GUIItemCell* cell = nullptr;
};

}  // namespace List

/// A craft: its recipes, and beside them the chosen one.
class Page : public Gui::Showing<GUIPropertyPage>, private Gui::Expand::List::Observer {
public:
    Page(Window* window, int width, int height, const Prof* prof);

    const Prof* getProf() const { return prof; }
    /// Each does nothing for recipes of other crafts. hilight: marks the scheme that teaches it.
    void showRecipeByRecipeId(long recipeId, bool hilight);
    /// The first recipe that makes the item.
    void showRecipeByItemTplId(long itemTplId);
    void showRecipe(const Recipe* recipe, bool hilight);

    void onLoad() override;

protected:
    void fill() override;

private:
    void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) override;
    void onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) override;

    void setupRecipes();
    std::vector<const RecipeGroup*> getVisibleGroups() const;
    void fillList(const std::vector<const RecipeGroup*>& groups);
    void openExpandOnLastState();
    /// Null when it isn't in the list.
    Gui::Expand::Item::Frame* selectRecipe(const Recipe* recipe);
    void updateHeader();

    Window* window;
    const Prof* prof;
    std::vector<const RecipeGroup*> recipeGroupPtrs, shownGroups;
    std::map<long, std::vector<const Recipe*>> recipePtrsByGroupId;
    long lastExpandedGroupId = 0;
    const Recipe* lastSelectedRecipe = nullptr;

    engine::intrusive_ptr<GUIFrame> header;
    GUILabel* rankLabel;
    GUIFrame* progress;
    Gui::Expand::List::Frame* list;
    Info* info;
};

}  // namespace Craft

}  // namespace Gui::Professions
