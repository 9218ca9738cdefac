#pragma once

#include "game/chat/players/chat_user.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
