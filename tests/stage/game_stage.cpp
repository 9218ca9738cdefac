#include "tests/stage/game_stage.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <sstream>
#include <stdexcept>
#include <thread>

#include "game/app/main_layer.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/background_tasks.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/gui/text/rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/net/client.h"
#include "game/net/net_services.h"
#include "game/net/replies.h"
#include "game/net/vesko_server.h"
#include "paths.h"

namespace {

std::string read(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error("there is no " + path);
    return {std::istreambuf_iterator<char>(file), {}};
}

/// As it would be typed: 5, 1.5, true, [1 2], {bag=1}.
std::string textOf(const core::Amf& value) {
    using Type = core::Amf::Type;
    if (value.type() == Type::True) return "true";
    if (value.type() == Type::False) return "false";
    if (!value.isArray() && !value.isObject()) return value;
    std::string text;
    for (const core::Amf* it = value.beginDense(); it != value.endDense(); ++it)
        text += (text.empty() ? "" : " ") + textOf(*it);
    if (!value.assocSize()) return "[" + text + "]";
    for (const auto& [name, entry] : value) text += (text.empty() ? "" : " ") + name + "=" + textOf(entry);
    return "{" + text + "}";
}

/// "curse id=17 nick=Vasya"
std::string textOfCommand(const core::Amf& command) {
    std::string text = command["cmd"];
    for (const auto& [name, argument] : command)
        if (name != "cmd" && name != "seq") text += " " + name + "=" + textOf(argument);
    return text;
}

// What can be read

struct Word {
    std::string text;  // of a whole label
    const GUIWidget* widget;
    const GUIRichTextView* view;  // the text that it is a part of, or null
};

bool isShown(const engine::Node& node) {
    const auto* const widget = dynamic_cast<const GUIWidget*>(&node);
    return node.getIsVisible() && !(widget && widget->getIsHidden());
}

/// picture: the button that the node was drawn on, or null.
void collectWords(const engine::Node& node, std::vector<Word>& words, const GUIRichTextView* view = nullptr,
                  const GUISetButton* picture = nullptr) {
    if (!isShown(node)) return;
    if (const auto* const it = dynamic_cast<const GUIRichTextView*>(&node)) view = it;
    if (const auto* const it = dynamic_cast<const GUILabel*>(&node); it && !it->getString().empty())
        words.push_back({it->getString(), picture ? static_cast<const GUIWidget*>(picture) : it, view});
    if (const auto* const it = dynamic_cast<const GUISetButton*>(&node); it && it->getContent())
        collectWords(*it->getContent(), words, view, it);
    for (const auto& child : node.children()) collectWords(*child, words, view, picture);
}

/// With one space between words.
std::string join(const std::string& text, const std::string& more) {
    std::istringstream words(text + " " + more);
    std::string joined;
    for (std::string word; words >> word;) joined += (joined.empty() ? "" : " ") + word;
    return joined;
}

/// Line by line, from the top left.
void sortAsRead(std::vector<Word>& texts) {
    const auto middle = [](const Word& it) { return it.widget->getWorldCenter(); };
    std::ranges::stable_sort(texts, [&](const Word& a, const Word& b) { return middle(a).y > middle(b).y; });
    for (auto line = texts.begin(); line != texts.end();) {
        const float lowest = middle(*line).y - line->widget->getHeight() / 4.f;
        const auto end =
            std::find_if(line, texts.end(), [&](const Word& it) { return middle(it).y < lowest; });
        std::stable_sort(line, end, [&](const Word& a, const Word& b) { return middle(a).x < middle(b).x; });
        line = end;
    }
}

/// The widget that shows this text, or the first of the words that do; null when it can't be read.
const GUIWidget* findText(const engine::Node& where, const std::string& text) {
    std::vector<Word> words;
    collectWords(where, words);
    const std::string inCapitals = Utils::to_upper_copy(text);  // as titles are
    for (auto first = words.begin(); first != words.end(); ++first) {
        std::string read;
        for (auto word = first; word != words.end() && read.size() < text.size(); ++word) {
            read = join(read, word->text);
            if (read == text || read == inCapitals) return first->widget;
        }
    }
    return nullptr;
}

}  // namespace

// Start and end

GameStage::GameStage(MainGUI::State state, int width, int height, bool retina)
    : Stage(retina ? width * 2 : width, retina ? height * 2 : height),
      world(begin(retina)),
      screen(start()),
      clock(VeskoServer::shared()->serverTime) {
    installTables();
    screen.setState(state);
    connect();
    core::Amf told;
    told.load(PLAYER_FILE);
    for (const auto& [name, value] : told) player[name] = value;
    clock = 1e9;  // as in player.py
    enter();
    load();  // the player sees his area
    run(0.1f);
    sent();
}

World& GameStage::begin(bool retina) {
    setenv("SDL_AUDIODRIVER", "dummy", 1);
    engine::Screen::shared().setRetinaSupport(retina);
    engine::Screen::shared().forceRetina(retina);
    core::services().language = [] { return std::string("ru"); };
    return *World::sharedInstance();
}

MainGUI& GameStage::start() {
    auto* const layer = engine::create<MainLayer>();
    layer->init();
    show(layer);
    waitFor(MainGUI::Login);
    return *world.gui();
}

void GameStage::installTables() {
    for (const std::string& name : Tables::files()) {
        if (name == "translation") continue;  // Russian needs none
        const std::string bytes = read(PACKAGE_DIR "/assets/static/tables/" + name + ".amf?ux=0");
        const std::string fault = world.install(name, bytes.data(), bytes.size());
        if (!fault.empty()) throw std::runtime_error("the table " + name + ": " + fault);
    }
}

void GameStage::connect() {
    using namespace Vesko::Network;
    const unsigned queue = VeskoServer::shared()->getOrderedRequestDequeIdForRequestes();
    Default::getClient()->orderedRequest({Tag::Authentication::Enter(), queue}, wire.enterAddress(),
                                         std::string("enter"));
    waitUntil("the game enters", [this] { return VeskoServer::shared()->getSession() && wire.isHeard(); });
}

// Time

void GameStage::frame(float dt) {
    wire.poll();
    Stage::frame(dt);
}

void GameStage::waitFor(MainGUI::State state) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!world.gui() || world.gui()->getState() != state) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("the screen doesn't change");
        frame(1);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

/// Only the line works meanwhile: no frame passes.
void GameStage::waitUntil(const char* what, const std::function<bool()>& isTrue) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!isTrue()) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error(std::string("in vain: ") + what);
        wire.poll();
        ResourceManager::sharedInstance()->update(0);  // answers come in one queue, with the files
        VeskoServer::shared()->update(0);
        std::this_thread::yield();
    }
}

/// Until windows and buttons have heard of what happened, and show it.
void GameStage::settle() {
    for (int i = 0; i < 3; ++i) frame();
}

bool GameStage::isLoading() {
    BackgroundTasks* const tasks = BackgroundTasks::getInstance();
    return !ResourceManager::sharedInstance()->isIdle() || (tasks && !tasks->isIdle());
}

void GameStage::load() {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    // Who gets a file may ask for another one.
    for (int quiet = 0; quiet < 3; quiet = isLoading() ? 0 : quiet + 1) {
        if (std::chrono::steady_clock::now() > end) throw std::runtime_error("the files don't come");
        frame();
    }
}

// The player and the server

void GameStage::enter() { hear("userInfo", player); }

void GameStage::comeBack() {
    Replies::onSessionReset();
    netServices().onSessionReset();
    frame();
    enter();
}

void GameStage::hear(const std::string& event, Row fields) {
    fields["evt"] = event;
    say(rows({{"events", rows({{"1", fields}})}}));
}

void GameStage::reply(const std::string& command, Row fields) {
    takeCommands();
    for (const core::Amf& it : wire.commands()) {
        const long number = it["seq"];
        if (std::string(it["cmd"]) != command || !answered.insert(number).second) continue;
        fields["seq"] = number;
        fields.try_emplace("status", true);
        return say(fields);
    }
    ADD_FAILURE() << "there is no command to answer: " << command;
}

void GameStage::say(core::Amf frame) {
    wire.say(frame);
    waitUntil("the game listens", [this] { return wire.isHeard(); });
    settle();
}

void GameStage::takeCommands() {
    const size_t all = VeskoServer::shared()->getSeq() - 1;
    waitUntil("the commands come", [&] { return wire.commands().size() >= all; });
}

std::vector<std::string> GameStage::sent() {
    takeCommands();
    std::vector<std::string> commands;
    for (; reported < wire.commands().size(); ++reported)
        commands.push_back(textOfCommand(wire.commands()[reported]));
    return commands;
}

// The screen

bool GameStage::anyShown(const engine::Node& node, const std::function<bool(const engine::Node&)>& test) {
    if (!isShown(node)) return false;
    return test(node) ||
           std::ranges::any_of(node.children(), [&](const auto& child) { return anyShown(*child, test); });
}

std::vector<std::string> GameStage::texts(const engine::Node* where) {
    std::vector<Word> words, texts;
    collectWords(*where, words);
    for (const Word& word : words) {
        if (word.view && !texts.empty() && texts.back().view == word.view)
            texts.back().text = join(texts.back().text, word.text);
        else
            texts.push_back({join(word.text, ""), word.view ? word.view : word.widget, word.view});
    }
    sortAsRead(texts);
    std::vector<std::string> result;
    for (const Word& it : texts) result.push_back(it.text);
    return result;
}

void GameStage::rest() {
    if (isLoading()) load();  // buttons are as large as their pictures
    frame(BetweenTaps);
}

void GameStage::tap(const std::string& text) {
    const GUIWidget* const widget = findText(screen, text);
    ASSERT_NE(widget, nullptr) << "nobody can read \"" << text << "\", only "
                               << testing::PrintToString(texts());
    tap(widget);
}

std::string GameStage::picture(const std::string& name) {
    load();
    return save(name);
}
