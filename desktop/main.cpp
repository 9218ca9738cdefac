// Plays the game on a PC.

#include <SDL.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "desktop/careless.h"
#include "desktop/evening.h"
#include "desktop/find_shown.h"
#include "desktop/host.h"
#include "desktop/pages.h"
#include "desktop/person.h"
#include "desktop/tour.h"
#include "desktop/window_names.h"
#include "engine/loop.h"
#include "game/app/world.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr char Help[] = R"(vesko_desktop [options]
  --size 1024x768    of the screen, in pixels
  --retina           two pixels for each point; --no-retina: one
  --package PATH     a folder or archive to search before the game's own; may come more than once
  --home FOLDER      where the game keeps its files
  --off-screen       no window, as without a display
  --seconds N        ends by itself
  --picture FILE     writes what is on the screen at the end as PNG
  --language CODE    of the device: ru, en or de
  --window NAME      enters the playground's world as Rowan and opens a window of the game, such as Bank
  --tour FOLDER      plays the beginning by itself, against the playground's server, then a new hero's first evening,
                     and leaves pictures there
  --careless SEED    plays at random for --seconds, against the playground's server, and says what went wrong
In the window: Ctrl with the mouse is a second finger; Escape puts the keyboard away; F5 shows another
application for a moment and loses the surface.
)";

struct Start {
    desktop::Options host;
    double seconds = 0;
    std::string picture, tour, window, careless;
};

std::string defaultHome() {
    const char* data = std::getenv("XDG_DATA_HOME");
    const char* home = std::getenv("HOME");
    if (data && *data) return std::string(data) + "/vesko";
    return std::string(home ? home : ".") + "/.local/share/vesko";
}

Start read(int count, char** arguments) {
    Start start;
    start.host.home = defaultHome();
    int next = 1;
    const auto value = [&]() -> std::string {
        if (next >= count) throw std::invalid_argument(std::string(arguments[next - 1]) + " needs a value");
        return arguments[next++];
    };
    while (next < count) {
        const std::string option = arguments[next++];
        if (option == "--size") {
            const std::string size = value();
            const int read = std::sscanf(size.c_str(), "%dx%d", &start.host.width, &start.host.height);
            if (read != 2 || start.host.width <= 0 || start.host.height <= 0) {
                throw std::invalid_argument("--size is WIDTHxHEIGHT");
            }
        } else if (option == "--retina" || option == "--no-retina") {
            start.host.retina = option == "--retina";
        } else if (option == "--package") {
            start.host.packages.push_back(value());
        } else if (option == "--home") {
            start.host.home = std::filesystem::absolute(value());
        } else if (option == "--off-screen") {
            start.host.offScreen = true;
        } else if (option == "--seconds") {
            start.seconds = std::atof(value().c_str());
        } else if (option == "--picture") {
            start.picture = value();
        } else if (option == "--language") {
            start.host.language = value();
        } else if (option == "--window") {
            start.window = value();
        } else if (option == "--tour") {
            start.tour = value();
        } else if (option == "--careless") {
            start.careless = value();
        } else {
            throw std::invalid_argument("unknown option " + option);
        }
    }
    start.host.packages.push_back(PACKAGE_DIR);
    return start;
}

void run(desktop::Host& host, const Start& start) {
    using Clock = std::chrono::steady_clock;
    const auto begin = Clock::now();
    auto next = begin;
    const auto isTimeUp = [&] {
        return start.seconds > 0 && Clock::now() - begin > std::chrono::duration<double>(start.seconds);
    };
    // SDL doesn't notice when there is nothing that could open a page.
    const bool hasBrowser = !start.host.offScreen && std::system("command -v xdg-open >/dev/null") == 0;
    const auto browse = [&](const std::string& address) {
        return hasBrowser && SDL_OpenURL(address.c_str()) == 0;
    };
    while (host.frame() && !isTimeUp()) {
        desktop::showPages(browse);
        const std::chrono::duration<double> interval(engine::Loop::shared().frameInterval());
        next = std::max(next + std::chrono::duration_cast<Clock::duration>(interval), Clock::now());
        std::this_thread::sleep_until(next);
    }
    if (!start.picture.empty()) {
        if (!host.savePicture(start.picture)) throw std::runtime_error("can't write " + start.picture);
        std::printf("%s\n", start.picture.c_str());
    }
    host.leave();  // no phone ends a game that is in front
}

/// Null when there is no such window.
GUIWidget* windowOf(const std::string& name) {
    const std::vector<std::string> names = desktop::windowNames();
    const auto found = std::find(names.begin(), names.end(), name);
    if (found != names.end())
        return World::sharedInstance()->gui()->window(MainGUI::Window(found - names.begin()));
    std::string all;
    for (const std::string& it : names) all += " " + it;
    throw std::invalid_argument("the windows are:" + all);
}

bool hasWords(const GUIWidget* window) {
    bool has = false;
    if (window)
        desktop::visitShown(*window, [&](const engine::Node& it) { has |= !desktop::textOf(it).empty(); });
    return has;
}

void visit(Start start) {
    start.host.home += "/visit";
    std::filesystem::remove_all(start.host.home);  // nobody has logged in there
    desktop::Person rowan(start.host);
    rowan.start();
    rowan.logIn("rowan@example.com", "rowan");
    rowan.enterAs("Rowan");
    rowan.seeGame();
    rowan.play(1);
    if (rowan.sees("Забрать бонус")) rowan.tap("Забрать бонус");  // else it lies on top
    rowan.play(1);
    if (GUIWidget* const window = windowOf(start.window)) window->open();
    rowan.play(1);
    if (!hasWords(windowOf(start.window)))
        std::printf("%s shows nothing by itself: the game opens it for a thing, a player or a place\n",
                    start.window.c_str());
    run(rowan.game(), start);
}

}  // namespace

int main(int count, char** arguments) {
    if (count == 2 && !std::strcmp(arguments[1], "--help")) {
        std::fputs(Help, stdout);
        return 0;
    }
    try {
        const Start start = read(count, arguments);
        if (!start.tour.empty()) {
            desktop::Tour(start.host, start.tour).walk();
            desktop::Evening(start.host, start.tour + "/evening").play();
        } else if (!start.careless.empty()) {
            desktop::Careless(start.host, std::stoul(start.careless), "build/pictures").play(start.seconds);
        } else if (!start.window.empty()) {
            visit(start);
        } else {
            desktop::Host host(start.host);
            run(host, start);
        }
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
