#pragma once

#include <memory>
#include <string>

#include "game/gui/widgets/frame.h"

class GUIListPanel;
class GUISimpleGear;

/// What the player can do with another one: a list of choices that points at him. It opens with a turning
/// gear and waits for the choices; those that the screen has no room for scroll.
///
/// A choice is reported to the handler as a Click with the choice's id. The menu stays open.
class GUIPopup : public GUIFrame {
public:
    static GUIPopup* create();
    GUIPopup();

    void setHandler(GUIWidget* widget);
    /// Null when there is none any more.
    GUIWidget* getHandler() const { return handler.lock().get(); }
    void addButton(const std::string& text, int id, const std::string& icon, const engine::Rgb& color);
    /// In points from the lower end.
    void setArrowPosition(int y);
    /// The player has touched something else. The handler hears of Closed, at once, and is forgotten.
    void closeOnTouch();

    void onOpen() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUIListPanel* list;
    GUISimpleGear* gear;
    GUIFrame* arrow;
    std::weak_ptr<GUIWidget> handler;
};
