#pragma once

#include <string>

#include "engine/types.h"

namespace engine {
class Node;
}

/// The device's own web view, which lies over the game. There is one: it closes with this object.
class GUIWebView {
public:
    /// The rectangle by its top left corner, in points of the node; without a node on the screen.
    GUIWebView(const engine::Size& size, const engine::Point& topLeft, const engine::Node* node);
    ~GUIWebView();
    GUIWebView(const GUIWebView&) = delete;
    GUIWebView& operator=(const GUIWebView&) = delete;

    void setPosition(const engine::Point& topLeft);
    /// From the node's points to those of the screen, counted from its top left corner.
    engine::Point positionToScreen(const engine::Point& point) const;
    void setContentSize(const engine::Size& size);
    void show();
    void hide();
    /// And shows the view.
    void loadRequest(const std::string& url);

private:
    const engine::Node* node;
};
