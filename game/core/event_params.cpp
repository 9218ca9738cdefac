#include "game/core/event_params.h"

#include <boost/core/demangle.hpp>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <typeindex>

#include "game/core/events.h"

namespace {

struct Param {
    Evt evt;
    const char* name;
    const char* key;
    const char* kind;
};
#define PARAM(evt, key, kind) \
    { evt, #evt, key, kind }

// What each event carries. Listeners read a parameter with its exact type, so senders put exactly that: 5L
// for a long, std::string("x") for a text. An event can lack a parameter, as a reply that was refused; none
// has others.
constexpr Param Params[] = {
    PARAM(EvtServerError, "description", "std::string"),
    PARAM(EvtModelAnimLooped, "animation", "std::string"),
    PARAM(EvtModelContact, "animation", "std::string"),
    PARAM(EvtModelCenterMoved, "centerPoint", "engine::Point"),
    PARAM(EvtCharActionDone, "persId", "long"),
    PARAM(EvtCharActionDone, "animation", "std::string"),
    PARAM(EvtCharActionDone, "anim", "std::string"),
    PARAM(EvtCharLoaded, "persId", "long"),
    PARAM(EvtPairSignal7, "persId", "long"),
    PARAM(EvtPairSignal8, "persId", "long"),
    PARAM(EvtPairSignal9, "persId", "long"),
    PARAM(EvtPairSignal10, "persId", "long"),
    PARAM(EvtCharPairSignal12, "persId", "long"),
    PARAM(EvtCharPairSignal12, "currentAction", "std::string"),
    PARAM(EvtCharPairSignal12, "framesToContact", "int"),
    PARAM(EvtCharPairSignal12, "actorInTarget", "bool"),
    PARAM(EvtCharReady, "persId", "long"),
    PARAM(EvtModelPlaySound, "animation", "std::string"),
    PARAM(EvtFightUserDead, "persId", "long"),
    PARAM(EvtFightSignal16, "type", "std::string"),
    PARAM(EvtFightObserveUserClicked, "persId", "long"),
    PARAM(EvtFightBeltChanged, "activeBeltSrcType", "long"),
    PARAM(EvtFightTargetInfo, "persId", "long"),
    PARAM(EvtFightMountDied, "persId", "long"),
    PARAM(EvtFightUserRemoved, "persId", "long"),
    PARAM(EvtFightWaitingWindow, "type", "std::string"),
    PARAM(EvtFightWaitingWindow, "vurodu", "long"),
    PARAM(EvtFightUserAdded, "persId", "long"),
    PARAM(EvtFightTeamUserClicked, "persId", "long"),
    PARAM(EvtFightResults, "type", "std::string"),
    PARAM(EvtFightResults, "vo", "FightResultVO"),
    PARAM(EvtFightManaChanged, "mp", "long"),
    PARAM(EvtFightViewChanged, "amf", "core::Amf"),
    PARAM(EvtFightTargetData, "amf", "core::Amf"),
    PARAM(EvtFightTargetData, "persId", "long"),
    PARAM(EvtFightObserverNew, "amf", "core::Amf"),
    PARAM(EvtFightOppData, "amf", "core::Amf"),
    PARAM(EvtTutorialDone, "target", "std::string"),
    PARAM(EvtTutorialDone, "code", "std::string"),
    PARAM(EvtAreaLinksChanged, "areaLinks", "AmfLongMap<long>"),
    PARAM(EvtUserExpChanged, "exp", "long"),
    PARAM(EvtUserKindChanged, "kind", "long"),
    PARAM(EvtUserLevelChanged, "level", "long"),
    PARAM(EvtUserLevelChanged, "levelUp", "bool"),
    PARAM(EvtUserHonorChanged, "honor", "long"),
    PARAM(EvtUserHonor2Changed, "honor2", "long"),
    PARAM(EvtUserRankChanged, "rank", "long"),
    PARAM(EvtUserRankChanged, "rankUp", "bool"),
    PARAM(EvtUserRank2Changed, "rank2", "long"),
    PARAM(EvtUserTrendChanged, "trend", "long"),
    PARAM(EvtCustomSettingsLoaded, "key", "std::string"),
    PARAM(EvtTaskChanged, "taskId", "long"),
    PARAM(EvtTaskGoalChanged, "goalId", "long"),
    PARAM(EvtTaskGoalChanged, "reached", "bool"),
    PARAM(EvtNpcItemResult, "npcItemId", "long"),
    PARAM(EvtNpcItemResult, "count", "long"),
    PARAM(EvtNpcItemResult, "result", "bool"),
    PARAM(EvtNpcItemsResult, "seq", "long"),
    PARAM(EvtNpcItemsResult, "items", "AmfLongMap<NpcItem>"),
    PARAM(EvtProcessResults, "data", "ProcessResultsData"),
    PARAM(EvtPartyItemInfo, "item", "PartyItem"),
    PARAM(EvtPartyItemDrop, "itemId", "std::string"),
    PARAM(EvtFarmProfChanged, "farmProf", "long"),
    PARAM(EvtFarmPointUpdated, "farmPointId", "long"),
    PARAM(EvtAreaFarmPointUpdated, "id", "long"),
    PARAM(EvtAreaFarmPointUpdated, "farmPoint", "HeroFarmPoint"),
    PARAM(EvtFarmPointAttacked, "id", "long"),
    PARAM(EvtFarmPointAttacked, "user", "BaseUser"),
    PARAM(EvtItemChanged, "itemId", "std::string"),
    PARAM(EvtItemChanged, "hasMore", "bool"),  // pieces than before
    PARAM(EvtItemChanged, "showBrokenNotification", "bool"),
    PARAM(EvtItemDropped, "itemId", "std::string"),
    PARAM(EvtReputationChanged, "repRankId", "long"),
    PARAM(EvtReputationChanged, "rankUp", "bool"),
    PARAM(EvtReputationRankChanged, "repRankId", "long"),
    PARAM(EvtRecipeFinished, "recipeId", "long"),
    PARAM(EvtNpcDialog, "npcId", "long"),
    PARAM(EvtNpcDialog, "items", "bool"),
    PARAM(EvtActionDialog, "data", "ActionDialogData"),
    PARAM(EvtBeltChanged, "belt", "std::string"),
    PARAM(EvtUserModeChanged, "mode", "Mode"),
    PARAM(EvtCollectionChanged, "collectionId", "long"),
    PARAM(EvtUserAreaChanged, "areaId", "long"),
    PARAM(EvtClanSignal122, "user", "BaseUser"),
    PARAM(EvtClanMemberRemoved, "nick", "std::string"),
    PARAM(EvtClanMemberOnline, "nick", "std::string"),
    PARAM(EvtClanMemberOnline, "clanId", "long"),
    PARAM(EvtClanMemberOnline, "areaId", "long"),
    PARAM(EvtClanMemberOffline, "nick", "std::string"),
    PARAM(EvtClanMemberOffline, "clanId", "long"),
    PARAM(EvtClanMemberUpdated, "nick", "std::string"),
    PARAM(EvtClanMemberUpdated, "clanId", "long"),
    PARAM(EvtClanMemberUpdated, "areaId", "long"),
    PARAM(EvtFightListReply, "seq", "long"),
    PARAM(EvtFightListReply, "status", "bool"),
    PARAM(EvtFightListReply, "fights", "AmfMap<AreaFight>"),
    PARAM(EvtQueueInfo, "queueId", "long"),
    PARAM(EvtQueueDeclined, "queueId", "long"),
    PARAM(EvtQueuesChanged, "queueId", "long"),
    PARAM(EvtAssaultReply, "seq", "long"),
    PARAM(EvtAssaultReply, "assaults", "AmfLongMap<Assault>"),
    PARAM(EvtAuctionCmdReply, "seq", "long"),
    PARAM(EvtAuctionQueryReply, "seq", "long"),
    PARAM(EvtAuctionQueryReply, "lots", "AmfLongMap<Lot>"),
    PARAM(EvtAuctionQueryReply, "overflow", "bool"),
    PARAM(EvtSkinReply, "seq", "long"),
    PARAM(EvtSkinReply, "status", "bool"),
    PARAM(EvtSkinReply, "items", "AmfMap<long>"),
    PARAM(EvtBonusInfo, "type", "std::string"),
    PARAM(EvtBonusInfo, "noMoney", "bool"),
    PARAM(EvtImproveFarmPointReply, "seq", "long"),
    PARAM(EvtImproveFarmPointReply, "status", "bool"),
    PARAM(EvtSetNetReply, "seq", "long"),
    PARAM(EvtSetNetReply, "status", "bool"),
    PARAM(EvtWaterFarmPointReply, "seq", "long"),
    PARAM(EvtWaterFarmPointReply, "status", "bool"),
    PARAM(EvtHealInfoReply, "seq", "long"),
    PARAM(EvtHealInfoReply, "healMult", "long"),
    PARAM(EvtHealInfoReply, "healRank", "long"),
    PARAM(EvtHealInfoReply, "myHealRank", "long"),
    PARAM(EvtHealInfoReply, "status", "bool"),
    PARAM(EvtHealInfoReply, "injuries", "AmfLongMap<Injury>"),
    PARAM(EvtComplainReply, "seq", "long"),
    PARAM(EvtComplainReply, "status", "bool"),
    PARAM(EvtUserPubDataReply, "seq", "long"),
    PARAM(EvtUserPubDataReply, "status", "bool"),
    PARAM(EvtUserPubDataReply, "user", "BaseUser"),
    PARAM(EvtChatUsersSignal148, "users", "AmfLongMap<BaseUser>"),
    PARAM(EvtChatUsersDiff, "usersIn", "AmfLongMap<BaseUser>"),
    PARAM(EvtChatUsersDiff, "usersOut", "AmfLongMap<long>"),
    PARAM(EvtEventsInfo, "eventsInfo", "AmfLongMap<EventInfo>"),
    PARAM(EvtEventUpdated, "eventInfo", "EventInfo"),
    PARAM(EvtUserTrackingUpdated, "user", "UserTracking"),
    PARAM(EvtUserTrackingFinished, "nick", "std::string"),
    PARAM(EvtTradeInfo, "money", "long"),
    PARAM(EvtTradeInfo, "note", "std::string"),
    PARAM(EvtTradeInfo, "ready", "bool"),
    PARAM(EvtTradeInfo, "confirm", "bool"),
    PARAM(EvtTradeInfo, "opp", "Opp"),
    PARAM(EvtTradeOppConfirmed, "time", "double"),
    PARAM(EvtTradeOppItemDropped, "itemId", "std::string"),
    PARAM(EvtTradeOppItemDropped, "time", "double"),
    PARAM(EvtTradeOppItemAdded, "item", "ItemData"),
    PARAM(EvtTradeOppItemAdded, "time", "double"),
    PARAM(EvtTradeOppMoney, "amount", "long"),
    PARAM(EvtTradeOppMoney, "time", "double"),
    PARAM(EvtTradeOppNote, "text", "std::string"),
    PARAM(EvtTradeOppNote, "time", "double"),
    PARAM(EvtLoginActionLogin, "event", "boost::intrusive_ptr<Vesko::Login::Event::ActionLogin>"),
    PARAM(EvtLoginActionEnter, "event", "boost::intrusive_ptr<Vesko::Login::Event::ActionEnter>"),
    PARAM(EvtAreaBots, "bots", "AmfLongMap<AreaBotInfo>"),
    PARAM(EvtAreaBotsDead, "areaId", "long"),
    PARAM(EvtAreaBotsDead, "ids", "std::list<long>"),
    PARAM(EvtPurchaseState, "transactionId", "std::string"),
    PARAM(EvtProductsLoaded, "success", "bool"),
    PARAM(EvtXmlParsed, "url", "std::string"),
    PARAM(EvtXmlParsed, "dict", "boost::intrusive_ptr<engine::BasicDictionary<std::string>>"),
    PARAM(EvtDataUnzipped, "url", "std::string"),
    PARAM(EvtDataUnzipped, "data", "boost::intrusive_ptr<engine::Data>"),
    PARAM(EvtSkeletonHashReady, "skid", "int"),
    PARAM(EvtSkeletonHashReady, "success", "bool"),
    PARAM(EvtResourceLoaded, "url", "std::string"),
    PARAM(EvtResourceLoaded, "success", "bool"),
    PARAM(EvtResourceLoaded, "retina", "bool"),
    PARAM(EvtResourceLoaded, "data", "boost::intrusive_ptr<engine::Data>"),
};

/// As it is written in the code.
const std::string& kindOf(const boost::any& value) {
    static std::map<std::type_index, std::string> known;
    const auto [entry, isNew] = known.try_emplace(value.type(), boost::core::demangle(value.type().name()));
    std::string& kind = entry->second;
    if (!isNew) return kind;
    const auto replaceAll = [&](const std::string& from, const std::string& to) {
        for (size_t at; (at = kind.find(from)) != std::string::npos;) kind.replace(at, from.size(), to);
    };
    replaceAll("__cxx11::", "");
    replaceAll("std::basic_string<char, std::char_traits<char>, std::allocator<char> >", "std::string");
    replaceAll(", std::allocator<long> >", ">");
    replaceAll(" >", ">");
    return kind;
}

}  // namespace

void checkEventParams(Evt evt, const EventParams& params) {
    if (evt == EvtFightUserChanged) return;  // whatever has changed of the fighter
    static const auto known = [] {
        std::map<std::pair<Evt, std::string>, const Param*> all;
        for (const Param& it : Params) all.emplace(std::pair(it.evt, it.key), &it);
        return all;
    }();
    for (const auto& [key, value] : params) {
        const auto param = known.find({evt, key});
        const std::string& kind = kindOf(value);
        if (param != known.end() && kind == param->second->kind) continue;
        if (param == known.end())
            std::fprintf(stderr, "Event %d carries \"%s\" (%s), which nobody expects\n", int(evt),
                         key.c_str(), kind.c_str());
        else
            std::fprintf(stderr, "%s carries \"%s\" as %s instead of %s\n", param->second->name, key.c_str(),
                         kind.c_str(), param->second->kind);
        std::abort();
    }
}
