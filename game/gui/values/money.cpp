/*
 * Shows an amount as a row of numbers with pictures, as coins or as real money, and lets the
 * player change one number at a time. setMoney() and setReal() write the amount into the fields
 * and show or hide the parts; getMoney() and getReal() read it back from the field texts, which
 * are the one store of it. A click on a field leads to showNumpad(), which notes the field in
 * edited, and the accepted number comes back to onWidgetAction().
 */
#include "game/gui/values/money.h"

#include <algorithm>
#include <climits>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/input_number.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr int SilverInGold = 100, BronzeInSilver = 100, BronzeInGold = SilverInGold * BronzeInSilver;
constexpr int MostGold = 200000, MostReal = 200000;  // that can be entered
constexpr int NothingAllowed = -1;                   // for the number pad, where 0 is no limit

// 1200 gives "12", 1250 gives "12.5" and 1205 gives "12.05". The input must not be negative;
// setReal() sees to that.
std::string formatReal(int hundredths) {
    const int whole = hundredths / 100, rest = hundredths % 100;
    if (rest == 0) return std::to_string(whole);
    if (rest % 10 == 0) return Vesko::format("%i.%i", whole, rest / 10);
    return Vesko::format("%i.%02i", whole, rest);
}

}  // namespace

// Does nothing for a part that was not made yet, which setMoney() relies on for real money. The
// dot is hidden in both cases, so showing a coin again brings back its picture: this is how
// setMoney() undoes minimizeWidth().
void GUIMoney::Part::setIsVisible(bool visible) const {
    if (!field) return;
    icon->setIsVisible(visible);
    field->setIsVisible(visible);
    if (dot) dot->setIsVisible(false);
}

GUIMoney* GUIMoney::createMoneyWithSize(bool big, bool editable, const boost::function<void()>& onChange) {
    return engine::create<GUIMoney>(big, editable, onChange);
}

GUIMoney::GUIMoney(bool big, bool editable, const boost::function<void()>& onChange)
    : onChange(onChange),
      font(big ? Font::largeOutlined() : Font::smallOutlined()),
      big(big),
      editable(editable) {
    setInstanceLayout(false);
    gold = createPart("Gold", 2, "0000", {255, 255, 0});
    silver = createPart("Silver", 1, "00", {220, 220, 220});
    bronze = createPart("Bronze", 0, "00", {255, 190, 100});
    setLayout(Row, 2)->setIsAutoWidth(true)->setIsAutoHeight(true);
    setInstanceLayout(true);
}

GUIMoney::Part GUIMoney::createPart(const std::string& name, int place, const std::string& text,
                                    const engine::Rgb& color) {
    const std::string picture = "static/data/gui/icons/money/money" + name;
    Part part{place, color, picture + "Big.png"};
    part.icon = GUISprite::spriteWithName(big ? part.bigIcon : picture + ".png");
    part.field = GUIInputNumber::inputNumber(text, font, color, editable);
    part.field->setIsAutosize(true);
    if (editable) part.field->setDelegate(this, 0);
    // Two cells for one kind, the picture in the higher one: gold has 5 and 4, silver 3 and 2,
    // bronze 1 and 0, real money 7 and 6.
    addWidget(part.icon, 0, 2 * place + 1)->addWidget(part.field, 0, 2 * place);
    return part;
}

GUIMoney::Part& GUIMoney::realPart() {
    if (!real.field) {
        real = createPart("Real", 3, "000.00", {90, 180, 255});
        real.setIsVisible(false);
    }
    return real;
}

void GUIMoney::showDot(Part& part) {
    if (!part.dot) {
        part.dot = GUILabel::labelWithString(".", font);
        part.dot->setColor(part.color);
        addWidget(part.dot, 0, 2 * part.place + 1);
    }
    part.dot->setIsVisible(true);
}

void GUIMoney::setMoney(int amount, bool hideZeroParts) {
    isReal = false;
    // 123456 becomes 12 gold, 34 silver and 56 bronze.
    const int counts[] = {amount / BronzeInGold, amount / BronzeInSilver % SilverInGold,
                          amount % BronzeInSilver};
    const Part* const parts[] = {&gold, &silver, &bronze};
    setInstanceLayout(false);
    for (int i = 0; i < 3; ++i) {
        parts[i]->field->setValue(std::to_string(counts[i]));
        parts[i]->setIsVisible(!hideZeroParts || counts[i] != 0);
    }
    // With hideZeroParts the loop has hidden all three coins for 0, so a lone 0 in bronze is
    // shown.
    if (amount == 0) bronze.setIsVisible(true);
    real.setIsVisible(false);
    setInstanceLayout(true);
}

int GUIMoney::getMoney() const {
    // Summed as long long, since more than 214748 gold no longer fits an int when counted in
    // bronze; the result is then clamped.
    const long long amount = bronze.field->getIntValue() +
                             static_cast<long long>(silver.field->getIntValue()) * BronzeInSilver +
                             static_cast<long long>(gold.field->getIntValue()) * BronzeInGold;
    return int(std::clamp<long long>(amount, INT_MIN, INT_MAX));
}

void GUIMoney::setReal(int hundredths) {
    isReal = true;
    if (maxHeroMoney) hundredths = int(std::min<long>(hundredths, Gui::game().realMoney()));
    setInstanceLayout(false);
    realPart().field->setValue(formatReal(std::max(hundredths, 0)));
    for (const Part* const part : {&gold, &silver, &bronze}) part->setIsVisible(false);
    real.setIsVisible(true);
    setInstanceLayout(true);
}

int GUIMoney::getReal() const {
    if (!real.field) return 0;
    // Rounded, not cut: "1.15" times 100 is slightly below 115 in a double. A whole number from
    // the pad works too: "5" gives 500.
    const double hundredths = std::strtod(real.field->getValue().c_str(), nullptr) * 100;
    return int(std::clamp<double>(std::round(hundredths), INT_MIN, INT_MAX));
}

// 123456 ends up as the gold picture with 12, then a dot with 34 and a dot with 56. Parts without
// a visible picture are skipped, so a second call changes nothing.
void GUIMoney::minimizeWidth() {
    if (isReal) return;
    bool isFirst = true;
    for (Part* const part : {&gold, &silver, &bronze}) {
        if (!part->icon->getIsVisible()) continue;
        if (!std::exchange(isFirst, false)) {
            part->icon->setIsVisible(false);
            showDot(*part);
        }
    }
}

void GUIMoney::setIsAutosize(bool on) {
    // realPart() makes the real money field here if need be, so that a later setReal() finds it
    // with the same setting.
    for (const Part* const part : {&realPart(), &gold, &silver, &bronze}) part->field->setIsAutosize(on);
}

void GUIMoney::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (!editable) return;
    // The number doesn't say which field it is for; edited does.
    if (action == NumberAccepted && edited) {
        edited->setValue(std::to_string(param));
        if (onChange) onChange();
    }
    if (action != Click) return;
    for (const Part* const part : {&real, &gold, &silver, &bronze}) {
        if (sender == part->field) showNumpad(*part);
    }
}

void GUIMoney::showNumpad(const Part& part) {
    edited = part.field;
    Gui::game().showNumpad(this, core::services().translate("Укажите сумму"), part.bigIcon,
                           edited->getIntValue(), maximum(part), edited->getWorldCenter() + numpadOffset);
}

int GUIMoney::maximum(const Part& part) const {
    // 100 silver or bronze would be one coin of the next kind.
    if (part.field == silver.field || part.field == bronze.field) return 99;
    const bool isGold = part.field == gold.field;
    if (!maxHeroMoney) return isGold ? MostGold : MostReal;
    const long owned = isGold ? Gui::game().money() / BronzeInGold : Gui::game().realMoney() / 100;
    // The pad takes 0 as no limit, so owning less than one whole gold must give -1, which refuses
    // every digit. 54321 bronze allows 5 gold.
    return owned > 0 ? int(owned) : NothingAllowed;
}
