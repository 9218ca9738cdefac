#pragma once

#include <list>

#include "game/core/record.h"
#include "game/data/looks.h"

/// What a character is drawn from: a look for each part of the body, hair colour and skin tint.
struct UserLooks {
    RECORD(UserLooks)
    void deserialize(const core::Amf& outward) { *this = UserLooks(outward); }
    void clear() { *this = {}; }

    /// In place of the one of its group.
    void addLook(const Look* look);
    /// Puts on the default one of its group instead, if there is another one.
    void removeLook(const Look* look, const UserLooks& defaults);
    void changeHairColor(long color);
    /// A colour that no tint has changes nothing.
    void chagneSkinTint(long color);
    /// Null when the tables don't know it.
    const SkinTint* getSkinTintVO() const;

    PROPERTY(long, HairColor, "hairColor")
    PROPERTY(long, SkinTint, "skinTint")
    MADE_PROPERTY(std::list<long>, Looks)
    /// Copies of the looks that the tables know, in the order in which they are drawn.
    MADE_PROPERTY(std::list<Look>, LookVOSet)
    /// What all this was read from.
    PROPERTY(core::Amf, Data, core::WholeRow)
};
