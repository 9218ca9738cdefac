/*
 * Lets the player enter a whole number with keys. The constructor builds the keys and the number
 * above them and leaves the pad closed; initWith() sets the start value, the limit and the
 * receiver. A key press comes to onWidgetAction() with its code and changes value and the text of
 * field together, and Accept sends value to the receiver before the pad closes. fresh marks a
 * start value that the first accepted digit or Delete replaces as a whole.
 */
#include "game/gui/values/numpad.h"

#include <algorithm>

#include "game/gui/kit/look.h"
#include "game/gui/values/input_number.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace {

constexpr int Margin = 4, Gap = 2;
constexpr int Largest = 1000000;
constexpr int Untouched = 128, Typed = 255;  // how solid the number looks

const std::string Folder = "static/data/gui/auction/numpad_";

void centreOn(GUIWidget* key, GUIWidget* content) {
    content->setPosition(key->getWidth() / 2, key->getHeight() / 2, Place::Centre);
    key->addChild(content, 1);
}

}  // namespace

GUINumpad* GUINumpad::createNumpad() { return engine::create<GUINumpad>(); }

GUINumpad::GUINumpad() {
    setClientMargin(Margin, Margin, Margin, Margin);
    setIsMoveTopSelected(true);
    setIsModal(true);
    addKeys();
    addValueRow();
    addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelDarkYellow()));
    close();
}

void GUINumpad::addKeys() {
    constexpr int Keys[4][3] = {{1, 2, 3}, {4, 5, 6}, {7, 8, 9}, {Cancel, 0, Accept}};
    int y = Margin;
    // Positions count from the bottom, so the rows are laid from the last one up. The frame grows
    // with the keys, and its height after one row is where the next one starts from.
    for (int row = 3; row >= 0; --row) {
        int x = Margin;
        for (const int code : Keys[row]) {
            GUIWidget* const key = createKey("btn.png", code);
            key->setPosition(x, y, Place::BottomLeft);
            x += key->getWidth() + Gap;
            setWidthAndHeight(x - Gap + Margin, y + key->getHeight());
        }
        y = getHeight() + Gap;
    }
}

GUIWidget* GUINumpad::createKey(const std::string& picture, int code) {
    auto* const key = GUISpriteButton::buttonWithName(Folder + picture);
    key->setId(code);
    key->setDelegate(this, code);
    addWidget(key);
    if (code >= 0) centreOn(key, GUILabel::labelWithString(std::to_string(code), Font::invert()));
    if (code == Cancel) {
        key->setSpriteColor({255, 192, 192});
        centreOn(key, GUISprite::spriteWithName(Folder + "x.png"));
    }
    if (code == Accept) {
        key->setSpriteColor({192, 255, 192});
        centreOn(key, GUISprite::spriteWithName(Folder + "v.png"));
    }
    return key;
}

// Needs the width and height that addKeys() has left.
void GUINumpad::addValueRow() {
    const int middle = getWidth() / 2, y = getHeight() + 4;
    field = GUIInputNumber::inputNumber(engine::Size{100, 40}, Font::invert(), {}, true);
    field->setIsEnabled(false);
    field->setPosition(middle, y, Place::CentreX | Place::Bottom);
    addWidget(field);
    icon = engine::create<GUILazySprite>();
    icon->setPosition(field->getLeft() - 6, y + field->getHeight() / 2, Place::Right | Place::CentreY);
    addWidget(icon);
    createKey("del.png", Delete)->setPosition(field->getLeft() + field->getWidth() + 2, y, Place::BottomLeft);

    // The "0" holds the place until initWith(), so that the line has a height to measure below.
    title = GUILabel::labelWithString("0", Font::invert());
    title->setOpacity(Untouched);
    title->setPosition(middle, y + field->getHeight() + 4, Place::CentreX | Place::Bottom);
    addChild(title, 1);
    setHeight(title->getBottom() + title->getHeight() + Margin);
}

void GUINumpad::initWith(const std::string& titleText, const std::string& iconName, int newValue,
                         int newMaximum, GUIWidget* target) {
    setDelegate(target, 0);
    title->setString(titleText);
    icon->loadImage(iconName);
    // 0 for no limit and negative limits pass through min() unchanged.
    maximum = std::min(newMaximum, Largest);
    setValue(newValue);
    fresh = true;
    field->setFontOpacity(Untouched);
}

void GUINumpad::setValue(int number) {
    value = number;
    field->setValue(std::to_string(number));
}

void GUINumpad::onWidgetAction(GUIWidget*, int id, int action, int) {
    if (action != Click && action != DoubleClick) return;
    switch (id) {
        case Accept:
            // Without a receiver the pad just closes.
            if (GUIWidget* const target = getDelegate()) {
                target->addWidgetAction(this, getId(), NumberAccepted, value);
            }
            [[fallthrough]];
        case Cancel: return close();
        case Delete: return pressDelete();
        default: pressDigit(id);
    }
}

void GUINumpad::pressDigit(int digit) {
    // The first digit replaces the start value: with 12 shown, 5 gives 5, and then 3 gives 53.
    // Results above Largest become Largest.
    const int number = std::min((fresh ? 0 : field->getIntValue() * 10) + digit, Largest);
    // A refused digit leaves a start value fresh and faint. With a maximum of 99, a third 9 would
    // make 999 and is dropped.
    if (maximum != 0 && number > maximum) return;
    startTyping();
    setValue(number);
}

void GUINumpad::pressDelete() {
    const std::string text = field->getValue();
    // Not done by setValue(), so that the field can be empty: "12" turns into "1" and then into
    // nothing, not into 0. value is read back and is 0 for an empty field.
    field->setValue(fresh || text.empty() ? "" : text.substr(0, text.size() - 1));
    value = field->getIntValue();
    startTyping();
}

void GUINumpad::startTyping() {
    fresh = false;
    field->setFontOpacity(Typed);
}
