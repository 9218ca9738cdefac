#pragma once

#include <string>
#include <vector>

#include "engine/text_field.h"
#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/text_decoration.h"

class GUIListPanel;
class GUIPushButton;

/// A place to type. A tap brings the keyboard, and the first key then replaces the old text. In front of the
/// text there is room for widgets, such as the people whom a message is for.
///
///     auto* const name = GUITextEdit::textEdit({200, 28}, true, false, {false, Font::normalBold(), {}});
///     name->setDelegate(this, NameField);
///
/// It reports KeyboardAttached, KeyboardDetached and ReturnPressed.
class GUITextEdit : public GUIFrame, private engine::TextFieldDelegate {
public:
    /// Of the Return key. Only Done is reported.
    enum ReturnKey { Default = 0, Next = 1, Done = 2 };

    /// detachOnReturn: the keyboard leaves after Return. multiLine: the text wraps.
    static GUITextEdit* textEdit(const engine::Size& size, bool detachOnReturn, bool multiLine,
                                 const TextDecoration& decoration);
    GUITextEdit(const engine::Size& size, bool detachOnReturn, bool multiLine,
                const TextDecoration& decoration);
    ~GUITextEdit() override;

    /// What was typed.
    virtual void setWString(const std::wstring& text);
    virtual std::wstring getWString() const;
    /// Without the blanks around it: phones put one behind each name.
    std::wstring getTrimmed() const;
    /// Only shows a text; the typed one stays what it is.
    virtual void setString(const std::string& utf8);
    virtual void setPasswordMode(bool on);
    /// Shown while nothing is typed.
    virtual void setPlaceHolder(const std::wstring& text);
    virtual std::wstring getPlaceHolder() const;

    virtual void attachWithIME();
    virtual void detachWithIME();
    bool getIsAttached() const { return field->isAttached(); }
    /// The next key replaces the text. Every opening of the keyboard sets it.
    void setClearOnNextKey(bool on) { clearOnNextKey = on; }
    void setReturnKeyType(int type) { returnKeyType = type; }
    int getReturnKeyType() const { return returnKeyType; }

    // Look.
    /// Font and colour of the text.
    void setDecoration(const TextDecoration& decoration);
    const TextDecoration* getDecoration() const { return &decoration; }
    /// Without and with the keyboard.
    void setNormalTileset(Tileset* tileset) { setSkin(NormalSkin, tileset); }
    void setActiveTileset(Tileset* tileset) { setSkin(ActiveSkin, tileset); }

    // What stands in front of the text.
    void addToPrompt(GUIWidget* widget);
    void removeFromPrompt(GUIWidget* widget);
    void clearPrompt();
    const std::vector<engine::intrusive_ptr<GUIWidget>>& getPromptItems() const { return promptItems; }

    // The chat's field.
    /// The flag of a language, by its bit; none for an unknown one.
    void setCurLangBit(long bit);
    /// Buttons behind the text that report to the panel, as does the flag.
    void addChatButtons(GUIWidget* panel);
    GUIPushButton* getLockButton() const { return lockButton; }
    GUIPushButton* getOnlyMyMessagesButton() const { return onlyMyMessagesButton; }

    void doLayout();
    void setWidthAndHeight(int width, int height) override;
    void update(float dt) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    enum { NormalSkin = 0, ActiveSkin = 1 };

    bool onTextFieldAttachWithIME(engine::TextField* field) override;
    bool onTextFieldDetachWithIME(engine::TextField* field) override;
    bool onTextFieldInsertText(engine::TextField* field, const std::wstring& text, int length) override;
    bool onTextFieldDeleteBackward(engine::TextField* field, wchar_t character) override;
    bool onReturnPressed(engine::TextField* field) override;
    bool onTabPressed(engine::TextField* field) override { return onReturnPressed(field); }
    bool onTextFieldResized(engine::TextField* field) override;

    void makeField();
    void setSkin(int id, Tileset* tileset);
    void showSkin(bool isActive);
    void clearOldText();
    void placeText();

    engine::intrusive_ptr<engine::TextField> field;
    GUIFrame* holder;
    GUIFrame* flag;
    GUIListPanel* prompt;
    std::vector<engine::intrusive_ptr<GUIWidget>> promptItems;
    GUIFrame* chatButtons = nullptr;
    GUIPushButton* lockButton = nullptr;
    GUIPushButton* onlyMyMessagesButton = nullptr;

    TextDecoration decoration;
    bool detachOnReturn, multiLine;
    bool hasSkin[2] = {false, false};
    bool clearOnNextKey = false;
    int returnKeyType = Done;
};
