#pragma once

#include "game/events/records/user_data.h"
#include "game/model/vurodu_vo.h"

/// Whose character a page shows: the player's own, or that of the other one whose profile came last.
class ShownPlayer {
public:
    explicit ShownPlayer(bool other) : other(other) {}
    bool isOther() const { return other; }

    /// What his row in a list says.
    BaseUser user() const;
    long gender() const;
    const UserLooks& looks() const;
    const AmfLongMap<long>& parts() const;
    const AmfMap<double>& skills() const;
    const AmfMap<ItemData>& items() const;
    /// Without an article when he has none.
    VuroduVO vurodu() const;

private:
    bool other;
};
