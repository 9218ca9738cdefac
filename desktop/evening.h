#pragma once

#include <functional>
#include <string>

#include "desktop/person.h"
#include "game/screens/main/main_gui.h"

namespace desktop {

/// A new hero's first evening in the playground's world, from his first talk to the next login. He does all
/// of it by taps and typing. Orders to the server spare him hours of play, and other players do their part by
/// them.
class Evening {
public:
    /// The game keeps its files in a folder of its own, which goes with it. When nobody watches, nothing is
    /// drawn, and only what goes wrong leaves a picture.
    Evening(const Options& options, const std::string& pictures, bool isWatched = true);
    ~Evening();
    Evening(const Evening&) = delete;
    Evening& operator=(const Evening&) = delete;

    /// Each time with another hero. Throws std::runtime_error when something doesn't come that should.
    void play();
    Host& game() { return person.game(); }

private:
    void playThrough();
    void begin();
    void takeQuest();
    void lookAtMap();
    void fightAlone();
    void fightInGroup();
    void lose();
    void buyAndSell();
    void dress();
    void trade();
    void bid();
    void learnSpell();
    void getDragon();
    void sowAndReap();
    void craft();
    void chat();
    void joinParty();
    void joinQueue();
    void handQuestIn();
    void comeBack();
    void logOut();
    void leaveAccount();

    void walkTo(const std::string& area, long id);
    void chooseFrom(const std::string& list, const std::string& entry, const std::function<bool()>& isDone);
    void choose(const std::string& offer, const std::function<engine::Point()>& findPlace,
                const std::function<bool()>& isDone);
    void attackWolf();
    void endFight(const std::string& result, const std::function<void()>& beforeBlow);
    void leaveFight();
    void weakenEnemies();
    void closeWindows();
    void openWindow(int menuButton, MainGUI::Window window);
    void openItem(long itemTplId);
    void openCell(long itemTplId);
    void choosePlayer(const std::string& nick);
    /// What another player does.
    std::string as(const std::string& nick, const std::string& command);
    void change(const std::string& how);
    void wait(int seconds);
    void takePicture(const std::string& name);

    const std::string home, pictures;
    bool isWatched;
    Person person;
    int evenings = 0, count = 0;
    std::string hero;
};

}  // namespace desktop
