#pragma once

#include <list>
#include <string>
#include <vector>

#include "game/gui/dialogs/question_window.h"
#include "game/gui/widgets/button_color.h"

/// A button of an alert. Without a callback the alert's delegate hears of the tag.
struct GUIAlertButtonWithTag {
    GUIAlertButtonWithTag(const std::string& title, ButtonColor color, long tag = 0)
        : title(title), color(color), tag(tag) {}

    boost::function<void()> callback;
    std::string title;
    ButtonColor color;
    long tag;
};

/// The game's message box over a darkened screen: a title, a text with mark-up, and buttons.
///
/// A button without a callback is reported as AlertAnswered, with its tag as the id. The alert then stays
/// until the delegate has done what the tag means, through answer().
class GUIAlert : public GUIQuestionWindow {
public:
    static GUIAlert* alertWindow();
    GUIAlert();

    /// Replaces what is shown. With blocking the alert stays until it is answered: other alerts are dropped,
    /// and if there are buttons they are the only way out.
    void openAlertWindow(const std::string& title, const std::string& text,
                         const std::list<GUIAlertButtonWithTag>& buttons, bool blocking);

    void answer(const Answer& callback) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void visit() override;

private:
    void addButtons();
    void addText(const std::string& text);

    std::vector<GUIAlertButtonWithTag> buttons;
    GUIFrame* buttonsFrame = nullptr;
    GUIFrame* textFrame = nullptr;
    bool isBlocking = false;
};
