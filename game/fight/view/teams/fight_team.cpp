/*
 * Shows one team of the current fight as a column of fighter rows, with controls above and a
 * button below that hides or shows the dead. fill() builds the rows from FightModel, reusing those
 * whose fighter is unchanged, and sorts them by places, the order in which fighters were first
 * seen. The constructor subscribes to the fight's events, and onNews() restarts that order when a
 * whole new state or list arrives.
 */
#include "game/fight/view/teams/fight_team.h"

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/teams/fight_top_controls.h"
#include "game/fight/view/teams/team_user.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"

namespace {

using User = boost::shared_ptr<FightUserVO>;

const std::string Pictures = "static/data/gui/fight/";

}  // namespace

GUIFightTeam::GUIFightTeam(bool isMine, int topInset, int bottomInset)
    : Showing(120, 300),
      isMine(isMine),
      list(GUIListPanel::listPanel(false)),
      rows(list),
      deadsButton(GUISpriteButton::buttonWithName(Pictures + "ButtonPanelLeft.png")),
      deadsLabel(GUILabel::labelWithString("", Gui::Default::Font::smallGradient())) {
    const std::string side = isMine ? "Left.png" : "Right.png";
    Tileset* const skin = Tileset::tilesetWithColumn(0, Pictures + "PanelBg" + side,
                                                     Pictures + "ListBg" + side, Pictures + "PanelBg" + side);
    setIsTransparent(false);
    setWidth(skin->getTilesetWidth());
    addTileset(skin);
    // Set before the widgets are placed, because their positions below are taken from
    // getClientBottom().
    setClientMargin(0, bottomInset + 8, 0, topInset + 10);

    topControls = GUIFightTopControls::topControls(isMine);
    addWidget(topControls);
    deadsButton->setPosition(isMine ? 0 : 1, getClientBottom(), Place::BottomLeft);
    if (!isMine) deadsButton->setSpriteScaleX(-1);
    deadsButton->setDelegate(this, 0);
    addWidget(deadsButton);
    deadsButton->addChild(deadsLabel, 1);
    list->setPosition(0, getClientBottom() + deadsButton->getHeight(), Place::BottomLeft);
    list->setWidth(GUISprite::spriteWithName(Pictures + "FighterInfoBackground.png")->getWidth());
    addWidget(list);
    // Needs the button and the label in place. It doesn't save the choice; only a tap does, so
    // opening the panel leaves the stored setting alone.
    showDeads(true);
    follow(*FightModel::shared(),
           {EvtFightStateApplied, EvtFightFinished, EvtFightUserUnbound, EvtFightUserList, EvtFightUserAdded,
            EvtFightUserRemoved, EvtFightUsersChanged});
}

void GUIFightTeam::setWidthAndHeight(int width, int height) {
    GUIFrame::setWidthAndHeight(width, height);
    // Guards against a call made before the constructor has created the controls. The list gets
    // its height only here: with 600 of client height, controls of 60 and a button of 30, it gets
    // 510.
    if (!topControls) return;
    topControls->setPosition(0, getHeight() - getClientTop(), Place::Left | Place::Top);
    list->setHeight(getClientHeight() - topControls->getHeight() - deadsButton->getHeight());
}

void GUIFightTeam::onNews(Evt evt, const EventParams&) {
    if (evt == EvtFightStateApplied || evt == EvtFightUserList) places.clear();
}

void GUIFightTeam::fill() {
    const FightModel& fight = *FightModel::shared();
    const auto me = fight.getSelfInfo();
    // Without a fight, or without the player's own entry, there is no team to choose, so the rows
    // are emptied.
    if (!fight.inFight() || !me) return rows.clear();
    const long team = isMine ? me->getTeam() : me->getOppTeam();
    const auto& fighters = FightModel::shared()->getUsers().collection();
    // emplace() leaves known ids alone, so places last from one fill to the next. If ids 7 and 9
    // hold 0 and 1, a fighter 3 who joins later gets 2 and stands last. The dead and the other
    // team are numbered too, so a fighter who is hidden and shown again returns to his old place.
    for (const auto& [id, user] : fighters) places.emplace(id, places.size());
    rows.show(
        fighters,
        [&](const User& user, GUITeamUser* row) -> GUITeamUser* {
            // A null answer means no row for this fighter.
            if (user->getTeam() != team || (user->getDead() && !isShowingDeads)) return nullptr;
            return row && row->getFightUser() == user ? row : GUITeamUser::teamUser(user, false);
        },
        [&](const User& a, const User& b) { return places[a->getId()] < places[b->getId()]; });
}

void GUIFightTeam::clear() {
    rows.clear();
    topControls->clear();
}

/// The button says what its next tap does.
void GUIFightTeam::showDeads(bool show) {
    isShowingDeads = show;
    deadsButton->setMeaning(show);
    deadsLabel->setString(show ? TRANSLATE("Скрыть мертвых") : TRANSLATE("Показать мертвых"));
    deadsLabel->setPosition(deadsButton->getWidth() / 2, deadsButton->getHeight() / 2, Place::Centre);
    refresh();
}

void GUIFightTeam::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (sender != deadsButton || action != Click) return;
    showDeads(!isShowingDeads);
    // Each side keeps its own setting, under "my" or "opp".
    World::sharedInstance()->user()->saveShowDeads(isShowingDeads, isMine ? "my" : "opp");
}
