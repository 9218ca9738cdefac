#include "game/windows/professions/craft_info.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/crafting.h"
#include "game/data/game_settings.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/events/records/player_data.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/items/cells/cell_for_collections.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr engine::Rgb DarkGreen{0, 102, 0}, BarGreen{199, 228, 56};
constexpr int ScrollBar = 16, InLine = 3;
constexpr long GameMoney = 1;
constexpr float CountdownStep = 0.5;  // seconds
constexpr char CellBack[] = "static/data/gui/userInfo/cellBig.png";

GUIFrame* createPanel(int width) {
    GUIFrame* const panel = GUIFrame::column(0, Place::CentreX | Place::Top);
    panel->setIsAutoWidth(false)->setWidth(width);
    panel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel_light_yellow"));
    return panel;
}

GUICustomRichTextView* createCentredText(int width) {
    auto* const view = GUICustomRichTextView::customRichText({width, 0});
    TextDecoration style(false, Font::normal(), Brown);
    style.horizontal = TextDecoration::Centre;
    view->pushDecoration(style);
    return view;
}

/// The texts of an article, beside its cell.
GUIFrame* createTexts(int width, std::initializer_list<GUIWidget*> labels) {
    GUIFrame* const texts = GUIFrame::column(0, Place::Left | Place::Top);
    texts->setIsAutoWidth(false)->setWidth(width);
    stack(texts, labels);
    return texts;
}

void showArticle(const ItemTpl* item, GUILabel* title, GUILabel* kind) {
    const Quality* const quality = item ? world().qualities.get(item->quality) : nullptr;
    const ItemKind* const itemKind = item ? world().itemKinds.get(item->kindId) : nullptr;
    const int width = title->getParentFrame()->getClientWidth();
    title->setStringWithAlign(item ? item->title : "", width, GUIWidget::Left);
    title->setColor(quality ? engine::Rgb(quality->getColor()) : Brown);
    kind->setStringWithAlign(itemKind ? itemKind->title : "", width, GUIWidget::Left);
}

std::vector<const RecipeIngredient*> getIngredients(long recipeId) {
    std::vector<const RecipeIngredient*> ingredients;
    for (const auto& [id, ingredient] : world().recipeIngredients) {
        if (ingredient.recipeId == recipeId) ingredients.push_back(&ingredient);
    }
    std::ranges::stable_sort(ingredients, {}, &RecipeIngredient::order);
    return ingredients;
}

/// "1 ч. 2 м. 5 с."
std::string describeTime(int seconds) {
    const int hours = seconds / 3600, minutes = seconds / 60 % 60;
    std::string text;
    if (hours) text += std::to_string(hours) + " " + TRANSLATE("ч.") + " ";
    if (hours || minutes) text += std::to_string(minutes) + " " + TRANSLATE("м.") + " ";
    return text + std::to_string(seconds % 60) + " " + TRANSLATE("с.");
}

}  // namespace

namespace Gui::Professions::Craft {

Info* Info::createProfessionsCraftInfo(int width, int height) { return engine::create<Info>(width, height); }

Info::Info(int width, int height) : GUIFrame(width, height) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    hintFrame = frame(width, height);
    hintFrame->setClientMargin(40, 40, 40, 40)->setLayout(Column);
    hintFrame->addWidget(createText(TRANSLATE("Выберите рецепт в списке слева") + ".",
                                    hintFrame->getClientWidth(), Centre, Font::largeBold()));
    content = frame(width, height);
    content->setClientMargin(15, 10, 15, 10);
    content->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column, 10);
    schemeRow = setupRecipeWidgets(content->getClientWidth());

    list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(content->getClientWidth(), content->getClientHeight());
    list->setListMargin(0, 0, ScrollBar, 0);
    list->setListSpace(10);
    const int listWidth = list->getListClientWidth();
    list->addListItem(setupRecipeItemsWidgets(listWidth));
    list->addListItem(GUILazySprite::lazySprite("static/data/gui/userInfo/bigArrowDown.png"));
    list->addListItem(setupRecipeItemWidgets(listWidth));
    description = createCentredText(listWidth);
    list->addListItem(description);
    actionFrame = setupActionWidgets(content->getClientWidth());
    stack(content, {schemeRow, list, actionFrame});
    stack(this, {hintFrame, content});
    updateWidgets();
}

/// The scheme that teaches it.
GUIFrame* Info::setupRecipeWidgets(int width) {
    schemeCell = GUIItemCell::itemCell(CellBack, ItemPlace::ProfessionsActivator);
    schemeCell->setIsVisibleQuantityLabel(false);
    schemeCell->setRequiredCount(1);
    schemeTitle = createLabel("");
    schemeKind = createLabel("", Brown, Font::normal());
    schemeStatus = createLabel("", Brown, Font::normal());
    GUIFrame* const texts =
        createTexts(width - schemeCell->getWidth() - 10, {schemeTitle, schemeKind, schemeStatus});
    return createRow(width, {schemeCell, texts}, {}, 10);
}

GUIFrame* Info::setupRecipeItemsWidgets(int width) {
    GUIFrame* const panel = createPanel(width);
    panel->setClientMargin(25, 0, 25, 15);
    ingredientsBlock = column(0, Place::CentreX | Place::Top);
    ingredientsBlock->setIsAutoWidth(false)->setLayout(Block, 5);
    panel->addWidget(ingredientsBlock);
    return panel;
}

/// What it makes.
GUIFrame* Info::setupRecipeItemWidgets(int width) {
    GUIFrame* const panel = createPanel(width);
    resultCell = GUIItemCell::itemCell(CellBack, ItemPlace::Professions);
    resultTitle = createLabel("");
    resultKind = createLabel("", Brown, Font::normal());
    const int textWidth = width - 50 - resultCell->getWidth() - 10;
    GUIFrame* const result =
        createRow(width, {resultCell, createTexts(textWidth, {resultTitle, resultKind})}, {}, 10, Place::Top);
    result->setClientMargin(25, 10, 25, 10);
    panel->addWidget(result);
    return panel;
}

/// The work on it, below the list: in reach wherever that is scrolled to.
GUIFrame* Info::setupActionWidgets(int width) {
    button = Default::Button::createHugeGuiButtonFrame("", [this] { work(); });
    button->setLayout(Row, 5);
    price = GUIMoney::createMoneyWithSize(false);
    button->addWidget(price);

    const int textWidth = width - 50;
    countdown = createCentredText(textWidth);
    progressBar = GUIProgressBar::progressBarHugeWithLeftRightDecor(float(textWidth), BarGreen);
    statusFrame = column(5, Place::CentreX | Place::Top);
    stack(statusFrame, {countdown, progressBar});
    GUIFrame* const frame = column(5, Place::CentreX | Place::Top);
    frame->setIsAutoWidth(false)->setWidth(width);
    stack(frame, {statusFrame, button});
    return frame;
}

// What it shows

void Info::setData(const Recipe* newRecipe, bool hilight) {
    const bool isNew = recipe != newRecipe;
    recipe = newRecipe;
    isHilighted = hilight;
    if (isNew) ingredients.clear();
    updateWidgets();
    if (isNew) list->setScrollPosition(0);
}

void Info::updateWidgets() {
    hintFrame->setIsVisible(!recipe);
    content->setIsVisible(recipe);
    if (!recipe) return;
    updateScheme();
    updateIngredients();
    updateResult();
    updateAction();
    fitList();
}

/// It has the room that the work leaves. A new height would stop a list that is gliding.
void Info::fitList() {
    const int height = Gui::Layout::getWidgetMaxHeight(list);
    if (height != list->getHeight()) list->setHeight(height);
}

Info::ActivatorState Info::getActivatorState(const Recipe* recipe) {
    if (user().getRecipeById(recipe->id)) return RecipeLearned;
    return user().bag.getItemDataByItemTplId(recipe->activatorTplId, "") ? HasActivator : NoActivator;
}

std::string Info::getActivatorStatusLabelText(ActivatorState state) {
    switch (state) {
        case NoActivator: return TRANSLATE("Нажмите, чтобы получить схему");
        case HasActivator: return TRANSLATE("Схема получена, нажмите чтобы изучить");
        case RecipeLearned: return TRANSLATE("Схема изучена");
    }
    return "";
}

engine::Rgb Info::getActivatorStatusLabelColor(ActivatorState state) {
    return state == RecipeLearned ? DarkGreen : Red;
}

void Info::updateScheme() {
    const ItemTpl* const scheme = world().itemTpls.get(recipe->activatorTplId);
    schemeRow->setIsVisible(scheme);
    if (!scheme) return;
    const ActivatorState state = getActivatorState(recipe);
    showArticle(scheme, schemeTitle, schemeKind);
    schemeStatus->setStringWithAlign(getActivatorStatusLabelText(state),
                                     schemeStatus->getParentFrame()->getClientWidth(), Left);
    schemeStatus->setColor(getActivatorStatusLabelColor(state));
    const ItemData* const owned = user().bag.getItemDataByItemTplId(scheme->id, "");
    owned ? schemeCell->setItem(*owned, 1) : schemeCell->setCell(scheme->id);
    schemeCell->setQuantity(state == NoActivator ? 0 : 1);
    schemeCell->setIsVisibleQuantityLabel(false);
    schemeCell->updateOverlayEnable();
    isHilighted&& state != RecipeLearned ? schemeCell->showSelection() : schemeCell->hideSelection();
}

void Info::updateIngredients() {
    const bool isLearned = getActivatorState(recipe) == RecipeLearned;
    if (ingredients.empty() || isLearned != (ingredients.front().offer != nullptr))
        setupIngredients(isLearned);
    for (const Ingredient& it : ingredients) {
        it.cell->updateItemsCount();
        it.cell->setIsVisibleQuantityLabel(false);
        it.cell->showConditionOverlay(true);
        if (!it.offer) continue;
        it.offer->updateWidgets();
        it.offer->setCount(it.cell->getRequiredCount() - it.cell->getQuantity());
    }
}

void Info::setupIngredients(bool isLearned) {
    ingredients.clear();
    ingredientsBlock->removeAllWidgets();
    std::vector<GUIFrame*> columns;
    for (const RecipeIngredient* const it : getIngredients(recipe->id)) {
        Ingredient ingredient;
        ingredient.cell =
            GUICellForCollections::cell(it->itemTplId, it->amount, ItemPlace::Professions, CellBack);
        if (isLearned)
            ingredient.offer = createGuiItemVariantButtonFrame(it->itemTplId, ingredient.cell->getNpcItem(),
                                                               ItemPlace::Professions);
        columns.push_back(column(5, Place::CentreX | Place::Top));
        columns.back()->setClientMargin(0, 15, 0, 0);
        stack(columns.back(), {ingredient.cell, ingredient.offer});
        ingredients.push_back(ingredient);
    }
    using namespace Gui::Layout;
    setSizeIToMax<&GUIWidget::getHeight, &GUIWidget::setHeight, &GUIFrame::setIsAutoHeight>(columns);
    setSizeIToMax<&GUIWidget::getWidth, &GUIWidget::setWidth, &GUIFrame::setIsAutoWidth>(columns);
    ingredientsBlock->setWidth(columns.empty() ? 0 : InLine * columns.back()->getWidth() + 15);
    for (GUIFrame* const it : columns) ingredientsBlock->addWidget(it);
}

void Info::updateResult() {
    showArticle(world().itemTpls.get(recipe->itemTplId), resultTitle, resultKind);
    resultCell->setCell(recipe->itemTplId);
    resultCell->setQuantity(int(std::max(recipe->itemCnt, 1L)));
    resultCell->setIsVisibleQuantityLabel(recipe->itemCnt > 1);
}

void Info::updateAction() {
    shownWork = getWork(recipe);
    const bool isLearned = shownWork != Work::Unknown, isBusy = isLearned && shownWork != Work::Ready;
    description->setText(!isLearned ? recipe->description : recipe->learnDescription.value_or(""));
    description->setIsVisible(!description->getText().empty());
    actionFrame->setIsVisible(isLearned);
    statusFrame->setIsVisible(isBusy);
    button->setIsVisible(shownWork != Work::Cooling);
    updateButton();
    updateCountdown();
}

void Info::updateButton() {
    const bool isRunning = shownWork == Work::Running;
    const auto hasEnough = [](const Ingredient& it) { return it.cell->hasEnough(); };
    const bool canWork = isRunning || std::ranges::all_of(ingredients, hasEnough);
    button->setIsEnabled(canWork);
    button->setMeaning(long(shownWork));  // who taps twice to begin a work doesn't want to pay for its end
    button->setOpacity(canWork ? 255 : 127);
    button->setText(isRunning       ? TRANSLATE("Завершить создание предмета за")
                    : recipe->price ? TRANSLATE("Создать предмет за")
                                    : TRANSLATE("Создать предмет"));
    price->setIsVisible(isRunning || recipe->price);
    if (isRunning)
        price->setReal(int(world().getSettings().finishRecipeCost));
    else if (recipe->moneyType == GameMoney)
        price->setMoney(int(recipe->price), true);
    else
        price->setReal(int(recipe->price));
}

// The work

Info::Work Info::getWork(const Recipe* recipe) {
    const UserRecipe* const own = user().getRecipeById(recipe->id);
    const double now = core::services().serverTime();
    if (!own) return Work::Unknown;
    if (own->process > 0 && now <= own->process) return Work::Running;
    if (own->cooldown > 0 && now <= own->cooldown) return Work::Cooling;
    return Work::Ready;
}

void Info::update(float dt) {
    timeAccumulator += dt;
    if (timeAccumulator > CountdownStep && recipe) {
        timeAccumulator = 0;
        updateCountdown();
        fitList();
    }
    GUIFrame::update(dt);
}

/// The server tells when a piece of work is done, but not when the next one can begin.
void Info::updateCountdown() {
    const UserRecipe* const own = user().getRecipeById(recipe->id);
    const Work now = getWork(recipe);
    const bool awaitsNews = shownWork == Work::Running && now == Work::Ready;
    if (now != shownWork && !awaitsNews) return updateWidgets();
    if (shownWork == Work::Running)
        showCountdown(own->process, recipe->process,
                      TRANSLATE("Предмет создается. До завершения осталось: %s"), true);
    if (shownWork == Work::Cooling)
        showCountdown(own->cooldown, recipe->cooldown,
                      TRANSLATE("Возможность создания будет доступна через: %s"), false);
}

void Info::showCountdown(double end, double duration, const std::string& text, bool isWork) {
    const double left = std::max(end - core::services().serverTime(), 0.0);
    const int seconds = int(left), whole = int(duration);
    statusFrame->setIsVisible(left <= whole);
    progressBar->setIsVisible(seconds > 0);
    if (seconds == 0) {
        button->setIsVisible(false);
        return countdown->setText(TRANSLATE("Подождите обновления данных."));
    }
    countdown->setText(Vesko::format(text, describeTime(seconds)));
    const double rest = left / std::max(whole, 1) * 100;
    progressBar->setProgress(int(isWork ? 100 - rest : rest));
}

/// The button does what can be read on it, or nothing when the time for that has passed.
void Info::work() {
    if (!recipe || getWork(recipe) != shownWork) return;
    if (shownWork == Work::Ready) Request::useRecipe(recipe->id);
    if (shownWork == Work::Running) Request::finishRecipe(recipe->id);
}

}  // namespace Gui::Professions::Craft
