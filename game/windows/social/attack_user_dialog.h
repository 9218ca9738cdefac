#pragma once

#include <boost/function.hpp>

#include "game/events/records/base_user.h"
#include "game/gui/widgets/window.h"
#include "game/net/replies.h"

/// Assaults are allowed where the player is.
bool canAttackOnArea();
/// The player may assault this one now; always true for an empty nick.
bool canAssaults(const BaseUser* target);
/// Their clans are at war.
bool canClanAttack(const BaseUser* target);

/// How the player attacks another one: each way takes an item.
class GUIAttackUserDialog : public GUIWindow2 {
public:
    using OnChosen = boost::function<void(long kindId)>;

    static GUIAttackUserDialog* attackUser();
    GUIAttackUserDialog();

    /// Opens with the server's answer, and stays closed when there is no way. onChosen: takes the place of
    /// the attack, for a fight that has no single target.
    void openWithData(const BaseUser* whom, const OnChosen& onChosen);

private:
    void showAssaults(const BaseUser& whom, const OnChosen& onChosen, const core::Amf& reply);

    GUIFrame* content;
    LatestReply question;
};
