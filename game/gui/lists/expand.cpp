/*
 * Builds a list of groups that fold, out of buttons inside columns and rows. A touched item calls
 * its group, which moves the selection and passes the news to the list and on to the owner. A
 * touched header flips its group first and then tells the list, which closes the group that was
 * open before. Each group keeps its own selection, and the list keeps the one open group.
 */
#include "game/gui/lists/expand.h"

#include <utility>

#include "game/gui/kit/look.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"

namespace Gui::Expand {

namespace {

constexpr int ButtonHeight = 50, ConnectorWidth = 30;

}  // namespace

namespace Detail::Button {

enum { NormalSkin = 0, SelectedSkin = 1 };

Frame::Frame(const boost::function<void()>& onClick, int width) : Widget(onClick) {
    setupWidgets(Default::Tileset::Button::yellowGradient());
    addTileset(::Tileset::tilesetWithPattern(SelectedSkin, Default::Tileset::Button::lightGreen()));
    setWidthAndHeight(width, ButtonHeight);
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    setState(Normal);
}

// Two bits make the state, but the skin knows only two looks: Touched alone (2) already shows the
// selected skin, while the meaning, 2 & 1 = 0, still says unselected.
void Frame::setState(State newState) {
    state = newState;
    setMeaning(state & Selected);
    state == Normal ? showTileset(NormalSkin) : hideTileset(NormalSkin);
    state == Normal ? hideTileset(SelectedSkin) : showTileset(SelectedSkin);
}

void Frame::setIsTouched(bool touched) {
    // Changes the touch bit and keeps the selection: Selected (1) becomes 3 under the finger and 1
    // again after it.
    setState(State((state & Selected) | (touched ? Touched : 0)));
    Widget::setIsTouched(touched);
}

}  // namespace Detail::Button

// The base gets its click handler before observer is set. That works because the handler only
// keeps this, so it must not run until construction is over.
Item::Frame::Frame(Observer* observer, GUIWidget* inner, int width)
    : Detail::Button::Frame([this] { select(); }, width), observer(observer), inner(inner) {
    inner->setWidthAndHeight(getClientWidth(), getClientHeight());
    addWidget(inner);
}

GroupItem::Frame::Frame(GroupItem::Observer* observer, int width, GUIWidget* header)
    : observer(observer),
      header(header),
      button(engine::create<Detail::Button::Frame>([this] { switchExpand(); }, width)),
      body(frame(width, 0)),
      connectors(frame(ConnectorWidth, 0)),
      items(frame(width - ConnectorWidth, 0)) {
    const auto stack = [](GUIFrame* frame, int layout, int space) {
        frame->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(layout, space);
    };
    setWidth(width);
    stack(this, Column, 0);
    stack(body, Row, 0);
    stack(connectors, Column, 0);
    stack(items, Column, 1);
    connectors->setClientMargin(8, 0, 0, 0);
    // The body's visibility is itself the record of whether the group is open, so a new group
    // starts closed.
    body->setIsVisible(false);
    body->addWidget(connectors)->addWidget(items);
    header->setWidthAndHeight(button->getClientWidth(), button->getClientHeight());
    button->addWidget(header);
    // A column grows from the bottom up: the body goes in first to lie below the header button.
    addWidget(body)->addWidget(button);
}

/// Later items stand above the earlier ones, so the line ends at the first.
void GroupItem::Frame::addItem(GUIWidget* widget) {
    // Must be asked before the item is added. The body gets its margins only with the first item,
    // so an empty group has none of them to show when it opens.
    const bool isFirst = getIsItemFrameRangeEmpty();
    if (isFirst) body->setClientMargin(0, 2, 0, 2);
    connectors->addWidget(GUISprite::spriteWithName(isFirst
                                                        ? "static/data/gui/auction/auction_connecter_end.png"
                                                        : "static/data/gui/auction/auction_connecter.png"));
    items->addWidget(
        engine::create<Item::Frame>(static_cast<Item::Observer*>(this), widget, items->getClientWidth()));
}

std::vector<Item::Frame*> GroupItem::Frame::getItemFrameRange() const {
    std::vector<Item::Frame*> range;
    // The cast holds because addItem() alone fills this column, and it wraps each widget in an
    // Item::Frame.
    for (int i = 0; i < items->getWidgetCount(); ++i) range.push_back(items->getWidget<Item::Frame>(i));
    return range;
}

void GroupItem::Frame::setIsExpanded(bool isExpanded) {
    body->setIsVisible(isExpanded);
    button->setState(isExpanded ? Detail::Button::Frame::Selected : Detail::Button::Frame::Normal);
    // Closing drops the selection, so the group opens again with no item marked. The observer
    // isn't told of that.
    if (isExpanded || !selected) return;
    selected->setState(Detail::Button::Frame::Normal);
    selected = nullptr;
}

void GroupItem::Frame::switchExpand() {
    // Flips before it tells, because the list reads getIsExpanded() to learn which way the group
    // went.
    setIsExpanded(!getIsExpanded());
    observer->onExpandGroupItemFrameSetIsExpanded(this);
}

void GroupItem::Frame::onExpandItemFrameSetIsSelected(Item::Frame* item) {
    // The old item is reset before the new one is marked; in the other order, choosing the same
    // item twice would leave it unmarked.
    if (selected) selected->setState(Detail::Button::Frame::Normal);
    selected = item;
    item->setState(Detail::Button::Frame::Selected);
    observer->onExpandItemFrameSetIsSelected(item);
}

TitleItem::Frame::Frame(int width, const std::string& title) {
    setWidth(width);
    setIsAutoHeight(true)->setClientMargin(10, 10, 10, 10);
    setLayoutAnchor(Place::CentreX | Place::Top)->setLayout(Column);
    // Measured after the width and the margins are set: a width of 300 leaves 280 for the text.
    GUILabel* const label =
        GUILabel::labelWithString(title, Default::Font::largeBold(), getClientWidth(), GUIWidget::Centre);
    label->setColor(engine::Rgb{73, 51, 26});
    addWidget(label);
}

List::Frame::Frame(List::Observer* observer, int width, int height)
    : observer(observer), panel(GUIListPanel::listPanel(false)) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column)->addWidget(panel);
    setWidthAndHeight(width, height);
}

void List::Frame::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    // Groups and titles take their width from the panel when they are added, so the panel must
    // have its size by then.
    panel->setWidthAndHeight(getClientWidth(), getClientHeight());
}

GroupItem::Frame* List::Frame::addGroupItem(GUIWidget* header) {
    auto* const group = engine::create<GroupItem::Frame>(static_cast<GroupItem::Observer*>(this),
                                                         panel->getClientWidth(), header);
    panel->addListItem(group);
    return group;
}

TitleItem::Frame* List::Frame::addTitleItem(const std::string& title) {
    auto* const item = engine::create<TitleItem::Frame>(panel->getClientWidth(), title);
    panel->addListItem(item);
    return item;
}

void List::Frame::clearItems() {
    // Forgotten first, so that no pointer to a removed group is left for the next one that opens.
    expanded = nullptr;
    panel->clearList();
}

std::vector<GroupItem::Frame*> List::Frame::getGroupItemFrameRange() const {
    std::vector<GroupItem::Frame*> range;
    for (int i = panel->getListSize() - 1; i >= 0; --i) {
        // Titles fail the cast and are left out.
        if (auto* const group = dynamic_cast<GroupItem::Frame*>(panel->getListItem(i)))
            range.push_back(group);
    }
    return range;
}

void List::Frame::expand(GroupItem::Frame* group) {
    // The group's own expand() tells nobody, so the list has to call its handler here. A group
    // opened without this step would stay open beside the next one.
    group->expand();
    onExpandGroupItemFrameSetIsExpanded(group);
}

void List::Frame::onExpandGroupItemFrameSetIsExpanded(GroupItem::Frame* group) {
    // With A open and B touched, before is A and expanded becomes B: A is closed and reported,
    // then B. If A is touched again, expanded becomes null and only A is reported. The field is
    // already up to date when the owner is called.
    GroupItem::Frame* const before = std::exchange(expanded, group->getIsExpanded() ? group : nullptr);
    if (expanded && before && before != group) {
        before->unexpand();
        observer->onExpandGroupItemFrameSetIsExpanded(before);
    }
    observer->onExpandGroupItemFrameSetIsExpanded(group);
}

void List::Frame::onExpandItemFrameSetIsSelected(Item::Frame* item) {
    observer->onExpandItemFrameSetIsSelected(item);
}

void List::Frame::setListPanelListMargin(int left, int bottom, int right, int top) {
    panel->setListMargin(left, bottom, right, top);
}
void List::Frame::disableListPanelTopShadow() { panel->setLowShadow(nullptr, nullptr); }
int List::Frame::getListPanelScrollPosition() const { return panel->getScrollPosition(); }
void List::Frame::setListPanelScrollPosition(int position) { panel->setScrollPosition(position); }
void List::Frame::setListPanelScrollPositionToWidget(GUIWidget* widget) {
    panel->setScrollPositionToWidget(widget);
}

}  // namespace Gui::Expand
