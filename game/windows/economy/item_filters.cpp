/*
 * Frames that let the player narrow a list of items by title, quality, level range and class.
 * Qualities and classes keep a list of codes that toggle changes on a click, while the title and
 * the level limits are read straight from their input fields. The quality and level filters report
 * a player's change through tell, as a Click with the id Changed sent to an owner held weakly; the
 * title and class filters report nothing and are read through getFilter. Setting or resetting a
 * filter from code tells nobody.
 */
#include "game/windows/economy/item_filters.h"

#include "engine/containers.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/input_number.h"
#include "game/gui/widgets/label.h"
#include "game/windows/economy/auction_button.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

// These ids travel from a button to its filter. QualityButton has the same value as
// GUIFilterQualities::Changed, but that one goes from the filter to the owner, so the two don't
// meet in one handler.
enum Id { QualityButton = -49, TrendButton = -50 };
constexpr engine::Rgb White{255, 255, 255};

GUIAuctionButton* createSwitch(int width, const std::string& text) {
    return GUIAuctionButton::buttonSmallWithLabel(width, text, Skin::lightYellowGradientShadowH44(),
                                                  Skin::lightGreenGradientPressedH44());
}

/// Whether the code is chosen now.
bool toggle(std::list<long>& codes, long code) {
    // In C++20 remove returns how many elements it dropped. From {2, 5} code 5 leaves {2} and
    // gives false; the next call gives {2, 5} and true.
    if (codes.remove(code)) return false;
    codes.push_back(code);
    return true;
}

// An owner that was never set or is already destroyed gives an empty lock, and the change is kept
// without a report.
void tell(const std::weak_ptr<GUIWidget>& owner, GUIWidget* filter, int id) {
    if (const auto listener = owner.lock()) listener->addWidgetAction(filter, id, GUIWidget::Click, 1);
}

}  // namespace

// The title

GUIFilterName* GUIFilterName::filterName(int width) { return engine::create<GUIFilterName>(width); }

GUIFilterName::GUIFilterName(int width) {
    setClientMargin(4, 4, 4, 4)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, 2);
    GUILabel* const caption =
        createLabel(inTwoLines(TRANSLATE("Название предмета") + ":"), AuctionBrown, Font::normalBold());
    Tileset* const skin = Tileset::tilesetWithRow(0, "static/data/gui/chat/chatInputLeft.png",
                                                  "static/data/gui/chat/chatInputBody.png",
                                                  "static/data/gui/chat/chatInputRight.png");
    // The field takes what the caption and the gap leave: with a width of 300, a caption of 90 and
    // a gap of 2 it gets 208. The layout is set above because the gap is read here.
    field = GUITextEdit::textEdit({width - caption->getWidth() - getLayoutSpace(), skin->getTilesetHeight()},
                                  true, false, {false, Font::largeBold(), ButtonBrown});
    field->setNormalTileset(skin);
    addWidget(caption)->addWidget(field);
}

void GUIFilterName::setFilter(const std::string& title) { field->setWString(engine::toWide(title)); }
// The text is trimmed on reading only, so the field itself keeps the spaces the player typed.
std::string GUIFilterName::getFilter() const { return engine::toUtf8(field->getTrimmed()); }

// Qualities

GUIQualityButton* GUIQualityButton::qualityButton(const Quality& quality, bool small) {
    return engine::create<GUIQualityButton>(quality, small);
}

// picture is only the start of the path. setIsPressed adds "0" or "1" and the extension, so the
// sprite is first loaded by the call below.
GUIQualityButton::GUIQualityButton(const Quality& quality, bool small)
    : picture(std::string("static/data/gui/auction/") + (small ? "small_" : "quality_") +
              world().getEnum("quality", quality.getCode())) {
    // The code serves as the widget's id, which is how the filter gets from a button back to its
    // quality.
    setId(int(quality.getCode()));
    setIsPressed(false);
}

void GUIQualityButton::setIsPressed(bool value) {
    pressed = value;
    setSprite(picture + (pressed ? "1" : "0") + ".png");
}

GUIFilterQualities* GUIFilterQualities::filterQualities(bool showCaption, bool small) {
    return engine::create<GUIFilterQualities>(showCaption, small);
}

GUIFilterQualities::GUIFilterQualities(bool showCaption, bool small) {
    setClientMargin(2, 2, 2, 2)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, small ? 2 : 4);
    if (showCaption) {
        addWidget(createLabel(inTwoLines(TRANSLATE("Качество предмета:")), AuctionBrown,
                              small ? Font::smallBold() : Font::normalBold()));
    }
    for (const auto& [id, quality] : world().qualities) {
        GUIQualityButton* const button = GUIQualityButton::qualityButton(quality, small);
        // Without a delegate a click doesn't reach onWidgetAction, so the small form changes only
        // through setFilter.
        if (!small) button->setDelegate(this, QualityButton);
        // The caption may be a child too, so the buttons have a list of their own for setFilter to
        // walk.
        buttons.push_back(button);
        addWidget(button);
    }
}

// Replaces the whole choice and redraws every button from it. A code that has no button stays in
// the choice, though nothing shows it.
void GUIFilterQualities::setFilter(const std::list<long>& codes) {
    selected = codes;
    for (GUIQualityButton* const button : buttons)
        button->setIsPressed(std::ranges::find(selected, button->getId()) != selected.end());
}

void GUIFilterQualities::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    auto* const button = dynamic_cast<GUIQualityButton*>(sender);
    if (id != QualityButton || (action != Click && action != DoubleClick) || !button) return;
    // toggle returns the new state, which keeps the picture and the list in step. The owner is
    // told afterwards, so it already reads the new choice from getFilter.
    button->setIsPressed(toggle(selected, button->getId()));
    tell(owner, this, Changed);
}

// Levels

GUIFilterLevel* GUIFilterLevel::filterLevel(GUIWidget* owner) {
    return engine::create<GUIFilterLevel>(owner);
}

// The parts are placed by hand from left to right. With side margins of 16 and 8 the 220 points
// leave 196, so each field is 49 wide: the first starts at 16, the dash is centred at 75, the
// second field starts at 85, and the button ends at 212. The caption is made before the body runs
// because addField subtracts its height.
GUIFilterLevel::GUIFilterLevel(GUIWidget* listener)
    : GUIFrame(220, 60),
      caption(createLabel(TRANSLATE("Уровень предмета от/до"), AuctionBrown, Font::smallBold())) {
    if (listener) owner = listener->getWeak();
    setClientMargin(16, 4, 8, 4);
    const int left = getClientLeft(), bottom = getClientBottom();
    caption->setPosition(left, bottom + getClientHeight() - 4, Place::Left | Place::Top);
    addWidget(caption);
    from = addField(left);
    to = addField(left + from->getWidth() + 20);
    GUISprite* const dash = GUISprite::spriteWithName("static/data/gui/auction/auction_dash.png");
    dash->setPosition(left + from->getWidth() + 10, bottom + from->getHeight() / 2, Place::Centre);
    addWidget(dash);
    allButton = createSwitch(70, inTwoLines(TRANSLATE("Все уровни")));
    allButton->setDelegate(this, 0);
    allButton->setPosition(left + getClientWidth(), bottom, Place::Right | Place::Bottom);
    addWidget(allButton);
    // Both limits are filled in but hidden, so the getters return 0 until the player chooses
    // something.
    reset(false);
}

GUIInputNumber* GUIFilterLevel::addField(int x) {
    GUIInputNumber* const field = GUIInputNumber::inputNumber(
        engine::Size(getClientWidth() / 4, getClientHeight() - 4 - caption->getHeight()), Font::invert(),
        White, true);
    field->setDelegate(this, 0);
    field->setPosition(x, getClientBottom(), Place::BottomLeft);
    addWidget(field);
    return field;
}

void GUIFilterLevel::setTextLabel(const std::string& text) { caption->setString(text); }

// A hidden value counts as no limit, whatever number the field still holds.
long GUIFilterLevel::getMinLevel() const { return from->getIsValueVisible() ? from->getIntValue() : 0; }
long GUIFilterLevel::getMaxLevel() const { return to->getIsValueVisible() ? to->getIntValue() : 0; }

void GUIFilterLevel::setMinLevel(long level) {
    from->setValue(std::to_string(level));
    from->setIsValueVisible(true);
}

void GUIFilterLevel::setMaxLevel(long level) {
    to->setValue(std::to_string(level));
    to->setIsValueVisible(true);
}

void GUIFilterLevel::reset(bool visible) {
    setMinLevel(0);
    setMaxLevel(world().getSettings().levelCap);
    // Must follow the two setters, since each of them makes its value visible.
    from->setIsValueVisible(visible);
    to->setIsValueVisible(visible);
}

// The numpad answers later with a number alone, so the field it belongs to is remembered here for
// onWidgetAction.
void GUIFilterLevel::edit(GUIInputNumber* field) {
    edited = field;
    Gui::game().showNumpad(
        this, field == from ? TRANSLATE("Минимальный уровень") : TRANSLATE("Максимальный уровень"), "",
        field->getIntValue(), int(world().getSettings().levelCap), field->getWorldCenter());
}

void GUIFilterLevel::tellOwner() { tell(owner, this, Changed); }

void GUIFilterLevel::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (action == NumberAccepted && edited) {
        edited->setValue(std::to_string(param));
        // Accepting one limit shows both. After reset(false) with a cap of 60, entering 10 as the
        // minimum gives 10 to 60; were the other field left hidden, its limit would still read as
        // 0.
        from->setIsValueVisible(true);
        to->setIsValueVisible(true);
        tellOwner();
    }
    if (action != Click) return;
    if (sender == from) edit(from);
    if (sender == to) edit(to);
    if (sender == allButton) {
        // Shown values make the range explicit: the getters now return 0 and the level cap.
        reset(true);
        tellOwner();
    }
}

// Classes

GUIFilterTrends* GUIFilterTrends::filterTrends() { return engine::create<GUIFilterTrends>(); }

GUIFilterTrends::GUIFilterTrends() {
    setClientMargin(8, 4, 8, 4)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, 4);
    for (const auto& [id, trend] : world().trends)
        addButton(80, TRANSLATE("Класс") + "\n" + trend.getTitle(), trend.getCode());
    addButton(120, TRANSLATE("Универсальные"), 0);
}

void GUIFilterTrends::addButton(int width, const std::string& text, long code) {
    GUIAuctionButton* const button = createSwitch(width, text);
    // The class code is the button's id, and onWidgetAction toggles that id directly.
    button->setId(int(code));
    button->setDelegate(this, TrendButton);
    addWidget(button);
}

void GUIFilterTrends::reset() {
    selected.clear();
    // The cast relies on addButton being the only place that adds children here. A caption or
    // another kind of widget in this frame would break it.
    for (const auto& button : getWidgets()) static_cast<GUIAuctionButton*>(button.get())->setIsPressed(false);
}

// Only a Click toggles here, while the quality filter takes a DoubleClick as well.
void GUIFilterTrends::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    auto* const button = dynamic_cast<GUIAuctionButton*>(sender);
    if (id == TrendButton && action == Click && button)
        button->setIsPressed(toggle(selected, button->getId()));
}
