#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUISpriteButton;
class GUITextEdit;

/// A recipient, in front of the message that the player types. A touch on a name makes all of them private,
/// or public again.
class GUIChatUserBox : public GUIFrame {
public:
    enum VisualState { Normal = 0, Red = 1 };  // red: private

    static GUIChatUserBox* userBox(GUITextEdit* textEdit, const std::string& nick, VisualState state);
    GUIChatUserBox(GUITextEdit* textEdit, const std::string& nick, VisualState state);

    const std::string& getNick() const { return nick; }
    void setVisualState(VisualState state);
    VisualState getVisualState() const { return visualState; }
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUITextEdit* textEdit;  // holds the box
    std::string nick;
    VisualState visualState = Normal;
    GUILabel* label;
    GUISpriteButton* cancelButton;
};
