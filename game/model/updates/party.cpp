/*
 * Keeps the player's party and raid in line with the news. The handlers for members are written
 * once as templates: groupOf gives them a Group, which holds the member list to change, the tab to
 * tell and the methods to call there. Handlers change the data first, then the tab, and then
 * announce the change where the party is meant. What only one of the two groups has, such as the
 * party's items and drop mode, is handled separately.
 */
#include "game/events/party.h"

#include <algorithm>

#include "game/core/events.h"
#include "game/model/hero_raid.h"
#include "game/model/player_services.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

namespace {

// Parties and raids have the same news about their members.

struct Group {
    // Refers to the player's own list, so changes through a Group reach him directly. A Group is
    // made anew for each piece of news and not kept.
    std::vector<BaseUser>& members;
    // Called when the player himself is removed.
    void (UserVO::*dissolve)();
    PlayersView::Tab tab;
    void (PlayersView::*onInfo)(const BaseUser& user);
    void (PlayersView::*onRemoved)(const std::string& nick);
    void (PlayersView::*onOnOff)(const std::string& nick, bool online);
    void (PlayersView::*onLeader)(const std::string& nick);

    // Does nothing while the tab's list isn't there, so handlers needn't check for it.
    template <class Call, class... Arguments>
    void show(Call call, const Arguments&... arguments) const {
        if (PlayersView* list = getTabsView(tab)) (list->*call)(arguments...);
    }

    /// The party shares out what it finds; no window hangs on the raid.
    void announceChange() const {
        if (tab == PlayersView::Party) announce(EvtPartyChanged);
    }
};

Group party(UserVO& user) {
    return {user.party.members,
            &UserVO::dissolveParty,
            PlayersView::Party,
            &PlayersView::onPartyMemberInfo,
            &PlayersView::onPartyMemberRemoved,
            &PlayersView::onPartyMemberOnOff,
            &PlayersView::onPartyLeaderChanged};
}

Group raid(UserVO& user) {
    return {user.raid.members,
            &UserVO::dissolveRaid,
            PlayersView::Raid,
            &PlayersView::onRaidMemberInfo,
            &PlayersView::onRaidMemberRemoved,
            &PlayersView::onRaidMemberOnOff,
            &PlayersView::onRaidLeaderChanged};
}

// Adds a member or refreshes a known one, found by his nick. The work is done on a copy that
// starts from what is known, so fields that aren't set below keep their values.
template <auto groupOf, class Event>
void memberInfo(UserVO& user, const Event& news) {
    const Group group = groupOf(user);
    const auto known = std::ranges::find(group.members, news.getNick(), &BaseUser::nick);
    BaseUser member = known == group.members.end() ? BaseUser() : *known;  // the news leave out his class
    member.leader = news.getLeader();
    member.level = news.getLevel();
    member.nick = news.getNick();
    member.kind = news.getKind();
    member.rank = news.getRank();
    member.rank2 = news.getRank2();
    member.clan = news.getClan();
    member.injured = news.getInjured();
    member.chatColor = news.getChatColor();
    member.gag = news.getGag();
    // News about a member count him as online; only memberOnOff takes this back.
    member.online = true;
    replaceOrAdd(group.members, member);
    group.show(group.onInfo, member);
    group.announceChange();
}

template <auto groupOf, class Event>
void memberRemoved(UserVO& user, const Event& news) {
    const Group group = groupOf(user);
    const auto member = std::ranges::find(group.members, news.getNick(), &BaseUser::nick);
    if (member == group.members.end()) return;
    // From here on the nick has to come from the news, since erasing ends the iterator's use.
    group.members.erase(member);
    group.show(group.onRemoved, news.getNick());
    // Comes after the tab was told, and the change is announced last, when the group is already
    // dissolved. For another member the rest of the group stays.
    if (news.getNick() == user.nick) (user.*group.dissolve)();
    group.announceChange();
}

// A nick that isn't in the group changes nothing. This handler leaves out announceChange and tells
// only the tab.
template <auto groupOf, class Event, bool online>
void memberOnOff(UserVO& user, const Event& news) {
    const Group group = groupOf(user);
    for (BaseUser& member : group.members) {
        if (member.nick != news.getNick()) continue;
        member.online = online;
        group.show(group.onOnOff, member.nick, online);
    }
}

template <auto groupOf, class Event>
void leaderChanged(UserVO& user, const Event& news) {
    const Group group = groupOf(user);
    for (BaseUser& member : group.members) {
        // Sets the flag of every member, so the old leader loses it in the same pass: when A led
        // and the news name B, A gets false and B true, and the tab hears only of B.
        member.leader = member.nick == news.getNick();
        if (member.leader) group.show(group.onLeader, member.nick);
    }
    group.announceChange();
}

// The party

void partyInfo(UserVO& user, const PartyType& news) {
    // News with an id replace the whole party. Without one they can only switch the instance flag
    // on, which leaves the members as they are and isn't announced; without both nothing happens.
    if (!news.getId().empty()) {
        user.setParty(news);
        announce(EvtPartyChanged);
    } else if (news.getInstance()) {
        user.party.setInstance(true);
    }
}

void partyRequest(UserVO& user, const PartyRequestEvent& request) {
    user.onServerMessageEventPartyRequestEvent(&request);
}

void partyDissolved(UserVO& user, const PartyDissolvedEvent&) {
    user.dissolveParty();
    announce(EvtPartyChanged);
}

void partyDropModeChanged(UserVO& user, const PartyDropModeChangedEvent& news) {
    user.party.setDropMode(news.getDropMode());
    announce(EvtPartyDropModeChanged);
}

void partyItemInfo(UserVO& user, const PartyItemInfoEvent& news) {
    const PartyItem& item = news.getPartyItem();
    // Adds the item or replaces the one with the same id.
    user.party.items[item.getId()] = item;
    announce(EvtPartyItemInfo, {{"item", item}});
}

void partyItemDrop(UserVO& user, const PartyItemDropEvent& news) {
    // erase returns how many items it removed, so an unknown id is not announced.
    if (user.party.items.erase(news.getId())) announce(EvtPartyItemDrop, {{"itemId", news.getId()}});
}

// The raid

void raidInfo(UserVO& user, const RaidInfoEvent& news) {
    // The raid is built from scratch out of id and members, so nothing of an earlier raid is
    // carried over.
    RaidType raid;
    raid.setId(news.getId());
    raid.members = news.getMembers();
    user.setRaid(raid);
}

void raidRequest(UserVO& user, const RaidRequestEvent& request) {
    user.onServerMessageEventRaidRequestEvent(&request);
}

void raidDissolved(UserVO& user, const RaidDissolvedEvent&) { user.dissolveRaid(); }

}  // namespace

// The same templates appear twice, once with party and once with raid. Each pair needs its own
// event types, as the handler is found by them.
Updates partyUpdates() {
    return {
        on(partyInfo),
        on(partyRequest),
        on(partyDissolved),
        on(partyDropModeChanged),
        on(partyItemInfo),
        on(partyItemDrop),
        on(memberInfo<party, PartyMemberInfoEvent>),
        on(memberRemoved<party, PartyMemberRemovedEvent>),
        on(memberOnOff<party, PartyMemberOnlineEvent, true>),
        on(memberOnOff<party, PartyMemberOfflineEvent, false>),
        on(leaderChanged<party, PartyLeaderChangedEvent>),

        on(raidInfo),
        on(raidRequest),
        on(raidDissolved),
        on(memberInfo<raid, RaidMemberInfoEvent>),
        on(memberRemoved<raid, RaidMemberRemovedEvent>),
        on(memberOnOff<raid, RaidMemberOnlineEvent, true>),
        on(memberOnOff<raid, RaidMemberOfflineEvent, false>),
        on(leaderChanged<raid, RaidLeaderChangedEvent>),
    };
}
