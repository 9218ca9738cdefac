/*
 * Draws pointers that call attention to something. ActionPointer swings an arrow with an icon on
 * it back and forth in update() while it is shown and animating. TaskListActionPointer builds a
 * panel of arrow, icon and text in showPointer() and turns it into one picture; update() then
 * fades that picture in and out and closes the pointer when its time is over. Touching either one
 * darkens its pictures.
 */
#include "game/gui/widgets/action_pointer.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"

namespace {

constexpr float Speed = 360;   // degrees per second
constexpr int Amplitude = 10;  // points

const std::string Folder = "static/data/gui/follow/";

// Left shares the picture of Right; the constructor mirrors it.
std::string pictureOf(int direction) {
    switch (direction) {
        case ActionPointer::Right:
        case ActionPointer::Left: return Folder + "actionRight.png";
        case ActionPointer::Down: return Folder + "actionBottom.png";
        default: return "";
    }
}

engine::Rgb touchColor(bool touched) {
    return touched ? engine::Rgb{192, 192, 192} : engine::Rgb{255, 255, 255};
}

}  // namespace

ActionPointer* ActionPointer::actionPointer(int direction) {
    return engine::create<ActionPointer>(direction);
}

ActionPointer::ActionPointer(int direction)
    : direction(direction),
      arrow(GUISprite::spriteWithName(pictureOf(direction))),
      icon(GUISprite::spriteWithName("")) {
    setIsTransparent(false);
    setWidthAndHeight(arrow->getWidth(), arrow->getHeight());
    for (GUISprite* const picture : {arrow, icon}) picture->setSpriteAntiAlias(true);
    addWidget(arrow);
    // A child of the arrow, so the icon swings with it.
    arrow->addChild(icon, 1);
    switch (direction) {
        case Right: icon->setPosition(4, getHeight() / 2, Place::Left | Place::CentreY); break;
        case Down: icon->setPosition(getWidth() / 2, getHeight() - 5, Place::CentreX | Place::Top); break;
        case Left:
            arrow->setSpriteScaleX(-1);
            icon->setPosition(getWidth() - 4, getHeight() / 2, Place::Right | Place::CentreY);
    }
}

void ActionPointer::setIcon(const std::string& name) { icon->setSprite(name); }

void ActionPointer::setOpacity(int opacity) {
    arrow->setSpriteOpacity(opacity);
    icon->setSpriteOpacity(opacity);
}

void ActionPointer::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    // Goes by the state that the base class holds now, not by the argument.
    arrow->setSpriteColor(touchColor(getIsTouched()));
    icon->setSpriteColor(touchColor(getIsTouched()));
}

void ActionPointer::update(float dt) {
    if (animating && isShown()) {
        // One swing a second; fmod() keeps the phase below 360, so it doesn't lose precision as
        // time goes on.
        phase = std::fmod(phase + Speed * dt, 360.f);
        const float swing = std::sin(phase * std::numbers::pi_v<float> / 180) * Amplitude;
        switch (direction) {
            case Right:
            // swing runs from -10 to 10, so the offset stays within -20 to 0 here, and within 0 to
            // 20 for Down.
            case Left: arrow->setPosition(int(swing) - Amplitude, 0, Place::BottomLeft); break;
            case Down: arrow->setPosition(0, int(Amplitude + swing), Place::BottomLeft);
        }
    }
    GUIFrame::update(dt);
}

TaskListActionPointer* TaskListActionPointer::taskListActionPointer() {
    return engine::create<TaskListActionPointer>();
}

TaskListActionPointer::TaskListActionPointer() { setDelaydOpenAfterFight(true); }

void TaskListActionPointer::showPointer(long newTaskId, const std::string& iconName, const std::string& text,
                                        float seconds) {
    // A pointer still on show is dropped, and the time starts anew.
    close();
    removeAllWidgets();
    taskId = newTaskId;
    timeLeft = duration = seconds;

    GUISprite* const arrow = GUISprite::spriteWithName(Folder + "actionLeft.png");
    GUISprite* const panel = GUISprite::spriteWithName(Folder + "taskPanelCenter.png");
    GUISprite* const end = GUISprite::spriteWithName(Folder + "taskPanelRight.png");
    GUISprite* const icon = GUISprite::spriteWithName(iconName);
    GUILabel* const label = GUILabel::labelWithString(text, Gui::Default::Font::normal());
    label->setColor(engine::Rgb{32, 16, 8});
    // Stretches the middle piece to the width of the text: 120 over a picture 10 wide gives a
    // scale of 12. A picture without width would divide by zero.
    if (panel->getSpriteWidth() > 0) panel->setSpriteScaleX(label->getWidth() / panel->getSpriteWidth());

    const int start = arrow->getWidth(), height = arrow->getHeight();
    GUIFrame* const whole = frame(start + label->getWidth() + end->getWidth(), height);
    const int leftCentre = Place::Left | Place::CentreY;
    icon->setPosition(start - 5, height / 2, Place::Right | Place::CentreY);
    panel->setPosition(start, height / 2, leftCentre);
    end->setPosition(start + panel->getWidth() - 2, height / 2, leftCentre);
    label->setPosition(start, height / 2, leftCentre);
    whole->addWidget(arrow)->addWidget(icon)->addWidget(panel)->addWidget(end)->addWidget(label);

    setWidthAndHeight(whole->getWidth(), height);
    // As one picture the panel fades with a single opacity, without its pieces showing through
    // where they overlap.
    picture = GUIHelper::renderToSprite(whole);
    if (picture) picture->setSpriteOpacity(0);  // it is drawn before the first update
    addWidget(picture);
    open();
}

void TaskListActionPointer::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    if (picture) picture->setSpriteColor(touchColor(getIsTouched()));
}

void TaskListActionPointer::update(float dt) {
    if (getIsOpen() && picture) {
        // A tenth of the time; the 0.01 avoids a division by zero when the duration is 0. For 5
        // seconds the fade takes 0.5, so 0.25 seconds after the start the opacity is 127.
        const float fade = std::max(duration / 10, 0.01f);  // at both ends
        const float shown = std::min(duration - timeLeft, timeLeft) / fade;
        picture->setSpriteOpacity(int(255 * std::clamp(shown, 0.f, 1.f)));
        // Runs only while the pointer is open, so time spent closed doesn't shorten the show.
        timeLeft -= dt;
        if (timeLeft < 0) {
            removeWidget(picture, true, true);
            // setIsTouched() and the next update() test this pointer, so it must not outlast the
            // removed widget.
            picture = nullptr;
            close();
        }
    }
    GUIFrame::update(dt);
}
