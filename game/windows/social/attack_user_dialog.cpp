#include "game/windows/social/attack_user_dialog.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/events/fights.h"
#include "game/fight/fight_model.h"
#include "game/gui/kit/parts.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/assault_kinds.h"
#include "game/windows/social/clan_attack_user_frame.h"

namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr long LowestLevel = 4;

}  // namespace

bool canAttackOnArea() {
    const Area* const area = user().getArea();
    return area && !area->noAssaults;
}

bool canAssaults(const BaseUser* target) {
    if (target->nick.empty()) return true;
    const Area* const area = user().getArea();
    return area && user().level >= LowestLevel && !user().isMe(target) && target->kind != area->kind &&
           !FightModel::shared()->inFight();
}

bool canClanAttack(const BaseUser* target) { return !target->nick.empty() && user().canClanAttack(target); }

GUIAttackUserDialog* GUIAttackUserDialog::attackUser() { return engine::create<GUIAttackUserDialog>(); }

GUIAttackUserDialog::GUIAttackUserDialog()
    : GUIWindow2(Titled), content(GUIFrame::column(10, Place::Top | Place::CentreX)) {
    setTitle(TRANSLATE("Нападение"), Centre);
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
}

void GUIAttackUserDialog::openWithData(const BaseUser* whom, const OnChosen& onChosen) {
    const BaseUser next = whom ? *whom : BaseUser();
    question.await(
        Request::listAssaults(), [this, next, onChosen, areaId = user().areaId](const Reply& reply) {
            const bool isHere = areaId == user().areaId && !World::sharedInstance()->gui()->isFightMode();
            close();
            if (!reply.isAccepted() || !isHere || !canAttackOnArea()) return;
            showAssaults(next, onChosen, reply.record);
        });
}

void GUIAttackUserDialog::showAssaults(const BaseUser& whom, const OnChosen& onChosen,
                                       const core::Amf& reply) {
    const AssaultReply ways(reply);
    if (ways.getAssaults().empty()) return;
    auto* const kinds = engine::create<GUIAssaultKinds>([this, whom, onChosen](long kindId) {
        if (!canAssaults(&whom)) return;
        onChosen ? onChosen(kindId) : void(Request::assault(whom.nick, kindId));
        close();
    });
    kinds->setKinds(ways.getAssaults(), World::sharedInstance()->assaults);
    content->removeAllWidgets();
    Gui::Kit::stack(
        content,
        {createTargetHeader(TRANSLATE("Выберите способ нападения на игрока") + ":", whom), kinds,
         canClanAttack(&whom) ? GUIClanAttackUserFrame::clanAttackUser(whom, [this] { close(); }) : nullptr});
    open();
}
