#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "game/app/world.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "tests/data/table_files.h"
#include "tests/stage/stage.h"
#include "tests/stage/wire.h"

/// The game itself on the stage, in Russian: the playground's tables and pictures, Rowan of level 5 in it
/// with his things, and nobody at the other end of the line but the test. A test does what the player does,
/// reads what the game has sent, plays the server's part, and looks at the screen:
///
///     TEST(CurseDialog, AScrollCursesThePlayerItWasOpenedFor) {
///         GameStage stage;
///         stage.screen.getCurseUserDialog()->open(&vasya);
///         stage.hear("itemInfo", {{"id", "17"}, {"itemTplId", CurseScroll}, {"place", rows({{"bag", 1}})}});
///         stage.tap(stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.itemId() == "17"; }));
///         EXPECT_THAT(stage.sent(), ElementsAre("curse id=17 nick=Vasya"));
///         stage.reply("curse", {{"status", false}, {"error", "Слишком далеко"}});
///         EXPECT_THAT(stage.texts(), Contains(HasSubstr("Слишком далеко")));
///         stage.picture("curse_refused");  // build/pictures/curse_refused.png: look at it
///     }
///
/// **The player.** stage.player is what the server tells when he enters. Change it and enter() again:
///
///     stage.player["level"] = 12;
///     stage.player["items"] = rows({});  // an empty bag
///     stage.enter();
///
/// or change the model itself (stage.user().level = 12), and hear an event that tells the windows of it. The
/// records that the server sends are those of playground/game/player.py.
///
/// **The server.** hear() is one event and reply() the answer to a command that was sent, both with the
/// server's names and as they come over the line: through the event factory into the model, and from there to
/// the windows, which have shown it when the call returns. Numbers are long or double as written: 1, 1.5.
/// sent() empties what it gives. Names of arguments come sorted: "itemToBelt cnt=1 id=1009 place=belt".
///
/// **The screen.** texts() gives what can be read, line by line from the top; texts(window) only what stands
/// there. tap() takes a text, a widget or a point, looks for a moment before it touches it, and returns when
/// the owner of the button has heard of it. doubleTap() is meant as one. find() gives the first widget of a
/// type that can be seen; a test that expects one need not check it: tap() fails for null.
///
/// **Time.** frame() is 1/60 s, run(2) two seconds, and stage.clock the server's time in seconds. Pictures of
/// the server take some frames: load() returns when all that was asked for is here. picture() does it, too.
///
/// **Sizes.** GameStage stage(MainGUI::Normal, 1024, 600) is the smallest screen; a fourth argument of true
/// doubles the pixels. MainGUI::Fight begins with the screen of a fight.
class GameStage : public Stage {
public:
    using Row = std::map<std::string, core::Amf>;

    explicit GameStage(MainGUI::State state = MainGUI::Normal, int width = 1024, int height = 768,
                       bool retina = false);

    // The player and the server.
    /// Tells the game all of stage.player, as after a login.
    void enter();
    /// He has lost the line, and with it all answers that weren't here yet.
    void comeBack();
    void hear(const std::string& event, Row fields = {});
    /// To the oldest command of this name that has no answer yet. {"status", false} refuses it.
    void reply(const std::string& command, Row fields = {});
    /// The commands since the last question.
    std::vector<std::string> sent();

    // The screen.
    std::vector<std::string> texts() const { return texts(&screen); }
    static std::vector<std::string> texts(const engine::Node* where);
    /// The first one that can be seen, parents before their children; null when there is none.
    template <class T>
    T* find(const std::function<bool(T&)>& fits = [](T&) { return true; }) const {
        return findIn<T>(&screen, fits);
    }
    template <class T>
    static T* findIn(
        const engine::Node* where, const std::function<bool(T&)>& fits = [](T&) { return true; }) {
        T* found = nullptr;
        anyShown(*where, [&](const engine::Node& node) {
            auto* const candidate = dynamic_cast<T*>(const_cast<engine::Node*>(&node));
            if (candidate && fits(*candidate)) found = candidate;
            return found != nullptr;
        });
        return found;
    }

    using Stage::tap;
    /// A whole text, or some words of a longer one.
    void tap(const std::string& text);

    /// Returns when the files have come that the game waits for, and figures are made of them.
    void load();
    using Stage::picture;
    /// Writes build/pictures/NAME.png and answers its path.
    std::string picture(const std::string& name);
    /// Files are loading meanwhile.
    void waitFor(MainGUI::State state);
    void frame(float dt = 1 / 60.f) override;

private:
    Wire wire;

public:
    World& world;
    MainGUI& screen;
    UserVO& user() { return *world.user(); }
    /// What the server tells of him when he enters.
    Row player;
    /// Of the server, in seconds.
    double& clock;

private:
    static World& begin(bool retina);
    MainGUI& start();
    void installTables();
    void connect();
    void say(core::Amf frame);
    void takeCommands();
    static bool isLoading();
    void waitUntil(const char* what, const std::function<bool()>& isTrue);
    void settle() override;
    void rest() override;
    static bool anyShown(const engine::Node& node, const std::function<bool(const engine::Node&)>& test);

    size_t reported = 0;  // of the commands
    std::set<long> answered;
};
