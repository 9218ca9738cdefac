#include "game/gui/dialogs/question_window.h"

#include <GLES/gl.h>

#include "engine/quads.h"
#include "game/core/image.h"
#include "game/gui/game_services.h"

void GUIQuestionWindow::ask() {
    ++questions;
    open();
}

void GUIQuestionWindow::answer(const Answer& callback) {
    const engine::intrusive_ptr<GUIWidget> alive(this);
    const Answer action = callback;  // the next question replaces the old one's
    const int asked = questions;
    if (action) action();
    if (questions == asked) close();
}

void drawVeil(float darkness) {
    const engine::Size screen = Gui::game().screenSize();
    engine::flushQuads();
    const engine::Space whole;
    glColor4f(0, 0, 0, darkness);
    glBlendFunc(GL_SRC_ALPHA, GL_ONE_MINUS_SRC_ALPHA);
    Image::fillRect(0, 0, int(screen.width), int(screen.height));
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}
