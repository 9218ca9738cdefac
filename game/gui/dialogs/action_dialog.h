#pragma once

#include <string>

#include "game/core/event_dispatcher.h"
#include "game/gui/widgets/window.h"

class GUICustomRichTextView;

/// The server wants an action confirmed before it happens.
class GUIActionDialog : public GUIWindow2 {
public:
    static GUIActionDialog* actionDialog();
    GUIActionDialog();

    /// The parameters of EvtActionDialog. Questions about ways are the main screen's.
    void openWithData(const EventParams& params);
    void acceptAction();
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    enum { Apply, Cancel };

    void addButtons();

    GUIFrame* buttonsFrame;
    GUIFrame* textFrame;
    GUICustomRichTextView* text;
    int minTextHeight;
    std::string token;
};
