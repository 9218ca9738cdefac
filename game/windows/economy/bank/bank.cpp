#include "game/windows/economy/bank/bank.h"

#include "game/app/vesko_store.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/label.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/economy/bank/exchange_page.h"
#include "game/windows/economy/bank/payments.h"

using namespace Gui::Kit;

GUIBank* GUIBank::createBank() { return engine::create<GUIBank>(); }

GUIBank::GUIBank() : GUIWindow2(Big), caption(createLabel("", ButtonBrown, Gui::Default::Font::largeBold())) {
    setSuperTitle(TRANSLATE("Банк"));
    setDefaultSizeAndPlace();
    sheet = GUIPropertySheet::propertySheet({float(getClientWidth()), float(getClientHeight())}, true, 0, 0);
    sheet->setPosition(getClientLeft(), getClientBottom(), Place::BottomLeft);
    sheet->getCaptionFrame()->setLayoutAnchor(Place::Centre)->setLayout(Row);
    sheet->getCaptionFrame()->addWidget(caption);
    addWidget(sheet);
}

/// The offers, the prices and the player's money are read anew each time.
void GUIBank::onOpen() {
    if (VeskoStore::sharedInstance()->isAvailable()) {
        VeskoStore::sharedInstance()->beginTransactions();
        sheet->addPage(GUIPayPage::payPage(caption));
        sheet->addPage(GUIExchangePage::exchangePage(caption));
    } else {
        caption->setString(TRANSLATE("Магазин не доступен!"));
    }
    GUIWindow2::onOpen();
}

void GUIBank::onClose() {
    GUIWindow2::onClose();
    World::sharedInstance()->gui()->hideNumpad();
    sheet->removeAllPages();
}
