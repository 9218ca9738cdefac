/*
 * Brings the player's clan, its members and its war in line with the news. Handlers change
 * user.clan first and then tell the clan's list, if there is one, and announce an event, so that
 * listeners read the new state. Changes of members are announced even when the member isn't found.
 * When the clan is dissolved or the player himself is removed, both paths end in leaveClan.
 */
#include "game/events/clan.h"

#include "game/core/events.h"
#include "game/events/items.h"
#include "game/model/hero_clan.h"
#include "game/model/player_services.h"
#include "game/model/updates/updates.h"
#include "game/model/user_vo.h"

namespace {

// The clan and its chest

/// Keeps the amounts that weren't told.
void refresh(Money& known, const Money& news) {
    // A negative amount means that it wasn't told, while 0 is a real amount: 500 and 20 with news
    // of -1 and 0 become 500 and 0.
    if (news.getGameCoins() >= 0) known.setGameCoins(news.getGameCoins());
    if (news.getRealCoins() >= 0) known.setRealCoins(news.getRealCoins());
}

void clanInfo(UserVO& user, const ClanInfoEvent& news) {
    core::update(user.clan.m_ClanChestSize, news.clanChestSize);
    core::update(user.clan.m_DissolveTime, news.dissolveTime);
    if (news.money) refresh(user.clan.m_Money, *news.money);
    if (PlayersView* list = getTabsView(PlayersView::Clan)) list->onClanInfo(0);
    announce(EvtClanChanged);
}

void clanDissolved(UserVO& user, const ClanDissolveEvent&) { leaveClan(user); }

void clanRequest(UserVO& user, const ClanRequestEvent& request) {
    user.onServerMessageEventClanRequestEvent(&request);
}

void clanItemInfo(UserVO& user, const ClanItemInfoEvent& news) {
    user.clan.onClanItemInfo(news);
    announce(EvtClanSignal120);
}

void clanItemDrop(UserVO& user, const ClanItemDropEvent& news) {
    user.clan.onClanItemDrop(news);
    announce(EvtClanSignal120);
}

// Members, also those of allied clans

void memberInfo(UserVO& user, const ClanMemberInfoEvent& news) {
    user.clan.addClanMember(news.getUser());
    if (PlayersView* list = getTabsView(PlayersView::Clan)) list->onClanMemberInfo(news.getUser());
    announce(EvtClanSignal122, {{"user", news.getUser()}});
}

void memberRemoved(UserVO& user, const ClanMemberRemovedEvent& news) {
    const std::string& nick = news.getNick();
    // The player's own removal takes the whole clan away, so no single member is removed and the
    // list isn't told of one. The event below still follows the one that leaveClan announces.
    if (nick == user.nick) {
        leaveClan(user);
    } else if (user.clan.removeClanMember(nick)) {
        if (PlayersView* list = getTabsView(PlayersView::Clan)) list->onClanMemberRemoved(nick);
    }
    announce(EvtClanMemberRemoved, {{"nick", nick}});
}

// Looks among the clan's own members first and then among the allies, for whom the clan's id is
// needed too. Null when neither has the nick.
template <class Event>
BaseUser* findMember(HeroClan& clan, const Event& news) {
    BaseUser* member = clan.getClanMember(news.getNick());
    return member ? member : clan.getAllianceMember(news.getNick(), news.getClanId());
}

/// The chat lists the clan without its allies.
void showOnOff(HeroClan& clan, const std::string& nick, bool online) {
    PlayersView* list = getTabsView(PlayersView::Clan);
    if (list && clan.getClanMember(nick)) list->onClanMemberOnOff(nick, online);
}

void memberOnline(UserVO& user, const ClanMemberOnlineEvent& news) {
    if (BaseUser* member = findMember(user.clan, news)) {
        member->online = true;
        member->areaId = news.getAreaId();
    }
    showOnOff(user.clan, news.getNick(), true);
    announce(EvtClanMemberOnline,
             {{"nick", news.getNick()}, {"clanId", news.getClanId()}, {"areaId", news.getAreaId()}});
}

void memberOffline(UserVO& user, const ClanMemberOfflineEvent& news) {
    // The area stays as last known; only the flag changes.
    if (BaseUser* member = findMember(user.clan, news)) member->online = false;
    showOnOff(user.clan, news.getNick(), false);
    announce(EvtClanMemberOffline, {{"nick", news.getNick()}, {"clanId", news.getClanId()}});
}

void memberUpdated(UserVO& user, const ClanMemberUpdatedEvent& news) {
    if (BaseUser* member = findMember(user.clan, news)) member->areaId = news.getAreaId();
    announce(EvtClanMemberUpdated,
             {{"nick", news.getNick()}, {"clanId", news.getClanId()}, {"areaId", news.getAreaId()}});
}

// Wars

void warDeclared(UserVO& user, const ClanWarDeclared& war) {
    // The news name both sides, and the opponent is the one that isn't ours: for our clan 7, a war
    // of 7 against 9 and one of 9 against 7 both give 9.
    const bool byUs = war.getInitClanData().getId() == user.clan.getId();
    user.clan.oppClan = byUs ? war.getTargetClanData() : war.getInitClanData();
    // Must follow the assignment, which overwrites the whole opponent with its flag. A declared
    // war isn't fought yet; warStarted sets the flag.
    user.clan.oppClan.setIsWar(false);
    announce(EvtServerSignal128);
}

void warStarted(UserVO& user, const ClanWarStarted& war) {
    user.clan.oppClan = war.getOppClan();
    user.clan.oppClan.setIsWar(true);
    user.clan.alliance = war.getAlliance();
    announce(EvtMapSignal129);
}

void warFinished(UserVO& user, const ClanWarFinished& war) {
    // Only the id is reset here; the other fields of the opponent keep their values until the next
    // war replaces them.
    user.clan.oppClan.setId(0);
    user.clan.removeInWarForAlliancer(war.getAlliancerId());
    announce(EvtClanWarFinished);
}

}  // namespace

// The event comes last, so that whoever hears it finds the tab and the clan already gone.
void leaveClan(UserVO& user) {
    playerServices().removeClanTab();
    user.dissolveClan();
    announce(EvtClanChanged);
}

// A handler has to be listed here to be called, as onMessage finds it by the type of its event.
Updates clanUpdates() {
    return {
        on(clanInfo),    on(clanDissolved), on(clanRequest),  on(clanItemInfo),  on(clanItemDrop),
        on(memberInfo),  on(memberRemoved), on(memberOnline), on(memberOffline), on(memberUpdated),
        on(warDeclared), on(warStarted),    on(warFinished),
    };
}
