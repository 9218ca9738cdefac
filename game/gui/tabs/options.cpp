/*
 * Keeps a row of options of which at most one is selected, and draws two kinds of them. A touched
 * item hands itself to its group, whose selectItem() updates every listed item and then tells the
 * delegate. The report doesn't name the option, so the listener asks getSelectedItem(). The group
 * holds references to its items, while an item knows its group only by a plain pointer, which has
 * to be cleared whenever the two part.
 */
#include "game/gui/tabs/options.h"

#include <algorithm>

#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

constexpr int LargeScreen = 720;  // points high
enum { NormalSkin = 0, SelectedSkin = 1 };

}  // namespace

GUIOptionItem::GUIOptionItem(int width, int height) {
    setWidthAndHeight(width, height);
    // The item is its own delegate, so its clicks arrive in onWidgetAction() below and go on to
    // the group.
    setDelegate(this, 0);
}

// Changes this item alone; selectItem() of the group keeps the others in step. onStateChanged()
// runs only on a real change, so derived constructors call it once themselves for the first look.
void GUIOptionItem::setSelected(bool value) {
    if (selected == value) return;
    selected = value;
    onStateChanged(selected);
}

void GUIOptionItem::load() {
    if (loaded) return;
    onLoad();
    // Set after onLoad() has returned, so onLoad() must not call load() itself.
    loaded = true;
}

void GUIOptionItem::unload() {
    if (!loaded) return;
    onUnload();
    loaded = false;
}

void GUIOptionItem::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender == this && action == Click && group) group->selectItem(this);
}

GUIOptions* GUIOptions::create(int height) { return engine::create<GUIOptions>(height); }

GUIOptions::GUIOptions(int height) {
    setHeight(height);
    setIsAutoWidth(true)->setLayout(Row);
}

GUIOptions::~GUIOptions() {
    // Items may outlive the group when others hold them; with a null group their clicks do
    // nothing.
    for (const auto& item : items) item->group = nullptr;
}

void GUIOptions::addItem(GUIOptionItem* item) {
    item->group = this;
    // An item may still be marked as selected from an earlier group, so it starts afresh.
    item->setSelected(false);
    item->load();
    items.push_back(item);
    // Only an option that enters an empty group is selected by itself. This happens before
    // addItem() returns, so data that the caller sets on the result is not there yet.
    if (items.size() == 1) selectItem(item);
    addWidget(item, 1);
}

GUIOptionItem* GUIOptions::addItem(const std::string& title, const std::string& icon) {
    auto* const item = engine::create<GUIOptionItem>();
    item->setTitle(title);
    item->setIcon(icon);
    addItem(item);
    return item;
}

void GUIOptions::removeItem(GUIOptionItem* item) {
    // Holds the item until the end, as the group's reference may be the last one. Null and items
    // of other groups end at the next line.
    const engine::intrusive_ptr<GUIOptionItem> removed(item);
    if (std::erase(items, removed) == 0) return;
    item->group = nullptr;
    removeWidget(item, false);
    // No other option takes its place. The removed item is no longer listed, so it keeps its
    // selected mark until it is added somewhere again.
    if (selected == removed) selectItem(nullptr);
}

void GUIOptions::clear() {
    for (const auto& item : items) item->group = nullptr;
    items.clear();
    removeAllWidgets(false);
    selectItem(nullptr);
}

// A negative index turns into a very large one and gives null too.
GUIOptionItem* GUIOptions::itemById(unsigned index) const {
    return index < items.size() ? items[index].get() : nullptr;
}

void GUIOptions::selectItem(GUIOptionItem* item) {
    if (item && item == selected) {
        if (!mayDeselect) return;
        // A second touch on the selected option becomes a selection of nothing, and the delegate
        // then finds null in getSelectedItem().
        item = nullptr;
    }
    selected = item;
    // The new selection is stored first, so an item that asks the group from onStateChanged() gets
    // the new answer. Items whose state stays the same are not redrawn.
    for (const auto& it : items) it->setSelected(it == item);
    if (GUIWidget* const owner = getDelegate()) owner->addWidgetAction(this, 1, SelectionChanged, 0);
}

GUIOptionButton* GUIOptionButton::create(const std::string& title, int width) {
    return engine::create<GUIOptionButton>(title, width);
}

GUIOptionButton::GUIOptionButton(const std::string& title, int width) : GUIOptionItem(width, 0) {
    // Decided once, when the button is made; a height of exactly 720 counts as large. Both skins
    // are added here, and onStateChanged() shows one and hides the other.
    const bool large = Gui::game().screenSize().height >= LargeScreen;
    const Tileset* const normal = addTileset(Tileset::tilesetWithPattern(
        NormalSkin, large ? Skin::yellowGradient() : Skin::lightYellowGradientShadowH34()));
    addTileset(Tileset::tilesetWithPattern(
        SelectedSkin, large ? Skin::lightGreen() : Skin::lightGreenGradientPressedH34()));
    setHeight(normal->getTilesetHeight());
    label = GUILabel::labelWithString(title, large ? Font::normalBold() : Font::smallBold());
    label->setColor(engine::Rgb{73, 51, 26});
    addWidget(label);
    setLayout(Row);
    // The label has its text already, so only the stored title is set.
    GUIOptionItem::setTitle(title);
    GUIOptionButton::onStateChanged(false);
}

void GUIOptionButton::setTitle(const std::string& text) {
    GUIOptionItem::setTitle(text);
    label->setString(text);
}

void GUIOptionButton::onStateChanged(bool selected) {
    showTileset(selected ? SelectedSkin : NormalSkin);
    hideTileset(selected ? NormalSkin : SelectedSkin);
}

GUIOptionButtons* GUIOptionButtons::create(int buttonWidth, int height) {
    return engine::create<GUIOptionButtons>(buttonWidth, height);
}

GUIOptionItem* GUIOptionButtons::addItem(const std::string& title, const std::string&) {
    GUIOptionItem* const button = GUIOptionButton::create(title, buttonWidth);
    // Goes to the overload for finished items, which the using declaration in the class keeps
    // visible. The icon is ignored, as these buttons show only a title.
    addItem(button);
    return button;
}

GUIOptionInFrame* GUIOptionInFrame::create(const std::string& icon) {
    return engine::create<GUIOptionInFrame>(icon);
}

GUIOptionInFrame::GUIOptionInFrame(const std::string& icon)
    : picture(GUISprite::spriteWithName(icon)),
      smallFrame(GUISprite::spriteWithName("static/data/gui/userInfo/frameSmall.png")),
      bigFrame(GUISprite::spriteWithName("static/data/gui/userInfo/frameBig.png")) {
    setIcon(icon);
    for (GUISprite* const sprite : {picture, bigFrame, smallFrame}) addChild(sprite);
    GUIOptionInFrame::onStateChanged(false);
}

void GUIOptionInFrame::onStateChanged(bool selected) {
    bigFrame->setIsVisible(selected);
    smallFrame->setIsVisible(!selected);
    const GUISprite* const frame = selected ? bigFrame : smallFrame;
    // The item takes the size of the frame on show, so it grows when selected, and the picture has
    // to be centred anew each time.
    setWidthAndHeight(frame->getWidth(), frame->getHeight());
    picture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}
