#include "game/screens/main/hud/goal_pointer.h"

#include "game/gui/widgets/action_pointer.h"
#include "game/model/task_vo.h"

void GoalPointer::show(ActionPointer& pointer, const TargetObjectVO& target) {
    const std::string action = target.getStatus().empty() ? "mouse" : target.getStatus();
    pointer.setIcon("static/data/gui/follow/" + action + "ActionIcon.png");
    pointer.playAnim();
    pointer.setIsVisible(true);
}

void GoalPointer::hide(ActionPointer& pointer) {
    pointer.setIcon("");
    pointer.stopAnim();
    pointer.setIsVisible(false);
}
