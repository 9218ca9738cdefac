#include "game/area/screen/area_link_dialog.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

GUIAreaLinkDialog* GUIAreaLinkDialog::areaLinkDialog() { return engine::create<GUIAreaLinkDialog>(); }

GUIAreaLinkDialog::GUIAreaLinkDialog()
    : GUIWindow2(Titled),
      yesButton(makeThinButton(TRANSLATE("Да"), "Green")),
      noButton(makeThinButton(TRANSLATE("Нет"), "Red")) {
    setWidth(360);
    setIsAutoHeight(true)->setLayout(Column, 10);
    setCastShadow(true);

    GUIFrame* const buttons = row(20);
    buttons->setClientMargin(5, 10, 5, 10);
    for (GUIWidget* const button : {yesButton, noButton}) {
        button->setDelegate(this, 0);
        buttons->addWidget(button);
    }
    text = GUICustomRichTextView::customRichText(engine::Size(getClientWidth() - 10, 0));
    TextDecoration look(false, Gui::Default::Font::normal(), Gui::Kit::Brown);
    look.horizontal = TextDecoration::Centre;
    text->pushDecoration(look);
    Gui::Kit::stack(this, {text, buttons});
    setPositionToWinCenter(this, Place::Centre);
}

void GUIAreaLinkDialog::openWithAreaLinkId(long newLinkId) {
    const AreaLink* const link = World::sharedInstance()->areaLinks.get(newLinkId);
    if (!link) return;
    areaLinkId = newLinkId;
    text->setText(link->getConfirmText());
    setTitle(link->getTitle());
    open();
}

void GUIAreaLinkDialog::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || (sender != yesButton && sender != noButton)) return;
    const AreaLink* const link = World::sharedInstance()->areaLinks.get(areaLinkId);
    if (sender == yesButton && link)
        Vesko::Network::Default::Request::processLink(areaLinkId, false, link->getToId() != 0);
    World::sharedInstance()->gui()->unselectAreaObjects();
    close();
}
