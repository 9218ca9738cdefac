#pragma once

#include <string>
#include <vector>

#include "game/gui/kit/button.h"

class GUIListPanel;

/// A list of groups that open to show their items, with titles between them. One group is open at a time, and
/// one of its items can be selected.
///
///     auto* const list = engine::create<Gui::Expand::List::Frame>(this, width, height);
///     auto* const group = list->addGroupItem(caption("Кланы"));
///     group->addItem(caption("Ночной дозор"));
namespace Gui::Expand {

namespace Detail::Button {

/// The skinned button that headers and items are made of.
class Frame : public Gui::Button::ActionAdapter::Widget<Gui::Button::Basic::Frame> {
public:
    enum State { Normal = 0, Selected = 1, Touched = 2, SelectedAndTouched = 3 };

    Frame(const boost::function<void()>& onClick, int width);
    void setState(State state);
    State getState() const { return state; }
    void setIsTouched(bool touched) override;

private:
    State state = Normal;
};

}  // namespace Detail::Button

namespace Item {

class Frame;

class Observer {
public:
    virtual void onExpandItemFrameSetIsSelected(Frame* item) = 0;

protected:
    ~Observer() = default;
};

class Frame : public Detail::Button::Frame {
public:
    Frame(Observer* observer, GUIWidget* inner, int width);
    GUIWidget* getInnerWidget() const { return inner; }
    /// As if the player had touched it.
    void select() { observer->onExpandItemFrameSetIsSelected(this); }

private:
    Observer* observer;
    GUIWidget* inner;
};

}  // namespace Item

namespace GroupItem {

class Frame;

class Observer : public Item::Observer {
public:
    virtual void onExpandGroupItemFrameSetIsExpanded(Frame* group) = 0;

protected:
    ~Observer() = default;
};

class Frame : public GUIFrame, private Item::Observer {
public:
    Frame(GroupItem::Observer* observer, int width, GUIWidget* header);

    void addItem(GUIWidget* widget);
    std::vector<Item::Frame*> getItemFrameRange() const;
    bool getIsItemFrameRangeEmpty() const { return items->getWidgetCount() == 0; }
    void select(Item::Frame* item) { onExpandItemFrameSetIsSelected(item); }

    // These tell nobody. A group that closes forgets its selection.
    void expand() { setIsExpanded(true); }
    void unexpand() { setIsExpanded(false); }
    void setIsExpanded(bool expanded);
    bool getIsExpanded() const { return body->getIsVisible(); }
    /// As if the player had touched the header.
    void switchExpand();

    GUIWidget* getExpandButtonFrameInnerWidget() const { return header; }
    int getExpandButtonFrameInnerWidgetMaxWidth() const { return items->getClientWidth(); }

private:
    void onExpandItemFrameSetIsSelected(Item::Frame* item) override;

    GroupItem::Observer* observer;
    GUIWidget* header;
    Detail::Button::Frame* button;
    GUIFrame* body;        // hidden while the group is closed:
    GUIFrame* connectors;  // a line that joins the items to the header,
    GUIFrame* items;       // and the items
    Item::Frame* selected = nullptr;
};

}  // namespace GroupItem

namespace TitleItem {

class Frame : public GUIFrame {
public:
    Frame(int width, const std::string& title);
};

}  // namespace TitleItem

namespace List {

/// The owner. When a group opens he first hears of the one that closes for it.
using Observer = GroupItem::Observer;

class Frame : public GUIFrame, private GroupItem::Observer {
public:
    Frame(List::Observer* observer, int width, int height);

    GroupItem::Frame* addGroupItem(GUIWidget* header);
    TitleItem::Frame* addTitleItem(const std::string& title);
    void clearItems();
    std::vector<GroupItem::Frame*> getGroupItemFrameRange() const;
    /// As if the player had touched its header.
    void expand(GroupItem::Frame* group);

    void setListPanelListMargin(int left, int bottom, int right, int top);
    void disableListPanelTopShadow();
    int getListPanelScrollPosition() const;
    void setListPanelScrollPosition(int position);
    void setListPanelScrollPositionToWidget(GUIWidget* widget);
    void setWidthAndHeight(int width, int height) override;

private:
    void onExpandGroupItemFrameSetIsExpanded(GroupItem::Frame* group) override;
    void onExpandItemFrameSetIsSelected(Item::Frame* item) override;

    List::Observer* observer;
    GUIListPanel* panel = nullptr;
    GroupItem::Frame* expanded = nullptr;
};

}  // namespace List

}  // namespace Gui::Expand
