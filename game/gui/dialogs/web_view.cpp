#include "game/gui/dialogs/web_view.h"

#include <cmath>

#include "engine/jvm.h"
#include "engine/node.h"
#include "engine/screen.h"

namespace {

template <class... Arguments>
void call(const char* method, const char* signature, const Arguments&... arguments) {
    engine::Jvm::callVoid("engine/BaseActivity", method, signature, arguments...);
}

/// The activity counts in pixels.
void callWithPixels(const char* method, float across, float up) {
    const engine::Size pixels = engine::Screen::shared().pixelsInPoint();
    call(method, "(II)V", int(std::lround(across * pixels.width)), int(std::lround(up * pixels.height)));
}

}  // namespace

GUIWebView::GUIWebView(const engine::Size& size, const engine::Point& topLeft, const engine::Node* node)
    : node(node) {
    setPosition(topLeft);
    setContentSize(size);
}

GUIWebView::~GUIWebView() { hide(); }

void GUIWebView::setPosition(const engine::Point& topLeft) {
    const engine::Point view = positionToScreen(topLeft);
    callWithPixels("webViewSetPos", view.x, view.y);
}

engine::Point GUIWebView::positionToScreen(const engine::Point& point) const {
    return engine::Screen::shared().toView(node ? node->toWorld(point) : point);
}

void GUIWebView::setContentSize(const engine::Size& size) {
    callWithPixels("webViewSetSize", size.width, size.height);
}

void GUIWebView::show() { call("openWebView", "()V"); }
void GUIWebView::hide() { call("closeWebView", "()V"); }

void GUIWebView::loadRequest(const std::string& url) {
    call("webViewLoadRequest", "(Ljava/lang/String;)V", url);
    show();
}
