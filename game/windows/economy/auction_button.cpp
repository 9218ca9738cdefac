#include "game/windows/economy/auction_button.h"

#include <cstdlib>

#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

enum { NormalSkin, PressedSkin };
constexpr int Margin = 4, IconX = 8;
constexpr engine::Rgb Green{0, 255, 0}, Blue{0, 0, 255};
const std::string PlayerSkin = "static/data/gui/tilesets/auction/yellow_green";

Tileset* createRowSkin(int id) {
    return Tileset::tilesetWithRow(id, "static/data/gui/chat/chatUserSelectedLeft.png",
                                   "static/data/gui/chat/chatUserSelectedCenter.png",
                                   "static/data/gui/chat/chatUserSelectedRight.png");
}

}  // namespace

std::string inTwoLines(std::string text) {
    const auto fromMiddle = [&](size_t at) { return std::abs(2 * long(at) - long(text.size())); };
    size_t end = text.find(' ');
    for (size_t at = end; at != text.npos; at = text.find(' ', at + 1)) {
        if (fromMiddle(at) < fromMiddle(end)) end = at;
    }
    if (end != text.npos) text[end] = '\n';
    return text;
}

GUIAuctionButton* GUIAuctionButton::buttonWithLabel(int width, const std::string& text,
                                                    const std::string& font) {
    auto* const button = engine::create<GUIAuctionButton>(width, Skin::yellowGradient(), Skin::lightGreen());
    button->addLabel(text, font, AuctionBrown);
    return button;
}

GUIAuctionButton* GUIAuctionButton::buttonWithLabel2(int width, int height, const std::string& text,
                                                     const std::string& font) {
    auto* const button = engine::create<GUIAuctionButton>(width, height);
    button->addLabel(text, font, AuctionBrown);
    return button;
}

GUIAuctionButton* GUIAuctionButton::buttonWithIcon(int width, const std::string& icon,
                                                   const std::string& text, int labelX, bool retina,
                                                   const std::string& font) {
    auto* const button = engine::create<GUIAuctionButton>(width, Skin::yellowGradient(), Skin::lightGreen());
    button->setLayout(NoLayout);
    const auto add = [button](GUIWidget* widget, int x) {
        widget->setPosition(x, button->getHeight() / 2, Place::Left | Place::CentreY);
        button->addWidget(widget);
    };
    if (!icon.empty()) add(GUILazySprite::lazySprite(icon, retina), IconX);
    if (text.empty()) return button;
    GUILabel* const label = createText(text, width - labelX - 2 * Margin, Left, font);
    label->setColor(AuctionBrown);
    add(label, labelX);
    return button;
}

GUIAuctionButton* GUIAuctionButton::buttonSmallWithLabel(int width, const std::string& text,
                                                         const std::string& normalSkin,
                                                         const std::string& pressedSkin) {
    auto* const button = engine::create<GUIAuctionButton>(width, normalSkin, pressedSkin);
    button->addLabel(text, Font::normal(), ButtonBrown);
    return button;
}

GUIAuctionButton::GUIAuctionButton(int width, int height) {
    Tileset* const green = createRowSkin(PressedSkin);
    green->setColor(Green);
    setup(width, height, createRowSkin(NormalSkin), green);
}

GUIAuctionButton::GUIAuctionButton(int width, const std::string& normalSkin, const std::string& pressedSkin) {
    Tileset* const normal = Tileset::tilesetWithPattern(NormalSkin, normalSkin);
    setup(width, normal->getTilesetHeight(), normal, Tileset::tilesetWithPattern(PressedSkin, pressedSkin));
}

void GUIAuctionButton::setup(int width, int height, Tileset* normal, Tileset* pressedLook) {
    addTileset(normal);
    addTileset(pressedLook);
    setWidthAndHeight(width, height);
    setClientMargin(Margin, Margin, Margin, Margin)->setLayoutAnchor(Place::Centre)->setLayout(Column);
    setIsTransparent(false);
    refreshSkins();
}

void GUIAuctionButton::addLabel(const std::string& text, const std::string& font, const engine::Rgb& color) {
    GUILabel* const label = createText(text, getWidth() - 2 * Margin, Centre, font);
    label->setColor(color);
    label->setLineSpace(-4);
    addWidget(label);
}

void GUIAuctionButton::setIsPressed(bool value) {
    pressed = value;
    refreshSkins();
}

void GUIAuctionButton::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    refreshSkins();
}

void GUIAuctionButton::refreshSkins() {
    const bool looksPressed = pressed || getIsTouched();
    showTileset(looksPressed ? PressedSkin : NormalSkin);
    hideTileset(looksPressed ? NormalSkin : PressedSkin);
}

GUIAuctionPlayerButton* GUIAuctionPlayerButton::auctionPlayerButton(int width) {
    return engine::create<GUIAuctionPlayerButton>(width);
}

GUIAuctionPlayerButton::GUIAuctionPlayerButton(int width)
    : GUIAuctionButton(width, PlayerSkin, PlayerSkin + "_small"),
      nameLabel(createLabel("", Blue, Font::normalBold())) {
    stack(this,
          {createLabel(TRANSLATE("Связаться с продавцом") + ":", AuctionBrown, Font::small()), nameLabel});
}

void GUIAuctionPlayerButton::setLabel(const std::string& name) { nameLabel->setString(name); }
