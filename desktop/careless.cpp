#include "desktop/careless.h"

#include <unistd.h>

#include <filesystem>
#include <stdexcept>

#include "desktop/find_shown.h"
#include "desktop/window_names.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/gui/dialogs/alert.h"
#include "game/model/user_vo.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using engine::Clock;
using engine::Node;
using engine::Point;
using engine::Screen;
using engine::TouchPhase;

namespace desktop {

namespace {

/// So many deeds without any effect, and the game has left him no way on.
constexpr int Patience = 1500;

const char* const Words[] = {"2",
                             "0",
                             "999999999999",
                             "-5",
                             "Привет!",
                             "ёлка",
                             "{sys}",
                             "<font color='#ff0000'>",
                             "{item 5}",
                             "%s%n",
                             "\xF0\x9F\x90\xBA",
                             "очень длинное слово безо всякого смысла и конца"};

std::string textsIn(const Node& node) {
    std::string texts;
    visitShown(node, [&](const Node& it) {
        const std::string text = textOf(it);
        if (!text.empty()) texts += text + "|";
    });
    return texts;
}

Options withHome(Options options, const std::string& home) {
    options.home = home;
    options.unseen = true;
    return options;
}

}  // namespace

Careless::Careless(const Options& options, unsigned seed, const std::string& pictures)
    : home(std::filesystem::temp_directory_path() / ("vesko-careless-" + std::to_string(getpid()))),
      pictures(pictures),
      options(withHome(options, home)),
      person(this->options),
      chance(seed) {
    std::filesystem::create_directories(pictures);
    person.lookOut();
    diary = std::fopen((pictures + "/careless.log").c_str(), "w");
    if (!diary) throw std::runtime_error("can't write to " + pictures);
}

Careless::~Careless() {
    person.end();
    std::fclose(diary);
    std::filesystem::remove_all(home);
}

void Careless::play(double seconds) {
    enter();
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    auto nextHour = Clock::now();
    try {
        while (Clock::now() < end) {
            if (Clock::now() > nextHour) {
                order("clock?forward=10");
                nextHour = Clock::now() + std::chrono::seconds(1);
            }
            const MainGUI* const gui = World::sharedInstance()->gui();
            if (gui && gui->getState() == MainGUI::Login) {
                log("is at the login");
                enter();
            }
            act();
            if (deeds % 40 == 0) person.lookAtScreen();
            checkThatSomethingHappens();
        }
        comeToRest();
    } catch (const std::exception&) {
        person.game().savePicture(pictures + "/careless.png");
        throw;
    }
}

void Careless::enter() {
    constexpr int Tries = 3;  // a fault that he has ordered may still wait for its answer
    for (int i = 1;; ++i) {
        try {
            return logIn();
        } catch (const std::runtime_error& error) {
            log(error.what());
            if (i == Tries) throw;
        }
    }
}

void Careless::logIn() {
    person.end();
    std::filesystem::remove_all(home);
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.enterAs("Rowan");
    person.seeGame();
    person.play(3);
    if (!World::sharedInstance()->user()->level) return logIn();  // he was refused: out and in again
}

// What he does

void Careless::act() {
    const size_t what = below(1000);
    if (what < 650) return tapSomething();
    if (what < 750) return tapAnywhere();
    if (what < 860) return drag();
    if (what < 880) return pinch();
    if (what < 940) return type();
    if (what < 990) return openWindow();
    if (what < 996) return lookAway();
    loseLine();
}

void Careless::tapSomething() {
    const Node* where = engine::Loop::shared().scene();
    visitShown(*where, [&](const Node& node) {
        if (dynamic_cast<const GUIAlert*>(&node) && below(2)) where = &node;  // the rest may not answer
    });
    std::vector<const GUIWidget*> all;
    visitShown(*where, [&](const Node& node) {
        const auto* const widget = dynamic_cast<const GUIWidget*>(&node);
        if (widget && widget->getDelegate() && widget->getIsEnabled()) all.push_back(widget);
    });
    if (all.empty()) return tapAnywhere();
    const GUIWidget& widget = *all[below(all.size())];
    const Point at = Screen::shared().toView(widget.getWorldCenter());
    if (at.x < 0 || at.y < 0 || at.x >= options.width || at.y >= options.height) return frames(1);
    log("taps " + std::string(typeid(widget).name()) + " " + textsIn(widget).substr(0, 80));
    tap(at);
}

void Careless::tapAnywhere() {
    const Point at = anyPoint();
    log("taps somewhere");
    tap(at);
    if (below(3) == 0) tap(at);
}

void Careless::drag() {
    const Point from = anyPoint(), to = below(2) ? anyPoint() : Point{from.x, from.y - 200};
    log("drags");
    touch(TouchPhase::Began, 0, from);
    constexpr int Steps = 5;
    for (int i = 1; i <= Steps; ++i) {
        touch(TouchPhase::Moved, 0,
              {from.x + (to.x - from.x) * i / Steps, from.y + (to.y - from.y) * i / Steps});
        frames(1);
    }
    touch(TouchPhase::Ended, 0, to);
    frames(2);
}

void Careless::pinch() {
    log("pinches");
    const Point first = anyPoint(), second = anyPoint();
    touch(TouchPhase::Began, 0, first);
    touch(TouchPhase::Began, 1, second);
    frames(1);
    touch(TouchPhase::Moved, 1, anyPoint());
    frames(2);
    touch(TouchPhase::Ended, 1, second);
    touch(TouchPhase::Ended, 0, first);
    frames(2);
}

void Careless::type() {
    const std::string word = Words[below(std::size(Words))];
    log("types " + word);
    Screen::shared().type(word);
    if (below(3) == 0) Screen::shared().press(Screen::Key::Backspace);
    if (below(2)) Screen::shared().press(Screen::Key::Return);
    frames(2);
    if (below(4) == 0) person.game().hideKeyboard();
}

void Careless::openWindow() {
    static const std::vector<std::string> names = windowNames();
    MainGUI* const gui = World::sharedInstance()->gui();
    if (!gui || (gui->getState() != MainGUI::Normal && gui->getState() != MainGUI::Fight)) return frames(1);
    const size_t which = below(names.size());
    log("opens " + names[which]);
    gui->window(MainGUI::Window(which))->open();
    frames(3);
}

void Careless::loseLine() {
    static const std::string faults[] = {"down?seconds=2",
                                         "drop",
                                         "cut",
                                         "late?seconds=3",
                                         "late?kind=poll&seconds=4",
                                         "late?kind=command&seconds=3&times=3",
                                         "error?code=500",
                                         "refuse?kind=command",
                                         "late?kind=file&seconds=2&times=3",
                                         "event?evt=newLogin"};
    const std::string& fault = faults[below(std::size(faults) - 1)];
    log("loses the line: " + fault);
    order(fault);
}

void Careless::lookAway() {
    log("looks at something else");
    person.game().leave();
    person.game().comeBack(below(2));
    frames(2);
}

void Careless::frames(int count) {
    for (int i = 0; i < count; ++i) person.game().frame();
}

void Careless::touch(TouchPhase phase, int finger, Point at) {
    Screen::shared().touch(phase, finger, at.x, at.y);
}

void Careless::tap(Point at) {
    touch(TouchPhase::Began, 0, at);
    frames(1);
    touch(TouchPhase::Ended, 0, at);
    frames(2);
}

Point Careless::anyPoint() {
    return {static_cast<float>(below(options.width)), static_cast<float>(below(options.height))};
}

void Careless::log(const std::string& deed) {
    std::fprintf(diary, "%d %s\n", ++deeds, deed.c_str());
    std::fflush(diary);
}

void Careless::order(const std::string& order) {
    const auto& server = Vesko::Shard::Default::getDescriptions().getPrimaryDescription();
    VeskoServer::shared()->sendGenericGetRequest("http://" + server.game_domain + "/control/" + order);
}

// What he expects

void Careless::checkThatSomethingHappens() {
    const std::string seen = textsIn(*engine::Loop::shared().scene());
    deedsInVain = seen == lastSeen ? deedsInVain + 1 : 0;
    lastSeen = seen;
    if (deedsInVain > Patience) throw std::runtime_error("nothing happens any more, whatever he does");
}

/// Whatever has happened, there is a way back to the area, where all can be compared.
void Careless::comeToRest() {
    const auto state = [] { return World::sharedInstance()->gui()->getState(); };
    const auto hasLine = [&] {
        MainGUI& gui = *World::sharedInstance()->gui();
        return !person.find("Востановить") && !gui.window(MainGUI::Window::LoaderTimer)->getIsOpen();
    };
    log("comes to rest");
    order("lively?on=0");
    order("calm");  // an hour's faults would fall upon the files of the next login
    for (int minutes = 0; (state() != MainGUI::Normal || !hasLine()) && minutes < 60; ++minutes) {
        if (state() == MainGUI::Login) enter();  // or he would go on as somebody else
        order("clock?forward=60");
        for (int i = 0; i < 20; ++i) tapSomething();  // a fight, its results, or a question
        person.play(0.5);
    }
    person.play(10);
}

}  // namespace desktop
