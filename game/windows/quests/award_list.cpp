#include "game/windows/quests/award_list.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/badges.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/text_decoration.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/item_cells.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr const char* CellPicture = "static/data/gui/bottom/bottom_cell.png";
constexpr float HighlightSeconds = 0.5f;

std::string valueOf(const std::string& award, const char* key) {
    return Utils::parseString(award, key, "\n");
}

}  // namespace

GUIAwardList* GUIAwardList::awardList(int width, const std::string& title) {
    return engine::create<GUIAwardList>(width, title);
}

GUIAwardList::GUIAwardList(int width, const std::string& title) : GUIFrame(width, 100), title(title) {
    setIsAutoHeight(true)->setLayout(Column, 5);
    setClientMargin(title.empty() ? 40 : 10, 10, 10, 10);  // the bag stands in the wide one
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel10"));
    textView = GUICustomRichTextView::customRichText({getClientWidth() - 40, 0});
    TextDecoration style = *textView->getDecoration();
    style.color = ButtonBrown;
    style.font = Font::normal();
    style.horizontal = TextDecoration::Centre;
    textView->pushDecoration(style);
    textView->setIsVisible(false);
    itemColumn = GUIFrame::frame(getClientWidth(), 0);
    itemColumn->setIsAutoHeight(true)->setLayout(Column, 2);
    GUILabel* const heading = title.empty() ? nullptr : createLabel(title, {64, 64, 64}, Font::normal());
    stack(this, {heading, itemColumn, textView});
    clearContent();
}

void GUIAwardList::clearContent() {
    taskId = chosenAward = 0;
    highlightIndex = 0;
    highlightTimer = HighlightSeconds;
    additional = canTake = complete = false;
    textView->setText("");
    textView->setIsVisible(false);
    itemColumn->removeAllWidgets();
    choiceCells = fixedCells = nullptr;
    if (bagIcon) removeWidget(std::exchange(bagIcon, nullptr), true, true);
    setIsVisible(false);
}

void GUIAwardList::setAward(long newTaskId, bool isAdditional, bool canTakeNow, bool isComplete) {
    const long newLevel = world().user()->getLevel();
    const bool isSame = taskId && taskId == newTaskId && additional == isAdditional;
    if (isSame && canTake == canTakeNow && complete == isComplete && level == newLevel) return;
    const long chosen = isSame && canTakeNow ? chosenAward : 0;
    clearContent();
    taskId = newTaskId;
    additional = isAdditional;
    canTake = canTakeNow;
    complete = isComplete;
    level = newLevel;
    const Task* const task = world().tasks.get(taskId);
    if (!task) return;
    build(additional ? task->getAdditionalImpactDescription() : task->getImpactDescription());
    if (!additional && world().user()->getTaskVOById(taskId)) showBag(complete);
    if (choiceCells && choiceCells->getItemByTplId(chosen)) choose(chosen);
}

void GUIAwardList::build(const std::string& award) {
    GUIFrame* const numbers = GUIFrame::row(16);
    addNumbers(numbers, award);
    fixedCells = createCells(valueOf(award, "obligatedItems="));
    choiceCells = createCells(valueOf(award, "selectableItems="));
    GUIFrame* choice = nullptr;
    if (choiceCells) {
        choiceCells->setCellsDelegate(this);
        choice = GUIFrame::row(4);
        choice->addWidget(createLabel(TRANSLATE("На выбор"), ButtonBrown, Font::normal()))
            ->addWidget(choiceCells);
        if (canTake) choiceCells->selectCellByIndex(highlightIndex);
    }
    arrange(numbers, choice);
    const std::string text = valueOf(award, "text=");
    textView->setText(text);
    textView->setIsVisible(!text.empty());
    setIsVisible(numbers->getWidgetCount() || fixedCells || choiceCells || !text.empty());
}

void GUIAwardList::addNumbers(GUIFrame* row, const std::string& award) {
    const Level* const record = world().getLevelByLevel(level);
    const auto add = [&](const char* key, const auto& create) {
        const std::string value = valueOf(award, key);
        if (!value.empty()) row->addWidget(create(value));
    };
    /// Some amounts grow with the player's level.
    const auto scaled = [&](const std::string& factor, const auto& norm) {
        return record ? int(std::strtod(factor.c_str(), nullptr) * norm(*record)) : 0;
    };
    const auto exp = [](int amount) {
        auto* const made = engine::create<GUIExp>(true);
        made->setExp(amount);
        return made;
    };
    const auto honor = [](int amount, bool second) {
        auto* const made = GUIHonor::createHonor(true, second);
        made->setHonor(amount);
        return made;
    };
    add("exp=", [&](const std::string& value) { return exp(std::atoi(value.c_str())); });
    add("expnorm=", [&](const std::string& value) {
        return exp(scaled(value, [](const Level& it) { return it.expNorm; }));
    });
    add("honor=", [&](const std::string& value) { return honor(std::atoi(value.c_str()), false); });
    add("honornorm=", [&](const std::string& value) {
        return honor(scaled(value, [](const Level& it) { return it.honorNorm; }), false);
    });
    add("honor2=", [&](const std::string& value) { return honor(std::atoi(value.c_str()), true); });
    add("honor2norm=", [&](const std::string& value) {
        return honor(scaled(value, [](const Level& it) { return it.honor2Norm; }), true);
    });
    add("money=", [&](const std::string& value) {
        GUIMoney* const money = GUIMoney::createMoneyWithSize(true);
        money->setMoney(std::atoi(value.c_str()), true);
        return money;
    });
}

std::vector<std::pair<long, long>> GUIAwardList::parseRewardItemString(const std::string& text) {
    std::vector<std::pair<long, long>> items;
    std::string rest = text;
    while (!rest.empty()) {
        const std::string entry = Utils::cutLine(rest, ',');
        const size_t colon = entry.find(':');
        const long itemTplId = std::atoi(entry.substr(0, colon).c_str());
        const long count = colon == std::string::npos ? 1 : std::atoi(entry.substr(colon + 1).c_str());
        if (itemTplId) items.emplace_back(itemTplId, count);
    }
    return items;
}

/// As many in a row as fit: one beyond the edge couldn't be chosen.
GUIItemCells* GUIAwardList::createCells(const std::string& text) {
    const auto items = parseRewardItemString(text);
    if (items.empty()) return nullptr;
    const int captionRoom = 80, cellWidth = std::max(GUISprite::spriteWithName(CellPicture)->getWidth(), 1);
    const int columns =
        std::clamp((itemColumn->getClientWidth() - captionRoom) / cellWidth, 1, int(items.size()));
    GUIItemCells* const cells = GUIItemCells::createItemCells(
        CellPicture, columns, (int(items.size()) + columns - 1) / columns, "emptyPlace");
    for (const auto& [itemTplId, count] : items) cells->setItemWithTplId(itemTplId, int(count));
    return cells;
}

void GUIAwardList::arrange(GUIFrame* numbers, GUIFrame* choice) {
    GUIWidget* const all[] = {fixedCells, choice};
    int width = numbers->getWidth();
    for (const GUIWidget* const part : all) width += part ? part->getWidth() + 16 : 0;
    if (title.empty() && width <= itemColumn->getClientWidth()) {
        for (GUIWidget* const part : all) {
            if (part) numbers->addWidget(part);
        }
        return stack(itemColumn, {numbers});
    }
    stack(itemColumn, {numbers, choice, fixedCells});
}

// The bag tells whether all this can be had now.

std::string GUIAwardList::getBagIconName(bool canTake, bool complete) {
    const std::string icons = "static/data/gui/icons/";
    if (!canTake) return icons + "bigBagInactive.png";
    return icons + (complete ? "bigBagActive.png" : "bigBagLHalfActive.png");
}

void GUIAwardList::showBag(bool isComplete) {
    bagIcon = GUISprite::spriteWithName(getBagIconName(canTake, isComplete));
    bagIcon->setIsPined(true);
    addWidget(bagIcon, 4);
    refreshIconPosition();
}

void GUIAwardList::refreshIconPosition() {
    if (!bagIcon) return;
    if (title.empty()) {
        bagIcon->setPosition(10, getHeight() / 2 - bagIcon->getHeight() / 2, Place::BottomLeft);
    } else {
        bagIcon->setPosition(getWidth() - bagIcon->getWidth() / 2 + 2, getHeight() + 4 - bagIcon->getHeight(),
                             Place::BottomLeft);
    }
}

// The choice

/// One after the other is marked, until the player has chosen.
void GUIAwardList::update(float dt) {
    if (canTake && choiceCells && !chosenAward) {
        highlightTimer -= dt;
        const int cells = int(choiceCells->getCells().size());
        if (highlightTimer < 0 && cells) {
            highlightTimer = HighlightSeconds;
            choiceCells->selectCellByIndex(highlightIndex);
            highlightIndex = (highlightIndex + 1) % cells;
        }
    }
    GUIFrame::update(dt);
}

void GUIAwardList::choose(long itemTplId) {
    choiceCells->selectCellByTplId(itemTplId);
    chosenAward = itemTplId;
    highlightIndex = 0;
}

void GUIAwardList::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const auto* const cell = dynamic_cast<GUIItemCell*>(sender);
    if (id != GUIItemCell::DelegateId || action != Click || !choiceCells || !cell || cell->isEmptyCell())
        return;
    const long itemTplId = cell->getItemTplId();
    world().gui()->showItemInfo(cell->getPlace(), itemTplId, cell->getItem(), cell->getNpcItem());
    if (!canTake) return;
    choose(itemTplId);
    if (GUIWidget* const owner = getDelegate())
        owner->addWidgetAction(this, getDelegateId(), Click, int(itemTplId));
}

int GUIAwardList::getSellPrice() const {
    const double rate = world().getSettings().refundRate;
    double sum = 0;
    const auto add = [&](const GUIItemCell* cell) {
        const ItemTpl* const article = cell ? cell->getArticle() : nullptr;
        if (!article || article->denyDrop || article->price < 1) return;
        sum += std::max(std::floor(rate * double(article->price) * cell->getQuantity()), 1.0);
    };
    if (fixedCells) {
        for (const GUIItemCell* const cell : fixedCells->getCells()) add(cell);
    }
    if (choiceCells && chosenAward) add(choiceCells->getItemByTplId(chosenAward));
    return int(std::min(sum, double(INT32_MAX)));
}
