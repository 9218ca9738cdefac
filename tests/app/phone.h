#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <thread>

#include "desktop/host.h"
#include "desktop/look_out.h"
#include "engine/clock.h"
#include "engine/log.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/model.h"
#include "game/net/shard_descriptions.h"
#include "game/screens/main/main_gui.h"
#include "paths.h"
#include "tests/stage/home.h"

/// A phone on which the game was installed a moment ago. start() opens it, with Java, a screen and
/// everything.
class Phone : public testing::Test {
protected:
    Phone() {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        engine::setLogSink([this](int priority, const std::string& tag, const std::string& text) {
            if (priority >= engine::LogError) complaints.push_back(tag + ": " + text);
        });
    }
    ~Phone() override {
        end();
        engine::setLogSink(nullptr);
    }

    void start(const std::vector<std::string>& packages = {PACKAGE_DIR}, int height = 768) {
        desktop::Options options;
        options.height = height;
        options.offScreen = options.unseen = true;
        options.packages = packages;
        options.home = home.path;
        host.emplace(options);
    }
    /// The process ends; what was saved stays.
    void end() { host.reset(); }

    static World& world() { return *World::sharedInstance(); }
    static MainGUI::State screen() { return world().gui() ? world().gui()->getState() : MainGUI::None; }

    void frame(float dt = 1 / 60.f) {
        engine::Loop::shared().frame(dt);
        if (watch) watch->look();
        engine::Clock::pass(std::max(dt, 0.001f));
    }
    /// Whether it comes true in some frame of the next seconds.
    bool soon(const std::function<bool()>& isTrue, float dt = 1 / 60.f) {
        const auto end = engine::Clock::now() + std::chrono::seconds(60);
        while (!isTrue()) {
            if (engine::Clock::now() > end) return false;
            frame(dt);
            if (!engine::Clock::isHeld()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        return true;
    }

    Home home;
    std::optional<desktop::Host> host;
    /// Of a test with a server, which has to agree with the game.
    std::optional<desktop::LookOut> watch;
    std::vector<std::string> complaints;
};
