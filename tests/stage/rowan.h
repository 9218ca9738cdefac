#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <functional>
#include <optional>
#include <source_location>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

#include "desktop/person.h"
#include "engine/clock.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/utils.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "paths.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/home.h"
#include "tests/stage/server.h"

/// Rowan at his phone, against a server of his own: he reads what is on the screen, and touches it. What
/// doesn't come ends the test.
///
///     class Harbour : public RowanPlays {};
///     TEST_F(Harbour, HasAStrongroom) {
///         start();
///         goTo(3);
///         tap("The strongroom");
///         until([] { return gui().getChest()->getIsOpen(); });
///     }
class RowanPlays : public testing::Test {
protected:
    /// The game speaks as the server does: "ru", "en" or "de".
    explicit RowanPlays(const std::string& language = "en")
        : language(language), server(Server::InSteps, language) {}
    ~RowanPlays() override {
        if (person) person->end();
    }

    void start(int height = 768) {
        setenv("SDL_AUDIODRIVER", "dummy", 1);
        desktop::Options options;
        options.height = height;
        options.offScreen = options.unseen = true;
        options.packages = {server.package(), PACKAGE_DIR};
        options.home = home.path;
        options.language = language;
        person.emplace(options);
        person->start();
        person->logIn("rowan@example.com", "rowan");
        enter();
        person->lookOut();
    }
    /// Again, as the same or another one of his heroes.
    void comeAgain(const std::string& nick = "Rowan") {
        world().resetForLogin();
        enter(nick);
    }
    void enter(const std::string& nick = "Rowan") {
        person->enterAs(nick);
        until([&] { return gui().getState() == MainGUI::Normal && user().nick == nick; });
        rest();
        if (sees("Забрать бонус")) tap("Забрать бонус");  // else it is there again after each login
        until([] { return !gui().window(MainGUI::Window::DailyBonus)->getIsOpen(); });
    }
    /// By order: he is there at once.
    void goTo(long areaId) {
        change(R"({"areaId": )" + std::to_string(areaId) + "}");
        arrive(areaId);
    }
    void arrive(long areaId) {
        until([=] { return user().getAreaId() == areaId && gui().getMainAreaId() == areaId; });
        rest();
    }
    /// As play could have changed him.
    void change(const std::string& hero) { server.control("player?nick=Rowan", hero); }

    static World& world() { return *World::sharedInstance(); }
    static MainGUI& gui() { return *world().gui(); }
    static UserVO& user() { return *world().user(); }

    void until(const std::function<bool()>& isTrue,
               const std::source_location& where = std::source_location::current()) {
        const auto end = engine::Clock::now() + std::chrono::seconds(40);
        while (!isTrue()) {
            if (engine::Clock::now() > end) {
                save("lost");
                throw std::runtime_error("in vain: line " + std::to_string(where.line()) + ", see lost.png");
            }
            person->play(0.02);
        }
    }
    /// Until what was asked for is on the screen, and can be touched.
    void rest() {
        person->play(0.3);
        until([] {
            return !gui().window(MainGUI::Window::LoaderGear)->getIsOpen() &&
                   ResourceManager::sharedInstance()->isIdle();
        });
        person->play(0.1);
    }

    /// The smallest thing that says this and nothing else, or a button that begins so; null when there is
    /// none. In the game's words, or in the server's.
    static GUIWidget* find(const std::string& text, const engine::Node* where = nullptr) {
        const std::string said = world().translate(text), inCapitals = Utils::to_upper_copy(said);
        const auto says = [&](GUIWidget& it) {
            const auto texts = GameStage::texts(&it);
            const bool isOne = texts.size() == 1 || (!texts.empty() && dynamic_cast<GUISetButton*>(&it));
            return isOne && (texts[0] == said || texts[0] == inCapitals);
        };
        GUIWidget* found = GameStage::findIn<GUIWidget>(where ? where : &gui(), says);
        for (GUIWidget* inner = found; inner; found = inner ? inner : found) {
            const auto isInner = [&](GUIWidget& it) { return &it != found && says(it); };
            inner = GameStage::findIn<GUIWidget>(found, isInner);
        }
        return found;
    }
    static bool sees(const std::string& text) { return find(text) != nullptr; }
    void tap(const std::string& text, const std::source_location& where = std::source_location::current()) {
        until([&] { return sees(text); }, where);
        tap(find(text));
    }
    void tap(const GUIWidget* widget) {
        person->play(0.5);  // he sees it first
        touch(widget);
        person->play(0.1);
    }
    /// Without a moment's rest.
    void touch(const GUIWidget* widget) {
        if (!widget) throw std::runtime_error("there is nothing to touch");
        touch(widget->getWorldCenter());
    }
    void touch(engine::Point point) {
        const engine::Point at = engine::Screen::shared().toView(point);
        for (const auto phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended}) {
            engine::Screen::shared().touch(phase, 0, at.x, at.y);
            person->game().frame();
        }
        for (int i = 0; i < 2; ++i) person->game().frame();  // the owner hears of it
    }

    /// The commands of this name since the last question, one a line.
    std::vector<std::string> sent(const std::string& command) {
        std::istringstream all(server.control("received?kind=command"));
        std::vector<std::string> found;
        for (std::string line; std::getline(all, line);)
            if (line.find("\"cmd\": \"" + command + '"') != std::string::npos) found.push_back(line);
        return found;
    }

    /// build/pictures/live/NAME.png
    void picture(const std::string& name) {
        rest();
        save(name);
    }

    const std::string language;
    Server server;
    Home home;
    std::optional<desktop::Person> person;

private:
    void save(const std::string& name) {
        const std::string file = SOURCE_DIR "/build/pictures/live/" + name + ".png";
        std::filesystem::create_directories(std::filesystem::path(file).parent_path());
        EXPECT_TRUE(person->game().savePicture(file));
    }
};
