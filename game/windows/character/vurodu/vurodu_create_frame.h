#pragma once

#include <map>

#include "game/data/bots.h"
#include "game/gui/kit/showing.h"

class GUICustomRichTextView;
class GUIItemCell;
class GUIVuroduAvatar;

/// A kind of dragon, with a portrait for each gender.
class GUIVuroduItem : public GUIFrame {
public:
    GUIVuroduItem(const std::map<long, BotTpl>& byGender, int width);

    /// The dragon that is marked; 0 for none.
    long getSelectedTplId() const { return selectedTplId; }
    void setIsSelected(bool selected) override;
    void setIsTouched(bool touched) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void select(GUIWidget* avatar);

    std::vector<GUIVuroduAvatar*> avatars;  // the female one first
    long selectedTplId = 0;
};

/// The choice of the first dragon.
class GUIVuroduCreateFrame : public Gui::Showing<GUIFrame> {
public:
    static GUIVuroduCreateFrame* vuroduCreateFrame(int width, int height);
    GUIVuroduCreateFrame(int width, int height);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

protected:
    void fill() override;

private:
    GUIWidget* createDragons(int width);
    void onTestFightButtonClick();
    void onSelectVuroduButtonClick();
    void choose(GUIVuroduItem* item);
    bool hasItem() const;

    std::vector<GUIVuroduItem*> items;
    GUIItemCell* requiredItemCell;
    GUICustomRichTextView* warningText;
    GUIWidget* testFightButton;
    GUIWidget* chooseButton;
    long chosenTplId = 0;
};
