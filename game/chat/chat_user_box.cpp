/*
 * Builds the box that shows one recipient in the prompt of a text edit and reacts to touches on
 * it. The box holds the nick and the private state, which the chat panel reads back when a message
 * is sent. A touch on the cross takes the box out of the prompt; a touch on the name switches the
 * state of the boxes there.
 */
#include "game/chat/chat_user_box.h"

#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"

GUIChatUserBox* GUIChatUserBox::userBox(GUITextEdit* textEdit, const std::string& nick, VisualState state) {
    return engine::create<GUIChatUserBox>(textEdit, nick, state);
}

GUIChatUserBox::GUIChatUserBox(GUITextEdit* textEdit, const std::string& nick, VisualState state)
    : GUIFrame(16, 16),
      textEdit(textEdit),
      nick(nick),
      label(Gui::Kit::createLabel(nick, {255, 255, 255}, Gui::Default::Font::small())),
      cancelButton(GUISpriteButton::buttonWithName("static/data/gui/iteminfo/buttons/icon_cancel.png")) {
    label->setWidth(label->getWidth() + 5);
    label->setDelegate(this, 0);
    cancelButton->setDelegate(this, 0);
    setIsAutoWidth(true)->setClientMargin(4, 2, 4, 2)->setLayout(Row, 5);
    addWidget(label)->addWidget(cancelButton);
    setVisualState(state);
}

void GUIChatUserBox::setVisualState(VisualState state) {
    visualState = state;
    // The old skin goes first, or the new one would be laid over it. Red gives
    // chatUserBoxRedLeft.png and so on.
    clearTilesets();
    const std::string skin = std::string("static/data/gui/chat/chatUserBox") + (state == Red ? "Red" : "");
    addTileset(Tileset::tilesetWithRow(1, skin + "Left.png", skin + "Body.png", skin + "Right.png"));
}

void GUIChatUserBox::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    if (sender == cancelButton) return textEdit->removeFromPrompt(this);
    // The prompt may hold other items too, so the cast picks out the boxes.
    for (const auto& item : textEdit->getPromptItems())
        if (auto* const box = dynamic_cast<GUIChatUserBox*>(item.get()))
            box->setVisualState(box->getVisualState() == Red ? Normal : Red);
}
