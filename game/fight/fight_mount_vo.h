#pragma once

#include "game/fight/fight_user_vo.h"

/// What a fighter rides: it takes a part of the blows.
class FightMountVO : public FightUserVO {
public:
    static boost::shared_ptr<FightMountVO> create(BaseEvent* record);

    void setUser(BaseEvent* record) override;
    /// With all that the player has put on it.
    long getMaxHp() const override;

    MADE_PROPERTY(bool, Weapon)
    MADE_PROPERTY(const MountTpl*, Article)  // null when the tables don't know it
};
