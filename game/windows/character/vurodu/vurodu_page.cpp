/*
 * Shows a player's dragon on inner pages, or something else in their place when there is none.
 * Each fill looks at the dragon anew, builds whichever side is needed and not yet made, switches
 * between them and reports the resulting mode to the owner. Both sides are kept once built.
 */
#include "game/windows/character/vurodu/vurodu_page.h"

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/options.h"
#include "game/gui/tabs/page_switcher.h"
#include "game/gui/widgets/label.h"
#include "game/windows/character/user_info_frame.h"
#include "game/windows/character/vurodu/vurodu_create_frame.h"
#include "game/windows/character/vurodu/vurodu_upgrade_page.h"
#include "game/windows/character/vurodu/vurodu_view.h"

using namespace Gui::Kit;

namespace {

const std::string Icon = "static/data/gui/icons/tabVurodu.png";

}  // namespace

GUIVuroduPage* GUIVuroduPage::vuroduPage(GUIUserInfoInterface* owner, bool otherPlayer) {
    return engine::create<GUIVuroduPage>(owner, otherPlayer);
}

GUIVuroduPage::GUIVuroduPage(GUIUserInfoInterface* owner, bool otherPlayer)
    : GUICharacterPage(Icon, owner, otherPlayer) {
    // A dragon can appear or change while the page exists, so these events must lead to a new
    // look.
    follow({EvtUserEntered, EvtVuroduInfoChanged, EvtUserFullPubDataReply});
}

void GUIVuroduPage::fill() {
    // The article decides: without one the player counts as having no dragon.
    const bool hasVurodu = player.vurodu().getArticle();
    if (hasVurodu && !pageSwitcher) {
        const bool other = player.isOther();
        std::vector<GUIPropertyPage*> pages{
            engine::create<GUICharacterInfoPage>(GUIVuroduView::vuroduView(other), Icon),
            engine::create<GUICharacterInfoStatsPage>(engine::create<GUIVuroduStats>(other), Icon)};
        // Only the player's own dragon gets the upgrade page.
        if (!other) pages.push_back(GUIVuroduUpgradePage::vuroduUpgrade());
        addPages(pages);
    }
    if (!hasVurodu && !noVurodu) {
        noVurodu = createNoVurodu();
        addWidget(noVurodu);
    }
    showPages(hasVurodu);
    // Reported last, when the right side is already showing; fromPage keeps the owner from
    // selecting this page again.
    owner->setMode(hasVurodu ? GUIHeroWindowModeVurodu : GUIHeroWindowModeNoVurodu, true);
}

void GUIVuroduPage::showPages(bool hasVurodu) {
    if (noVurodu) noVurodu->setIsVisible(!hasVurodu);
    // Visibility also tells whether the switch has been made, so load and unload run only on a
    // change, not on each fill.
    if (!pageSwitcher || pageSwitcher->getIsVisible() == hasVurodu) return;
    pageSwitcher->setIsVisible(hasVurodu);
    tabButtons->setIsVisible(hasVurodu);
    hasVurodu ? pageSwitcher->load() : pageSwitcher->unload();
}

// The player himself gets the choice of a first dragon; for another player there is only a line of
// text.
GUIWidget* GUIVuroduPage::createNoVurodu() const {
    if (!player.isOther())
        return GUIVuroduCreateFrame::vuroduCreateFrame(getClientWidth(), getClientHeight());
    GUIFrame* const page = GUIFrame::frame(getClientWidth(), getClientHeight());
    page->setLayout(Column);
    page->addWidget(
        createLabel(TRANSLATE("У игрока нет дракона"), ButtonBrown, Gui::Default::Font::normal()));
    return page;
}
