#pragma once

#include "game/data/item_classes.h"
#include "game/gui/lists/list_panel.h"

class GUIAuctionButton;
class GUICategoryButton;
class GUIFilterCatagories;

/// A kind of items, on a branch below its category.
class GUIKindButton : public GUIFrame {
public:
    static GUIKindButton* kindButton(GUICategoryButton* category, int width, const ItemKind& kind);
    GUIKindButton(GUICategoryButton* category, int width, const ItemKind& kind);

    /// The branch ends here.
    void setIsLast(bool last);
    void setIsPressed(bool pressed);
    bool getIsPressed() const;
    long getKindId() const { return kindId; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUICategoryButton* category;  // holds this one
    long kindId;
    GUISprite* lastBranch;
    GUISprite* branch;
    GUIAuctionButton* button;
};

/// A category of items, with its kinds below it while it is open.
class GUICategoryButton : public GUIFrame {
public:
    static GUICategoryButton* categoryButton(GUIFilterCatagories* filter, const ItemCategory& category,
                                             int width);
    GUICategoryButton(GUIFilterCatagories* filter, const ItemCategory& category, int width);

    void addKindButton(const ItemKind& kind);
    /// Null for none.
    void selectKind(GUIKindButton* kind);
    void unselectAllKinds() { selectKind(nullptr); }
    /// The chosen kind is forgotten either way.
    void setIsOpened(bool opened);
    long getCategoryId() const { return categoryId; }
    /// 0 for none.
    long getKindId() const { return chosenKind ? chosenKind->getKindId() : 0; }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIFilterCatagories* filter;  // holds this one
    long categoryId;
    GUIFrame* kinds;
    GUIAuctionButton* button;
    GUIKindButton* chosenKind = nullptr;
};

/// All categories of items, one below the other. One can be open, and one of its kinds chosen.
class GUIFilterCatagories : public GUIListPanel {
public:
    static GUIFilterCatagories* filterCatagories(int width);
    explicit GUIFilterCatagories(int width);

    /// Null for none.
    void openCategory(GUICategoryButton* category);
    void closeAllCategories() { openCategory(nullptr); }
    void reset() { closeAllCategories(); }
    GUICategoryButton* getOpenCategory() const { return openedCategory; }

    // What to look for: a whole category or one kind, never both. 0 for all.
    long getCategory() const;
    long getKind() const;

private:
    GUICategoryButton* openedCategory = nullptr;
};
