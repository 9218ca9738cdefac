#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUILabel;

/// Of texts in the auction.
constexpr engine::Rgb AuctionBrown{64, 32, 0};

/// The button of the auction and of what looks like it. It looks pressed while it is touched, and as long as
/// its owner says so.
class GUIAuctionButton : public GUIFrame {
public:
    static GUIAuctionButton* buttonWithLabel(int width, const std::string& text, const std::string& font);
    static GUIAuctionButton* buttonWithLabel2(int width, int height, const std::string& text,
                                              const std::string& font);
    /// Either may be empty. labelX: where the text begins. retina: the picture has two pixels in a point.
    static GUIAuctionButton* buttonWithIcon(int width, const std::string& icon, const std::string& text,
                                            int labelX, bool retina, const std::string& font);
    static GUIAuctionButton* buttonSmallWithLabel(int width, const std::string& text,
                                                  const std::string& normalSkin,
                                                  const std::string& pressedSkin);
    GUIAuctionButton(int width, int height);
    GUIAuctionButton(int width, const std::string& normalSkin, const std::string& pressedSkin);

    void setIsPressed(bool value);
    bool getIsPressed() const { return pressed; }
    void setIsTouched(bool touched) override;

private:
    void setup(int width, int height, Tileset* normal, Tileset* pressedLook);
    void addLabel(const std::string& text, const std::string& font, const engine::Rgb& color);
    void refreshSkins();

    bool pressed = false;
};

/// Writes to the player who sells a lot.
class GUIAuctionPlayerButton : public GUIAuctionButton {
public:
    static GUIAuctionPlayerButton* auctionPlayerButton(int width);
    explicit GUIAuctionPlayerButton(int width);

    void setLabel(const std::string& name);

private:
    GUILabel* nameLabel;
};

/// Of about the same length, for captions of narrow buttons.
std::string inTwoLines(std::string text);
