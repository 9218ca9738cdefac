#include "game/gui/dialogs/message_windows.h"

#include <algorithm>
#include <utility>

#include "engine/containers.h"
#include "game/core/services.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/widgets/label.h"

namespace Gui::Message {

namespace {

constexpr engine::Rgb TextColor{73, 51, 26};
constexpr int MinButtonWidth = 50, InfoWidth = 350;

std::string translate(const std::string& text) { return core::services().translate(text); }

/// Two buttons of one width.
GUIFrame* answers(const std::string& yes, const GUIQuestionWindow::Answer& onYes, const std::string& no,
                  const GUIQuestionWindow::Answer& onNo) {
    using namespace Default::Button::Detail;
    const auto button = [](const std::string& title, const GUIQuestionWindow::Answer& onClick) {
        return createThinButtonFrame(activeThinButtonNormalTilesetPatternName(),
                                     activeThinButtonPressedTilesetPatternName(), translate(title), onClick);
    };
    GUIFrame* const row = GUIFrame::row(5);
    GUIFrame* const buttons[] = {button(yes, onYes), button(no, onNo)};
    const int width = std::max({buttons[0]->getWidth(), buttons[1]->getWidth(), MinButtonWidth});
    for (GUIFrame* const it : buttons) {
        it->setIsAutoWidth(false)->setWidth(width);
        row->addWidget(it);
    }
    return row;
}

GUIFrame* questionFrame(int space) {
    GUIFrame* const made = GUIFrame::column(space, Place::CentreX | Place::Top);
    made->setClientMargin(10, 10, 10, 5);
    return made;
}

}  // namespace

Window* Window::createGuiMessageWindow() { return engine::create<Window>(); }

Window::Window() : GUIQuestionWindow(Titled) {
    setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    setIsCloseButton(false);
    setCastShadow(true);
    setIsModal(true);
}

void Window::openWithData(const MessageDef& def) {
    removeWidget(contentFrame, false);
    contentFrame = questionFrame(10);
    contentFrame
        ->addWidget(answers(
            def.yesTitle, [this, onYes = def.onYes] { answer(onYes); }, def.noTitle,
            [this, onNo = def.onNo] { answer(onNo); }))
        ->addWidget(def.content);
    addWidget(contentFrame);
    setTitle(translate(def.title), Centre);
    ask();
}

InfoWindow* InfoWindow::create() { return engine::create<InfoWindow>(); }

InfoWindow::InfoWindow() : GUIWindow2(Titled), contentFrame(column()) {
    setIsStayAlone(true);
    contentFrame->setClientMargin(20, 20, 20, 20);
    addWidget(contentFrame);
    setLayout(Column)->setIsAutoHeight(true)->setIsAutoWidth(true);
    setPositionToWinCenter(this, Place::Centre);
}

void InfoWindow::openWithInfo(const std::string& title, const std::string& text) {
    contentFrame->removeAllWidgets(false);
    GUILabel* const label =
        GUILabel::labelWithString(text, Default::Font::normal(), InfoWidth, GUIWidget::Centre);
    label->setColor(TextColor);
    contentFrame->addWidget(label);
    setTitle(title, Centre);
    open();
}

GUIEditTextWnd* GUIEditTextWnd::createGuiEditTextWnd() { return engine::create<GUIEditTextWnd>(); }

GUIEditTextWnd::GUIEditTextWnd() : GUIQuestionWindow(Titled), contentFrame(questionFrame(5)) {
    addWidget(contentFrame);
    setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    setPositionToWinCenter(this, Place::Centre);
}

void GUIEditTextWnd::openWithDef(const GUIEditTextWndDef& def) {
    textEdit = GUITextEdit::textEdit({200, 28}, true, false, {false, Default::Font::normalBold(), {0, 0, 0}});
    textEdit->addTileset(::Tileset::tilesetWithRow(1, "static/data/gui/chat/chatInputLeft.png",
                                                   "static/data/gui/chat/chatInputBody.png",
                                                   "static/data/gui/chat/chatInputRight.png"));
    GUILabel* const prompt = GUILabel::labelWithString(translate(def.prompt), Default::Font::normalBold());
    prompt->setColor(TextColor);
    GUIFrame* const input = row(10);
    input->setClientMargin(10, 5, 10, 5)->addWidget(prompt)->addWidget(textEdit);

    onUnanswered = def.onClose;
    const auto accept = [this, onText = def.onText] {
        if (!onText) return close();
        onUnanswered.clear();
        answer([&, text = engine::toUtf8(textEdit->getTrimmed())] { onText(text); });
    };
    const auto decline = [this, onNo = def.onNo] {
        if (onNo) onUnanswered.clear();
        answer(onNo);
    };
    contentFrame->removeAllWidgets(false);
    contentFrame->addWidget(answers(def.yesTitle, accept, def.noTitle, decline))->addWidget(input);
    setTitle(translate(def.title), Centre);
    ask();
}

void GUIEditTextWnd::onClose() {
    if (textEdit) textEdit->detachWithIME();
    GUIQuestionWindow::onClose();
    const Answer unanswered = std::exchange(onUnanswered, {});  // it may open the window again
    if (unanswered) unanswered();
}

}  // namespace Gui::Message
