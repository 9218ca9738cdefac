#include "game/windows/social/arena/arena_window.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/queues.h"
#include "game/data/spells.h"
#include "game/events/records/queue_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/arena/arena_info.h"
#include "game/windows/social/arena/arena_widget.h"
#include "game/windows/social/arena/queue_rules.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

enum Id { TabsId = -53, RowId = -146 };
constexpr int ScrollBar = 20, Margin = 6;

}  // namespace

GUIArenaWindow* GUIArenaWindow::createArenaWindow() { return engine::create<GUIArenaWindow>(); }

GUIArenaWindow::GUIArenaWindow() : Showing(Big), queueList(GUIListPanel::listPanel(false)), rows(queueList) {
    setDefaultSizeAndPlace();
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "battles.mp3");

    GUIFrame* const left = createLeftColumn(getClientWidth() / 3);
    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", getClientHeight(), true);
    GUIListPanel* const right = GUIListPanel::listPanel(false);
    right->setWidthAndHeight(getClientWidth() - left->getWidth() - line->getWidth(), getClientHeight());
    right->setListMargin(Margin, 0, ScrollBar, 0);
    info = GUIArenaInfo::arenaInfo(right->getListClientWidth());
    right->addListItem(info);
    addWidget(left)->addWidget(line)->addWidget(right);
    showTab();
    follow({EvtQueueInfo, EvtQueueDeclined, EvtQueuesChanged, EvtQueueSignal135, EvtGameEntered,
            EvtUserEntered, EvtUserLevelChanged});
}

GUIFrame* GUIArenaWindow::createLeftColumn(int width) {
    tabs = GUITabPanel::tabPanelDefault(width);
    tabs->addTab(GUISprite::spriteWithName("static/data/gui/icons/axe.png"), Battles);
    tabs->addTab(GUISprite::spriteWithName("static/data/gui/icons/tabInstances.png"), Instances);
    tabs->setDelegate(this, TabsId);
    captionTitle = createLabel("", Brown, Font::largeBold());
    GUIFrame* const caption = GUITabPanel::tabPanelCaptionFrameDefault(width);
    caption->setLayout(Row);
    caption->addWidget(captionTitle);

    instBar = GUIProgressBar::progressBarBigWithLeftRightDecor(float(width - 40));
    instBarText = createLabel("", Brown, Font::normal());
    instBarFrame = frame(width, 0);
    instBarFrame->setIsAutoHeight(true)->setClientMargin(4, 4, 4, 4)->setLayout(Column, 6);
    stack(instBarFrame, {instBarText, instBar});
    queueList->setListSpace(10);
    queueList->setListMargin(0, Margin, 0, Margin);

    GUIFrame* const left = frame(width, getClientHeight());
    left->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    stack(left, {tabs, caption, instBarFrame, queueList});
    return left;
}

// What there is

void GUIArenaWindow::onOpen() {
    marked.renew();
    askForQueues();
    Showing::onOpen();
}

void GUIArenaWindow::askForQueues() {
    if (isListHere || question.isAwaited()) return;
    question.await(Vesko::Network::Default::Request::getQueuesInfo(),
                   [this](const Reply& reply) { isListHere = reply.isAccepted(); });
}

void GUIArenaWindow::onNews(Evt evt, const EventParams&) {
    // Unasked, it tells that the connection is lost.
    if (evt == EvtQueueSignal135 && !question.isAwaited()) isListHere = false;
    if (evt == EvtGameEntered && getIsOpen()) askForQueues();
}

/// Those of the open tab that the tables know, from the top.
std::vector<GUIArenaWindow::Entry> GUIArenaWindow::getQueues() const {
    std::vector<Entry> queues;
    for (const auto& [id, queue] : user().queues | std::views::reverse) {
        if (templateOf(queue) && isInstance(queue) == (filter == Instances)) queues.push_back({id, &queue});
    }
    std::ranges::stable_sort(queues, {}, [](const Entry& it) { return templateOf(*it.queue)->getOrder(); });
    return queues;
}

// What is shown

void GUIArenaWindow::fill() {
    goToGoal();
    const std::vector<Entry> queues = getQueues();
    rows.show(queues, [this](const Entry& entry, GUIArenaWidget* row) {
        if (!row) {
            row = GUIArenaWidget::arenaWidget(*entry.queue, queueList->getWidth() - ScrollBar);
            row->setDelegate(this, RowId);
        } else {
            row->updateQueueData(*entry.queue);
        }
        row->setHilight(goal);
        return row;
    });
    if (!rows.get(chosenId)) {
        const auto joined =
            std::ranges::find_if(queues, [](const Entry& entry) { return entry.queue->updated; });
        chosenId = queues.empty() ? 0 : joined == queues.end() ? queues.front().id : joined->id;
    }
    showInfo();
}

/// Once: he may look around afterwards.
void GUIArenaWindow::goToGoal() {
    const UserQueue* const queue = user().getQueueById(goal.getId());
    if (!queue || !marked.isNew()) return;
    filter = isInstance(*queue) ? Instances : Battles;
    tabs->selectTabById(filter);
    showTab();
}

void GUIArenaWindow::showTab() {
    const std::string title = filter == Instances ? TRANSLATE("Инстансы") : TRANSLATE("Сражения");
    captionTitle->setString(title);
    setSuperTitle(title);
    instBarFrame->setIsVisible(filter == Instances);
    const int above = tabs->getHeight() + captionTitle->getParentFrame()->getHeight() +
                      (filter == Instances ? instBarFrame->getHeight() : 0);
    queueList->setWidthAndHeight(tabs->getWidth(), getClientHeight() - above);
}

void GUIArenaWindow::showInfo() {
    queueList->selectListItem(rows.get(chosenId));
    const UserQueue* const queue = user().getQueueById(chosenId);
    const QueueTpl* const tpl = queue ? templateOf(*queue) : nullptr;
    info->setQueueData(queue, queue && goal.getId() == chosenId);
    if (std::exchange(shownTpl, tpl) == tpl) return;
    removeAllWindowButtons();
    if (!tpl) return;
    addWindowButton(TRANSLATE("Подробнее"),
                    [url = tpl->getInfoUrl()] { world().gui()->showWebWindow(TRANSLATE("Битва"), url); });
}

/// The stamina that instances cost.
void GUIArenaWindow::updateInstBar() {
    const Skill* const skill = world().skills.get("maxInstAgil");
    if (!skill) return;
    const long most = user().getSkill("maxInstAgil"), value = long(user().getInstAgil());
    instBarText->setString(skill->getTitle() + ": " + std::to_string(value) + "/" + std::to_string(most));
    if (most > 0) instBar->setProgress(int(value * 100 / most));
}

void GUIArenaWindow::updateClosed(float dt) {
    timer.update();
    Showing::updateClosed(dt);
}

void GUIArenaWindow::update(float dt) {
    Showing::update(dt);
    updateClosed(dt);
    if (!getIsOpen()) return;
    for (const auto& [id, row] : rows) {
        if (const UserQueue* const queue = user().getQueueById(id)) row->updateCooldownField(*queue);
    }
    if (const UserQueue* const queue = user().getQueueById(chosenId)) info->updateCooldownField(*queue);
    if (filter == Instances) updateInstBar();
}

// What the player does

void GUIArenaWindow::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (id == TabsId && action == SelectionChanged) {
        filter = param;
        showTab();
        fill();
    }
    if (id == RowId && action == Click) {
        chosenId = sender->getId();
        showInfo();
    }
}

void GUIArenaWindow::setGoalHilight(const TargetObjectVO& target) {
    goal = target;
    marked.set({target.getId()});
    refresh();
}

void GUIArenaWindow::removeGoalHilight() {
    goal = {};
    marked.clear();
    refresh();
}
