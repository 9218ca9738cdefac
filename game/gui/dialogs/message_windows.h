#pragma once

#include <string>

#include "game/gui/dialogs/question_window.h"

class GUITextEdit;

/// The main screen's windows for short questions and notices. Each is made once, and filled anew for every
/// question.
namespace Gui::Message {

/// A question with two answers. Title and captions are Russian texts; the window translates them.
struct MessageDef {
    GUIWidget* content = nullptr;
    std::string title = "Информация";
    std::string yesTitle = "Да";
    std::string noTitle = "Нет";
    GUIQuestionWindow::Answer onYes, onNo;
};

class Window : public GUIQuestionWindow {
public:
    static Window* createGuiMessageWindow();
    Window();
    void openWithData(const MessageDef& def);

private:
    GUIFrame* contentFrame = nullptr;
};

class InfoWindow : public GUIWindow2 {
public:
    static InfoWindow* create();
    InfoWindow();
    /// Shown as they are.
    void openWithInfo(const std::string& title, const std::string& text);

private:
    GUIFrame* contentFrame;
};

/// Asks for a line of text, a player's name for instance.
struct GUIEditTextWndDef {
    std::string prompt = "Имя игрока";
    std::string title = "Заголовок";
    std::string yesTitle = "Да";
    std::string noTitle = "Нет";
    boost::function<void(const std::string& text)> onText;
    GUIQuestionWindow::Answer onNo;
    /// The window was closed without one of the two.
    GUIQuestionWindow::Answer onClose;
};

class GUIEditTextWnd : public GUIQuestionWindow {
public:
    static GUIEditTextWnd* createGuiEditTextWnd();
    GUIEditTextWnd();
    void openWithDef(const GUIEditTextWndDef& def);
    void onClose() override;

private:
    GUIFrame* contentFrame;
    GUITextEdit* textEdit = nullptr;
    Answer onUnanswered;
};

}  // namespace Gui::Message
