#pragma once

#include "game/gui/widgets/frame.h"

class GUISetButton;
class TSWFDefinition;
struct AreaPreloader;

/// A picture with a few words for those who arrive in an area.
class TAreaPreloaderWnd : public GUIFrame {
public:
    /// On the main screen, until the player goes on. Null without a picture.
    static TAreaPreloaderWnd* show(TSWFDefinition* movie, const AreaPreloader& article);
    void leave();

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    bool Init(TSWFDefinition* movie, const AreaPreloader& article);
    void addCaption(const AreaPreloader& article, const engine::Point& origin);

    GUISetButton* continueButton = nullptr;
};
