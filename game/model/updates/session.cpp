#include "game/events/session.h"

#include "game/core/events.h"
#include "game/model/player_services.h"
#include "game/model/updates/updates.h"

namespace {

void entered(UserVO&, const EnterReply& reply) {
    if (reply.guestExceeded) playerServices().showGuestRegistration();
    if (reply.reset) playerServices().showResetAlert();
}

void guestExceeded(UserVO&, const GuestExceeded&) { playerServices().showGuestRegistration(); }

void reset(UserVO&, const Reset&) { playerServices().showResetAlert(); }

void complained(UserVO&, const ComplainReply& reply) {
    announce(EvtComplainReply, {{"seq", reply.getSeq()}, {"status", reply.getStatus()}});
}

}  // namespace

Updates sessionUpdates() { return {on(entered), on(guestExceeded), on(reset), on(complained)}; }
