#pragma once

#include "game/gui/widgets/window.h"

class GUICustomRichTextView;

/// Asks whether the player really wants to go that way.
class GUIAreaLinkDialog : public GUIWindow2 {
public:
    static GUIAreaLinkDialog* areaLinkDialog();
    GUIAreaLinkDialog();

    void openWithAreaLinkId(long newLinkId);
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIWidget* yesButton;
    GUIWidget* noButton;
    GUICustomRichTextView* text;
    long areaLinkId = 0;
};
