#pragma once

#include "game/gui/widgets/frame.h"

/// The languages that the player reads, but for the one that he writes in now. It stands in the popup above
/// the chat's flag; a touch on another flag changes the language.
class GUISelectChatLanguageFrame : public GUIFrame {
public:
    static GUISelectChatLanguageFrame* createLangFrame();
    GUISelectChatLanguageFrame();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void addFlag(long bit);
};
