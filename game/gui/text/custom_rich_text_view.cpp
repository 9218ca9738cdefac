/*
 * Makes the links in rich text lead somewhere. The view is its own delegate: a touch that begins
 * on it is matched to a link by hitTest, and follow passes the link's value or text to the game by
 * its kind. Addresses for the browser go through openPage, which drops those that isPage refuses.
 */
#include "game/gui/text/custom_rich_text_view.h"

#include <boost/url/encode.hpp>
#include <boost/url/rfc/unreserved_chars.hpp>

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"

namespace {

/// Pages of the web and of the game's own site. Players can send links too.
bool isPage(const std::string& address) {
    const size_t colon = address.find_first_of(":/?#");
    if (colon == std::string::npos || address[colon] != ':') return !address.empty();
    const std::string scheme = Utils::strlwr(address.substr(0, colon));
    return scheme == "http" || scheme == "https";
}

void openPage(const char* title, const std::string& address) {
    if (isPage(address)) Gui::game().openPage(core::services().translate(title), address);
}

void openReport(const char* title, const std::string& format, const std::string& id) {
    // The id comes from the text, so it is encoded to remain one value within the address: "1&a=2"
    // becomes "1%26a%3D2".
    openPage(title, Vesko::format(format, boost::urls::encode(id, boost::urls::unreserved_chars)));
}

}  // namespace

GUICustomRichTextView* GUICustomRichTextView::customRichText(const engine::Size& size) {
    return engine::create<GUICustomRichTextView>(size);
}

GUICustomRichTextView::GUICustomRichTextView() : GUICustomRichTextView(engine::Size()) {}

GUICustomRichTextView::GUICustomRichTextView(const engine::Size& size, const engine::Point& position)
    : GUIRichTextView(size, position) {
    setDelegate(this, 0);
}

void GUICustomRichTextView::onWidgetAction(GUIWidget*, int, int action, int param) {
    if (action != TouchBegan) return;
    const RichTextActiveArea* const link = hitTest(touchPoint(param));
    if (link) follow(RichTextActiveArea(*link));  // what opens may give this view another text
}

void GUICustomRichTextView::follow(const RichTextActiveArea& link) {
    const Gui::GameServices& game = Gui::game();
    const AmfSettings& settings = game.tables().settings;
    // Object has no case, so touching one does nothing.
    switch (link.kind) {
        case Item: return game.showItem(link.value, link.text);
        case Page: return openPage("Информация", link.text);
        case Player: return game.writeTo(link.text);
        case Bank: return game.toggleBank();
        case Fight: return openReport("Бой", settings.fightResultURI, link.text);
        case Auction: return game.findInAuction(link.value);
        case Event: return openReport("Статистика", settings.eventResultURI, link.text);
    }
}
