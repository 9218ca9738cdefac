#include "game/windows/social/clan_attack_user_frame.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/clans.h"
#include "game/events/fights.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/separator.h"
#include "game/net/request.h"
#include "game/windows/social/assault_kinds.h"

namespace Request = Vesko::Network::Default::Request;

GUIClanAttackUserFrame* GUIClanAttackUserFrame::clanAttackUser(const BaseUser& target,
                                                               const boost::function<void()>& onAttack) {
    return engine::create<GUIClanAttackUserFrame>(target, onAttack);
}

GUIClanAttackUserFrame::GUIClanAttackUserFrame(const BaseUser& target,
                                               const boost::function<void()>& onAttack)
    : target(target), onAttack(onAttack) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column, 10);
    question.await(Request::listClanAssaults(), [this](const Reply& reply) {
        if (reply.isAccepted()) showClanAssaults(reply.record);
    });
}

void GUIClanAttackUserFrame::showClanAssaults(const core::Amf& reply) {
    const AssaultReply open(reply);
    if (open.getAssaults().empty()) return;
    auto* const kinds = engine::create<GUIAssaultKinds>([this](long kindId) {
        Request::clanAssault(target.nick, kindId);
        onAttack();
    });
    kinds->setKinds(open.getAssaults(), World::sharedInstance()->clanAssaults);
    GUIFrame* const header = createTargetHeader(TRANSLATE("Выберите клановый штандарт") + ":", target);
    Gui::Kit::stack(this, {Gui::Kit::createSeparator(header->getWidth()), header, kinds});
}
