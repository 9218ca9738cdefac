/*
 * Fills a popup about an empty slot with a description and, where there is advice, a button that
 * leads to the recommended items. The description is that of the first slot in the list, while the
 * button passes on the whole list.
 */
#include "game/windows/items/empty_slot_descr_window.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/info/item_info_rules.h"

using namespace Gui::Kit;

namespace {

constexpr int TextWidth = 350;

}  // namespace

GUIEmptySlotDescrWindow* GUIEmptySlotDescrWindow::createEmptySlotWindow(
    const std::vector<const Slot*>& slots) {
    return engine::create<GUIEmptySlotDescrWindow>(slots);
}

GUIEmptySlotDescrWindow::GUIEmptySlotDescrWindow(const std::vector<const Slot*>& slots) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(10, 10, 10, 10)->setLayout(Column, 10);
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));

    auto* const text = GUICustomRichTextView::customRichText({TextWidth, 0});
    text->pushDecoration({false, Gui::Default::Font::normalBold(), Brown});
    // An empty list leaves the text unset.
    if (!slots.empty()) text->setText(slots.front()->getEmptyDescr());

    GUIWidget* best = nullptr;
    // Without advice the button stays null in the list given to stack.
    if (hasAdviceFor(slots)) {
        // The slots are captured by value, as the click comes long after the constructor's
        // reference has ended.
        best = createYellowButton(TRANSLATE("Лучшая амуниция"), [slots] {
            MainGUI& screen = *World::sharedInstance()->gui();
            screen.openRecommendedItemsWindow(slots);
            // Looked up after the items window was opened, and closed only if there still is one.
            if (Gui::Popup* popup = screen.getPopup()) popup->close();
        });
    }
    stack(this, {text, best});
}
