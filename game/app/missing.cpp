#include "game/app/missing.h"

#include "game/model/user_vo.h"

/// The real definition takes precedence.
__attribute__((weak)) void UserVO::onMessage(Message*) {}
