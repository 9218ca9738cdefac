#include "game/events/records/base_user.h"

#include <algorithm>

BaseUser::Clan::Clan(const core::Amf& row) { core::readRecord(*this, row); }
BaseUser::Gag::Gag(const core::Amf& row) { core::readRecord(*this, row); }
BaseUser::BaseUser(const core::Amf& row) { core::readRecord(*this, row); }

BaseUser BaseUser::profile() const {
    BaseUser user;
    user.nick = nick;
    user.level = level;
    user.rank = rank;
    user.rank2 = rank2;
    user.kind = kind;
    user.trend = trend;
    user.clan = clan;
    user.injured = injured;
    user.chatColor = chatColor;
    return user;
}

void replaceOrAdd(std::vector<BaseUser>& list, const BaseUser& user) {
    const auto known = std::ranges::find(list, user.nick, &BaseUser::nick);
    if (known == list.end())
        list.push_back(user);
    else
        *known = user;
}
