#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <functional>
#include <regex>
#include <sstream>

#include "engine/clock.h"
#include "engine/files.h"
#include "game/app/end_game.h"
#include "game/core/services.h"
#include "game/core/settings.h"
#include "game/net/client.h"
#include "game/net/connection_keeper.h"
#include "game/net/login_events.h"
#include "game/net/net_services.h"
#include "game/net/replies.h"
#include "game/net/request.h"
#include "game/net/session_descriptor.h"
#include "game/net/vesko_server.h"
#include "game/net/vesko_server_listener.h"
#include "paths.h"
#include "tests/stage/server.h"

/// A client without a screen, and the playground's server.
class GameSession : public testing::Test, public VeskoServerListener {
protected:
    GameSession() {
        engine::Files::setPackage({server.package(), PACKAGE_DIR});
        core::services().showAlert = [this](const core::Services::Alert& alert) { alerts.push_back(alert); };
        core::services().showLoader = [this](const std::string&, double) { isLoading = true; };
        core::services().hideLoader = [this] { isLoading = false; };
        netServices().onRefusedReturn = [this](const std::string& reason) { refusals.push_back(reason); };
        session().addListener(this);
    }
    ~GameSession() override {
        endGame();
        settings() = {};
    }

    static VeskoServer& session() { return *VeskoServer::shared(); }

    /// One frame of the game.
    void frame(float dt = 0) {
        engine::Pool pool;
        session().update(dt);
        ConnectionKeeper::sharedInstance()->update(dt);
        Replies::update(dt);
        engine::Clock::pass(std::max(dt, 0.001f));
    }
    /// Whether it comes true in some frame of the next seconds.
    bool soon(const std::function<bool()>& isTrue) {
        const auto end = engine::Clock::now() + std::chrono::seconds(20);
        while (!isTrue()) {
            if (engine::Clock::now() > end) return false;
            frame();
        }
        return true;
    }
    /// The next event of a type, without those before it; null when it doesn't come.
    template <class Event = BaseEvent>
    engine::intrusive_ptr<Event> next(BaseEvent::Type type) {
        while (soon([&] { return !events.empty(); })) {
            const auto event = events.front();
            events.pop_front();
            if (event->getType() == type) return boost::dynamic_pointer_cast<Event>(event);
        }
        return {};
    }

    /// Rowan logs in, and is let in.
    void logIn() {
        session().actionLogin("rowan@example.com", "rowan");
        const auto login = next<Vesko::Login::Event::ActionLogin>(BaseEvent::TypeActionLogin);
        ASSERT_TRUE(login && login->status);
        session().actionEnter(login->cookies, login->users->begin()->second.uid, "mobile");
        ASSERT_TRUE(next(BaseEvent::TypeActionEnter));
        ASSERT_TRUE(session().getSession());
    }
    /// He enters the world.
    void play() {
        logIn();
        session().enter();
        ASSERT_TRUE(next(BaseEvent::TypeEnter));
        ConnectionKeeper::sharedInstance()->start();
    }

    /// What has come in since the last question, as "attack assaultId=7 fightId='f1' team=2".
    std::vector<std::string> received(const std::string& kind) {
        std::vector<std::string> result;
        std::istringstream lines(server.control("received?kind=" + kind));
        for (std::string line; std::getline(lines, line);) {
            line = line.substr(1, line.size() - 2);
            std::replace(line.begin(), line.end(), '"', '\'');
            line = std::regex_replace(line, std::regex("'([^' ]+)': "), "$1=");
            line = std::regex_replace(line, std::regex(", "), " ");
            line = std::regex_replace(line, std::regex(" (seq=\\d+|output='amf')"), "");
            line = std::regex_replace(line, std::regex("(.* |^)(?:cmd|action)='(\\w+)'(.*)"), "$2 $1$3");
            result.push_back(std::regex_replace(line, std::regex(" +( |$)"), "$1"));
        }
        return result;
    }

    void onServerEvent(BaseEvent* event, engine::Array*) override { events.emplace_back(event); }
    void onServerError(long, const std::string& description) override { errors.push_back(description); }

    Server server;
    std::deque<engine::intrusive_ptr<BaseEvent>> events;
    std::vector<std::string> errors;
    std::vector<core::Services::Alert> alerts;
    /// What keeps him from coming back.
    std::vector<std::string> refusals;
    bool isLoading = false;
};
