#include "game/windows/quests/task_window.h"

#include <algorithm>
#include <utility>

#include "engine/gl.h"
#include "engine/quads.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/quests/task_content.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 660, TextLeft = 170, PictureRight = 214, PictureBelowTop = 303;
constexpr engine::Rgb TitleColor{168, 0, 0};

const TaskVO* findTask(long id) { return world().user()->getTaskVOById(id); }

bool isSmallScreen() { return Gui::game().screenSize().height <= 719; }
int headerHeight() { return isSmallScreen() ? 148 : 228; }
int headerInset() { return isSmallScreen() ? 5 : 20; }

const Npc* npcOf(const Task* article) { return article ? world().npcs.get(article->getNpc()) : nullptr; }

}  // namespace

// What the NPC says

GUIQuestText* GUIQuestText::questText(int width) { return engine::create<GUIQuestText>(width); }

GUIQuestText::GUIQuestText(int width)
    : GUIFrame(width, 0),
      titleLabel(createLabel("", TitleColor, Font::huge())),
      npcLabel(createLabel("")),
      textLabel(createLabel("", Brown, Font::normal())) {
    setIsAutoHeight(true)->setLayoutAnchor(Place::Top | Place::Left)->setLayout(Column);
    setClientMargin(24, 10, 20, 5);
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellow()));
    stack(this, {titleLabel, npcLabel, textLabel});
}

void GUIQuestText::setTask(long taskId) {
    const Task* const article = world().tasks.get(taskId);
    if (!article) return;
    const auto write = [this](GUILabel* label, const std::string& text) {
        label->setStringWithAlign(text, getClientWidth(), Left);
    };
    const Npc* const npc = npcOf(article);
    const TaskVO* const task = findTask(taskId);
    write(titleLabel, article->getTitle());
    write(npcLabel, npc ? npc->title + ":" : "");
    write(textLabel, task && task->getFinish() ? article->getFinishText() : article->getDescription());
}

void GUIQuestText::clearContent() {
    for (GUILabel* const label : {titleLabel, npcLabel, textLabel}) label->setString("");
}

GUITaskHeader* GUITaskHeader::taskHeader(int width) { return engine::create<GUITaskHeader>(width); }

GUITaskHeader::GUITaskHeader(int width)
    : GUIFrame(width, headerHeight()),
      textList(GUIListPanel::listPanel(false)),
      npcPicture(GUILazySprite::lazySprite("")) {
    textList->setWidthAndHeight(width - 190, getHeight() - 2 * headerInset());
    textList->setPosition(TextLeft, getHeight() - headerInset(), Place::Top | Place::Left);
    text = GUIQuestText::questText(textList->getListClientWidth());
    textList->addListItem(text);
    addWidget(textList);
    npcPicture->setIsPined(true);
    addWidget(npcPicture, 2);
}

void GUITaskHeader::setTask(long id) {
    taskId = id;
    refreshTask();
    const Npc* const npc = npcOf(world().tasks.get(taskId));
    setNpcPicture(npc ? npc->picture : "");
}

void GUITaskHeader::refreshTask() { text->setTask(taskId); }

void GUITaskHeader::setNpcPicture(const std::string& name) {
    npcPicture->loadImage(name);
    placeNpcPicture();
    Image::removeUnusedTextures();
}

/// A tall portrait reaches down behind the goals. It gives way to the edge of the screen, not its head.
void GUITaskHeader::placeNpcPicture() {
    const int bottom = getHeight() - PictureBelowTop;
    const float top = toWorld({0, float(bottom + npcPicture->getHeight())}).y;
    const int beyond = std::max(int(top - Gui::game().screenSize().height), 0);
    npcPicture->setPosition(PictureRight, bottom - beyond, Place::Right | Place::Bottom);
}

void GUITaskHeader::update(float dt) {
    GUIFrame::update(dt);
    placeNpcPicture();  // the window grows with its goals, and the picture may come late
}

void GUITaskHeader::clearContent() {
    text->clearContent();
    npcPicture->loadImage("");
}

void GUITaskHeader::drawNodeContent() {
    engine::flushQuads();
    glColor4f(0, 0, 0, 0.25f);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    Image::fillRect(-2, 0, getWidth() + 4, getHeight());
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    GUIFrame::drawNodeContent();
}

// The window

GUITaskWindow* GUITaskWindow::taskWindow() { return engine::create<GUITaskWindow>(); }

GUITaskWindow::GUITaskWindow() : Showing(Titled) {
    setWidthAndHeight(Width, 200);
    setCastShadow(true);
    setIsHideChat(true);
    setClientMargin(0, 0, 0, getHeight() - getClientBottom() - getClientHeight());
    setIsAutoHeight(true)->setLayout(Column);
    // Head and goals have skins of their own.
    for (const int tile : {Tileset::BottomLeft, Tileset::Bottom, Tileset::BottomRight, Tileset::Body})
        getBodySkin()->setTile(tile, "", false);
    getBodySkin()->refreshTileset();
    header = GUITaskHeader::taskHeader(getClientWidth());
    content = GUITaskContent::taskContent(getClientWidth());
    addWidget(content, 3);
    addWidget(GUISeparator::createWithImage("static/data/gui/panels/defaultH.png", 656, false), 2);
    addWidget(header, 1);
    follow({EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged});
}

void GUITaskWindow::openWithTaskId(long id) {
    taskId = id;
    header->setTask(id);
    content->setTask(id);
    open();
    refresh();
}

void GUITaskWindow::fill() {
    refreshTitle();
    header->refreshTask();
    content->refreshTask();
    content->shrinkBy(getHeight() - int(Gui::game().screenSize().height));
    checkTask();
}

void GUITaskWindow::refreshTitle() {
    const TaskVO* const task = findTask(taskId);
    const Task* const article = task ? task->getArticle() : nullptr;
    const TaskType* const type = article ? world().taskTypes.get(article->getType()) : nullptr;
    if (!type) return;
    const std::string title = Vesko::format(type->getFormat(), article->getLevel());
    setTitle(task->getFinish() ? TRANSLATE("Выполнено") + ": " + title : title, Centre);
}

/// The player has seen it.
void GUITaskWindow::checkTask() {
    const TaskVO* const task = findTask(taskId);
    if (!task || task->getFinished()) return;
    if (task->getFinish() && !task->getWasShown()) world().user()->setTaskWasShown(taskId, true);
    if (task->getNewTask() && !task->getFinish()) world().user()->setTaskNew(taskId, false);
}

void GUITaskWindow::onClose() {
    taskId = 0;
    GUIWindow2::onClose();
    content->clearContent();
    header->clearContent();
    MainGUI& screen = *world().gui();
    screen.hideItemInfo();
    screen.closeTeleportDialog();
    if (GUIWidget* const offer = screen.getPopup()) offer->close();
}

// Quests that want to be seen

void GUITaskWindow::onNews(Evt evt, const EventParams&) {
    if (evt == EvtTasksChanged) close();
    if (evt != EvtTaskGoalChanged) autoOpenPending = true;
}

void GUITaskWindow::update(float dt) {
    Showing::update(dt);
    updateClosed(dt);
}

void GUITaskWindow::updateClosed(float dt) {
    Showing::updateClosed(dt);
    const MainGUI& screen = *world().gui();
    const GUIWidget* const trade = screen.window(MainGUI::Window::Trade);
    const bool isBusy = screen.isFightMode() || (trade && trade->getIsOpen());
    if (!getIsOpen() && !isBusy && std::exchange(autoOpenPending, false)) checkAutoOpen();
}

void GUITaskWindow::checkAutoOpen() {
    for (const auto& [id, task] : world().user()->tasks) {
        const Task* const article = task.getArticle();
        if (!article || task.getFinished() || task.getWasShown()) continue;
        const bool wantsToBeSeen = task.getFinish() ? article->getAutoOpenFinished()
                                                    : article->getAutoOpenNew() && task.getNewTask();
        if (wantsToBeSeen) return world().gui()->showTaskWindow(id);
    }
}
