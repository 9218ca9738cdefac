#pragma once

#include <functional>
#include <optional>
#include <string>

#include "desktop/host.h"
#include "desktop/look_out.h"
#include "engine/clock.h"

namespace engine {
class Node;
}

namespace desktop {

/// Somebody who plays, by what can be read on the screen, against the playground's server. Texts are the
/// game's own, in Russian, and found in every language. What doesn't come within a minute ends in a
/// std::runtime_error.
///
///     Person person(options);
///     person.start();
///     person.logIn("rowan@example.com", "rowan");
///     person.see("Создать персонажа");
class Person {
public:
    explicit Person(const Options& options) : options(options) {}

    /// From now on he looks out: what the game knows must agree with the server.
    void lookOut();
    /// And nothing on the screen is out of date. Between two deeds.
    void lookAtScreen();
    void start();
    /// As if the process had ended; what was saved stays.
    void end();
    Host& game() { return *host; }

    /// Waits until it can be read.
    void see(const std::string& text);
    /// The same for what comes from the server.
    void seeExactly(const std::string& text);
    bool sees(const std::string& text) const;
    bool seesExactly(const std::string& text) const;
    /// Waits until the game has begun.
    void seeGame();

    /// What he could tap; null when there is none.
    const engine::Node* find(const std::string& text) const;
    const engine::Node* findExactly(const std::string& text) const;
    void tap(const std::string& text);
    /// Also a server's text.
    void tapExactly(const std::string& text);
    /// Again and again: buttons rest while the server is asked, and something else may take a touch.
    void tapUntil(const std::string& text, const std::function<bool()>& isDone);
    void tapUntil(const std::string& what, const std::function<const engine::Node*()>& find,
                  const std::function<bool()>& isDone);
    void touch(const engine::Node* node);
    void touch(engine::Point world);
    /// The finger rests before it lifts, so that nothing rolls on.
    void drag(engine::Point from, engine::Point to);
    void type(const std::string& placeholder, const std::string& text);
    void logIn(const std::string& email, const std::string& password);
    /// With one of his heroes, from the page where he chooses.
    void enterAs(const std::string& hero);
    void closeAlert();
    /// With its first button.
    void answerAlert();
    void play(double seconds);

    /// An order to the playground's server: "down?seconds=2". Some take a body, and have an answer.
    void order(const std::string& order);
    std::string order(const std::string& order, const std::string& body);
    /// What a text of the playground's world is in the language of the game.
    std::string said(const std::string& english);

    void waitFor(const std::string& what, const std::function<bool()>& isTrue);

    /// In seconds.
    double timeSinceLastTouch() const;

private:
    void watchFrames();
    bool isInReach(const engine::Node& node) const;
    /// Drags the list that it lies in, if need be; false while it moves.
    bool bringIntoSight(const engine::Node& node);
    /// Since he last looked. What has just appeared may still find its place.
    bool holdsStill(const engine::Node* node);

    Options options;
    std::optional<Host> host;
    std::optional<LookOut> watch;
    engine::Clock::time_point lastTouch;
    engine::Point lastSeen;
};

}  // namespace desktop
