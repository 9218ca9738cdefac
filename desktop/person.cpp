#include "desktop/person.h"

#include <algorithm>
#include <boost/asio/ip/tcp.hpp>
#include <cmath>
#include <iterator>
#include <stdexcept>
#include <thread>

#include "desktop/find_shown.h"
#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/core/utils.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using engine::Clock;
using engine::Node;
using engine::Screen;

namespace desktop {

namespace {

constexpr std::chrono::seconds Patience(60);

struct NobodyListens : std::runtime_error {
    NobodyListens() : std::runtime_error("the server is gone") {}
};

Node* scene() { return engine::Loop::shared().scene(); }

std::string onOneLine(std::string text) {
    std::ranges::replace(text, '\n', ' ');
    return text;
}

/// Also where the text is part of a button's picture.
bool reads(const Node& node, const std::function<bool(const std::string&)>& fits) {
    if (const std::string text = onOneLine(textOf(node)); !text.empty() && fits(text)) return true;
    const auto* const button = dynamic_cast<const GUISetButton*>(&node);
    const auto isLegible = [&](const Node& it) { return reads(it, fits); };
    return button && findShown<const Node>(button->getContent(), isLegible);
}

/// While an hourglass or a gear turns, a touch may not get through.
bool isBusy() {
    MainGUI* const gui = World::sharedInstance()->gui();
    const auto isOpen = [gui](MainGUI::Window id) { return gui->window(id) && gui->window(id)->getIsOpen(); };
    return gui && (isOpen(MainGUI::Window::LoaderTimer) || isOpen(MainGUI::Window::LoaderGear));
}

const Node* alert() {
    return findShown<GUIAlert>(scene(), [](const auto&) { return true; });
}

std::string translate(const std::string& text) { return onOneLine(World::sharedInstance()->translate(text)); }

}  // namespace

void Person::lookOut() {
    watch.emplace([this](const std::string& what) {
        try {
            return order(what, "");
        } catch (const NobodyListens&) {
            return std::string();  // there is nobody to agree with
        }
    });
    watchFrames();
}

void Person::lookAtScreen() {
    constexpr int Tries = 20;
    for (int i = 0; watch && i < Tries && !watch->lookAtScreen(); ++i) play(0.05);
}

void Person::watchFrames() {
    if (watch && host) host->onFrame = [this](double) { watch->look(); };
}

void Person::start() {
    lastTouch = Clock::now();
    host.emplace(options);
    watchFrames();
}

void Person::end() {
    if (host) host->leave();
    host.reset();
}

// What he sees

bool Person::sees(const std::string& text) const { return seesExactly(translate(text)); }

bool Person::seesExactly(const std::string& text) const {
    const std::string inCapitals = Utils::to_upper_copy(text);  // as titles are
    const auto isIn = [&](const std::string& shown) {
        return shown.find(text) != std::string::npos || shown == inCapitals;
    };
    return findShown<const Node>(scene(), [&](const Node& it) { return reads(it, isIn); });
}

void Person::see(const std::string& text) {
    waitFor(text, [&] { return sees(text); });
}

void Person::seeExactly(const std::string& text) {
    waitFor(text, [&] { return seesExactly(text); });
}

void Person::seeGame() {
    waitFor("the game", [] {
        const MainGUI* const gui = World::sharedInstance()->gui();
        return gui && gui->getState() == MainGUI::Normal && VeskoServer::shared()->serverTime > 0;
    });
}

// What he does

void Person::tap(const std::string& text) { tapExactly(translate(text)); }

void Person::tapExactly(const std::string& text) {
    const Node* found = nullptr;
    waitFor(text, [&] { return !isBusy() && holdsStill(found = findExactly(text)); });
    touch(found);
}

const Node* Person::find(const std::string& text) const { return findExactly(translate(text)); }

const Node* Person::findExactly(const std::string& text) const {
    const auto find = [this](const std::string& wanted) {
        const auto isIt = [&](const std::string& shown) { return shown == wanted; };
        return findShown<const Node>(
            scene(), [&](const Node& it) { return isInReach(it) && reads(it, isIt); }, true);
    };
    const Node* const found = find(text);
    return found ? found : find(Utils::to_upper_copy(text));  // as some buttons have it
}

bool Person::isInReach(const Node& node) const {
    const engine::Size size = node.getContentSize();
    const engine::Point at = Screen::shared().toView(node.toWorld({size.width / 2, size.height / 2}));
    return at.x >= 0 && at.y >= 0 && at.x < options.width && at.y < options.height;
}

bool Person::bringIntoSight(const Node& node) {
    const engine::Size size = node.getContentSize();
    const float y = node.toWorld({size.width / 2, size.height / 2}).y;
    for (const Node* it = node.parent(); it; it = it->parent()) {
        const auto* const list = dynamic_cast<const GUIListPanel*>(it);
        if (!list) continue;
        const engine::Point middle = list->getWorldCenter();
        const float half = float(list->getHeight()) / 2;
        if (std::abs(y - middle.y) < half) continue;
        drag(middle, middle + engine::Point{0, y < middle.y ? half : -half});
        return false;
    }
    return true;
}

bool Person::holdsStill(const Node* node) {
    const engine::Point before = lastSeen;
    lastSeen = node ? node->toWorld({}) : engine::Point{-1, -1};
    return node && lastSeen.x == before.x && lastSeen.y == before.y;
}

void Person::tapUntil(const std::string& text, const std::function<bool()>& isDone) {
    tapUntil(
        text, [&] { return find(text); }, isDone);
}

void Person::tapUntil(const std::string& what, const std::function<const Node*()>& find,
                      const std::function<bool()>& isDone) {
    constexpr double BetweenTries = 1;
    bool hasTried = false;
    waitFor(what, [&] {
        if (isDone()) return true;
        if (isBusy() || (hasTried && timeSinceLastTouch() < BetweenTries)) return false;
        const Node* const found = find();
        if (!holdsStill(found) || !bringIntoSight(*found)) return false;
        touch(found);
        hasTried = true;
        return isDone();
    });
}

void Person::type(const std::string& placeholder, const std::string& text) {
    const std::wstring shown = World::sharedInstance()->translate_w(placeholder);
    GUITextEdit* field = nullptr;
    waitFor(placeholder, [&] {
        field = findShown<GUITextEdit>(
            scene(), [&](const GUITextEdit& it) { return it.getPlaceHolder() == shown; }, true);
        return field != nullptr;
    });
    touch(field);
    Screen::shared().type(text);
    host->frame();
}

void Person::logIn(const std::string& email, const std::string& password) {
    type("e-mail", email);
    type("пароль", password);
    tap("Войти в игру");
}

void Person::enterAs(const std::string& hero) {
    tapExactly(hero);
    tap("Войти в игру");
}

void Person::closeAlert() {
    touch(findShown<GUISpriteButton>(alert(), [](const auto&) { return true; }));
    play(0.5);  // a button that was touched just now would take the next touch for a double click
}

void Person::answerAlert() {
    touch(findShown<GUISetButton>(alert(), [](const GUISetButton& it) { return it.getDelegateId() == 0; }));
}

void Person::touch(const Node* node) {
    if (!node) throw std::runtime_error("there is nothing to touch");
    const engine::Size size = node->getContentSize();
    touch(node->toWorld({size.width / 2, size.height / 2}));
}

void Person::touch(engine::Point world) {
    const engine::Point at = Screen::shared().toView(world);
    if (at.x < 0 || at.y < 0 || at.x >= options.width || at.y >= options.height) {
        throw std::runtime_error("no finger reaches what lies beside the screen");
    }
    play(0.75);  // he first sees what is there now: the game wants it, too
    Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
    host->frame();
    Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
    lastTouch = Clock::now();
    host->frame();
    host->frame();  // the widget's owner hears of it now
}

void Person::drag(engine::Point from, engine::Point to) {
    constexpr int Steps = 8;
    const auto move = [](engine::TouchPhase phase, engine::Point world) {
        const engine::Point at = Screen::shared().toView(world);
        Screen::shared().touch(phase, 0, at.x, at.y);
    };
    move(engine::TouchPhase::Began, from);
    for (int i = 1; i <= Steps; ++i) {
        host->frame();
        move(engine::TouchPhase::Moved, from + (to - from) * (float(i) / Steps));
    }
    play(0.3);
    move(engine::TouchPhase::Ended, to);
    lastTouch = Clock::now();
    host->frame();
}

double Person::timeSinceLastTouch() const {
    return std::chrono::duration<double>(Clock::now() - lastTouch).count();
}

void Person::order(const std::string& order) {
    this->order(order, "");
    play(0.5);
}

std::string Person::said(const std::string& english) { return order("say", english); }

std::string Person::order(const std::string& order, const std::string& body) {
    const std::string& server = Vesko::Shard::Default::getDescriptions().getPrimaryDescription().game_domain;
    const size_t colon = server.find(':');
    boost::asio::ip::tcp::iostream line(server.substr(0, colon), server.substr(colon + 1));
    if (!line) throw NobodyListens();
    line << "POST /control/" << order << " HTTP/1.0\r\nContent-Length: " << body.size() << "\r\n\r\n"
         << body << std::flush;
    std::string version, header;
    int status = 0;
    line >> version >> status;
    while (std::getline(line, header) && header != "\r") continue;
    if (status != 200) throw std::runtime_error("the server doesn't take the order " + order);
    return {std::istreambuf_iterator<char>(line), {}};
}

void Person::play(double seconds) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (Clock::now() < end) {
        host->frame();
        if (!Clock::isHeld()) std::this_thread::sleep_for(std::chrono::milliseconds(15));
    }
}

void Person::waitFor(const std::string& what, const std::function<bool()>& isTrue) {
    const auto end = Clock::now() + Patience;
    while (!isTrue()) {
        if (Clock::now() > end) throw std::runtime_error("waited in vain for: " + what);
        play(0.01);
    }
}

}  // namespace desktop
