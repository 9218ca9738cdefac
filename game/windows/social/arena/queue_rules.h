#pragma once

#include <string>
#include <utility>
#include <vector>

struct QueueTeam;
struct QueueTpl;
struct UserQueue;

// What a queue in front of a battle means for the player.

/// Null when the tables lack it.
const QueueTpl* templateOf(const UserQueue& queue);
bool isInstance(const UserQueue& queue);
/// In the order of their ids; none for queues without sides.
std::vector<const QueueTeam*> getTeamsByQueueTplId(long queueTplId);

/// The lowest level of those whom he would fight among; his own level in front of an instance. -1 when his
/// level has no place there.
long getBgLevelGroupKey(const UserQueue& queue);
/// The lowest and the highest level that may fight.
std::pair<long, long> getMinMaxLevel(const QueueTpl& tpl);

/// How many wait with him; only those of his faction where it matters.
long getQueueLength(const UserQueue& queue);
long getQueueLength(const UserQueue& queue, long team);
/// "5/3" for two sides. Empty when nobody waits.
std::string getQueueLengthInfo(const UserQueue& queue);
std::string describeQueueLength(const std::string& length);

/// Until it tries to begin; instances have no such time.
int secondsToStart(const UserQueue& queue);
/// The one that begins first of those in which he stands; null when there is none.
const UserQueue* getNextJoinedQueue();
