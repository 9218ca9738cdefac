#include "game/gui/dialogs/web_window.h"

#include <boost/algorithm/string/predicate.hpp>
#include <boost/algorithm/string/trim.hpp>

#include "engine/screen.h"
#include "game/assets/asset_services.h"
#include "game/gui/dialogs/question_window.h"
#include "game/gui/widgets/simple_gear.h"

namespace {

bool isWholeAddress(const std::string& url) {
    return boost::algorithm::istarts_with(url, "http://") || boost::algorithm::istarts_with(url, "https://");
}

}  // namespace

GUIWebWindow::GUIWebWindow(const std::string& superTitle) : GUIWindow2(BigTitled) {
    setIsModal(true);
    setIsAutoClose(true);
    setPositionToWinCenter(this, Place::Centre);
    const engine::Size screen = engine::Screen::shared().windowSize();
    setWidthAndHeight(int(screen.width) - getClientLeft() - getClientRight(),
                      int(screen.height) - getClientBottom() - 20);
    setSuperTitle(superTitle);
}

std::string GUIWebWindow::correctUrl(const std::string& url) {
    const std::string page = boost::algorithm::trim_copy(url);
    if (page.empty() || isWholeAddress(page)) return page;
    std::string site = assetServices().domains().info;
    if (site.empty()) return "";
    if (!isWholeAddress(site)) site = "http://" + site;
    // A page that ran into the name of the site would lead elsewhere.
    return boost::algorithm::trim_right_copy_if(site, [](char c) { return c == '/'; }) + "/" +
           boost::algorithm::trim_left_copy_if(page, [](char c) { return c == '/'; });
}

void GUIWebWindow::openUrl(const std::string& title, const std::string& url) {
    const std::string page = correctUrl(url);
    if (page.empty() || !webView) return;
    setTitle(title);
    webView->hide();
    webView->loadRequest(page);
}

engine::Point GUIWebWindow::clientCorner() const {
    return {float(getClientLeft()), float(getClientBottom() + getClientHeight())};
}

void GUIWebWindow::onOpen() {
    webView.reset();  // it would close the new one
    webView = std::make_unique<GUIWebView>(engine::Size{float(getClientWidth()), float(getClientHeight())},
                                           clientCorner(), this);
    if (!gear) {
        gear = GUISimpleGear::simpleGear();
        gear->setIsPined(true);
        gear->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
        addWidget(gear);
    }
    GUIWindow2::onOpen();
}

void GUIWebWindow::onClose() {
    webView.reset();
    GUIWindow2::onClose();
}

void GUIWebWindow::setPosition(int x, int y, int placeFlags) {
    GUIWindow2::setPosition(x, y, placeFlags);
    if (webView) addWidgetAction(this, 0, Note, 0);
}

void GUIWebWindow::setWidthAndHeight(int width, int height) {
    GUIWindow2::setWidthAndHeight(width, height);
    if (webView) addWidgetAction(this, 0, Note, 0);
}

/// The window has moved: the view follows once all is in place.
void GUIWebWindow::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender != this || action != Note || !webView) return;
    webView->setPosition(clientCorner());
    webView->setContentSize({float(getClientWidth()), float(getClientHeight())});
}

void GUIWebWindow::visit() {
    if (!isShown()) return;
    drawVeil();
    GUIWindow2::visit();
}
