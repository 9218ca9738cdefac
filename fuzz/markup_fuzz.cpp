// Texts with mark-up, as the server and other players send them.
#include "engine/object.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/model.h"
#include "game/data/chat.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/text/custom_rich_text_view.h"

namespace {

// Filled on the first call and never deleted, so later inputs reuse the same tables.
const Tables& tables() {
    static Tables& filled = []() -> Tables& {
        auto& made = *new Tables;
        // Awkward on purpose: the title of item 1 names item 1 again, closes a font tag that it
        // never opened and ends with the key of the smile below.
        made.itemTpls[1].title = "<b>{item 1}</font>(a)";
        made.itemTpls[1].quality = 1;
        made.qualities[1];
        made.smiles["(a)"];
        made.chatPictures["a"].width = 100;
        return made;
    }();
    return filled;
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    Gui::game().tables = tables;
    engine::Pool pool;
    const std::string text(reinterpret_cast<const char*>(bytes), size);
    auto* const view = GUICustomRichTextView::customRichText({100, 0});
    view->setText(text);
    // The second text replaces the first in a view already in use, and joins the plain form to the
    // raw one.
    view->setText(GUIRichTextView::plainText(text) + text);
    view->hitTest({5, 5});
    view->update(0.1f);
    // Lets scheduled work run before this input ends.
    ResourceManager::sharedInstance()->update(0);
    Model::sharedInstance()->dispatchAllScheduledEvents();
    return 0;
}
