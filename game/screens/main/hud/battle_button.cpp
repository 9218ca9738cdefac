#include "game/screens/main/hud/battle_button.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;

namespace {

constexpr float BlinkTime = 0.5f;
constexpr engine::Rgb TextColor{254, 229, 106}, Touched{192, 192, 192}, Disabled{128, 128, 128};

const std::string NormalPicture = "static/data/gui/toppanel/btn_top_fight_active.png";
const std::string FlashPicture = "static/data/gui/toppanel/btn_top_fight_flash.png";

}  // namespace

GUIBattleButton* GUIBattleButton::createBattleButton() { return engine::create<GUIBattleButton>(); }

GUIBattleButton::GUIBattleButton()
    : idle(createLook(NormalPicture, TRANSLATE("Сражения"))),
      waiting(createLook(NormalPicture, TRANSLATE("В ожидании"))),
      flashing(createLook(FlashPicture, TRANSLATE("В ожидании"))),
      bubble(createBubble()),
      waitingBox(GUIFrame::column()),
      untilBlink(BlinkTime) {
    setLayout(Column)->setIsAutoWidth(true)->setIsAutoHeight(true);
    flashing.frame->setIsVisible(false);
    waitingBox->addWidget(bubble)->addWidget(waiting.frame)->addWidget(flashing.frame);
    bubble->setPosition(waitingBox->getWidth() / 2 + 3, 7, Place::CentreX | Place::Top);
    waitingBox->setIsVisible(false);
    addWidget(idle.frame)->addWidget(waitingBox);
}

GUIBattleButton::Look GUIBattleButton::createLook(const std::string& picture, const std::string& caption) {
    constexpr int RightOfMiddle = 15;  // of the swords
    const Look look{GUIFrame::column(), GUISprite::spriteWithName(picture)};
    look.frame->addWidget(look.picture);
    GUILabel* const label =
        GUILabel::labelWithString(caption, Font::normalBold(), look.frame->getWidth() - 4, Centre);
    label->setIsPined(true);
    label->setLineSpace(-4);
    label->setColor(TextColor);
    label->setPosition(look.frame->getWidth() / 2 + RightOfMiddle, look.frame->getHeight() / 2,
                       Place::Centre);
    look.frame->addWidget(label);
    return look;
}

GUIFrame* GUIBattleButton::createBubble() {
    GUIFrame* const frame = GUIFrame::column();
    frame->addWidget(GUISprite::spriteWithName("static/data/gui/toppanel/hint_top_fight.png"));
    timerLabel = GUILabel::labelWithString("", Font::smallGradient(), frame->getWidth(), Centre);
    timerLabel->setLineSpace(-2);
    queueLabel = GUILabel::labelWithString("", Font::smallGradient());
    GUIFrame* const lines = GUIFrame::column(-2);
    lines->addWidget(queueLabel)->addWidget(timerLabel);
    lines->setIsPined(true);
    constexpr int BelowMiddle = 6;  // the button covers its upper end
    lines->setPosition(frame->getWidth() / 2, frame->getHeight() / 2 - BelowMiddle, Place::Centre);
    frame->addWidget(lines);
    frame->setIsPined(true);
    return frame;
}

void GUIBattleButton::showTimer() {
    isWaiting = true;
    idle.frame->setIsVisible(false);
    waitingBox->setIsVisible(true);
    const GUIWidget* const botPanel = World::sharedInstance()->gui()->getBotPanel<GUIWidget>();
    setBubbleVisible(!botPanel || !botPanel->getIsOpen());
}

void GUIBattleButton::hideTimer() {
    isWaiting = false;
    waitingBox->setIsVisible(false);
    idle.frame->setIsVisible(true);
}

void GUIBattleButton::setTimer(const std::string& text) { timerLabel->setString(text); }

void GUIBattleButton::setQueueLabel(const std::string& text) { queueLabel->setString(text); }

void GUIBattleButton::setBubbleVisible(bool visible) { bubble->setIsVisible(visible); }

void GUIBattleButton::update(float dt) {
    if (isWaiting && (untilBlink -= dt) <= 0) {
        untilBlink = BlinkTime;
        waiting.frame->setIsVisible(!isFlashing);
        flashing.frame->setIsVisible(isFlashing);
        isFlashing = !isFlashing;
    }
    GUIFrame::update(dt);
}

void GUIBattleButton::setColor(const engine::Rgb& value) {
    color = value;
    applyColor();
}

void GUIBattleButton::setIsEnabled(bool enabled) {
    GUIFrame::setIsEnabled(enabled);
    applyColor();
}

void GUIBattleButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    applyColor();
}

void GUIBattleButton::applyColor() {
    const engine::Rgb& shown = !getIsEnabled() ? Disabled : getIsTouched() ? Touched : color;
    for (const Look& look : {idle, waiting, flashing}) look.picture->setSpriteColor(shown);
}
