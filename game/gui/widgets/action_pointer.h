#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUISprite;

/// An arrow that bobs beside what the player should touch next.
class ActionPointer : public GUIFrame {
public:
    enum Direction { Right = 1, Down = 2, Left = 3 };

    static ActionPointer* actionPointer(int direction);
    explicit ActionPointer(int direction);

    /// The picture at its tip; an empty name for none.
    void setIcon(const std::string& name);
    void playAnim() { animating = true; }
    /// The arrow stays where it is.
    void stopAnim() { animating = false; }
    void setOpacity(int opacity);
    void setIsTouched(bool touched) override;
    void update(float dt) override;

    /// The way between areas that it points at: the owner's business.
    long getAreaLinkId() const { return areaLinkId; }
    void setAreaLinkId(long value) { areaLinkId = value; }

private:
    int direction;
    GUISprite* arrow;
    GUISprite* icon;
    bool animating = false;
    float phase = 0;  // degrees
    long areaLinkId = 0;
};

/// Points at a quest with a few words, and fades away by itself. During a fight it waits.
class TaskListActionPointer : public GUIFrame {
public:
    static TaskListActionPointer* taskListActionPointer();
    TaskListActionPointer();

    /// Replaces the last one. duration: in seconds.
    void showPointer(long taskId, const std::string& icon, const std::string& text, float duration);
    long getTaskId() const { return taskId; }
    void setIsTouched(bool touched) override;
    void update(float dt) override;

private:
    GUISprite* picture = nullptr;  // all of it in one
    float timeLeft = 0, duration = 0;
    long taskId = 0;
};
