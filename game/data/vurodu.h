/*
 * Holds the dragon's ranks, attacks and settings. Ranks and attacks are rows of tables, while the
 * settings take a whole file as one record.
 */
#pragma once

#include <string>

#include "game/core/expression_tree.h"
#include "game/core/record.h"

// The dragon that fights beside its player.

struct VuroduRank {
    RECORD(VuroduRank)
    FIELD(long, essences)
    FIELD(long, id)
    FIELD(long, exp)
    FIELD(long, itemTplId)
    FIELD(long, level)
    FIELD(bool, firstLevel)
};

struct VuroduAttack {
    RECORD(VuroduAttack)
    FIELD(long, code)
    FIELD(long, id)
    FIELD(std::string, description)
    FIELD(std::string, title)
};

// `Tables::reset` puts a default-made record in its place, so the values don't carry over to the
// next login.
struct VuroduSettings {
    RECORD(VuroduSettings)
    FIELD(long, groupId)  // the bot templates to choose a dragon from
    FIELD(long, renamePrice)
    FIELD(long, changePrice)
    FIELD(long, normalAttack1)
    FIELD(long, normalAttack2)
    FIELD(long, normalAttack3)
    FIELD(long, minUserLevel)
    FIELD(std::string, description)
    FIELD(ExpressionTree, summonCond)
};
