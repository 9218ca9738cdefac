#include "game/gui/widgets/push_button.h"

#include "game/gui/widgets/sprite.h"

GUIPushButton* GUIPushButton::createWithPng(const std::string& normal, const std::string& pressed,
                                            bool toggle) {
    return engine::create<GUIPushButton>(normal, pressed, toggle);
}

GUIPushButton::GUIPushButton(const std::string& normalName, const std::string& pressedName, bool toggle)
    : normal(GUISprite::spriteWithName(normalName)),
      pressed(GUISprite::spriteWithName(pressedName)),
      toggle(toggle) {
    pressed->setIsVisible(false);
    setLayout(Row)->setIsAutoWidth(true)->setIsAutoHeight(true);
    addWidget(normal)->addWidget(pressed);
}

void GUIPushButton::setIsPressed(bool isPressed) {
    pressed->setIsVisible(isPressed);
    normal->setIsVisible(!isPressed);
}

bool GUIPushButton::getIsPressed() const { return pressed->getIsVisible(); }

void GUIPushButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    setIsPressed(getIsTouched() || getIsSelected());
}

void GUIPushButton::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    setMeaning(selected);
    if (toggle) setIsPressed(getIsTouched() || getIsSelected());
}
