#pragma once

#include <list>
#include <string>

#include "game/data/item_classes.h"
#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/sprite.h"

class GUIAuctionButton;
class GUIInputNumber;
class GUILabel;
class GUITextEdit;

// What narrows a list of items. Each filter keeps the player's choice; the auction reads them when it
// searches, and the shop is told of every change.

/// A part of the item's title.
class GUIFilterName : public GUIFrame {
public:
    static GUIFilterName* filterName(int width);
    explicit GUIFilterName(int width);

    void setFilter(const std::string& title);
    std::string getFilter() const;
    void reset() { setFilter(""); }

private:
    GUITextEdit* field;
};

class GUIQualityButton : public GUISprite {
public:
    static GUIQualityButton* qualityButton(const Quality& quality, bool small);
    GUIQualityButton(const Quality& quality, bool small);

    void setIsPressed(bool value);
    bool getIsPressed() const { return pressed; }

private:
    std::string picture;
    bool pressed = false;
};

/// The colours of items, by their codes; none for all.
class GUIFilterQualities : public GUIFrame {
public:
    /// What the owner hears after each change, as a Click.
    static constexpr int Changed = -49;

    /// small: only shows a choice.
    static GUIFilterQualities* filterQualities(bool showCaption, bool small);
    GUIFilterQualities(bool showCaption, bool small);

    void setFilterDelegate(GUIWidget* newOwner) {
        owner = newOwner ? newOwner->getWeak() : std::weak_ptr<GUIWidget>();
    }
    void setFilter(const std::list<long>& codes);
    const std::list<long>& getFilter() const { return selected; }
    void reset() { setFilter({}); }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    std::list<long> selected;
    std::list<GUIQualityButton*> buttons;
    std::weak_ptr<GUIWidget> owner;
};

/// From one level to another. An empty field is no limit.
class GUIFilterLevel : public GUIFrame {
public:
    /// What the owner hears after each change, as a Click.
    static constexpr int Changed = -165;

    /// owner: may be null.
    static GUIFilterLevel* filterLevel(GUIWidget* owner);
    explicit GUIFilterLevel(GUIWidget* owner);

    void setTextLabel(const std::string& text);
    /// 0 without a limit.
    long getMinLevel() const;
    long getMaxLevel() const;
    void setMinLevel(long level);
    void setMaxLevel(long level);
    /// All levels; visible: the fields say so.
    void reset(bool visible);

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIInputNumber* addField(int x);
    void edit(GUIInputNumber* field);
    void tellOwner();

    std::weak_ptr<GUIWidget> owner;
    GUILabel* caption;
    GUIInputNumber* from;
    GUIInputNumber* to;
    GUIInputNumber* edited = nullptr;
    GUIAuctionButton* allButton;
};

/// The classes that wear an item, by their codes; 0 is for items of no class.
class GUIFilterTrends : public GUIFrame {
public:
    static GUIFilterTrends* filterTrends();
    GUIFilterTrends();

    const std::list<long>& getFilter() const { return selected; }
    void reset();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void addButton(int width, const std::string& text, long code);

    std::list<long> selected;
};
