#include "desktop/tour.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <thread>

#include "engine/loop.h"
#include "engine/screen.h"
#include "game/app/world.h"
#include "game/core/utils.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/text/rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/net/shard_descriptions.h"
#include "game/net/vesko_server.h"
#include "game/screens/main/main_gui.h"

using engine::Loop;
using engine::Node;
using engine::Screen;
using Clock = std::chrono::steady_clock;

namespace desktop {

namespace {

constexpr std::chrono::seconds Patience(60);

bool isShown(const Node& node) {
    const auto* const widget = dynamic_cast<const GUIWidget*>(&node);
    return node.getIsVisible() && !(widget && widget->getIsHidden());
}

/// The first one that can be seen, and that takes touches if it should.
template <class T>
T* find(Node* node, const std::function<bool(T&)>& fits, bool enabled = false) {
    if (!node || !isShown(*node)) return nullptr;
    const auto* const widget = dynamic_cast<GUIWidget*>(node);
    if (enabled && widget && !widget->getIsEnabled()) return nullptr;
    if (T* const candidate = dynamic_cast<T*>(node); candidate && fits(*candidate)) return candidate;
    for (const auto& child : node->children()) {
        if (T* const found = find<T>(child.get(), fits, enabled)) return found;
    }
    return nullptr;
}

Node* scene() { return Loop::shared().scene(); }
std::string translate(const std::string& text) { return World::sharedInstance()->translate(text); }

}  // namespace

Tour::Tour(const Options& newOptions, const std::string& pictures) : options(newOptions), pictures(pictures) {
    options.home = std::filesystem::temp_directory_path() / ("vesko-tour-" + std::to_string(getpid()));
    std::filesystem::create_directories(pictures);
}

Tour::~Tour() {
    host.reset();
    std::filesystem::remove_all(options.home);
}

// The way

void Tour::walk() {
    startGame();
    see("Авторизация");
    takePicture("login");
    meetFaults();
    makeAccount();
    makeHero();
    comeBackAndLeave();
    playAsGuest();
    registerGuest();
    startWithUpdates();
}

void Tour::meetFaults() {
    type("e-mail", "rowan@example.com");
    type("пароль", "guess");
    tap("Войти в игру");
    seeShown("Wrong e-mail or password");
    takePicture("wrong-password");
    closeAlert();

    order("down?seconds=2");
    tap("Войти в игру");
    see("Ошибка соединения");
    takePicture("server-down");
    closeAlert();
    play(2);
}

void Tour::makeAccount() {
    tap("Новый аккаунт");
    see("Условия обслуживания");
    type("e-mail", "rowan@example.com");
    type("пароль", "ember");
    takePicture("new-account");
    tap("Далее");
    seeShown("This e-mail address is taken");
    takePicture("account-taken");
    closeAlert();
    type("e-mail", "ember@example.com");
    tap("Далее");
    see("Выберите фракцию и пол");
    takePicture("faction");
}

void Tour::makeHero() {
    tap("Бренн");
    tap("женщина");
    tap("Далее");
    type("имя", "Rowan");
    takePicture("new-hero");
    tap("Далее");
    seeShown("This name is taken");
    takePicture("name-taken");
    closeAlert();

    tap("Изменить");
    see("Выберите сервер");
    takePicture("servers");
    touch(*find<GUILabel>(scene(), [](GUILabel& label) {
        return label.getString() ==
               Vesko::Shard::Default::getDescriptions().getDescriptions().at("slate").nick;
    }));
    tap("Далее");
    type("имя", "Ember");
    takePicture("other-server");
    order("late?kind=file&seconds=1");
    tap("Далее");
    see("Загружается");
    takePicture("loading");
    seeGame();
    takePicture("game");
}

void Tour::comeBackAndLeave() {
    order("event?evt=reset");
    see("В игре произошли изменения. Необходимо заново войти в игру.");
    takePicture("game-changed");
    answerAlert();
    see("Создать персонажа");
    takePicture("heroes");
    tap("Выход");
    see("Авторизация");
}

void Tour::playAsGuest() {
    tap("Быстрый старт");
    tap("Далее");
    seeGame();
    order("event?evt=guestExceeded");
    see("Время пробного периода вышло, чтобы продожить игру Вам необходимо зарегистрироваться.");
    takePicture("guest-time-over");
    tap("Зарегистрироваться");
}

void Tour::registerGuest() {
    see("Имя персонажа");
    takePicture("guest-registration");
    tap("Назад");
    see("Управление персонажем");
    takePicture("guest");
    tap("Регистрация");
    type("e-mail", "guest@example.com");
    type("пароль", "willow");
    type("имя", "Willow");
    tap("Далее");
    seeGame();
}

void Tour::startWithUpdates() {
    endGame();
    startGame();
    see("Создать персонажа");
    order("late?kind=file&seconds=0.3&times=8");
    tap("Войти в игру");
    see("Загрузить обновления позже");
    takePicture("updates");
    seeGame();
    takePicture("game-again");
}

void Tour::startGame() {
    lastDeed = Clock::now();
    host.emplace(options);
}

void Tour::endGame() {
    host->leave();
    host.reset();
}

// What a person does

void Tour::see(const std::string& text) { seeShown(translate(text)); }

void Tour::seeShown(const std::string& shown) {
    const std::string inCapitals = Utils::to_upper_copy(shown);  // as titles are
    const auto isIn = [&](const std::string& text) {
        return text.find(shown) != std::string::npos || text == inCapitals;
    };
    waitFor(shown, [&] {
        return find<GUILabel>(scene(), [&](GUILabel& label) { return isIn(label.getString()); }) ||
               find<GUIRichTextView>(scene(), [&](GUIRichTextView& view) { return isIn(view.getText()); });
    });
}

void Tour::seeGame() {
    waitFor("the game", [] {
        const MainGUI* const gui = World::sharedInstance()->gui();
        return gui && gui->getState() == MainGUI::Normal && VeskoServer::shared()->serverTime > 0;
    });
}

void Tour::tap(const std::string& text) {
    GUILabel* label = nullptr;
    waitFor(text, [&] {
        const std::string shown = translate(text);
        label = find<GUILabel>(
            scene(), [&](GUILabel& it) { return it.getString() == shown; }, true);
        return label != nullptr;
    });
    touch(*label);
}

void Tour::type(const std::string& placeholder, const std::string& text) {
    GUITextEdit* field = nullptr;
    waitFor(placeholder, [&] {
        const std::wstring shown = World::sharedInstance()->translate_w(placeholder);
        field = find<GUITextEdit>(
            scene(), [&](GUITextEdit& it) { return it.getPlaceHolder() == shown; }, true);
        return field != nullptr;
    });
    touch(*field);
    Screen::shared().type(text);
    host->frame();
}

void Tour::closeAlert() {
    GUIAlert* const alert = find<GUIAlert>(scene(), [](GUIAlert&) { return true; });
    touch(*find<GUISpriteButton>(alert, [](GUISpriteButton&) { return true; }));
    play(0.5);  // a button that was touched just now would take the next touch for a double click
}

/// With its first button.
void Tour::answerAlert() {
    GUIAlert* const alert = find<GUIAlert>(scene(), [](GUIAlert&) { return true; });
    touch(*find<GUISetButton>(alert, [](GUISetButton&) { return true; }));
}

void Tour::touch(const Node& node) {
    const engine::Size size = node.getContentSize();
    const engine::Point at = Screen::shared().toView(node.toWorld({size.width / 2, size.height / 2}));
    Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
    host->frame();
    Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
    lastDeed = Clock::now();
    host->frame();
    host->frame();  // the widget's owner hears of it now
}

void Tour::takePicture(const std::string& name) {
    const std::chrono::duration<double> time = Clock::now() - lastDeed;
    char number[8];
    std::snprintf(number, sizeof number, "%02d-", ++count);
    const std::string file = pictures + "/" + number + name + ".png";
    if (!host->savePicture(file)) throw std::runtime_error("can't write " + file);
    std::printf("%s after %.1f s\n", file.c_str(), time.count());
    std::fflush(stdout);
}

// Time

void Tour::order(const std::string& order) {
    const auto& server = Vesko::Shard::Default::getDescriptions().getPrimaryDescription();
    VeskoServer::shared()->sendGenericGetRequest("http://" + server.game_domain + "/control/" + order);
    play(0.5);
}

void Tour::play(double seconds) {
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    while (Clock::now() < end) {
        host->frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
}

void Tour::waitFor(const std::string& what, const std::function<bool()>& isTrue) {
    const auto end = Clock::now() + Patience;
    while (!isTrue()) {
        if (Clock::now() > end) {
            host->savePicture(pictures + "/lost.png");
            throw std::runtime_error("the tour waits in vain: " + what);
        }
        play(0.01);
    }
}

}  // namespace desktop
