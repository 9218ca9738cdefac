#pragma once

#include <string>
#include <vector>

#include "game/gui/lists/loadable_frame.h"

class GUILabel;
class GUIOptions;
class GUISprite;

/// One of several choices. What it looks like is up to the derived class.
class GUIOptionItem : public GUILoadableFrame {
public:
    GUIOptionItem() : GUIOptionItem(0, 0) {}
    GUIOptionItem(int width, int height);

    virtual void setSelected(bool selected);
    virtual bool isSelected() const { return selected; }
    /// The option looks selected or not from now on.
    virtual void onStateChanged(bool /*selected*/) {}
    /// Each does its work once until the other is called.
    void load();
    void unload();

    virtual void setTitle(const std::string& text) { title = text; }
    virtual const std::string& getTitle() const { return title; }
    virtual void setIcon(const std::string& name) { icon = name; }
    virtual const std::string& getIcon() const { return icon; }

    // What the option stands for: the owner's business.
    virtual void setData(void* value) { data = value; }
    virtual void* getData() const { return data; }
    virtual void setLongData(long value) { longData = value; }
    virtual long getLongData() const { return longData; }

    /// The group that it belongs to, or null.
    virtual GUIOptions* getParent() const { return group; }
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    friend class GUIOptions;

    std::string title, icon;
    void* data = nullptr;
    long longData = 0;
    GUIOptions* group = nullptr;
    bool selected = false, loaded = false;
};

/// A row of options of which one is selected: the first, until the player touches another. Its delegate
/// hears SelectionChanged with the id 1.
///
///     GUIOptions* const pages = GUIOptionButtons::create(128, 40);
///     pages->addItem("Снаряжение", "")->setLongData(Equipment);
///     pages->addItem("Характеристики", "")->setLongData(Stats);
///     pages->setDelegate(this, 0);
class GUIOptions : public GUIFrame {
public:
    static GUIOptions* create(int height);
    explicit GUIOptions(int height);
    ~GUIOptions() override;

    virtual void addItem(GUIOptionItem* item);
    /// Makes an option of the group's own kind.
    virtual GUIOptionItem* addItem(const std::string& title, const std::string& icon);
    virtual void removeItem(GUIOptionItem* item);
    virtual void clear();
    virtual int itemsCount() const { return int(items.size()); }
    /// By its position; null outside the group.
    virtual GUIOptionItem* itemById(unsigned index) const;

    /// Null selects nothing. Selecting the selected one again changes nothing, or deselects it when it may.
    virtual void selectItem(GUIOptionItem* item);
    virtual GUIOptionItem* getSelectedItem() const { return selected.get(); }
    void setCanSelectNone(bool value) { mayDeselect = value; }
    bool canSelectNone() const { return mayDeselect; }

private:
    std::vector<engine::intrusive_ptr<GUIOptionItem>> items;
    engine::intrusive_ptr<GUIOptionItem> selected;
    bool mayDeselect = false;
};

/// A skinned button with its title in the middle.
class GUIOptionButton : public GUIOptionItem {
public:
    /// width 0: none, until the owner sets it.
    static GUIOptionButton* create(const std::string& title, int width = 0);
    explicit GUIOptionButton(const std::string& title, int width = 0);

    void setTitle(const std::string& text) override;
    void onLoad() override { onStateChanged(isSelected()); }
    void onStateChanged(bool selected) override;

private:
    GUILabel* label;
};

/// Buttons of one width.
class GUIOptionButtons : public GUIOptions {
public:
    static GUIOptionButtons* create(int buttonWidth, int height);
    GUIOptionButtons(int buttonWidth, int height) : GUIOptions(height), buttonWidth(buttonWidth) {}

    using GUIOptions::addItem;
    GUIOptionItem* addItem(const std::string& title, const std::string& icon) override;

private:
    int buttonWidth;
};

/// An icon in a small frame, and in a big one while it is selected.
class GUIOptionInFrame : public GUIOptionItem {
public:
    static GUIOptionInFrame* create(const std::string& icon);
    explicit GUIOptionInFrame(const std::string& icon);

    void onLoad() override { onStateChanged(isSelected()); }
    void onStateChanged(bool selected) override;

private:
    GUISprite* picture;
    GUISprite* smallFrame;
    GUISprite* bigFrame;
};
