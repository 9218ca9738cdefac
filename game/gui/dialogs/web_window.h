#pragma once

#include <memory>
#include <string>

#include "game/gui/dialogs/web_view.h"
#include "game/gui/widgets/window.h"

/// Pages of the game's site, over a darkened screen.
///
///     window->open();
///     window->openUrl("Рейтинги", "/ratings");
class GUIWebWindow : public GUIWindow2 {
public:
    explicit GUIWebWindow(const std::string& superTitle);

    /// Only while the window is open. An empty address changes nothing.
    void openUrl(const std::string& title, const std::string& url);
    /// Pages without "http://" or "https://" in front belong to the site of the session, if there is one.
    /// Nothing else is ever loaded.
    static std::string correctUrl(const std::string& url);

    void onOpen() override;
    void onClose() override;
    using GUIWindow2::setPosition;
    void setPosition(int x, int y, int placeFlags) override;
    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void visit() override;

private:
    engine::Point clientCorner() const;

    std::unique_ptr<GUIWebView> webView;
    GUIWidget* gear = nullptr;
};
