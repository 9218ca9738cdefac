#pragma once

#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"

class GUICustomRichTextView;
class GUITextEdit;

/// Gives the dragon another name. The first one is free.
class GUIVuroduRenameWindow : public Gui::Showing<GUIWindow2> {
public:
    static GUIVuroduRenameWindow* vuroduRenameWindow();
    GUIVuroduRenameWindow();

    bool checkMoney() const;
    void onOpen() override;

protected:
    void fill() override;

private:
    /// Answers whether the server was asked for it.
    bool rename();

    GUITextEdit* nameEdit;
    GUICustomRichTextView* priceText;
    GUIWidget* topUpButton;
    GUIWidget* renameButton;
    std::wstring currentName;
};
