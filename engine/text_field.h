#pragma once

#include <string>

#include "engine/label.h"

namespace engine {

class TextField;

/// True refuses what is asked.
class TextFieldDelegate {
public:
    virtual ~TextFieldDelegate() = default;
    virtual bool onTextFieldAttachWithIME(TextField*) { return false; }
    virtual bool onTextFieldDetachWithIME(TextField*) { return false; }
    /// Asked before the change; may change the content itself.
    virtual bool onTextFieldInsertText(TextField*, const std::wstring& /*text*/, int /*length*/) {
        return false;
    }
    virtual bool onTextFieldDeleteBackward(TextField*, wchar_t) { return false; }
    /// True: the delegate has drawn the field.
    virtual bool onDraw(TextField*) { return false; }
    virtual bool onReturnPressed(TextField*) { return false; }
    virtual bool onTabPressed(TextField*) { return false; }
    virtual bool onTextFieldResized(TextField*) { return false; }
};

/// A line or block of text that takes the keyboard. One field holds it at a time.
class TextField : public Node {
public:
    TextField(const std::string& placeholder, int alignment, float wrapWidth, const std::string& fontFile);
    ~TextField() override;

    void setContent(const std::wstring& text);
    const std::wstring& content() const { return typed; }
    /// Changes only what is drawn.
    void setText(const std::string& utf8);
    void setPlaceholder(const std::string& utf8);
    const std::string& placeholder() const { return hint; }
    /// Shows "*"; the newest character stays readable for about a second, counted by update().
    void setPasswordMode(bool on);
    bool isPasswordMode() const { return password; }

    /// Takes the keyboard from whoever has it. False when refused.
    bool attach();
    bool detach();
    bool isAttached() const { return holder == this; }
    void setDelegate(TextFieldDelegate* delegate) { listener = delegate; }

    void setColor(const Rgb& colour);
    void setOpacity(int opacity);
    /// Null when the font can't be loaded: the field then works unseen.
    Label* label() const { return shown.get(); }

    void update(float dt) override;
    void draw() override;

    /// The keyboard's side, called by Screen.
    void insert(const std::wstring& text);
    void deleteBackward();
    static TextField* attached() { return holder; }

private:
    void refresh();
    void resize();
    bool release();
    void insertPart(const std::wstring& part);

    static TextField* holder;
    TextFieldDelegate* listener = nullptr;
    std::string hint;
    std::wstring typed;
    bool password = false;
    float readable = 0;  // seconds left for the newest character of a password
    Rgb colour, hintColour{127, 127, 127};
    intrusive_ptr<Label> shown;
};

}  // namespace engine
