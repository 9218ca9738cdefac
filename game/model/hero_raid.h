#pragma once

#include <string>
#include <vector>

#include "game/events/records/base_user.h"

/// The player's raid. He is in one as long as it has an id, whoever its members still are.
struct HeroRaid {
    MADE_PROPERTY(std::string, Id)
    std::vector<BaseUser> members;

    std::vector<BaseUser>& getMembers() { return members; }
    const std::vector<BaseUser>& getMembers() const { return members; }
    void setMembers(const std::vector<BaseUser>& value) { members = value; }
    bool isEmpty() const { return m_Id.empty(); }
    void clear() { m_Id.clear(); }
};
