#include "game/gui/dialogs/web_view.h"

#include "engine/jvm.h"
#include "engine/node.h"
#include "engine/screen.h"

namespace {

template <class... Arguments>
void call(const char* method, const char* signature, const Arguments&... arguments) {
    engine::Jvm::callVoid("engine/BaseActivity", method, signature, arguments...);
}

/// The activity counts in pixels.
int pixels(float points) {
    const auto& screen = engine::Screen::shared();
    return int(points * screen.framebufferSize().width / screen.windowSize().width);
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
    call("webViewSetPos", "(II)V", pixels(view.x), pixels(view.y));
}

engine::Point GUIWebView::positionToScreen(const engine::Point& point) const {
    return engine::Screen::shared().toView(node ? node->toWorld(point) : point);
}

void GUIWebView::setContentSize(const engine::Size& size) {
    call("webViewSetSize", "(II)V", pixels(size.width), pixels(size.height));
}

void GUIWebView::show() { call("openWebView", "()V"); }
void GUIWebView::hide() { call("closeWebView", "()V"); }

void GUIWebView::loadRequest(const std::string& url) {
    call("webViewLoadRequest", "(Ljava/lang/String;)V", url);
    show();
}
