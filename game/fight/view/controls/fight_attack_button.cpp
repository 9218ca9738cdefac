/*
 * Builds a picture button with a two-line hint at its side and a pointer that can be switched on
 * and off. The hint lines start empty and hidden, and setHint shows a line once it has text. The
 * turn button is the same thing with a fixed picture and title.
 */
#include "game/fight/view/controls/fight_attack_button.h"

#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb TitleColor{254, 229, 106}, BonusColor{156, 226, 63};

}  // namespace

GUIFightAttackButton::GUIFightAttackButton() : GUISpriteButton("") {
    setIsColored(true);
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/fight/btn_attack_hint.png");
    hint = GUIFrame::frame(back->getWidth(), back->getHeight());
    hint->addChild(back);
    hint->setLayout(GUIFrame::Column)->setClientMargin(4, 0, 27, 0);
    addChild(hint, -1);
    const auto addLine = [&](const engine::Rgb& color, int order) {
        GUILabel* const line =
            GUILabel::labelWithString("", Font::smallBold(), hint->getClientWidth(), Centre);
        line->setColor(color);
        line->setIsVisible(false);
        hint->addWidget(line, 0, order);
        return line;
    };
    title = addLine(TitleColor, 0);
    // Order 2 keeps the bonus under the title.
    bonus = addLine(BonusColor, 2);
}

void GUIFightAttackButton::setHint(GUILabel* label, const std::string& text) {
    // Placed from the button's present size, so the picture has to be set before the text, as
    // GUIFightTurnButton does.
    hint->setPosition(getWidth() / 2 - 10, getHeight() / 2, Place::Right | Place::CentreY);
    label->setString(text);
    label->setIsVisible(!text.empty());
}

void GUIFightAttackButton::setHintsVisible(bool visible) { hint->setIsVisible(visible); }

void GUIFightAttackButton::showPointer(bool show) {
    // Repeated calls with the same value change nothing, so there is at most one pointer.
    if (show == (pointer != nullptr)) return;
    if (!show) {
        removeChild(pointer.get(), false);
        pointer = nullptr;
        return;
    }
    pointer = ActionPointer::actionPointer(ActionPointer::Right);
    pointer->setPosition(-10, getHeight() / 2, Place::Right | Place::CentreY);
    pointer->setIcon("static/data/gui/follow/mouseActionIcon.png");
    pointer->playAnim();
    addChild(pointer.get());
}

void GUIFightAttackButton::update(float dt) {
    // The pointer gets its time from here, and only while it is shown.
    if (pointer) pointer->update(dt);
    GUISpriteButton::update(dt);
}

GUIFightTurnButton::GUIFightTurnButton() {
    setSprite("static/data/gui/fight/buttons/btn_skip.png");
    setTitle(TRANSLATE("Завершить ход"));
}
