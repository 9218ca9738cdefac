#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <sstream>

#include "engine/containers.h"
#include "game/app/end_game.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/model/player_services.h"
#include "game/model/user_vo.h"
#include "tests/stage/home.h"

/// A world with only what a test puts into its tables, the player in it, and what the windows hear of him.
class SmallWorld : private EventListener {
    Home home;

public:
    SmallWorld() {
        for (int evt = 0; evt <= EvtTutorialModules; ++evt)
            Model::sharedInstance()->addEventListener(Evt(evt), EventListener::weakFromThis());
        world.translations.clear();  // those of the last login
        core::services().serverTime = [this] { return now; };
    }
    ~SmallWorld() override { endGame(); }

    World& world = *World::sharedInstance();
    UserVO& user = *world.user();
    double now = 1000;  // on the server's clock

    /// The events since the last question with what they carry, as "70 exp=5"; a number that isn't a long is
    /// "?".
    std::vector<std::string> news() {
        Model::sharedInstance()->dispatchAllScheduledEvents();
        return std::exchange(heard, {});
    }

private:
    static std::string textOf(const boost::any& value) {
        if (const auto* number = boost::any_cast<long>(&value)) return std::to_string(*number);
        if (const auto* flag = boost::any_cast<bool>(&value)) return *flag ? "yes" : "no";
        if (const auto* text = boost::any_cast<std::string>(&value)) return "'" + *text + "'";
        return "?";
    }

    void onEvent(Evt evt, EventDispatcher&, const EventParams& params) override {
        std::map<std::string, boost::any> sorted(params.begin(), params.end());
        std::ostringstream text;
        text << evt;
        for (const auto& [name, value] : sorted) text << " " << name << "=" << textOf(value);
        heard.push_back(text.str());
    }

    engine::Pool pool;
    std::vector<std::string> heard;
};
