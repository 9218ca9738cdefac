#pragma once

class ActionPointer;
struct TargetObjectVO;

/// The arrow beside what the followed quest asks the player to press.
namespace GoalPointer {
void show(ActionPointer& pointer, const TargetObjectVO& target);
void hide(ActionPointer& pointer);
}  // namespace GoalPointer
