// The ways into the windows: levels that unlock them, and quests that lead there.

#include <algorithm>
#include <vector>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/data/interface.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/main_gui.h"

using Modules::MainWindow::Window;

namespace {

/// Where goals of a kind lead: buttons of the menu, unlocked for the player, and windows that mark the way.
struct Way {
    const char* kind;
    std::vector<const char*> buttons;
    std::vector<Window> windows;
};

const std::vector<Way>& ways() {
    static const std::vector<Way> all = {
        {"findInBag", {"bag"}, {Window::BottomPanel, Window::Pers, Window::ItemInfo}},
        {"enterToBattle", {"battles", "instance"}, {Window::TopPanel, Window::Arena}},
        {"buyInStore", {"store"}, {Window::ButtonPanel, Window::Store}},
        {"buyInAuction", {"auction"}, {Window::ButtonPanel, Window::Auction}},
        {"buyInPresentStore", {"store"}, {}},
        {"craftItem", {"professions"}, {Window::ButtonPanel, Window::Professions}},
        {"selectFarmProfession", {"professions"}, {Window::ButtonPanel, Window::Professions}},
        {"collectItem", {"collections"}, {Window::ButtonPanel, Window::Collections}},
        {"buyOrRentChest", {"bag"}, {}},
        {"learnSpell", {"book"}, {Window::ButtonPanel, Window::Book}},
    };
    return all;
}

}  // namespace

bool MainGUI::isInterfaceAvailable(const std::string& code, const std::string& title) {
    World& world = *World::sharedInstance();
    const MenuButton* const button = world.menuButtons.get(code);
    if (!button || world.user()->getLevel() >= button->level) return true;
    if (!title.empty()) {
        showAlert(title, Vesko::format(world.translate("Будет доступно с %s уровня"), button->level));
    }
    return false;
}

void MainGUI::removeInterfaceGoalHilight() {
    tellWindows([](GameWindow& window) { window.removeGoalHilight(); });
}

void MainGUI::refreshInterfaceGoalHilight() {
    removeInterfaceGoalHilight();
    const GoalVO* const goal = followedGoal(World::sharedInstance()->user()->tasks);
    if (!goal) return;
    for (const TargetObjectVO& target : goal->getTargetInterfaces()) {
        const auto way = std::ranges::find(ways(), target.getSubType(), &Way::kind);
        if (way == ways().end()) continue;
        for (const char* button : way->buttons) World::sharedInstance()->resetMenuButtonLevel(button);
        for (const Window name : way->windows) {
            if (auto* marked = window<GameWindow>(name)) marked->setGoalHilight(target);
        }
    }
}
