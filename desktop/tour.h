#pragma once

#include <chrono>
#include <functional>
#include <optional>
#include <string>

#include "desktop/host.h"

namespace engine {
class Node;
}

namespace desktop {

/// Plays the game's beginning against the playground's server as a person would, by what can be read on the
/// screen: an account with a hero, a guest who registers, and what goes wrong on the way. Leaves a picture of
/// each step.
class Tour {
public:
    /// The game keeps its files in a folder of the tour's own, which goes with it.
    Tour(const Options& options, const std::string& pictures);
    ~Tour();
    Tour(const Tour&) = delete;
    Tour& operator=(const Tour&) = delete;

    /// Throws std::runtime_error when something doesn't come that should.
    void walk();

private:
    // The way.
    void meetFaults();
    void makeAccount();
    void makeHero();
    void comeBackAndLeave();
    void playAsGuest();
    void registerGuest();
    void startWithUpdates();

    void startGame();
    void endGame();

    // What a person does. Texts are the game's own, in Russian, and found in any language.
    void tap(const std::string& text);
    void type(const std::string& placeholder, const std::string& text);
    void closeAlert();
    void answerAlert();
    /// Waits until it can be read. shown: as it stands there, from the server.
    void see(const std::string& text);
    void seeShown(const std::string& shown);
    void seeGame();
    void takePicture(const std::string& name);

    /// An order to the playground's server: "down?seconds=2".
    void order(const std::string& order);
    void play(double seconds);
    void waitFor(const std::string& what, const std::function<bool()>& isTrue);
    void touch(const engine::Node& node);

    Options options;
    std::string pictures;
    std::optional<Host> host;
    int count = 0;
    std::chrono::steady_clock::time_point lastDeed;
};

}  // namespace desktop
