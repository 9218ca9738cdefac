/*
 * Builds the player's quests from the news about them and keeps them up to date. A TaskVO passes
 * the goals in its news to its GoalVOs, and a new GoalVO looks up its template in the tables of
 * World and splits the text there into TargetObjectVOs, sorted by type. Later news change only the
 * count and the reached flag of a goal, so its targets are read once. The remaining code picks
 * from these goals: the one to follow next, the one followed now, and the farm point to send the
 * player to.
 */
#include "game/model/task_vo.h"

#include <boost/algorithm/string/trim.hpp>
#include <boost/lexical_cast/try_lexical_convert.hpp>
#include <cmath>
#include <limits>

#include "game/app/world.h"
#include "game/core/utils.h"
#include "game/data/farms.h"
#include "game/data/quests.h"
#include "game/model/user_vo.h"

namespace {

/// Of "type:bot, id: 12/15", the value of "type:" is "bot".
std::string valueOf(const std::string& description, const char* key) {
    // The value is trimmed because templates may have a space after the colon: " 12/15" becomes
    // "12/15".
    return boost::trim_copy(Utils::parseString(description, key, ",{}"));
}

// Only a text that is a number as a whole changes the target: "10.5" gives 10.5, while an empty
// text, "10.5px" or "nan" leaves it as it was. The check for finite values is needed since the
// conversion also accepts "inf" and "nan".
void readNumber(const std::string& text, float& number) {
    float value;
    if (boost::conversion::try_lexical_convert(text, value) && std::isfinite(value)) number = value;
}

}  // namespace

TargetObjectVO::TargetObjectVO(const std::string& description)
    : m_Action(valueOf(description, "action:")),
      m_Type(valueOf(description, "type:")),
      m_SubType(valueOf(description, "subType:")),
      m_Status(valueOf(description, "status:")) {
    m_Src = core::tableKey(valueOf(description, "src:")).value_or(0);
    readNumber(valueOf(description, "iconX:"), m_IconX);
    readNumber(valueOf(description, "iconY:"), m_IconY);
    // Each part is trimmed and converted by itself, so a part without a key is left out and the
    // others still count.
    for (std::string& id : Utils::split(valueOf(description, "id:"), '/'))
        if (const auto number = core::tableKey(boost::trim_copy(id))) m_Ids.push_back(*number);
    // "id: 12" fills both m_Ids and m_Id, while "id: 12/15" fills only m_Ids.
    if (m_Ids.size() == 1) m_Id = m_Ids[0];
}

const FarmSeed* TargetObjectVO::getFarmSeed() const { return World::sharedInstance()->farmSeeds.get(m_Src); }

TaskGoalAdditionalInfoVO::TaskGoalAdditionalInfoVO(const std::string& description)
    : m_Action(valueOf(description, "action:")),
      m_Capton(valueOf(description, "caption:")),
      m_Code(valueOf(description, "code:")) {}

GoalVO::GoalVO(const GoalData& news)
    : m_Article(World::sharedInstance()->taskGoals.get(news.taskGoalId)), m_TaskGoalId(news.taskGoalId) {
    // Comes before the check of the article, so that count and reached are kept even for a goal
    // that the tables don't know.
    refreshGoal(news);
    if (!m_Article) return;

    m_AdditionalInfo = TaskGoalAdditionalInfoVO(m_Article->getAdditionalParams());
    std::string targets = m_Article->getHilights();
    // Each round takes one target off the front of the text, up to its closing brace: "{type:bot,
    // id: 12}{type:areaLink, id: 3}" gives one bot and one area link. A target of another type
    // than the four below is dropped.
    while (!targets.empty()) {
        TargetObjectVO target(Utils::cutLine(targets, '}'));
        if (target.getType() == "bot") m_TargetBots.push_back(target);
        if (target.getType() == "areaLink") m_TargetAreaLinks.push_back(target);
        if (target.getType() == "farmSeed") m_TargetFarmSeeds.push_back(target);
        if (target.getType() == "interface") m_TargetInterfaces.push_back(target);
    }
}

void GoalVO::refreshGoal(const GoalData& news) {
    core::update(m_Count, news.count);
    core::update(m_Reached, news.reached);
}

const FarmPoint* GoalVO::getNearestFarmPointVO(long areaId) const {
    World* world = World::sharedInstance();
    const UserVO* user = world->user();

    std::map<long, size_t> wayLengths;  // by area; 0 when there is no way
    // The way to an area is worked out once for each call, however many points lie there, since
    // try_emplace reports only the first question as new.
    const auto wayTo = [&](long area) {
        const auto [way, isNew] = wayLengths.try_emplace(area);
        if (isNew) {
            std::list<long> links;
            world->agilAmountPath(user->getAreaId(), area, user->getKind(), links);
            way->second = links.size();
        }
        return way->second;
    };
    // A point without a known farm, or whose farm has no bots, is fine as it is. Otherwise its
    // guards must be known and the first of them must have quality 0; an empty list of guards
    // rules the point out.
    const auto isSafe = [&](const FarmPoint& point) {
        const Farm* farm = world->farms.get(point.farmId);
        if (!farm || !farm->farmBots) return true;
        std::list<FarmBot> guards;
        world->getBotsByFarmPoint(&point, guards);
        return !guards.empty() && guards.front().quality == 0;
    };

    const FarmPoint* nearest = nullptr;
    size_t shortest = std::numeric_limits<size_t>::max();
    for (const TargetObjectVO& target : m_TargetFarmSeeds) {
        const FarmSeed* seed = target.getFarmSeed();
        if (!seed) continue;
        for (const auto& [id, point] : world->farmPoints) {
            if (point.farmPointTypeId != seed->farmPointTypeId || point.farmId != seed->farmId) continue;
            // The cheap checks come first; the way and the guards are looked up only for points
            // that pass them.
            if (!point.farmId || point.concurrent || !user->checkFarmPointAvailable(&point)) continue;
            if (point.areaId == areaId) {
                nearest = &point;
                break;
            }
            const size_t way = wayTo(point.areaId);
            // Of two equally long ways the point found first stays, and the guards are asked for
            // only when the way is shorter than the best so far.
            if (!way || way >= shortest || !isSafe(point)) continue;
            nearest = &point;
            shortest = way;
        }
    }
    return nearest;
}

TaskVO::TaskVO(const TaskData& news)
    : m_TaskId(news.taskId), m_Article(World::sharedInstance()->tasks.get(news.taskId)) {
    refreshTask(news, false);
}

void TaskVO::refreshTask(const TaskData& news, bool isUpdate) {
    core::update(m_Finish, news.finish);
    core::update(m_AssignTime, news.assignTime);
    core::update(m_ExpireTime, news.expireTime);
    core::update(m_NotActual, news.notActual);
    // Goals are refreshed before the quest is checked for being finished, because refreshGoal may
    // set m_ProgressState to 1, which a finished quest has to put back to 0.
    if (news.goals)
        for (const auto& [id, goal] : *news.goals) refreshGoal(goal);

    // News that don't mention it count as not finished, whatever was known before.
    m_Finished = news.finished.value_or(false);
    if (m_Finished) {
        m_Finish = m_WasShown = m_NewTask = false;
        m_FollowGoal = m_ProgressState = 0;
    } else if (isUpdate) {
        // Not reached from the constructor, which passes false for isUpdate.
        m_NewTask = true;
    }
}

void TaskVO::refreshGoal(const GoalData& news) {
    // try_emplace builds the GoalVO from the news only when the id is new. Such a goal is complete
    // at once and doesn't count as progress.
    const auto [entry, isNew] = m_Goals.try_emplace(news.taskGoalId, news);
    if (isNew) return;
    GoalVO& goal = entry->second;
    goal.refreshGoal(news);
    // Reaching the followed goal ends the following, and 0 makes room for the next one.
    if (goal.getReached() && m_FollowGoal == news.taskGoalId)
        m_FollowGoal = 0;
    else
        m_ProgressState = 1;
}

long TaskVO::getNextFollowGoalId() const {
    long next = 0;
    long first = 9999999;  // goals that come last are never followed
    for (const auto& [id, goal] : m_Goals) {
        const TaskGoal* article = goal.getArticle();
        if (goal.getReached() || !article || article->getNotAvailableMobile()) continue;
        // Takes the goal with the lowest order; on a tie the earlier one in the map stays. Orders
        // 3, 1, 1 give the first goal with 1.
        if (article->getHilights().empty() || article->getOrder() >= first) continue;
        next = id;
        first = article->getOrder();
    }
    return next;
}

const GoalVO* followedGoal(const AmfLongMap<TaskVO>& tasks) {
    for (const auto& [id, task] : tasks) {
        if (task.getFinished() || !task.getFollowGoal()) continue;
        const GoalVO* const goal = task.getGoal(task.getFollowGoal());
        // The first unfinished quest with a followed goal decides. When that goal is missing or
        // reached, the quests after it aren't searched.
        return goal && !goal->getReached() ? goal : nullptr;
    }
    return nullptr;
}
