#pragma once

#include <boost/function.hpp>
#include <string>
#include <vector>

#include "game/gui/widgets/frame.h"

class GUILabel;
class GUISpriteButton;

namespace Gui::Button {
namespace ActionAdapter {
template <class T>
class Widget;
}
namespace Basic::WithText {
class Frame;
}
}  // namespace Gui::Button

/// The game's window: a skin, a title, a button that closes it, and a row of further buttons. It is made
/// closed, comes on top when it opens and can't be dragged.
class GUIWindow2 : public GUIFrame {
public:
    enum Type {
        Plain = 0,
        Titled = 1,
        Big = 2,        // with a band above the window for the super title
        BigTitled = 3,  // with both
    };
    using WindowButton = Gui::Button::ActionAdapter::Widget<Gui::Button::Basic::WithText::Frame>;

    static GUIWindow2* window(Type type, int titleZ = 0);
    static GUIWindow2* windowWithTitleAndSize(Type type, const std::string& title, int width, int height,
                                              int titleZ = 0);
    explicit GUIWindow2(Type type, int titleZ = 0);

    /// Texts are shown in capitals. Windows without the band ignore them.
    virtual void setTitle(const std::string& text, int alignment = Left);
    virtual void setTitleColor(const engine::Rgb& color);
    virtual void setSuperTitle(const std::string& text);
    std::string getTitle() const;

    virtual void setIsCloseButton(bool visible);
    /// Answers the button's index, from the left.
    int addWindowButton(const std::string& caption, const boost::function<void()>& callback);
    WindowButton* getWindowButtonByIndex(int index) const;
    void removeAllWindowButtons();
    /// What the close button and the row of buttons take from the title.
    int getRightButtonsWidth() const;

    /// Big windows fill the room between the main screen's bars.
    void setDefaultSizeAndPlace();
    void setWidthAndHeight(int width, int height) override;
    void updateControlsPosition();
    void onOpen() override;
    void onClose() override;

protected:
    Tileset* getBodySkin() const { return bodySkin; }

private:
    bool isBig() const { return type == Big || type == BigTitled; }
    bool isTitled() const { return type == Titled || type == BigTitled; }
    void addSuperTitleBand();
    void addTitleBand(int z);
    /// What is visible of the close button and the row, from the right.
    std::vector<GUIWidget*> rightButtons() const;

    Type type;
    int titleAlignment = Left;
    Tileset* bodySkin = nullptr;
    GUIFrame* titleBand = nullptr;
    GUIFrame* superTitleBand = nullptr;
    GUIFrame* buttonRow = nullptr;
    GUILabel* titleLabel = nullptr;
    GUILabel* superTitleLabel = nullptr;
    GUISpriteButton* closeButton = nullptr;
};
