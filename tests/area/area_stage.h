#pragma once

#include "game/data/areas.h"
#include "tests/stage/game_stage.h"

/// The stage with the player in an area, as the server tells of it.
class AreaStage : public GameStage {
public:
    enum Areas : long { Town = 1, Moor = 2, Harbour = 3, HighFell = 4, LowFell = 5, Cave = 6, Island = 7 };

    using GameStage::GameStage;

    /// With all ways out and nobody else there.
    void arrive(long areaId) {
        std::map<std::string, core::Amf> links;
        for (const auto& [id, link] : world.areaLinks)
            if (link.getFromId() == areaId) links[std::to_string(id)] = 0L;
        hear("userInfo", {{"areaId", areaId}, {"areaLinks", rows(links)}});
    }
    /// Beasts by their ids: which of the area's, and in which fight.
    void meet(const std::map<long, std::pair<long, std::string>>& beasts) {
        std::map<std::string, core::Amf> told;
        for (const auto& [id, beast] : beasts)
            told[std::to_string(id)] =
                rows({{"id", id}, {"areaBotId", beast.first}, {"fightId", beast.second}});
        hear("areaBots", {{"bots", rows(told)}});
    }
    /// Until all can be seen, and the way on isn't blocked any more.
    void settleDown() {
        load();
        for (int i = 0; i < 8; ++i) frame(0.5f);
        load();
    }
};
