#pragma once

#include <string>
#include <utility>
#include <vector>

#include "game/gui/widgets/frame.h"

class GUICustomRichTextView;
class GUIItemCells;
class GUISprite;

/// What a quest gives. Of some things the player takes one: his choice is told as a Click with its template.
class GUIAwardList : public GUIFrame {
public:
    /// title: decides the arrangement, too. Without one everything stands in a row.
    static GUIAwardList* awardList(int width, const std::string& title);
    GUIAwardList(int width, const std::string& title);

    /// additional: the quest's additional award. canTake: the player may choose now. complete: all goals are
    /// reached. What he has chosen stays chosen as long as it is the same quest.
    virtual void setAward(long taskId, bool additional, bool canTake, bool complete);
    virtual void clearContent();
    /// After the height has changed.
    void refreshIconPosition();

    bool isSelectableAward() const { return choiceCells != nullptr; }
    /// An item template; 0 as long as nothing is chosen.
    long getChosenAward() const { return chosenAward; }
    /// Of all that the player would get, in game money.
    int getSellPrice() const;

    static std::string getBagIconName(bool canTake, bool complete);
    /// "501:2,502": templates and their counts.
    static std::vector<std::pair<long, long>> parseRewardItemString(const std::string& text);

    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void build(const std::string& award);
    void addNumbers(GUIFrame* row, const std::string& award);
    GUIItemCells* createCells(const std::string& items);
    void arrange(GUIFrame* numbers, GUIFrame* choice);
    void showBag(bool complete);
    void choose(long itemTplId);

    std::string title;
    GUISprite* bagIcon = nullptr;
    GUIFrame* itemColumn;
    GUICustomRichTextView* textView;
    GUIItemCells* choiceCells = nullptr;
    GUIItemCells* fixedCells = nullptr;
    long taskId = 0, level = 0, chosenAward = 0;
    bool additional = false, canTake = false, complete = false;
    int highlightIndex = 0;
    float highlightTimer = 0;
};
