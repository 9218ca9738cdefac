#pragma once

#include <boost/function.hpp>
#include <boost/optional.hpp>
#include <string>
#include <utility>

#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/tileset.h"

class GUILabel;

// Buttons are stacked from layers, each over the frame below it: one tells when the button looks pressed,
// one swaps skins, one runs a callback, one keeps a check mark. The factories in default_buttons.h stack the
// usual ones.
namespace Gui::Button {

/// Tells the layers above when the look may have changed: pressed is touched or selected.
template <class T>
class Widget : public T {
public:
    /// setup fills the new frame.
    template <class Setup>
    explicit Widget(Setup&& setup) {
        std::forward<Setup>(setup)(static_cast<GUIFrame*>(this));
    }

    void setIsSelected(bool selected) override {
        T::setIsSelected(selected);
        onSetIsSelected(isPressed());
    }
    void setIsTouched(bool touched) override {
        T::setIsTouched(touched);
        onSetIsTouched(isPressed());
    }

protected:
    bool isPressed() const { return this->getIsTouched() || this->getIsSelected(); }
    virtual void onSetIsTouched(bool /*pressed*/) {}
    virtual void onSetIsSelected(bool /*pressed*/) {}
};

namespace ButtonWithTilesets {

/// Shows one skin while pressed and another otherwise.
template <class T>
class Widget : public T {
public:
    template <class... Arguments>
    Widget(const std::string& normalPattern, const std::string& pressedPattern, Arguments&&... arguments)
        : T(std::forward<Arguments>(arguments)...) {
        setupWidgets(normalPattern, pressedPattern);
    }

    void setupWidgets(const std::string& normalPattern, const std::string& pressedPattern) {
        this->addTileset(Tileset::tilesetWithPattern(NormalSkin, normalPattern));
        this->addTileset(Tileset::tilesetWithPattern(PressedSkin, pressedPattern));
        showPressed(this->isPressed());
    }

protected:
    void onSetIsTouched(bool pressed) override { showPressed(pressed); }
    void onSetIsSelected(bool pressed) override { showPressed(pressed); }
    void showPressed(bool pressed) {
        pressed ? this->hideTileset(NormalSkin) : this->showTileset(NormalSkin);
        pressed ? this->showTileset(PressedSkin) : this->hideTileset(PressedSkin);
    }

private:
    enum { NormalSkin = 0, PressedSkin = 1 };
};

}  // namespace ButtonWithTilesets

namespace ActionAdapter {

/// Runs a callback when it is clicked, unless another delegate takes the clicks over.
template <class T>
class Widget : public T {
public:
    template <class Callback, class... Arguments>
    explicit Widget(Callback&& callback, Arguments&&... arguments)
        : T(std::forward<Arguments>(arguments)...), onClick(std::forward<Callback>(callback)) {
        this->setDelegate(this, 0);
    }

    void onWidgetAction(GUIWidget* sender, int /*id*/, int action, int /*param*/) override {
        if (action != GUIWidget::Click || sender != this || onClick.empty()) return;
        const auto callback = onClick;  // it may replace itself or remove the button
        callback();
    }

private:
    boost::function<void()> onClick;
};

}  // namespace ActionAdapter

namespace Checkbox {

/// Looks pressed while it is checked; a click changes that.
template <class T>
class Widget : public ActionAdapter::Widget<T> {
public:
    /// onChecked hears of every change, and of the first state at once.
    template <class Callback, class... Arguments>
    explicit Widget(Callback&& onChecked, Arguments&&... arguments)
        : ActionAdapter::Widget<T>([this] { setIsChecked(!checked); }, std::forward<Arguments>(arguments)...),
          onChecked(std::forward<Callback>(onChecked)) {
        onSetIsChecked(false);
    }

    bool getIsChecked() const { return checked; }
    void setIsChecked(bool value) {
        if (checked == value) return;
        checked = value;
        onSetIsChecked(value);
    }

protected:
    void onSetIsTouched(bool pressed) override { this->showPressed(checked || pressed); }
    void onSetIsSelected(bool pressed) override { this->showPressed(checked || pressed); }

private:
    void onSetIsChecked(bool value) {
        this->setMeaning(value);
        onChecked(value);
        this->showPressed(checked || this->isPressed());
    }

    boost::function<void(bool)> onChecked;
    bool checked = false;
};

}  // namespace Checkbox

namespace Basic {

/// One skin.
class Frame : public GUIFrame {
public:
    void setupWidgets(const std::string& pattern);
    virtual void setOpacity(int opacity);
};

namespace WithText {

/// One skin and a caption.
class Frame : public Basic::Frame {
public:
    Frame(const std::string& text, const std::string& font, const std::string& pattern,
          const boost::optional<engine::Rgb>& color = {});

    void setText(const std::string& text);
    void setOpacity(int opacity) override;

private:
    GUILabel* caption;
};

}  // namespace WithText
}  // namespace Basic

}  // namespace Gui::Button

namespace Gui {
/// A button with a normal and a pressed skin.
using ThinButton =
    Button::ActionAdapter::Widget<Button::ButtonWithTilesets::Widget<Button::Widget<GUIFrame>>>;
using CheckButton = Button::Checkbox::Widget<Button::ButtonWithTilesets::Widget<Button::Widget<GUIFrame>>>;
/// A button with a caption over one skin.
using TextButton = Button::ActionAdapter::Widget<Button::Basic::WithText::Frame>;
}  // namespace Gui
