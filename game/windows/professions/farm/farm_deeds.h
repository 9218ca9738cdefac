#pragma once

#include <string>

struct FarmPoint;

/// What the player does at a farm point. Each deed is done once, however often he taps before the server has
/// answered, and in whichever window; another one can follow at once. What it accepts is noted in the
/// player's model.
namespace FarmDeeds {

/// attack: somebody else works there.
void sow(long farmPointId, long seedId, bool attack);
void improve(long farmPointId, long improveId);
void water(long farmPointId);
void gather(long farmPointId);
/// Takes away what has died there.
void clean(long farmPointId);
/// An empty item takes the net off.
void setNet(long farmPointId, const std::string& itemId);
/// Joins the fight for what the player has begun there.
void defend(long farmPointId);

/// Somebody else works there.
bool isTaken(long farmPointId);
/// The quest that the player follows sends him to points like this one, here.
bool isFollowed(const FarmPoint& point);

}  // namespace FarmDeeds
