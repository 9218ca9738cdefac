#include "game/net/login_events.h"

namespace Vesko::Login::Event {

ActionLogin::ActionLogin(const core::Amf& answer) : BaseEvent(answer, TypeActionLogin) {
    core::readRecord(*this, answer);
}

ActionEnter::ActionEnter(const core::Amf& answer) : BaseEvent(answer, TypeActionEnter) {
    core::readRecord(*this, answer);
}

}  // namespace Vesko::Login::Event
