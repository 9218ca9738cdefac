#include "game/net/login_events.h"

#include "game/net/refusal.h"

namespace Vesko::Login::Event {

ActionLogin::ActionLogin(const core::Amf& answer)
    : BaseEvent(answer, TypeActionLogin), error(getRefusalReason(answer)) {
    core::readRecord(*this, answer);
}

ActionEnter::ActionEnter(const core::Amf& answer)
    : BaseEvent(answer, TypeActionEnter), error(getRefusalReason(answer)) {
    core::readRecord(*this, answer);
}

}  // namespace Vesko::Login::Event
