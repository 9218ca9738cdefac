#pragma once

#include <string>

#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/frame.h"

class GUILabel;
class GUIMoneyThinButton;
class GUISetButton;
class GUISprite;
class GUISpriteButton;
struct GoalVO;

/// What a goal offers beside itself: to rate the game, to open the bag or the bank, to travel there.
class GUITaskGoalAdditionalInfo : public GUIFrame {
public:
    static GUITaskGoalAdditionalInfo* taskGoalAdditionalInfo();
    GUITaskGoalAdditionalInfo();

    /// What it has stays while the player does: to look for the way with all news would take long.
    void setData(long goalId);
    void clearData();
    /// Then the goal has no other controls.
    bool asksToRate() const { return rate; }
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void addAction(const std::string& action, const std::string& params);
    void addButton(const std::string& picture, GUIWidget* owner, int id);
    void addGreenButton(GUIWidget* icon, const std::string& text, int space, int id);
    void offerTravel(GUIWidget* button);

    long goalId = 0, teleportArea = 0;
    long from = 0;  // the area where the player was
    std::string socnetCode;
    bool rate = false;
};

/// A goal of a quest, with the ways to reach it.
class GUITaskGoal : public GUIFrame {
public:
    static GUITaskGoal* taskGoal(int width);
    explicit GUITaskGoal(int width);

    void setGoal(long id);
    long getGoalId() const { return goalId; }
    void refreshGoal();
    /// At its right end, for the scroll bar.
    void leaveRoom(int points);
    bool isFinish() const;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void showReached(int& textWidth);
    void showOpen(const GoalVO& goal, bool isFollowed, int& textWidth);
    void placeControls();
    void toggleFollow();
    void buy();

    GUILabel *titleLabel, *descriptionLabel;
    GUISpriteButton* followButton;
    GUILabel *doneLabel, *optionalLabel;
    GUISprite* checkIcon;
    GUITaskGoalAdditionalInfo* additionalInfo;
    GUIMoneyThinButton* moneyButton;
    GUISetButton* skipButton;
    long goalId = 0;
};

/// The goals of a quest, those that must be reached first.
class GUITaskGoalsContainer : public GUIListPanel {
public:
    static GUITaskGoalsContainer* goalsContainer(int width);
    explicit GUITaskGoalsContainer(int width);

    virtual void clearContent();
    virtual void setGoals(long taskId);
    /// The list gives way when the window is taller than the screen.
    void shrinkBy(int points);
    void refreshGoals();
    void refreshGoal(long goalId);
    bool isAllGoalsFinished() const;

private:
    void scrollWithin(int height);

    int maxHeight;
};
