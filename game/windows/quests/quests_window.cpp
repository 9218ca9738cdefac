#include "game/windows/quests/quests_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/quests.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/text_decoration.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/quests/quest_icon.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

enum Id { Item = -55, Tabs = 255 };

constexpr const char* ItemPicture = "static/data/gui/quests/questItemBack.png";
constexpr int LeftMargin = 22, TopMargin = 8, ColumnSpace = 10, ItemSpace = 18;

const AmfLongMap<TaskVO>& tasks() { return World::sharedInstance()->user()->tasks; }
double now() { return core::services().serverTime(); }

}  // namespace

// A quest

GUIQuestItem* GUIQuestItem::questItem(long taskId) { return engine::create<GUIQuestItem>(taskId); }

GUIQuestItem::GUIQuestItem(long taskId)
    : GUISpriteButton(ItemPicture), taskId(taskId), questIcon(GUIQuestIcon::questIcon(taskId)) {
    questIcon->setPosition(-5, getHeight() / 2, Place::Left | Place::CentreY);
    addChild(questIcon.get(), 2);
    refresh();
}

void GUIQuestItem::refresh() {
    questIcon->refreshTask();
    if (texts) texts->removeFromParent(true);
    countdownLabel = nullptr;
    const TaskVO* const task = tasks().get(taskId);
    if (!task || !task->getArticle()) return;
    setIsEnabled(!task->getFinished());

    texts = GUIFrame::frame(getWidth() - questIcon->getWidth() - 4, getHeight() - 4);
    texts->setPosition(questIcon->getWidth(), getHeight() / 2, Place::Left | Place::CentreY);
    texts->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(GUIFrame::Column);
    addChild(texts.get(), 1);
    GUILabel* const title =
        createText(task->getArticle()->getTitle(), texts->getClientWidth(), Left, Font::normal());
    title->setColor(ButtonBrown);
    title->setLineSpace(-5);
    GUILabel* level = nullptr;
    if (const long number = task->getArticle()->getLevel())
        level = createLabel(Vesko::format(TRANSLATE("%d уровень"), number), ButtonBrown, Font::small());
    availableAt = long(task->getAssignTime());
    secondsLeft = -1;
    if (task->getAssignTime() > now()) countdownLabel = createLabel("", ButtonBrown, Font::small());
    stack(texts.get(), {title, level, countdownLabel});
    refreshCountdown();
}

void GUIQuestItem::refreshCountdown() {
    const long left = std::max(availableAt - long(now()), 0L);
    if (!countdownLabel || left == secondsLeft) return;
    secondsLeft = left;
    countdownLabel->setStringWithAlign(
        Vesko::format("%s: %s", TRANSLATE("Доступен через"), Utils::secondsToStr(int(left), false, 2)),
        texts->getClientWidth(), Left);
}

void GUIQuestItem::update(float dt) {
    refreshCountdown();
    questIcon->update(dt);
    GUISpriteButton::update(dt);
}

// A page

GUIQuestsFrame* GUIQuestsFrame::questsFrame(const engine::Size& size) {
    return engine::create<GUIQuestsFrame>(size);
}

GUIQuestsFrame::GUIQuestsFrame(const engine::Size& size)
    : GUIFrame(int(size.width), int(size.height)),
      itemSize(GUISprite::spriteWithName(ItemPicture)->getWidthAndHeight()),
      items(this) {
    columns = std::max((getWidth() - LeftMargin) / std::max(int(itemSize.width), 1), 1);
    rows = std::max(getHeight() / (int(itemSize.height) + ItemSpace), 1);
}

bool GUIQuestsFrame::isTaskVisible(const TaskVO& task, long taskType) const {
    const Task* const article = task.getArticle();
    if (!article || article->getHiddenMobile() || article->getType() != taskType) return false;
    return !task.getFinished() || task.getAssignTime() > now();
}

bool GUIQuestsFrame::sortFunc(const TaskVO& a, const TaskVO& b) {
    return a.getArticle()->getLevel() > b.getArticle()->getLevel();
}

std::vector<const TaskVO*> GUIQuestsFrame::visibleTasks(long taskType) const {
    std::vector<const TaskVO*> visible;
    for (const auto& [id, task] : tasks()) {
        if (isTaskVisible(task, taskType)) visible.push_back(&task);
    }
    std::ranges::stable_sort(visible, [](const TaskVO* a, const TaskVO* b) { return sortFunc(*a, *b); });
    return visible;
}

int GUIQuestsFrame::getPageCount(long taskType) const {
    return (int(visibleTasks(taskType).size()) + columns * rows - 1) / (columns * rows);
}

void GUIQuestsFrame::refreshQuests(long taskType) {
    std::vector<const TaskVO*> shown = visibleTasks(taskType);
    const size_t first = std::min(size_t(page) * columns * rows, shown.size());
    shown = {shown.begin() + first, shown.begin() + std::min(first + columns * rows, shown.size())};
    if (emptyText) removeWidget(std::exchange(emptyText, nullptr), true, true);

    items.show(tasks(), [&](const TaskVO& task, GUIQuestItem* item) -> GUIQuestItem* {
        if (std::ranges::find(shown, &task) == shown.end()) return nullptr;
        if (item) {
            item->refresh();
            return item;
        }
        item = GUIQuestItem::questItem(task.getTaskId());
        item->setDelegate(this, Item);
        return item;
    });
    placeItems(shown);
    if (shown.empty()) showEmptyText(taskType);
}

/// Dealt out column by column, the first ones being the fuller.
void GUIQuestsFrame::placeItems(const std::vector<const TaskVO*>& shown) {
    size_t next = 0;
    for (int column = 0; column < columns; ++column) {
        const size_t left = shown.size() - next, share = (left + columns - column - 1) / (columns - column);
        for (size_t row = 0; row < share; ++row) {
            items.get(shown[next++]->getTaskId())
                ->setPosition(LeftMargin + column * (int(itemSize.width) + ColumnSpace),
                              getHeight() - TopMargin - int(row) * (int(itemSize.height) + ItemSpace),
                              Place::Left | Place::Top);
        }
    }
}

void GUIQuestsFrame::showEmptyText(long taskType) {
    const TaskType* const type = World::sharedInstance()->taskTypes.get(taskType);
    auto* const view = GUICustomRichTextView::customRichText({int(getWidth() * 0.8), 0});
    TextDecoration style(true, view->getDecoration()->font, Brown);
    style.horizontal = TextDecoration::Centre;
    view->pushDecoration(style);
    view->setText(type && !type->getEmptyText().empty() ? type->getEmptyText()
                                                        : TRANSLATE("Задания отсутствуют"));
    view->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    emptyText = view;
    addWidget(view);
}

void GUIQuestsFrame::clearContent() {
    items.clear();
    if (emptyText) removeWidget(std::exchange(emptyText, nullptr), true, true);
    Image::removeUnusedTextures();
}

void GUIQuestsFrame::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const auto* const item = dynamic_cast<GUIQuestItem*>(sender);
    if (id == Item && action == Click && item)
        World::sharedInstance()->gui()->showTaskWindow(item->getTaskId());
}

// The journal

GUIQuestsWindow* GUIQuestsWindow::createQuestsWindow() { return engine::create<GUIQuestsWindow>(); }

GUIQuestsWindow::GUIQuestsWindow() : Showing(Big) {
    setSuperTitle(TRANSLATE("Журнал заданий"));
    setDefaultSizeAndPlace();
    setWidthAndHeight(std::max(getWidth(), 864), std::max(getHeight(), 410));
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "taskslog.mp3");
    const int width = getClientWidth();
    tabs = GUITabPanel::tabPanelDefault(width);
    tabs->setButtonOffset(0, getRightButtonsWidth());
    tabs->setDelegate(this, Tabs);
    GUIFrame* const caption = GUITabPanel::tabPanelCaptionFrameDefault(width);
    titleLabel = createLabel("", Brown, Font::largeBold());
    titleLabel->setPosition(width / 2, caption->getHeight() / 2, Place::Centre);
    caption->addWidget(titleLabel);
    pageScroll = GUIArrowScroll::crearteArrowScroll(false, true);
    pageScroll->setDelegate(this, 0);
    pageScroll->setWidthAndHeight(width, pageScroll->getHeight());
    questsFrame = GUIQuestsFrame::questsFrame(
        {width, getClientHeight() - pageScroll->getHeight() - caption->getHeight() - tabs->getHeight()});
    setLayout(Column);
    stack(this, {tabs, caption, questsFrame, pageScroll});
    refreshTabs();
    follow({EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged});
}

void GUIQuestsWindow::refreshTabs() {
    tabs->removeAllTabs();
    for (const auto& [id, type] : World::sharedInstance()->taskTypes) {
        if (!taskType) taskType = id;
        tabs->addTab(GUILazySprite::lazySprite(type.getIcon()), int(id));
    }
}

void GUIQuestsWindow::fill() {
    pageScroll->setScrollLength(questsFrame->getPageCount(taskType));
    questsFrame->setPage(pageScroll->getScrollPosition());
    questsFrame->refreshQuests(taskType);
    if (const TaskType* const type = World::sharedInstance()->taskTypes.get(taskType))
        titleLabel->setString(type->getTitle());
}

void GUIQuestsWindow::onClose() {
    GUIWindow2::onClose();
    questsFrame->clearContent();
}

void GUIQuestsWindow::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (id == Tabs && action == SelectionChanged) {
        taskType = param;
        fill();
    } else if (sender == pageScroll && action == ScrollChosen) {
        questsFrame->setPage(param);
        questsFrame->refreshQuests(taskType);
    }
}
