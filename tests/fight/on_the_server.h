#pragma once

#include <filesystem>
#include <regex>

#include "game/fight/fight_controller.h"
#include "game/fight/fight_model.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/login/frame.h"
#include "paths.h"
#include "tests/app/phone.h"
#include "tests/stage/server.h"

/// Rowan on the moor. The playground's server has fights with rules of their own.
class OnTheServer : public Phone {
protected:
    static constexpr long Rowan = 101;

    void enter(int height = 768) {
        start({server.package(), PACKAGE_DIR}, height);
        logIn(Rowan);
        server.control("player?nick=Rowan", R"({"areaId": 2})");
    }
    /// From the login page on.
    void logIn(long hero) {
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto login = world().gui()->getLoginFrameIntrusivePtr();
        login->actionLogin("rowan@example.com", "rowan");
        ASSERT_TRUE(soon([&] { return login->getLoginAccount().getUserAmfLongMap().size() > 0; }));
        login->actionEnter(hero, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !world().user()->nick.empty(); }));
        watch.emplace([this](const std::string& order) { return server.control(order); });
    }
    void closeDailyBonus() {
        const auto window = [] { return world().gui()->window(MainGUI::Window::DailyBonus); };
        ASSERT_TRUE(soon([&] { return window()->getIsOpen(); }));
        window()->close();
    }
    static void attackWolf() { Vesko::Network::Default::Request::processLink(15, false); }
    /// In a battle on the moor that anybody may join.
    void joinSixAgainstSix() {
        server.control("lively?on=1");
        server.control("clock?forward=601");
        const std::string fights = server.control("as?nick=Thistle", R"({"cmd": "fightList"})");
        std::smatch found;
        ASSERT_TRUE(std::regex_search(fights, found, std::regex("\"(f[0-9]+)\": \\{[^{}]*Six against six")))
            << fights;
        Vesko::Network::Default::Request::attack(found[1], 1, 0);
    }

    /// Until it comes true, or nothing more is to be expected. What the player does, he does in each frame.
    bool playUntil(
        const std::function<bool()>& isTrue, float dt = 0.25f, const std::function<void()>& play = [] {},
        int patience = 3000) {
        for (int i = 0; i < patience && !isTrue(); ++i) {
            frame(dt);
            play();
        }
        return isTrue();
    }

    /// Until all that is shown has its files.
    void rest() {
        for (int i = 0; i < 20 || !ResourceManager::sharedInstance()->isIdle(); ++i) frame(0.05f);
    }
    /// build/pictures/live/NAME.png
    void picture(const std::string& name) {
        rest();
        std::filesystem::create_directories(SOURCE_DIR "/build/pictures/live");
        EXPECT_TRUE(host->savePicture(SOURCE_DIR "/build/pictures/live/" + name + ".png"));
    }

    Server server;
    FightModel& fight = *FightModel::shared();
    FightController& queue = *FightController::shared();
};
