#include "game/windows/quests/task_content.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/quests.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/quests/award_list.h"
#include "game/windows/quests/task_goals.h"
#include "game/windows/quests/task_window.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

enum Id { Continue = -255, Take = -57, Cancel = -56, Sell = -110, MainAward = -59, AdditionalAward = -108 };

constexpr int LargeScreen = 720, LowestAward = 52;

GUIAlertButtonWithTag answer(const std::string& title, ButtonColor color,
                             const boost::function<void()>& callback) {
    GUIAlertButtonWithTag button(title, color);
    button.callback = callback;
    return button;
}

void ask(const std::string& text, const boost::function<void()>& onYes) {
    screen().showAlert(TRANSLATE("Задание"), text,
                       {answer(TRANSLATE("Да"), "Green", onYes), {TRANSLATE("Нет"), "Red"}});
}

/// Null when the player hasn't got it any more, or has handed it in.
const TaskVO* openTask(long id) {
    const TaskVO* const task = world().user()->getTaskVOById(id);
    return task && !task->getFinished() ? task : nullptr;
}

bool isWhollyReached(long id) {
    const TaskVO* const task = openTask(id);
    return task &&
           std::ranges::all_of(task->getGoals(), [](const auto& it) { return it.second.getReached(); });
}

void closeWindowOf(long taskId) {
    GUITaskWindow* const window = screen().getTaskWindow();
    if (window && window->getTaskId() == taskId) window->close();
}

}  // namespace

GUITaskContent* GUITaskContent::taskContent(int width) { return engine::create<GUITaskContent>(width); }

GUITaskContent::GUITaskContent(int width) : GUIFrame(width, 0) {
    const bool isLarge = Gui::game().screenSize().height >= LargeScreen;
    const int margin = isLarge ? 6 : 2;
    setClientMargin(10, margin, 10, margin)->setIsAutoHeight(true)->setLayout(Column, margin);
    Tileset* const skin = Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/windows/general_");
    skin->setTile(Tileset::TopLeft, "", false);
    skin->setTile(Tileset::Top, "", false);
    skin->setTile(Tileset::TopRight, "");
    addTileset(skin);

    const auto createButton = [this](const std::string& text, ButtonColor color, int id) {
        GUISetButton* const button = makeThinButton(text, color);
        button->setDelegate(this, id);
        button->setIsVisible(false);
        return button;
    };
    continueButton = createButton(TRANSLATE("Продолжить"), "Green", Continue);
    continueButton->setIsPined(true);
    continueButton->setPosition(getClientWidth(), 5, Place::Right | Place::Bottom);
    addWidget(continueButton, 1);
    cancelButton = createButton(TRANSLATE("Отказаться от задания"), "Red", Cancel);
    sellButton = createButton(TRANSLATE("Продать награду за"), "Yellow", Sell);
    takeButton = createButton(TRANSLATE("Забрать награду"), "Green", Take);
    takeButton->setIsColored(true);
    GUIFrame* const buttons = GUIFrame::row(10);
    buttons->addWidget(cancelButton)->addWidget(sellButton)->addWidget(takeButton);
    buttons->setIsAutoHeight(false)->setHeight(takeButton->getHeight());

    awardRow = GUIFrame::row(4);
    awardRow->setIsAutoWidth(false)->setWidth(getClientWidth());
    goals = GUITaskGoalsContainer::goalsContainer(getClientWidth());
    if (isLarge) goalsHeading = createLabel(TRANSLATE("Цели задания"));
    stack(this, {goalsHeading, goals, awardRow, buttons});
    if (!isLarge) return;
    ribbon = GUISprite::spriteWithName("static/data/gui/quests/ribbonWideRed.png");
    GUISprite* const text = GUISprite::spriteWithName(world().localizedResource("gui/questCompleteText.png"));
    text->setPosition((ribbon->getWidth() - text->getWidth()) / 2, ribbon->getHeight() - 16,
                      Place::Top | Place::Left);
    ribbon->addChild(text, 1);
    ribbon->setIsPined(true);
    ribbon->setIsVisible(false);
    addWidget(ribbon, 2);
}

void GUITaskContent::clearContent() {
    taskId = 0;
    canFinish = clanLocked = false;
    goals->clearContent();
    awardRow->removeAllWidgets();
    mainAward = additionalAward = nullptr;
}

void GUITaskContent::setTask(long id) {
    clearContent();
    taskId = id;
    for (GUIWidget* const it : {continueButton, cancelButton, sellButton, takeButton}) it->setMeaning(taskId);
    goals->setGoals(taskId);
    const Task* const article = world().tasks.get(taskId);
    if (!article) return;
    const auto add = [this](int width, const std::string& title, int widgetId) {
        GUIAwardList* const list = GUIAwardList::awardList(width, title);
        list->setDelegate(this, widgetId);
        awardRow->addWidget(list, widgetId == MainAward);  // its bag reaches over the other one
        return list;
    };
    const int width = awardRow->getClientWidth();
    if (article->getAdditionalImpactDescription().empty()) {
        mainAward = add(width, "", MainAward);
    } else {
        mainAward = add(width / 2 - 2, TRANSLATE("Основная награда") + ":", MainAward);
        additionalAward = add(width / 2 - 2, TRANSLATE("Дополнительная награда") + ":", AdditionalAward);
    }
    refreshTask();
}

void GUITaskContent::refreshTask() {
    const TaskVO* const task = world().user()->getTaskVOById(taskId);
    const Task* const article = world().tasks.get(taskId);
    if (!task) return;
    goals->refreshGoals();
    if (!article) return;
    clanLocked = article->getClan() && !world().user()->isMeClanLeader();
    refreshAwards(task->getFinish());
    if (goalsHeading) goalsHeading->setString(task->getFinish() ? " " : TRANSLATE("Цели задания"));
    if (ribbon) {
        ribbon->setIsVisible(task->getFinish());
        ribbon->setPosition(getWidth() / 2 - ribbon->getWidth() / 2, getHeight() + 40,
                            Place::Top | Place::Left);
    }
    refreshButtons(task->getFinish(), article->getCancelable());
    updateAwardSelection();
}

void GUITaskContent::shrinkBy(int points) { goals->shrinkBy(points); }

void GUITaskContent::refreshAwards(bool canHandIn) {
    canFinish = canHandIn && goals->isAllGoalsFinished();
    if (!mainAward) return;
    mainAward->setIsAutoHeight(true);
    mainAward->setAward(taskId, false, canHandIn, additionalAward ? canFinish : true);
    int height = std::max(LowestAward, mainAward->getHeight());
    if (additionalAward) {
        additionalAward->setIsAutoHeight(true);
        additionalAward->setAward(taskId, true, canFinish, canFinish);
        height = std::max(height, additionalAward->getHeight());
        additionalAward->setIsAutoHeight(false)->setHeight(height);
    }
    mainAward->setIsAutoHeight(false)->setHeight(height);
    mainAward->refreshIconPosition();
}

void GUITaskContent::refreshButtons(bool canHandIn, bool cancelable) {
    takeButton->setIsVisible(canHandIn);
    cancelButton->setIsVisible(cancelable);
    const bool isAllDone = goals->isAllGoalsFinished() && !clanLocked;
    continueButton->setIsVisible(!canHandIn || (!cancelable && !isAllDone));
    sellButton->setIsVisible(false);
}

/// It is given only when all goals are reached.
bool GUITaskContent::takesAdditional() const {
    return additionalAward && additionalAward->getIsVisible() && canFinish;
}

void GUITaskContent::updateAwardSelection() {
    const auto isOpen = [](const GUIAwardList* list) {
        return list->isSelectableAward() && !list->getChosenAward();
    };
    const bool mustChoose =
        (mainAward && isOpen(mainAward)) || (takesAdditional() && isOpen(additionalAward));
    takeButton->setIsEnabled(takeButton->getIsVisible() && !mustChoose);
    long price = 0;
    if (takeButton->getIsEnabled() && !clanLocked && mainAward && mainAward->getIsVisible()) {
        price = mainAward->getSellPrice();
        if (takesAdditional()) price += additionalAward->getSellPrice();
    }
    const Task* const article = world().tasks.get(taskId);
    sellButton->setIsVisible(article && price >= 1 && article->getOptionalAward());
    if (sellButton->getIsVisible()) showSellPrice(price);
}

void GUITaskContent::showSellPrice(long price) {
    GUIFrame* const face = GUIFrame::frameAuto();
    face->setLayout(Row, 2);
    GUIMoney* const money = GUIMoney::createMoneyWithSize(false);
    money->setMoney(int(price), true);
    face->addWidget(GUILabel::labelWithString(TRANSLATE("Продать награду за"), Font::smallGradient()))
        ->addWidget(money);
    sellButton->initWithWidget(tilesetForButton("Yellow"), face);
}

// What the player does

void GUITaskContent::onWidgetAction(GUIWidget*, int id, int action, int param) {
    if (action != Click) return;
    switch (id) {
        case Continue: closeWindowOf(taskId); break;
        case Take:
        case Sell:
            if (clanLocked) {
                return screen().showAlert(
                    TRANSLATE("Задание"),
                    TRANSLATE("Это клановое задание, Вы должны быть лидером клана для его завершения."));
            }
            onButtonFinish(id == Sell);
            break;
        case Cancel: askToCancel(); break;
        case MainAward:
        case AdditionalAward:
            if (param) updateAwardSelection();
            break;
    }
}

void GUITaskContent::askToCancel() {
    const Task* const article = world().tasks.get(taskId);
    if (!article) return;
    ask(Vesko::format(TRANSLATE("Вы уверены, что хотите отказаться от задания %s?"), article->getTitle()),
        [id = taskId] { cancelFunc(id); });
}

void GUITaskContent::onButtonFinish(bool sell) {
    const Task* const article = world().tasks.get(taskId);
    const auto chosenIn = [](const GUIAwardList* list) {
        return list && list->getIsVisible() ? list->getChosenAward() : 0;
    };
    const Finish what{taskId, chosenIn(mainAward), takesAdditional() ? chosenIn(additionalAward) : 0,
                      sell && article && article->getOptionalAward()};
    if (additionalAward && additionalAward->getIsVisible() && !canFinish) {
        return ask(TRANSLATE("Вы уверены, что хотите завершить задание не забрав дополнительную награду?"),
                   [what] {
                       if (!isWhollyReached(what.taskId)) finishFunc(what);  // or he has earned it by now
                   });
    }
    finishFunc(what);
}

/// The question may be old: only what still holds is done.
void GUITaskContent::finishFunc(const Finish& what) {
    const TaskVO* const task = openTask(what.taskId);
    if (task && task->getFinish())
        Request::cmdTaskFinish(what.taskId, what.awardId, what.additionalAwardId, what.sell);
    closeWindowOf(what.taskId);
}

void GUITaskContent::cancelFunc(long id) {
    if (openTask(id)) Request::cmdTaskCancel(id);
    closeWindowOf(id);
}
