/*
 * Plays the game's beginning as one fixed sequence of taps and awaited texts, with a numbered
 * picture at each station. The steps share one Person and one server, and each begins on the
 * screen where the one before it stopped, so their order can't change: registerGuest() needs the
 * guest whose time playAsGuest() let run out. Faults and delays are ordered from the server just
 * before the deed that is to meet them. A wait that fails ends the walk with an exception, after a
 * last picture.
 */
#include "desktop/tour.h"

#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>

#include "game/net/shard_descriptions.h"

namespace desktop {

namespace {

constexpr double WhileItLoads = 1;

Options withHome(Options options, const std::string& home) {
    options.home = home;
    return options;
}

}  // namespace

// The process number keeps tours that run side by side out of each other's folders. The class
// declares home before person, and must: person is built from it.
Tour::Tour(const Options& options, const std::string& pictures)
    : home(std::filesystem::temp_directory_path() / ("vesko-tour-" + std::to_string(getpid()))),
      pictures(pictures),
      person(withHome(options, home)) {
    std::filesystem::create_directories(pictures);
}

Tour::~Tour() {
    // The member person is destroyed only after this body, so without end() the game could still
    // use its files while they are removed.
    person.end();
    std::filesystem::remove_all(home);
}

// The way

void Tour::walk() {
    // Outside the try, because a picture needs the host, and there may be none until start() has
    // succeeded.
    person.start();
    try {
        walkOn();
    } catch (const std::exception&) {
        takePicture("lost");
        throw;
    }
}

void Tour::walkOn() {
    person.see("Авторизация");
    takePicture("login");
    meetFaults();
    makeAccount();
    makeHero();
    leaveAccount();
    playAsGuest();
    registerGuest();
    startWithUpdates();
}

void Tour::meetFaults() {
    // The server must know this address already: here only the password is wrong, and
    // makeAccount() counts on the address being taken.
    person.logIn("rowan@example.com", "guess");
    person.seeExactly(person.said("Wrong e-mail or password"));
    takePicture("wrong-password");
    person.closeAlert();

    person.order("down?seconds=2");
    person.tap("Войти в игру");
    person.see("Ошибка соединения");
    takePicture("server-down");
    person.closeAlert();
    // Lets the outage of two seconds pass before makeAccount() needs the server.
    person.play(2);
}

void Tour::makeAccount() {
    person.tap("Новый аккаунт");
    person.see("Условия обслуживания");
    person.type("e-mail", "rowan@example.com");
    person.type("пароль", "ember");
    takePicture("new-account");
    person.tap("Далее");
    person.seeExactly(person.said("This e-mail address is taken"));
    takePicture("account-taken");
    person.closeAlert();
    // Only the address is typed again; the step counts on the page still holding the password.
    person.type("e-mail", "ember@example.com");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    takePicture("faction");
}

void Tour::makeHero() {
    person.tap("Бренн");
    person.tap("женщина");
    person.tap("Далее");
    person.type("имя", "Rowan");
    takePicture("new-hero");
    person.tap("Далее");
    person.seeExactly(person.said("This name is taken"));
    takePicture("name-taken");
    person.closeAlert();

    person.tap("Изменить");
    person.see("Выберите сервер");
    takePicture("servers");
    // The nick is looked up in the shard descriptions and isn't one of the game's own texts, hence
    // tapExactly().
    person.tapExactly(Vesko::Shard::Default::getDescriptions().getDescriptions().at("slate").nick);
    person.tap("Далее");
    person.type("имя", "Ember");
    takePicture("other-server");
    // Must come before the tap that starts the loading. Without the delay the loading page could
    // be gone before it is seen.
    person.order("late?kind=file&seconds=1");
    person.tap("Далее");
    person.see("Загружается");
    takePicture("loading");
    person.seeGame();
    takePicture("game", WhileItLoads);
}

void Tour::leaveAccount() {
    person.order("event?evt=reset");
    person.see("В игре произошли изменения. Необходимо заново войти в игру.");
    takePicture("game-changed");
    // The answer leads to the heroes, not to the login page: the account is still logged in, and
    // has to be left by hand before a guest can start.
    person.answerAlert();
    person.see("Создать персонажа");
    takePicture("heroes");
    person.tap("Выход");
    person.see("Авторизация");
}

void Tour::playAsGuest() {
    person.tap("Быстрый старт");
    person.tap("Далее");
    person.seeGame();
    // The event ends the trial at once, so the tour needn't wait for it.
    person.order("event?evt=guestExceeded");
    person.see("Время пробного периода вышло, чтобы продожить игру Вам необходимо зарегистрироваться.");
    takePicture("guest-time-over");
    person.tap("Зарегистрироваться");
}

void Tour::registerGuest() {
    person.see("Имя персонажа");
    takePicture("guest-registration");
    // Goes back once to picture the guest's own page, then reaches the registration from there.
    person.tap("Назад");
    person.see("Управление персонажем");
    takePicture("guest");
    person.tap("Регистрация");
    person.type("e-mail", "guest@example.com");
    person.type("пароль", "willow");
    person.type("имя", "Saffron");
    person.tap("Далее");
    person.seeGame();
}

void Tour::startWithUpdates() {
    person.order("error?kind=auth&times=3");  // as often as the game tries by itself
    person.end();
    person.start();
    person.see("Ошибка соединения");
    person.closeAlert();
    takePicture("no-connection");
    person.tap("Попробовать войти еще раз");
    person.see("Создать персонажа");
    person.order("late?kind=file&seconds=0.3&times=8");
    person.tap("Войти в игру");
    person.see("Загрузить обновления позже");
    takePicture("updates");
    person.seeGame();
    takePicture("game-again", WhileItLoads);
}

void Tour::takePicture(const std::string& name, double rest) {
    // Read before the rest is played, so that the printed time tells how long the screen took to
    // come, without the rest.
    const double time = person.timeSinceLastTouch();
    person.play(rest);
    const std::string number = std::to_string(++count);
    // The zero keeps the files in order when sorted by name: the ninth is "09-servers.png", the
    // tenth "10-other-server.png".
    const std::string file = pictures + (count < 10 ? "/0" : "/") + number + "-" + name + ".png";
    if (!person.game().savePicture(file)) throw std::runtime_error("can't write " + file);
    std::printf("%s after %.1f s\n", file.c_str(), time);
    // Shows each line at once, even when the output goes to a pipe or a file.
    std::fflush(stdout);
}

}  // namespace desktop
