#include "game/windows/social/loot/party_loot_dialog.h"

#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/label.h"
#include "game/net/request.h"
#include "game/windows/social/loot/loot_pages.h"
#include "game/windows/social/loot/party_item.h"

GUIPartyLootDialog* GUIPartyLootDialog::createPartyLootDialog() {
    return engine::create<GUIPartyLootDialog>();
}

GUIPartyLootDialog::GUIPartyLootDialog() : GUIWindow2(Titled) {
    setTitle(TRANSLATE("Группа"), Centre);
    setWidthAndHeight(400, 440);
    setPositionToWinCenter(this, Place::Centre);
    GUIPropertySheet* const sheet =
        GUIPropertySheet::propertySheet({float(getClientWidth()), float(getClientHeight())}, true, 0, 0);
    sheet->getCaptionFrame()->setLayout(Row);
    lootPage = LootPage::lootPage(sheet);
    sheet->addPage(lootPage);
    sheet->addPage(LootOptionPage::lootOptionPage(sheet));
    setLayout(Column)->addWidget(sheet);
}

bool GUIPartyLootDialog::give(const std::string& itemId, long count, const std::string& nick) {
    return Vesko::Network::Default::Request::dropToPartyMember(itemId, count, nick) > 0;
}
