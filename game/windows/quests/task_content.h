#pragma once

#include "game/gui/widgets/frame.h"

class GUIAwardList;
class GUILabel;
class GUISetButton;
class GUISprite;
class GUITaskGoalsContainer;

/// The lower part of a quest's window: its goals, what it gives, and the buttons to hand it in or give it up.
class GUITaskContent : public GUIFrame {
public:
    static GUITaskContent* taskContent(int width);
    explicit GUITaskContent(int width);

    virtual void setTask(long id);
    virtual void clearContent();
    void refreshTask();
    void shrinkBy(int points);
    /// The player has chosen something.
    void updateAwardSelection();

    void onButtonFinish(bool sell);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    /// What is handed in, and what the player gets for it.
    struct Finish {
        long taskId, awardId, additionalAwardId;
        bool sell;
    };

    void refreshAwards(bool canHandIn);
    void refreshButtons(bool canHandIn, bool cancelable);
    void showSellPrice(long price);
    void askToCancel();
    static void finishFunc(const Finish& what);
    static void cancelFunc(long taskId);
    bool takesAdditional() const;

    GUILabel* goalsHeading = nullptr;
    GUITaskGoalsContainer* goals;
    GUIFrame* awardRow;
    GUIAwardList* mainAward = nullptr;
    GUIAwardList* additionalAward = nullptr;
    GUISetButton *cancelButton, *continueButton, *takeButton, *sellButton;
    GUISprite* ribbon = nullptr;
    long taskId = 0;
    bool canFinish = false, clanLocked = false;
};
