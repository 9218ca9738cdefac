#include "game/events/fights.h"

#include "game/core/events.h"
#include "game/model/updates/updates.h"

// What goes on around fights changes nothing in the player: the area and the windows that asked hear of it.

namespace {

void areaBots(UserVO&, const AreaBotsEvent& news) { announce(EvtAreaBots, {{"bots", news.getBots()}}); }

void areaBotsDead(UserVO&, const AreaBotsDead& news) {
    announce(EvtAreaBotsDead, {{"areaId", news.getAreaId()}, {"ids", news.getIds()}});
}

void assault(UserVO&, const AssaultReply& reply) {
    announce(EvtAssaultReply, {{"seq", reply.getSeq()}, {"assaults", reply.getAssaults()}});
}

void fightList(UserVO&, const FightListReply& reply) {
    announce(EvtFightListReply,
             {{"seq", reply.getSeq()}, {"status", reply.status}, {"fights", reply.fights}});
}

void skin(UserVO&, const SkinReply& reply) {
    announce(EvtSkinReply, {{"seq", reply.getSeq()}, {"status", reply.getStatus()}, {"items", reply.items}});
}

}  // namespace

Updates fightUpdates() { return {on(areaBots), on(areaBotsDead), on(assault), on(fightList), on(skin)}; }
