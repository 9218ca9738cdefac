#include "game/gui/kit/parts.h"

#include <iterator>

#include "game/gui/kit/layout.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"

namespace Skin = Gui::Default::Tileset::Button;

namespace Gui::Kit {

namespace {

constexpr int ButtonHeight = 44;

/// Measured anew with each layout of its frame.
class Gap : public GUIWidget {
public:
    void onParentClientSize(int, int) override {
        const int layout = getParentFrame()->getLayout();
        if (layout == GUIFrame::Column) Layout::setWidgetHeightToMax(this);
        if (layout == GUIFrame::Row) Layout::setWidgetWidthToMax(this);
    }
};

void addFromBottom(GUIFrame* column, Widgets topDown) {
    for (auto it = std::rbegin(topDown); it != std::rend(topDown); ++it) {
        if (*it) column->addWidget(*it);
    }
}

ThinButton* createButton44(const std::string& text, const std::string& normalSkin,
                           const std::string& pressedSkin, const Callback& onClick) {
    return Default::Button::Detail::createButtonFrame(normalSkin, pressedSkin, ButtonWidth, ButtonHeight, 10,
                                                      0, 10, 0, text, Default::Font::large(), ButtonBrown,
                                                      onClick);
}

}  // namespace

void stack(GUIFrame* column, Widgets topDown, Widgets atBottom) {
    addFromBottom(column, atBottom);
    if (atBottom.size()) column->addWidget(createGap());
    addFromBottom(column, topDown);
}

GUIFrame* createRow(int width, Widgets left, Widgets right, int space, int anchor) {
    GUIFrame* const row = GUIFrame::row(space, Place::Left | anchor);
    row->setIsAutoWidth(false)->setWidth(width);
    for (GUIWidget* widget : left) {
        if (widget) row->addWidget(widget);
    }
    if (right.size()) row->addWidget(createGap());
    for (GUIWidget* widget : right) {
        if (widget) row->addWidget(widget);
    }
    return row;
}

GUIWidget* createGap() { return engine::create<Gap>(); }

GUISeparator* createSeparator(int width) {
    return GUISeparator::createWithImage("static/data/gui/separators/horizontal_yellow.png", width, false);
}

GUILabel* createLabel(const std::string& text, const engine::Rgb& color, const std::string& font) {
    GUILabel* const label = GUILabel::labelWithString(text, font);
    label->setColor(color);
    return label;
}

GUILabel* createText(const std::string& text, int width, int alignment, const std::string& font) {
    GUILabel* const label = GUILabel::labelWithString(text, font, width, alignment);
    label->setColor(Brown);
    return label;
}

ThinButton* createYellowButton44(const std::string& text, const Callback& onClick) {
    return createButton44(text, Skin::lightYellowGradientShadowH44(), Skin::lightYellowGradientPressedH44(),
                          onClick);
}

ThinButton* createGreenButton44(const std::string& text, const Callback& onClick) {
    return createButton44(text, Skin::lightGreenGradientShadowH44(), Skin::lightGreenGradientPressedH44(),
                          onClick);
}

ThinButton* createYellowButton(const std::string& text, const Callback& onClick,
                               const Default::Button::Width& width) {
    using namespace Default::Button::Detail;
    return createThinButtonFrame(thinButtonNormalTilesetPatternName(), thinButtonPressedTilesetPatternName(),
                                 text, onClick, width);
}

ThinButton* createGreenButton(const std::string& text, const Callback& onClick,
                              const Default::Button::Width& width) {
    using namespace Default::Button::Detail;
    return createThinButtonFrame(activeThinButtonNormalTilesetPatternName(),
                                 activeThinButtonPressedTilesetPatternName(), text, onClick, width);
}

}  // namespace Gui::Kit
