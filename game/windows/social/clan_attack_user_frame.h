#pragma once

#include <boost/function.hpp>

#include "game/events/records/base_user.h"
#include "game/gui/widgets/frame.h"
#include "game/net/replies.h"

/// Below the ways to attack an enemy of the clan: those under its standard. It asks for them by itself, and
/// stays empty when there are none.
class GUIClanAttackUserFrame : public GUIFrame {
public:
    static GUIClanAttackUserFrame* clanAttackUser(const BaseUser& target,
                                                  const boost::function<void()>& onAttack);
    GUIClanAttackUserFrame(const BaseUser& target, const boost::function<void()>& onAttack);

private:
    void showClanAssaults(const core::Amf& reply);

    const BaseUser target;
    const boost::function<void()> onAttack;
    LatestReply question;
};
