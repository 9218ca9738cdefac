#pragma once

#include <string>

#include "desktop/person.h"

namespace desktop {

/// Goes through the game's beginning against the playground's server: an account with a hero, a guest who
/// registers, and what goes wrong on the way. Leaves a picture of each step.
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
    void walkOn();
    void meetFaults();
    void makeAccount();
    void makeHero();
    void leaveAccount();
    void playAsGuest();
    void registerGuest();
    void startWithUpdates();
    /// rest: seconds that the picture waits for what is still loading.
    void takePicture(const std::string& name, double rest = 0);

    const std::string home, pictures;
    Person person;
    int count = 0;
};

}  // namespace desktop
