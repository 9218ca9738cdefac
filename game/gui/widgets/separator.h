#pragma once

#include <string>

#include "game/gui/widgets/widget.h"

/// A line between other widgets. Without a length of its own it is as long as its frame's client area.
class GUISeparator : public GUIWidget {
public:
    static GUISeparator* createWithImage(const std::string& image, int length, bool vertical);

    void initWithImage(const std::string& image, int newLength, bool isVertical);
    /// 0: the frame's client area decides when it is laid out next.
    void setSeparatorLength(int value);
    virtual void setColor(const engine::Rgb& color);
    virtual void setOpacity(int opacity);
    void onParentClientSize(int width, int height) override;

    GUISeparator();

private:
    Tileset* line;
    int length = 0;
    bool vertical = false;
};
