#pragma once

#include <map>
#include <string>

#include "game/data/forward.h"
#include "game/events/records/farm_data.h"

/// A farm point as the player's model keeps it.
struct UserFarmPointVO : HeroFarmPoint {
    UserFarmPointVO() = default;
    UserFarmPointVO(const HeroFarmPoint& news, long farmPointId);

    long farmPointId = 0;
    const FarmPoint* article = nullptr;  // null when the tables don't know the point

    bool used = false;
    /// It calls for the player.
    bool needAction = false;

    void refreshFarmPoint(const HeroFarmPoint& news);
    void updateStatus();

    long getState() const { return state; }
    long getProcessTime() const { return processTime; }
    long getSeedId() const { return seedId; }
    long getBotTplId() const { return botTplId; }
    bool getWatered() const { return watered; }
    /// The player has watered it: it doesn't call for him any more.
    void setWatered(bool value);
    long getWateringTime() const { return wateringTime; }
    long getImproveId() const { return improveId; }
    double getImproveTime() const { return improveTime; }
    const std::string& getNetItemId() const { return netItemId; }
    const AmfLongMap<long>& getProducts() const { return products; }
    const BaseUser& getOwner() const { return owner; }
    const BaseUser& getPretender() const { return pretender; }
    const std::string& getFightId() const { return fightId; }
    bool getNeedAction() const { return needAction; }
    /// A line for each product, by quality.
    void getProductsStringsSorted(std::multimap<long, const std::string>& out) const;
};

/// Once in each frame. A plant gets thirsty by the clock alone, and no news come then.
void tellWhoCallsNow(AmfLongMap<UserFarmPointVO>& points);
