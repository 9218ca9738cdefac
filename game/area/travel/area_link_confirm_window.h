#pragma once

#include "game/gui/widgets/window.h"

struct ActionDialogData;

/// Somebody warns the player of a way, or of something that the server asks about. The only answer is to go
/// on.
class GUIAreaLinkConfirmWindow : public GUIWindow2 {
public:
    static GUIAreaLinkConfirmWindow* create();
    GUIAreaLinkConfirmWindow();

    /// areaLinkId: 0 for a question of the server.
    void openWithData(long newLinkId, const ActionDialogData& question);
    void draw() override;

private:
    void goOn();

    GUIFrame* content;
    long areaLinkId = 0;
    std::string token;  // of the server's question
};
