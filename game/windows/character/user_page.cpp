/*
 * Builds the hero's inner pages, the view and the stats, the first time it is filled, and tells
 * the owner on every fill that the hero is on show.
 */
#include "game/windows/character/user_page.h"

#include "game/gui/tabs/page_switcher.h"
#include "game/windows/character/hero_view.h"
#include "game/windows/character/user_info_frame.h"

namespace {

const std::string Icon = "static/data/gui/icons/tabHero.png";

}  // namespace

GUIUserPage* GUIUserPage::userPage(GUIUserInfoInterface* owner, bool otherPlayer) {
    return engine::create<GUIUserPage>(owner, otherPlayer);
}

GUIUserPage::GUIUserPage(GUIUserInfoInterface* owner, bool otherPlayer)
    : GUICharacterPage(Icon, owner, otherPlayer) {}

void GUIUserPage::fill() {
    if (!pageSwitcher) {
        const bool other = player.isOther();
        addPages({engine::create<GUICharacterInfoPage>(GUIHeroView::heroView(other), Icon),
                  engine::create<GUICharacterInfoStatsPage>(engine::create<GUIHeroStats>(other), "")});
    }
    // With fromPage true the owner takes the mode without selecting this page again.
    owner->setMode(GUIHeroWindowModeHero, true);
}
