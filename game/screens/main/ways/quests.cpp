// Talks and quests. What the main screen does for them.

#include <utility>

#include "game/app/world.h"
#include "game/area/travel/area_links.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/notices/levelup_window.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/quests_window.h"
#include "game/windows/quests/task_list.h"
#include "game/windows/quests/task_window.h"

namespace Modules::MainWindow {

template <>
GUIWidget* make<Window::Quests>(MainGUI&) {
    return GUIQuestsWindow::createQuestsWindow();
}

template <>
GUIWidget* make<Window::Task>(MainGUI&) {
    return GUITaskWindow::taskWindow();
}

template <>
GUIWidget* make<Window::NpcDialog>(MainGUI&) {
    return GUINpcDialog::createNpcDialog();
}

template <>
GUIWidget* make<Window::TaskList>(MainGUI&) {
    return GUITaskList::createTaskList();
}

}  // namespace Modules::MainWindow

void MainGUI::showTaskWindow(long taskId) {
    const auto* const levelup = getLevelupWindow();
    if (isFightMode() || (levelup && levelup->isExpected())) {
        pendingTaskId = taskId;
    } else {
        openTaskWindow(taskId);
    }
}

void MainGUI::checkTaskCache() {
    if (const long taskId = std::exchange(pendingTaskId, 0)) showTaskWindow(taskId);
}

void MainGUI::openTaskWindow(long taskId) {
    GUITaskWindow* const task = getTaskWindow();
    if (!task) return;
    closeStayAloneWidgetsExcept(window(Window::Quests));
    if (GUIAreaLinks* const links = getAreaLinks()) links->closeLinks();
    task->close();
    task->openWithTaskId(taskId);
    task->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}

void MainGUI::closeNPCWindow() { closeWindows({Window::NpcDialog}); }
void MainGUI::closeTaskWindow() { closeWindows({Window::Task}); }
void MainGUI::openWindowWithName(const std::string& name) {
    if (name == "task") showTaskWindow(World::sharedInstance()->user()->getFirstTaskIdAndActivateFollow());
}
