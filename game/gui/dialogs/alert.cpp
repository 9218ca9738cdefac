#include "game/gui/dialogs/alert.h"

#include <algorithm>

#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"

namespace {

constexpr int Width = 360, MinTextHeight = 200;
constexpr engine::Rgb TextColor{79, 50, 30};

GUIWidget* button(const GUIAlertButtonWithTag& button) {
    const bool red = button.color == ButtonColor::Red;  // its font has colours of its own
    GUILabel* const label = GUILabel::labelWithString(
        button.title, red ? Gui::Default::Font::smallGradient() : Gui::Default::Font::normal());
    if (!red) label->setColor(TextColor);
    GUIFrame* const cell = GUIFrame::row();
    cell->addWidget(label);
    const int minWidth = int(Gui::game().screenSize().width) / 10;
    cell->setIsAutoWidth(false)->setWidth(std::max(cell->getWidth(), minWidth));
    return makeThinButton(cell, button.color);
}

}  // namespace

GUIAlert* GUIAlert::alertWindow() { return engine::create<GUIAlert>(); }

GUIAlert::GUIAlert() : GUIQuestionWindow(Titled) {
    setWidth(Width);
    setLayout(Column, 10)->setIsAutoHeight(true);
    setIsModal(true);
    setCastShadow(true);
}

void GUIAlert::openAlertWindow(const std::string& title, const std::string& text,
                               const std::list<GUIAlertButtonWithTag>& newButtons, bool blocking) {
    if (isBlocking && getIsOpen()) return;
    close();
    isBlocking = blocking;
    buttons.assign(newButtons.begin(), newButtons.end());
    setIsCloseButton(!blocking || buttons.empty());
    setTitle(title, Centre);
    removeWidget(buttonsFrame);
    removeWidget(textFrame);
    buttonsFrame = textFrame = nullptr;
    if (!buttons.empty()) addButtons();
    if (!text.empty()) addText(text);
    setPositionToWinCenter(this, Place::Centre);
    ask();
}

void GUIAlert::addButtons() {
    buttonsFrame = row(10);
    buttonsFrame->setClientMargin(5, 5, 5, 5);
    for (size_t i = 0; i < buttons.size(); ++i) {
        GUIWidget* const widget = button(buttons[i]);
        widget->setDelegate(this, int(i));
        buttonsFrame->addWidget(widget);
    }
    addWidget(buttonsFrame);
}

void GUIAlert::addText(const std::string& text) {
    textFrame = frame(getClientWidth(), 0);
    textFrame->setClientMargin(5, 5, 5, 5)->setLayout(Column)->setIsAutoHeight(true);
    auto* const view = GUICustomRichTextView::customRichText({float(textFrame->getClientWidth()), 0});
    TextDecoration style = *view->getDecoration();
    style.color = TextColor;
    style.horizontal = TextDecoration::Centre;
    view->pushDecoration(style);
    view->setText(text);
    textFrame->addWidget(view);
    if (textFrame->getHeight() < MinTextHeight) {
        textFrame->setIsAutoHeight(false)->setHeight(MinTextHeight);
    }
    addWidget(textFrame);
}

void GUIAlert::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    // Another alert may have come between the touch and now.
    if (action != Click || !buttonsFrame || sender->getParentFrame() != buttonsFrame) return;
    if (buttons[id].callback) return answer(buttons[id].callback);
    if (GUIWidget* const owner = getDelegate()) {
        owner->addWidgetAction(this, int(buttons[id].tag), AlertAnswered, param);
    }
}

void GUIAlert::answer(const Answer& callback) {
    isBlocking = false;  // the answer may show the next alert
    GUIQuestionWindow::answer(callback);
}

void GUIAlert::visit() {
    if (!isShown()) return;
    drawVeil();
    GUIQuestionWindow::visit();
}
