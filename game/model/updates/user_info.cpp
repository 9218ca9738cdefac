#include "game/events/user_info.h"

#include <utility>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/events/records/user_looks.h"
#include "game/model/bag.h"
#include "game/model/hero_clan.h"
#include "game/model/player_services.h"
#include "game/model/task_vo.h"
#include "game/model/updates/updates.h"
#include "game/model/user_farm_point_vo.h"
#include "game/model/user_slots.h"
#include "game/model/user_vo.h"

namespace {

/// Takes a part of the state over, if it has come, and says so.
template <class Known, class T>
void take(Known& known, const std::optional<T>& news, Evt evt) {
    if (!news) return;
    known = *news;
    announce(evt);
}

/// Whoever has just entered hears of all there is. What he still remembers besides has ended meanwhile.
void forgetWhatIsOver(UserVO& user, const UserInfo& info) {
    if (!info.isWhole()) return;
    if (!info.party && user.checkParty()) {
        user.dissolveParty();
        announce(EvtPartyChanged);
    }
    if (!info.raid && user.checkRaid()) user.dissolveRaid();
    if (!info.clan && user.checkClan()) leaveClan(user);
    if (!info.clanAccess) user.clanAccess.clear();
    if (!info.gag) user.gag = {};
    if (!info.botTplId) user.botTplId = 0;
}

void character(UserVO& user, const UserInfo& info) {
    const auto tell = [&](void (UserVO::*set)(long), const std::optional<long>& news) {
        if (news) (user.*set)(*news);
    };
    tell(&UserVO::setLevel, info.level);
    tell(&UserVO::setExp, info.exp);
    tell(&UserVO::setRank, info.rank);
    tell(&UserVO::setHonor, info.honor);
    tell(&UserVO::setRank2, info.rank2);
    tell(&UserVO::setHonor2, info.honor2);
    tell(&UserVO::setKind, info.kind);
    tell(&UserVO::setArea, info.areaId);
    if (info.money) user.setMoney(*info.money);
    tell(&UserVO::setTrend, info.trend);
    core::update(user.nick, info.nick);
    core::update(user.invis, info.invis);
    core::update(user.admin, info.admin);
    if (info.mentors) user.mentor = true;

    core::update(user.skills, info.skills);
    core::update(user.agilT0, info.agilT0);
    core::update(user.agilT1, info.agilT1);
    core::update(user.instAgilT0, info.instAgilT0);
    core::update(user.instAgilT1, info.instAgilT1);
    core::update(user.hpT0, info.hpT0);
    core::update(user.hpT1, info.hpT1);
    core::update(user.instantKillTime, info.instantKillTime);
}

void shape(UserVO& user, const UserInfo& info) {
    core::update(user.gender, info.gender);
    core::update(user.parts, info.parts);
    if (info.outward) user.looks.deserialize(*info.outward);
    core::update(user.botTplId, info.botTplId);
    const BotTpl* bot = info.botTplId ? World::sharedInstance()->botTpls.get(user.botTplId) : nullptr;
    if (!bot) return;
    user.gender = bot->gender;
    user.looks.deserialize(bot->getOutward());
}

void bonuses(UserVO& user, const UserInfo& info) {
    core::update(user.dailyBonus, info.dailyBonus);
    const bool isDue = info.dailyBonus && info.dailyBonus->time < core::services().serverTime();
    if (isDue) announce(EvtUserTimersChanged);
    take(user.onlineBonus, info.onlineBonus, EvtUserBonusChanged);
    core::update(user.moneyBonus, info.moneyBonus);
}

void abilities(UserVO& user, const UserInfo& info) {
    core::update(user.activeFarmProf, info.activeFarmProf);
    if (info.activeFarmProf) announce(EvtFarmProfChanged, {{"farmProf", user.activeFarmProf}});
    core::update(user.profChangeCnt, info.profChangeCnt);

    if (info.attrs) {
        user.setAttrs(*info.attrs);
        announce(EvtUserAttrsChanged);
    }
    if (info.book) {
        user.spellIds.clear();
        for (const auto& [position, spellId] : *info.book) user.spellIds.push_back(spellId);
        announce(EvtUserItemGroupsChanged);
    }
    if (info.recipes) {
        for (const auto& [id, recipe] : *info.recipes) user.recipes[id] = recipe;
        announce(EvtRecipesChanged);
    }
    take(user.buffs, info.buffs, EvtBuffsChanged);
}

/// The bag is announced later: its windows show other parts, too.
void things(UserVO& user, const UserInfo& info) {
    if (info.items) user.bag.setItems(*info.items);
    user.slots.update();
    core::update(user.houses, info.houses);
    core::update(user.mounts, info.mounts);
    core::update(user.collections, info.collections);
    // What he has bought since he entered is counted already.
    if (info.npcItemGroups) user.npcItemGroups.insert(info.npcItemGroups->begin(), info.npcItemGroups->end());
}

void quests(UserVO& user, const UserInfo& info) {
    if (info.tasks && !(info.tasks->active.empty() && info.tasks->finished.empty())) {
        const auto known = std::exchange(user.tasks, {});
        for (const auto& [key, news] : info.tasks->active) {
            TaskVO& task = user.tasks[news.taskId] = TaskVO(news);
            const TaskVO* const before = known.get(news.taskId);
            task.setWasShown(before && before->getWasShown());  // it doesn't open by itself again
        }
        for (const auto& [key, news] : info.tasks->finished)
            (user.tasks[news.taskId] = TaskVO(news)).setFinished(true);
        announce(EvtTasksChanged);
    }
    core::update(user.followedQuests, info.followedQuests);
    core::update(user.areaLinks, info.areaLinks);
    if (info.areaLinks) announce(EvtAreaLinksChanged, {{"areaLinks", user.areaLinks}});
    take(user.calendar, info.calendar, EvtCalendarChanged);
}

void company(UserVO& user, const UserInfo& info) {
    if (info.party) {
        user.setParty(*info.party);
        announce(EvtPartyChanged);
    }

    core::update(user.clanAccess, info.clanAccess);
    if (info.clan) {
        user.clan.setHeroClan(*info.clan);
        playerServices().addClanTab(!info.isWhole());  // he has just joined it
        if (PlayersView* list = getTabsView(PlayersView::Clan)) list->onClanInfo(0);
        announce(EvtClanChanged);
    }

    if (info.raid) user.setRaid(*info.raid);
    if (info.userTracking) {
        user.userTracking.clear();
        for (const auto& [position, tracking] : *info.userTracking) user.userTracking.push_back(tracking);
    }
    core::update(user.gag, info.gag);
}

void pastimes(UserVO& user, const UserInfo& info) {
    if (info.farmPoints) {
        user.farmPoints.clear();
        for (const auto& [id, point] : *info.farmPoints) user.farmPoints.try_emplace(id, point, id);
        announce(EvtFarmPointsChanged);
    }
    if (info.queueList)
        for (const auto& [position, queue] : *info.queueList) user.updateQueueInfo(queue, true, true);
}

/// What his client keeps on the server refers to everything before.
void settings(UserVO& user, const UserInfo& info) {
    if (!info.customData) return;
    for (const auto& [key, value] : *info.customData) user.loadCustomData(key, value);
    if (!info.userState || info.customData->empty()) user.checkVeryFirstLogin(*info.customData);
    playerServices().onEntered();
}

}  // namespace

/// The windows hear of the parts in this order.
void UserVO::onServerMessageEventUserInfo(const UserInfo* info) {
    forgetWhatIsOver(*this, *info);
    character(*this, *info);
    shape(*this, *info);
    bonuses(*this, *info);
    things(*this, *info);
    abilities(*this, *info);
    quests(*this, *info);
    company(*this, *info);
    pastimes(*this, *info);
    take(autoUseItemTpls, info->autoUseItemTpls, EvtAutochargeChanged);
    if (info->items) announce(EvtBagChanged);
    if (info->mode) {
        mode = *info->mode;
        announce(EvtUserModeChanged, {{"mode", mode}});
    }
    settings(*this, *info);
    if (info->isWhole()) announce(EvtGameEntered);
    announce(EvtUserEntered);
}
