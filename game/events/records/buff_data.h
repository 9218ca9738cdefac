#pragma once

#include <string>

#include "game/core/record.h"

/// What works on a player for a while. An injury is a buff, too.
struct BuffData {
    RECORD(BuffData)
    PROPERTY(long, Id, "id")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(double, CreateTime, "createTime")
    PROPERTY(double, ExpireTime, "expireTime")
    PROPERTY(bool, DenyDrop, "denyDrop")
    PROPERTY(long, InjuryId, "injuryId")  // 0 for no injury
};

/// An injury that one player gave another.
struct Injury {
    RECORD(Injury)
    PROPERTY(long, Id, "id")
    PROPERTY(long, InjuryId, "injuryId")
    PROPERTY(long, ItemTplId, "itemTplId")
    PROPERTY(double, CreateTime, "createTime")
    PROPERTY(double, ExpireTime, "expireTime")
    PROPERTY(std::string, InitNick, "initNick")
    PROPERTY(std::string, TargetNick, "targetNick")
};
