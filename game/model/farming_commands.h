#pragma once

#include <map>
#include <string>

#include "game/data/forward.h"

// What the player does at farm points. Each command is tested first; when he can't do it, the farm's own
// message tells him why, and nothing is sent. Each answers the number of the command; -1 when it wasn't sent.

/// Whether his tool is made for the point.
bool checkUserToolByFarmPoint(const FarmPoint* point);
long StartFarmingCmd(long farmPointId, long seedId, long seedCnt, bool attack);
long improveFarmPointCmd(long farmPointId, long improveId);
long gatherFarmPointCmd(long farmPointId, bool cleanup);

// What belongs to a point, by quality.
void getResourceItemsByFarmPoint(const FarmPoint* point, std::multimap<long, const std::string>& out);
void getBotsStringsByFarmPoint(const FarmPoint* point, std::multimap<long, const std::string>& out);
void getNetItemsByFarmPoint(const FarmPoint* point, std::multimap<long, const ItemTpl*>& out);
