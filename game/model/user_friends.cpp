#include <algorithm>

#include "game/app/world.h"
#include "game/data/clans.h"
#include "game/data/find.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/clan.h"
#include "game/events/party.h"
#include "game/events/queues.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"

// Friends, party, raid and clan.

namespace {

std::vector<BaseUser> valuesOf(const AmfLongMap<BaseUser>& users) {
    std::vector<BaseUser> list;
    for (const auto& [position, user] : users) list.push_back(user);
    return list;
}

bool contains(const std::vector<BaseUser>& users, const std::string& nick) {
    return std::ranges::find(users, nick, &BaseUser::nick) != users.end();
}

bool isLeader(const std::vector<BaseUser>& users, const std::string& nick) {
    return std::ranges::any_of(users, [&](const BaseUser& user) { return user.leader && user.nick == nick; });
}

}  // namespace

bool UserVO::isMe(const BaseUser* user) const { return user->nick == nick; }

void UserVO::addFriend(const BaseUser& user) {
    BaseUser entry = user.profile();
    entry.gag = user.gag;
    entry.online = true;
    replaceOrAdd(friends, entry);
    if (PlayersView* list = getTabsView(PlayersView::Friends)) list->onFriendAdded(entry);
}

void UserVO::removeFriend(const std::string& nick) {
    const auto user = std::ranges::find(friends, nick, &BaseUser::nick);
    if (user == friends.end()) return;
    const std::string name = nick;  // it may be the entry's own
    friends.erase(user);
    if (PlayersView* list = getTabsView(PlayersView::Friends)) list->onFriendRemoved(name);
}

bool UserVO::isFriend(const BaseUser& user) const { return contains(friends, user.nick); }

void UserVO::setParty(const PartyType& news) {
    party.setId(news.getId());
    party.setLevel(news.getLevel());
    party.setDropMode(news.getDropMode());
    party.setInstance(news.getInstance());
    party.items = news.getItems();
    party.members = valuesOf(news.members);
    if (PlayersView* list = getTabsView(PlayersView::Party)) list->onPartyInfo();
}

void UserVO::setRaid(const RaidType& news) {
    raid.setId(news.getId());
    raid.setMembers(valuesOf(news.members));
    if (PlayersView* list = getTabsView(PlayersView::Raid)) list->onRaidInfo();
}

void UserVO::dissolveParty() {
    party.setId("");
    if (PlayersView* list = getTabsView(PlayersView::Party)) list->onPartyDissolved();
}

void UserVO::dissolveRaid() {
    raid.clear();
    if (PlayersView* list = getTabsView(PlayersView::Raid)) list->onRaidDissolved();
}

void UserVO::dissolveClan() {
    clan.setId(0);
    clan.oppClan.setId(0);
}

bool UserVO::isPartyMember(const BaseUser* user) const {
    return checkParty() && contains(party.members, user->nick);
}

bool UserVO::isRaidMember(const BaseUser* user) const {
    return checkRaid() && contains(raid.members, user->nick);
}

bool UserVO::isClanMember(const BaseUser* user) const {
    return checkClan() && contains(clan.members, user->nick);
}

bool UserVO::isRaidLeader(const BaseUser* user) const {
    return checkRaid() && isLeader(raid.members, user->nick);
}

bool UserVO::isMePartyLeader() const { return checkParty() && isLeader(party.members, nick); }
bool UserVO::isMeRaidLeader() const { return checkRaid() && isLeader(raid.members, nick); }
bool UserVO::isMeClanLeader() const { return checkClan() && isLeader(clan.members, nick); }

const PartyItem* UserVO::getPartyItemById(const std::string& id) const {
    const auto item = party.items.find(id);
    return !checkParty() || item == party.items.end() ? nullptr : &item->second;
}

bool UserVO::getClanAccess(const std::string& right) const {
    const bool* access = clanAccess.get(right);
    return access && *access;
}

bool UserVO::canClanAttack(const BaseUser* user) const {
    return clan.isAtWar() && clan.oppClan.getTitle() == user->clan.title;
}

bool UserVO::areCursesAtBag() const {
    return std::ranges::any_of(World::sharedInstance()->curses, [this](const auto& curse) {
        return bag.getItemDataByItemTplId(curse.second.itemTplId, "") != nullptr;
    });
}

// Invitations

void UserVO::onServerMessageEventFriendRequest(const BaseUser& sender) {
    if (!isIgnored(sender.nick)) playerServices().showFriendRequest(sender);
}

void UserVO::onServerMessageEventPartyRequestEvent(const PartyRequestEvent* request) {
    const BaseUser* inviter = findBy(request->members, &BaseUser::nick, request->nick);
    if (inviter && !isIgnored(request->nick)) playerServices().showPartyRequest(*request, *inviter);
}

void UserVO::onServerMessageEventRaidRequestEvent(const RaidRequestEvent* request) {
    const BaseUser* inviter = findBy(request->members, &BaseUser::nick, request->nick);
    if (inviter && !isIgnored(request->nick)) playerServices().showRaidRequest(*request, *inviter);
}

void UserVO::onServerMessageEventClanRequestEvent(const ClanRequestEvent* request) {
    if (isIgnored(request->leader.nick)) return;
    BaseUser leader = request->leader;
    leader.leader = true;
    playerServices().showClanRequest(leader.clan.id, leader);
}

void UserVO::onServerMessageEventQueueRequest(const QueueRequest* request) {
    playerServices().showQueueRequest(request->getId(), request->getExpireTime());
}

// Channels of the chat

bool UserVO::checkTrade(bool exact) const {
    const long minimum = World::sharedInstance()->getSettings().tradeMinLevel;
    return exact ? level == minimum : level >= minimum;
}

bool UserVO::checkPartySearch(bool exact) const {
    const long minimum = World::sharedInstance()->getPartySettings().minLevel;
    return exact ? level == minimum : level >= minimum;
}

bool UserVO::checkClan() const { return clan.getId() != 0; }
bool UserVO::checkParty() const { return !party.getId().empty(); }
bool UserVO::checkRaid() const { return !raid.isEmpty(); }
