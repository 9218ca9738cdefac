#pragma once

#include <map>
#include <string>

#include "game/data/forward.h"
#include "game/model/farm_data.h"

/// A farm point as the player's model keeps it.
struct UserFarmPointVO : HeroFarmPoint {
    UserFarmPointVO() = default;
    UserFarmPointVO(const HeroFarmPoint& news, long farmPointId);
    /// The player has just set a net.
    UserFarmPointVO(long farmPointId, const std::string& netItemId);

    long farmPointId = 0;
    const FarmPoint* article = nullptr;  // null when the tables don't know the point

    // As of the last news.
    bool used = false;
    bool needAction = false;

    void refreshFarmPoint(const HeroFarmPoint& news);
    void updateStatus();
    /// A line for each product, by quality.
    void getProductsStringsSorted(std::multimap<long, const std::string>& out) const;
};
