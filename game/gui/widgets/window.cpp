/*
 * Builds a window from a skin, bands for its titles and a group of buttons at the right, and keeps
 * them in place. The constructor makes the parts that the type calls for and leaves the window
 * closed. Setting a caption, adding a button or changing the size ends in
 * updateControlsPosition(), which places the visible buttons first and gives the title band what
 * they leave. These parts are pinned, so the frame's own layout leaves them to that function. Big
 * windows also hide the buffs while they are open.
 */
#include "game/gui/widgets/window.h"

#include "engine/screen.h"
#include "game/core/utils.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"

namespace Skins = Gui::Default::Tileset;

namespace {

constexpr int ButtonsZ = 9999;
constexpr int SuperTitleWidth = 450;
constexpr engine::Rgb TitleColor{73, 51, 26};

// Big windows: beside and between the bars of the main screen.
constexpr int BigWidth = 864, BarsHeight = 163, TopBarHeight = 72, ScreenWidth = 1024, BigLeft = 80;

/// What the player has opened from a window goes with it, as the panel of a thing.
void closePanels(GUIFrame& window) {
    if (GUIFrame* const screen = window.getParentFrame()) screen->closeAutoWidgetsExcept(&window);
}

/// Closes the window that it stands in.
class CloseButton : public GUISpriteButton {
public:
    // Being its own delegate, the button hears its click with its next update, and the window
    // needs no handler for it. With another delegate it would no longer close anything.
    CloseButton() : GUISpriteButton("static/data/gui/windows/close_button.png") { setDelegate(this, 0); }
    void onWidgetAction(GUIWidget*, int, int action, int) override {
        if (action != Click) return;
        closePanels(*getParentFrame());
        getParentFrame()->close();
    }
};

// The skin comes first because the band takes its height from it. The width given here is
// provisional: updateControlsPosition() sets the final one.
GUIFrame* band(int width, const std::string& pattern) {
    Tileset* const skin = Tileset::tilesetWithPattern(0, pattern);
    GUIFrame* const made = GUIFrame::frame(width, skin->getTilesetHeight());
    made->addTileset(skin);
    made->setIsPined(true);
    return made;
}

/// Labels are as wide as their text, so the alignment is also a matter of the place.
void placeTitle(GUILabel& label, const GUIFrame& band, int alignment) {
    // The text must be set before the label's width is read. In a band with 300 points of room, a
    // label of 100 leaves 200: it starts at 0 for Left, 100 for centre and 200 for Right.
    label.setStringWithAlign(label.getString(), band.getClientWidth(), alignment, true);
    const int room = band.getClientWidth() - label.getWidth();
    const int before = alignment == GUIWidget::Left ? 0 : alignment == GUIWidget::Right ? room : room / 2;
    label.setPosition(band.getClientLeft() + before, band.getHeight() / 2, Place::Left | Place::CentreY);
}

}  // namespace

GUIWindow2* GUIWindow2::window(Type type, int titleZ) { return engine::create<GUIWindow2>(type, titleZ); }

GUIWindow2* GUIWindow2::windowWithTitleAndSize(Type type, const std::string& title, int width, int height,
                                               int titleZ) {
    GUIWindow2* const made = window(type, titleZ);
    made->setWidthAndHeight(width, height);
    made->setTitle(title);
    return made;
}

GUIWindow2::GUIWindow2(Type type, int titleZ) : type(type) {
    // This skin must stay on the window: each later layout measures its edges to place the buttons
    // and bands.
    bodySkin =
        Tileset::tilesetWithPattern(0, isBig() ? Skins::Window::bigGeneral() : Skins::Window::general());
    addTileset(bodySkin);
    if (isBig()) addSuperTitleBand();

    closeButton = engine::create<CloseButton>();
    closeButton->setIsPined(true);
    addWidget(closeButton, ButtonsZ);
    buttonRow = row(0, Place::Left | Place::CentreY);
    buttonRow->setIsPined(true);
    // An invisible row is skipped by rightButtons(), so it takes no width from the title until it
    // has a button.
    buttonRow->setIsVisible(false);
    addWidget(buttonRow, ButtonsZ);

    // The content reaches three points into the skin's edge, and one at the top: an edge of 20 at
    // the left gives a margin of 17.
    setClientMargin(bodySkin->getTilesetLeft() - 3, bodySkin->getTilesetBottom() - 3,
                    bodySkin->getTilesetRight() - 3, bodySkin->getTilesetTop() - 1);
    // Has to follow setClientMargin(), because the title band adds its height to the top margin
    // found there.
    if (isTitled()) addTitleBand(titleZ);
    setIsMoveTopSelected(true);
    setIsTransparent(false);
    beginClosed();
}

void GUIWindow2::addSuperTitleBand() {
    superTitleBand = band(getWidth(), Skins::Window::superTitle());
    superTitleBand->setClientMargin(10, 0, 10, 0);
    superTitleLabel = GUILabel::labelWithString("", Gui::Default::Font::normalGradient());
    superTitleLabel->setIsPined(true);
    superTitleBand->addWidget(superTitleLabel);
    addWidget(superTitleBand, -1);
}

void GUIWindow2::addTitleBand(int z) {
    titleBand = band(getWidth(), Skins::Window::titlePanel());
    titleBand->setClientMargin(10, 0, 0, 0);
    titleLabel = GUILabel::labelWithString("", Gui::Default::Font::normalBold());
    titleLabel->setColor(TitleColor);
    titleLabel->setIsPined(true);
    titleBand->addWidget(titleLabel);
    addWidget(titleBand, z);
    setClientMargin(getClientLeft(), getClientBottom(), getClientRight(),
                    getClientTop() + titleBand->getHeight());
}

void GUIWindow2::setTitle(const std::string& text, int alignment) {
    // Windows of a type without a title ignore the text. The others keep it in capitals, which is
    // also what getTitle() returns.
    if (!titleLabel) return;
    titleAlignment = alignment;
    titleLabel->setString(Utils::to_upper_copy(text));
    updateControlsPosition();
}

std::string GUIWindow2::getTitle() const { return titleLabel ? titleLabel->getString() : ""; }

void GUIWindow2::setTitleColor(const engine::Rgb& color) {
    if (titleLabel) titleLabel->setColor(color);
}

void GUIWindow2::setSuperTitle(const std::string& text) {
    if (!superTitleLabel) return;
    superTitleLabel->setString(Utils::to_upper_copy(text));
    updateControlsPosition();
}

void GUIWindow2::setIsCloseButton(bool visible) {
    closeButton->setIsVisible(visible);
    updateControlsPosition();
}

int GUIWindow2::addWindowButton(const std::string& caption, const boost::function<void()>& callback) {
    buttonRow->addWidget(Gui::Default::Button::createWindowGuiButtonFrame(caption, callback));
    // Must be visible before the layout runs, or the row would get neither a place nor room beside
    // the title.
    buttonRow->setIsVisible(true);
    updateControlsPosition();
    // The index fits getWindowButtonByIndex() until the row is emptied; then counting starts at 0
    // again.
    return buttonRow->getWidgetCount() - 1;
}

GUIWindow2::WindowButton* GUIWindow2::getWindowButtonByIndex(int index) const {
    return buttonRow->getWidget<WindowButton>(index);
}

void GUIWindow2::removeAllWindowButtons() {
    buttonRow->removeAllWidgets(false);
    buttonRow->setIsVisible(false);
}

std::vector<GUIWidget*> GUIWindow2::rightButtons() const {
    std::vector<GUIWidget*> visible;
    // The order is that of the layout from the right edge inwards: the close button is outermost.
    if (closeButton->getIsVisible()) visible.push_back(closeButton);
    if (buttonRow->getIsVisible()) visible.push_back(buttonRow);
    return visible;
}

int GUIWindow2::getRightButtonsWidth() const {
    int width = 0;
    for (const GUIWidget* const button : rightButtons()) width += button->getWidth();
    return width;
}

void GUIWindow2::setDefaultSizeAndPlace() {
    if (!isBig()) return;
    const engine::Size screen = engine::Screen::shared().windowSize();
    setWidthAndHeight(BigWidth, int(screen.height) - BarsHeight);
    // The place is reckoned from a screen 1024 wide, centred in the real one. At 1280 x 768 the
    // left edge is at 128 + 80 = 208, the top at 696 and the height 605, which leaves 91 points
    // below.
    setPosition(int((screen.width - ScreenWidth) * 0.5f + BigLeft), int(screen.height) - TopBarHeight,
                Place::Left | Place::Top);
}

void GUIWindow2::setWidthAndHeight(int width, int height) {
    const engine::Size before = getWidthAndHeight();
    GUIFrame::setWidthAndHeight(width, height);
    // Compares what the frame really took over, not what was asked for, and spares the layout when
    // nothing changed.
    if (getWidthAndHeight() != before) updateControlsPosition();
}

void GUIWindow2::updateControlsPosition() {
    const int border = bodySkin->getTilesetLeft() / 2, top = getHeight() - bodySkin->getTilesetTop();
    // Counts the width taken so far from the right. With a border of 10 in a window 400 wide, a
    // close button of 30 has its right side at 380; used grows from 20 to 50, and the title band
    // becomes 350 wide.
    int used = 2 * border;
    for (GUIWidget* const button : rightButtons()) {
        button->setPosition(getWidth() - used, top, Place::Right | Place::Top);
        used += button->getWidth();
    }
    if (titleBand) {
        titleBand->setWidthAndHeight(getWidth() - used, titleBand->getHeight());
        titleBand->setPosition(border, top, Place::Left | Place::Top);
        placeTitle(*titleLabel, *titleBand, titleAlignment);
    }
    if (superTitleBand) {
        const int width = getWidth() > SuperTitleWidth ? SuperTitleWidth : getWidth() - 24;
        superTitleBand->setWidthAndHeight(width, superTitleBand->getHeight());
        // The band stands with its bottom on the inner side of the skin's top edge and rises from
        // there, centred.
        superTitleBand->setPosition(getWidth() / 2, top, Place::CentreX | Place::Bottom);
        placeTitle(*superTitleLabel, *superTitleBand, Centre);
    }
}

void GUIWindow2::onOpen() {
    if (isBig()) Gui::game().setBuffsVisible(false);
    GUIFrame::onOpen();
}

void GUIWindow2::onClose() {
    if (isBig()) {
        Gui::game().setBuffsVisible(true);
        // Also reached when code closes the window without its button. Smaller windows close their
        // panels only through the button.
        closePanels(*this);
    }
    GUIFrame::onClose();
}
