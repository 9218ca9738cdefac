/*
 * Asks the player to confirm an action and sends the server's token back if he agrees. The window
 * is built once and reused: openWithData stores the token, renews the buttons and sets the text
 * before it opens. A click on a button then ends in onWidgetAction, which closes the window either
 * way. Only the latest token is kept, so a new question replaces the one before it.
 */
#include "game/gui/dialogs/action_dialog.h"

#include <algorithm>

#include "game/core/services.h"
#include "game/events/records/player_data.h"
#include "game/gui/game_services.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/request.h"

GUIActionDialog* GUIActionDialog::actionDialog() { return engine::create<GUIActionDialog>(); }

GUIActionDialog::GUIActionDialog() : GUIWindow2(Titled) {
    const engine::Size screen = Gui::game().screenSize();
    setWidthAndHeight(int(screen.width) / 3, int(screen.height) / 3);
    setPosition(int(screen.width) / 2, int(screen.height) / 2 + 20, Place::Centre);
    setIsForeground(true);
    setDelaydOpenAfterFight(true);
    setTitle(core::services().translate("Действие"));

    buttonsFrame = frame(getClientWidth(), 0);
    buttonsFrame->setClientMargin(0, 10, 0, 10)->setIsAutoHeight(true)->setLayout(Row, 4);
    addButtons();

    // The buttons must already be in their frame, as their height is subtracted here. It also has
    // to happen before the window gets its automatic height, while its client area still measures
    // a third of the screen.
    minTextHeight = getClientHeight() - buttonsFrame->getHeight();
    textFrame = frame(getClientWidth(), minTextHeight);
    textFrame->setLayout(Row);
    text = GUICustomRichTextView::customRichText({float(getClientWidth()), 0});
    TextDecoration style = *text->getDecoration();
    style.color = {79, 50, 30};
    style.horizontal = TextDecoration::Centre;
    text->pushDecoration(style);
    textFrame->addWidget(text);
    addWidget(buttonsFrame)->addWidget(textFrame);
    setIsAutoHeight(true)->setLayout(Column);
}

void GUIActionDialog::addButtons() {
    const auto addButton = [&](const char* caption, ButtonColor color, int id) {
        GUIWidget* const button = makeThinButton(core::services().translate(caption), color);
        button->setDelegate(this, id);
        buttonsFrame->addWidget(button);
    };
    buttonsFrame->removeAllWidgets();
    addButton("Применить", "Green", Apply);
    addButton("Отменить", "Red", Cancel);
}

void GUIActionDialog::openWithData(const EventParams& params) {
    const auto& data = eventParam<ActionDialogData>(params, "data");
    // A question with a confirmation id goes elsewhere and leaves this window's token and text
    // untouched.
    if (data.confirmationId != 0) return Gui::game().confirmWay(data);
    token = data.token;
    addButtons();  // a touch of the old ones isn't meant for this question
    text->setText(data.title);
    // Short text keeps the window at its first size, long text makes it grow: with a minimum of
    // 150, a text of 90 gets 150 and one of 240 gets 240.
    textFrame->setHeight(std::max(text->getHeight(), minTextHeight));
    open();
}

void GUIActionDialog::acceptAction() { Vesko::Network::Default::Request::processAction(token, {}, {}); }

void GUIActionDialog::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    // The id alone isn't enough, since Apply is 0. The parent frame proves that the click came
    // from one of the two current buttons.
    if (action != Click || sender->getParentFrame() != buttonsFrame) return;
    // Cancel sends nothing to the server; it merely closes.
    if (id == Apply) acceptAction();
    close();
}
