/*
 * Turns the server's records into event objects by looking up a name in one of two tables of
 * constructor functions. Events of a response go through constructArray, which sorts them by
 * number, builds each with construct, stamps it with the response's time and its own number, and
 * then descends into the events it brings along. Replies are looked up by the command they answer,
 * with CommonReply as the fallback. The tables are the only shared state and stay constant after
 * start-up, so a new kind of event needs its struct and a line in the right table.
 */
#include "game/events/event_factory.h"

#include <map>
#include <string_view>
#include <unordered_map>

#include "engine/log.h"
#include "game/core/amf_map.h"
#include "game/events/chat.h"
#include "game/events/clan.h"
#include "game/events/farming.h"
#include "game/events/fights.h"
#include "game/events/friends.h"
#include "game/events/items.h"
#include "game/events/party.h"
#include "game/events/player.h"
#include "game/events/quests.h"
#include "game/events/queues.h"
#include "game/events/session.h"
#include "game/events/trade.h"
#include "game/events/user_info.h"

namespace {

// Events bring along others: a blow the damage that it does. No more than a few levels ever make sense, and
// each one copies what lies below it.
constexpr int MaxDepth = 16;

using Make = BaseEvent* (*)(const core::Amf&);
using Makes = std::unordered_map<std::string_view, Make>;

// Gives each constructor the same signature, so that a plain function pointer fits in the tables.
// The caller gets a BaseEvent and has to go by its type to reach the fields.
template <class Event>
BaseEvent* make(const core::Amf& record) {
    return engine::create<Event>(record);
}

// Keys must match the server's "evt" exactly, case included. Two names may share a class, as
// "persVuroduInfo" and "vurodu" do. "partyInfo" makes a PartyType, not the PartyInfoEvent that has
// the same type tag. The keys are views, so they have to be literals or other text that outlives
// the table. The table is filled during static initialisation: don't construct events from another
// file's static initialiser.
const Makes events = {
    {"guestExceeded", make<GuestExceeded>},
    {"reset", make<Reset>},
    {"newLogin", make<NewLogin>},

    {"userInfo", make<UserInfo>},

    {"vuroduInfo", make<VuroduInfo>},
    {"healRequested", make<HealRequested>},
    {"recipeUpdated", make<RecipeUpdated>},
    {"userTrackingUpdated", make<UserTrackingUpdatedEvent>},
    {"userTrackingFinished", make<UserTrackingFinishedEvent>},
    {"punishmentInfo", make<PunishmentInfoEvent>},
    {"gagSet", make<GagSetEvent>},
    {"gagUnset", make<GagUnsetEvent>},
    {"notification", make<NotificationEvent>},
    {"processResults", make<ProcessResultsEvent>},
    {"calendarDiff", make<CalendarDiffEvent>},
    {"eventsInfo", make<EventsInfoEvent>},
    {"eventUpdated", make<EventUpdatedEvent>},
    {"bonusInfo", make<BonusInfoEvent>},
    {"userAction", make<UserActionEvent>},
    {"actionDialog", make<ActionDialogEvent>},
    {"socEvent", make<SocEvent>},

    {"addBuff", make<AddBuff>},
    {"dropBuff", make<DropBuff>},
    {"itemInfo", make<ItemInfo>},
    {"itemDrop", make<ItemDrop>},
    {"addAttr", make<AddAttr>},
    {"clanItemInfo", make<ClanItemInfoEvent>},

    {"friendRequest", make<FriendRequest>},
    {"friendInfo", make<FriendInfoEvent>},
    {"friendRemoved", make<FriendRemovedEvent>},
    {"friendOnline", make<FriendOnlineEvent>},
    {"friendOffline", make<FriendOfflineEvent>},
    {"friendList", make<FriendListEvent>},

    {"raidInfo", make<RaidInfoEvent>},
    {"raidRequest", make<RaidRequestEvent>},
    {"raidMemberInfo", make<RaidMemberInfoEvent>},
    {"raidMemberRemoved", make<RaidMemberRemovedEvent>},
    {"raidMemberOnline", make<RaidMemberOnlineEvent>},
    {"raidMemberOffline", make<RaidMemberOfflineEvent>},
    {"raidDissolved", make<RaidDissolvedEvent>},
    {"raidLeaderChanged", make<RaidLeaderChangedEvent>},
    {"partyInfo", make<PartyType>},
    {"partyRequest", make<PartyRequestEvent>},
    {"partyMemberInfo", make<PartyMemberInfoEvent>},
    {"partyMemberRemoved", make<PartyMemberRemovedEvent>},
    {"partyMemberOnline", make<PartyMemberOnlineEvent>},
    {"partyMemberOffline", make<PartyMemberOfflineEvent>},
    {"partyDissolved", make<PartyDissolvedEvent>},
    {"partyLeaderChanged", make<PartyLeaderChangedEvent>},
    {"partyDropModeChanged", make<PartyDropModeChangedEvent>},
    {"partyItemInfo", make<PartyItemInfoEvent>},
    {"partyItemDrop", make<PartyItemDropEvent>},

    {"clanRequest", make<ClanRequestEvent>},
    {"clanMemberInfo", make<ClanMemberInfoEvent>},
    {"clanDissolved", make<ClanDissolveEvent>},
    {"clanMemberRemoved", make<ClanMemberRemovedEvent>},
    {"clanMemberOnline", make<ClanMemberOnlineEvent>},
    {"clanMemberOffline", make<ClanMemberOfflineEvent>},
    {"clanMemberUpdated", make<ClanMemberUpdatedEvent>},
    {"clanInfo", make<ClanInfoEvent>},
    {"clanItemDrop", make<ClanItemDropEvent>},
    {"clanWarDeclared", make<ClanWarDeclared>},
    {"clanWarStarted", make<ClanWarStarted>},
    {"clanWarFinished", make<ClanWarFinished>},

    {"chatUsers", make<ChatUsers>},
    {"chatUsersDiff", make<ChatUsersDiff>},
    {"chatMessage", make<ChatMessage>},

    {"npcDialog", make<NpcDialog>},
    {"taskInfo", make<TaskInfo>},
    {"taskGoalInfo", make<TaskGoalInfo>},

    {"queueInfo", make<QueueInfo>},
    {"queueUpdated", make<QueueUpdated>},
    {"queueDeclined", make<QueueDeclined>},
    {"queueRequest", make<QueueRequest>},

    {"farmPointUpdated", make<FarmPointUpdatedEvent>},
    {"areaFarmPointsInfo", make<AreaFarmPointsInfoEvent>},
    {"areaFarmPointUpdated", make<AreaFarmPointUpdatedEvent>},
    {"farmPointAttacked", make<FarmPointAttackedEvent>},

    {"tradeInfo", make<TradeInfoEvent>},
    {"tradeOppItemInfo", make<TradeOppItemInfoEvent>},
    {"tradeOppItemDrop", make<TradeOppItemDropEvent>},
    {"tradeOppMoney", make<TradeOppMoneyEvent>},
    {"tradeOppNote", make<TradeOppNoteEvent>},
    {"tradeOppConfirm", make<TradeOppConfirmEvent>},
    {"tradeOppCancel", make<TradeOppCancelEvent>},
    {"tradeClose", make<TradeCloseEvent>},

    {"areaBots", make<AreaBotsEvent>},
    {"areaBotsDead", make<AreaBotsDead>},
    {"persVuroduInfo", make<PersVuroduInfo>},
    {"vurodu", make<PersVuroduInfo>},
    {"fightState", make<FightState>},
    {"damage", make<Damage>},
    {"cast", make<FightCast>},
    {"fightInfo", make<FightInfo>},
    {"fightFinish", make<FightFinish>},
    {"attackWait", make<AttackWait>},
    {"attackNow", make<AttackNow>},
    {"mana", make<Mana>},
    {"oppNew", make<OppNew>},
    {"pairChange", make<PairChange>},
    {"oppWait", make<OppWait>},
    {"obsNew", make<ObsNew>},
    {"trgNew", make<TrgNew>},
    {"persListChange", make<PersListChange>},
    {"persListState", make<PersListState>},
    {"persListRemove", make<PersListRemove>},
    {"resurrect", make<Resurrect>},
    {"fightResults", make<FightResults>},
    {"effAdd", make<EffAdd>},
    {"effDrop", make<EffDrop>},
    {"spellCost", make<SpellCost>},
    {"newRound", make<NewRound>},
    {"spellCountChange", make<SpellCountChange>},
    {"heal", make<Heal>},
    {"viewChange", make<ViewChange>},
    {"addAnim", make<AddAnim>},
};

// Any other reply has only what they all have.
const Makes replies = {
    {"ping", make<ServerPong>},
    {"complain", make<ComplainReply>},
    {"enter", make<EnterReply>},

    {"healInfo", make<HealInfoReply>},
    {"useRecipe", make<UseRecipeReply>},
    {"finishRecipe", make<FinishRecipeReply>},
    {"getUserPubData", make<UserPubDataReply>},
    {"getUserFullPubData", make<UserFullPubDataReply>},

    {"processQuest", make<ProcessQuestReply>},
    {"processStore", make<ProcessStoreReply>},

    {"getQueuesInfo", make<QueuesInfo>},

    {"improveFarmPoint", make<ImproveFarmPointReply>},
    {"setNetOnFarmPoint", make<SetNetOnFarmPointReply>},
    {"waterFarmPoint", make<WaterFarmPointReply>},

    {"auctionQuery", make<AuctionQueryReply>},
    {"auctionStart", make<AuctionCmdReply>},
    {"auctionBid", make<AuctionCmdReply>},
    {"auctionBuyout", make<AuctionCmdReply>},
    {"auctionCancel", make<AuctionCmdReply>},
    {"auctionGetItem", make<AuctionCmdReply>},
    {"auctionClean", make<AuctionCmdReply>},

    {"assault", make<AssaultReply>},
    {"clanAssault", make<AssaultReply>},
    {"fightList", make<FightListReply>},
    {"castSpell", make<CastSpellReply>},
    {"summonVurodu", make<SummonVuroduReply>},
    {"skin", make<SkinReply>},
};

// Null means that the name is not in the table, and both callers have to check it before calling.
Make find(const Makes& makes, const std::string& name) {
    const auto found = makes.find(name);
    return found == makes.end() ? nullptr : found->second;
}

// Works for one level of events and calls itself for the next. Each level returns its own array,
// empty if nothing could be made of the records. The numbers are unique within one array only,
// since inner events are numbered by their own table.
engine::Array* constructArray(const core::Amf& records, double time, int depth) {
    auto* array = engine::create<engine::Array>();
    // Ordered by number, because a table need not be visited in that order: records 12, 3 and 7
    // come out as 3, 7, 12. The pointers lead into the caller's records, which must stay alive and
    // unchanged until the loop is done.
    std::map<long, const core::Amf*> byId;
    core::readTable(
        records, [&](long id, const core::Amf& record) { byId[id] = &record; },
        [&](const std::string& name, const core::Amf& record) {
            // A number can also arrive as a text key. Names that don't give a number are skipped,
            // and if two keys give the same number, the one visited last wins.
            if (const auto id = core::tableKey(name)) byId[*id] = &record;
        });
    // The outermost call has depth 0, so levels 0 to 15 are built and the records at level 16 are
    // dropped. The event above them is kept, with an empty array. An empty table at this depth
    // loses nothing and isn't logged.
    if (depth == MaxDepth && !byId.empty()) {
        engine::log("events within events, %d levels deep: dropped", depth);
        return array;
    }

    for (const auto& [id, record] : byId) {
        const core::Amf* const name = record->find("evt");
        const std::string label = "event " + (name ? core::as<std::string>(*name) : "without a name");
        // Each record has a guarded call of its own, so that a failure is dealt with under that
        // event's label and not across the whole response. The loop's id and record are structured
        // bindings, which a lambda can't capture by reference before C++20, hence the copies.
        engine::guarded(label.c_str(), [&, id = id, record = record] {
            BaseEvent* event = EventFactory::construct(*record);
            // An unknown event is skipped together with all that it brings along.
            if (!event) return;
            event->setEvtTime(time);
            event->setEvtId(id);
            // Inner events get the time of the whole response, as they are stamped with the same
            // argument.
            if (const core::Amf* inner = record->find("events"))
                event->setSubEvents(constructArray(*inner, time, depth + 1));
            // Added last, so an event that fails halfway through its setup doesn't get into the
            // array.
            array->add(event);
        });
    }
    return array;
}

}  // namespace

// Sets neither time nor number nor inner events; that is left to constructArray. A record without
// "evt" gives null, just as an unknown name does.
BaseEvent* EventFactory::construct(const core::Amf& record) {
    const core::Amf* name = record.find("evt");
    const Make make = name ? find(events, core::as<std::string>(*name)) : nullptr;
    return make ? make(record) : nullptr;
}

// The leading :: picks the function above. Without it the lookup would stop at this class's own
// two-argument method.
engine::Array* EventFactory::constructArray(const core::Amf& records, double time) {
    return ::constructArray(records, time, 0);
}

// The whole frame goes to the constructor, with no "evt" needed, since the command already tells
// the kind. A typed reply that fails to build leaves the pointer null, so the caller gets a
// CommonReply just as for a command without an entry.
BaseEvent* EventFactory::constructReply(const std::string& command, const core::Amf& frame) {
    BaseEvent* reply = nullptr;
    if (const Make make = find(replies, command))
        engine::guarded(command.c_str(), [&] { reply = make(frame); });
    return reply ? reply : make<CommonReply>(frame);
}
