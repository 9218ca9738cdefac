#pragma once

#include <cstdio>
#include <random>
#include <string>

#include "desktop/person.h"

namespace desktop {

/// Somebody who taps, drags and types at random, in every window, in and out of fights, while his line breaks
/// now and then. The time of the playground's server goes ten times as fast meanwhile. What he did stands in
/// careless.log, in the folder for pictures; the same seed does much the same again.
class Careless {
public:
    Careless(const Options& options, unsigned seed, const std::string& pictures);
    ~Careless();
    Careless(const Careless&) = delete;
    Careless& operator=(const Careless&) = delete;

    /// Of the person's time. Throws std::runtime_error when nothing that he does changes the screen any more,
    /// or when the game and the server disagree.
    void play(double seconds);

private:
    void enter();
    void logIn();
    void act();
    void tapSomething();
    void tapAnywhere();
    void drag();
    void pinch();
    void type();
    void openWindow();
    void loseLine();
    void lookAway();
    void frames(int count);
    void touch(engine::TouchPhase phase, int finger, engine::Point at);
    void tap(engine::Point at);
    engine::Point anyPoint();
    size_t below(size_t count) { return std::uniform_int_distribution<size_t>(0, count - 1)(chance); }
    void log(const std::string& deed);
    void order(const std::string& order);

    void checkThatSomethingHappens();
    void comeToRest();

    const std::string home, pictures;
    const Options options;
    Person person;
    std::mt19937 chance;
    std::FILE* diary;
    int deeds = 0, deedsInVain = 0;
    std::string lastSeen;
};

}  // namespace desktop
