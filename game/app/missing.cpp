#include "game/app/missing.h"

#include "game/model/fight_results_cl.h"
#include "game/model/user_vo.h"

// Their real definitions take precedence.
__attribute__((weak)) void UserVO::onMessage(Message*) {}
__attribute__((weak)) void FightResultsCL::update(float) {}
