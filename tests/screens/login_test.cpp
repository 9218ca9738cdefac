#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <filesystem>

#include "desktop/person.h"
#include "desktop/tour.h"
#include "engine/clock.h"
#include "game/app/world.h"
#include "game/core/amf.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/net/vesko_server.h"
#include "game/screens/login/frame.h"
#include "game/screens/login/server_key.h"
#include "game/screens/main/main_gui.h"
#include "paths.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/home.h"
#include "tests/stage/server.h"

using testing::AllOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

/// Somebody at the login, with a server that listens.
class Login : public testing::Test {
protected:
    Login() { setenv("SDL_AUDIODRIVER", "dummy", 1); }

    desktop::Options options() const {
        desktop::Options result;
        result.offScreen = result.unseen = true;
        result.packages = {server.package(), PACKAGE_DIR};
        result.home = home.path;
        result.language = "en";
        return result;
    }
    std::string requests() { return server.control("received?kind=auth"); }
    /// Who has a hero, and no account. The next start finds him.
    void beAGuest() {
        person.start();
        person.tap("Быстрый старт");
        person.tap("Далее");
        person.seeGame();
        person.end();
    }

    /// The account that the next start finds.
    core::Amf savedLogin() const {
        core::Amf file;
        file.load(savedLoginPath());
        return file;
    }
    void saveLogin(const core::Amf& file) const {
        std::filesystem::create_directories(home.path + "/cache");
        ASSERT_TRUE(file.save(savedLoginPath()));
    }
    std::string savedLoginPath() const { return home.path + "/cache/authentication.amf"; }

    Home home;
    Server server;
    desktop::Person person{options()};
};

core::Amf makeSavedLogin(long version, const std::string& email) {
    core::Amf file;
    file["version"] = version;
    file["data"]["email"] = email;
    file["data"]["cookies"]["sid"] = "outdated";
    return file;
}

}  // namespace

TEST(LoginNames, OfFactionsAndServersComeWithPictures) {
    using namespace Modules::Login;
    const GameStage stage;
    for (const Kind kind : {Kind::Korim, Kind::Brenn}) {
        EXPECT_THAT(kindText(kind), HasSubstr(kindShortText(kind)));
        EXPECT_GT(GUISprite::spriteWithName(kindIcon(kind))->getWidth(), 0);
        for (const std::string& skin : {kindButtonBigTileset(kind), kindButtonBigLightTileset(kind)})
            EXPECT_GT(Tileset::tilesetWithPattern(0, skin)->getTilesetHeight(), 0);
    }
    EXPECT_EQ(localizedServerName(ServerKey::European), "европейский сервер");
    EXPECT_THAT(localizedServerImage(ServerKey::European), HasSubstr("/login/logo_server_"));

    const long newer = 7;  // what this client doesn't know yet
    EXPECT_EQ(kindText(Kind(newer)) + kindIcon(Kind(newer)) + kindButtonBigTileset(Kind(newer)), "");
    EXPECT_EQ(localizedServerName(ServerKey(newer)) + localizedServerImage(ServerKey(newer)), "");
}

TEST_F(Login, EachPageLeadsOnUntilTheGame) {
    desktop::Tour tour(options(), SOURCE_DIR "/build/pictures/checked");
    EXPECT_NO_THROW(tour.walk());
}

TEST_F(Login, RemembersTheAccountUntilThePlayerLeavesIt) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.see("Создать персонажа");
    EXPECT_FALSE(person.sees("Войти в игру")) << "which of three heroes?";
    person.tapExactly("Sorrel");
    EXPECT_TRUE(person.sees("Войти в игру"));

    const core::Amf saved = savedLogin();
    EXPECT_EQ(long(saved["version"]), 2);
    EXPECT_EQ(std::string(saved["data"]["email"]), "rowan@example.com");
    EXPECT_FALSE(std::string(saved["data"]["cookies"]["sid"]).empty());
    struct stat file {};
    ASSERT_EQ(stat(savedLoginPath().c_str(), &file), 0);
    EXPECT_EQ(file.st_mode & 0777, 0600u) << "the cookies are as good as the password";

    person.end();
    person.start();
    person.seeExactly("Sorrel");
    person.tap("Выход");
    person.see("Авторизация");
    EXPECT_FALSE(std::filesystem::exists(savedLoginPath()));

    person.tap("Новый аккаунт");
    person.type("e-mail", "new@example.com");
    person.type("пароль", "secret");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    EXPECT_EQ(std::string(savedLogin()["data"]["email"]), "new@example.com");
    person.tap("Далее");
    person.type("имя", "Newcomer");
    person.tap("Далее");
    person.seeGame();
    EXPECT_EQ(std::string(savedLogin()["data"]["email"]), "new@example.com") << "he went to the old account";
}

TEST_F(Login, AsksForThePasswordWhenTheSavedLoginIsOfNoUse) {
    const struct {
        core::Amf file;
        bool stays;
        const char* message;
    } cases[] = {{makeSavedLogin(1, "rowan@example.com"), false, ""},
                 {makeSavedLogin(2, ""), true, ""},
                 {makeSavedLogin(2, "rowan@example.com"), true, "Log in again"}};
    for (const auto& it : cases) {
        saveLogin(it.file);
        person.start();
        if (*it.message) {
            person.seeExactly(it.message);
            person.closeAlert();
        }
        person.see("Ваш пароль");
        EXPECT_FALSE(person.sees("Попробовать войти еще раз"));
        EXPECT_EQ(std::filesystem::exists(savedLoginPath()), it.stays);
        person.end();
    }
}

TEST_F(Login, TriesTheSavedLoginAgainAfterALostConnection) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.see("Создать персонажа");
    person.end();

    server.control("error?kind=auth&times=3");  // as often as the game tries by itself
    person.start();
    person.see("Ошибка соединения");
    EXPECT_TRUE(person.sees("Ошибка сервера")) << "names of errors are for the log";
    person.closeAlert();
    person.tap("Попробовать войти еще раз");
    person.see("Создать персонажа");
}

TEST_F(Login, BringsAGuestBackToHisHeroAfterALostConnection) {
    beAGuest();

    const struct {
        const char *fault, *message, *way;
    } cases[] = {
        {"down?seconds=5", "Ошибка соединения", "Быстрый старт"},
        {"error?kind=auth&times=3", "Ошибка соединения", "Новый аккаунт"},
        {"error?kind=auth&times=3", "Ошибка соединения", "Войти в игру"},
        {"cut?kind=auth", "Ошибка сервера", "Быстрый старт"}};  // as good as a page of somebody else's
    for (const auto& [fault, message, way] : cases) {
        server.control(fault);
        person.start();
        person.see(message);
        person.closeAlert();
        person.play(2);
        person.tap(way);
        person.see("Управление персонажем");
        person.end();
    }

    saveLogin(makeSavedLogin(2, "guest@example.com"));  // which the server doesn't know any more
    server.control("error?kind=auth&times=3");
    person.start();
    person.see("Ошибка соединения");
    person.closeAlert();
    person.tap("Быстрый старт");
    person.seeExactly("Log in again");
    person.closeAlert();
    person.tap("Быстрый старт");
    person.see("Выберите фракцию и пол");
}

TEST_F(Login, TriesThePasswordAgainOnceTheSavedLoginWasRefused) {
    saveLogin(makeSavedLogin(2, "rowan@example.com"));
    person.start();
    person.seeExactly("Log in again");
    person.closeAlert();
    server.control("error?kind=auth&times=3");
    person.logIn("rowan@example.com", "rowan");
    person.see("Ошибка соединения");
    person.closeAlert();
    EXPECT_FALSE(person.sees("Попробовать войти еще раз"));
    person.play(0.5);
    person.tap("Войти в игру");
    person.see("Создать персонажа");
}

TEST_F(Login, LogsInWhoeverTypesAPasswordAlsoWhenAnotherIsSaved) {
    beAGuest();
    server.control("error?kind=auth&times=3");
    person.start();
    person.see("Попробовать войти еще раз");
    person.closeAlert();
    person.play(0.5);
    person.logIn("rowan@example.com", "Rowan");
    person.seeExactly("Wrong e-mail or password");
    person.closeAlert();
    EXPECT_TRUE(person.sees("Попробовать войти еще раз")) << "the guest can still come back";
    person.play(0.5);
    person.logIn("rowan@example.com", "rowan");
    person.seeExactly("Sorrel");
}

TEST_F(Login, KeepsAGuestWhoHearsNothingOfHisRegistration) {
    beAGuest();

    person.start();
    person.tap("Регистрация");
    person.type("e-mail", "new@example.com");
    person.type("пароль", "secret");
    person.type("имя", "Saffron");
    server.control("drop?kind=auth");
    person.tap("Далее");
    person.see("Ошибка соединения");
    for (int i = 0; i < 2; ++i) {
        person.end();
        person.start();
        person.seeExactly("Saffron");
    }
}

TEST_F(Login, ForgetsTheQuickStartOnTheWayBack) {
    person.start();
    person.tap("Быстрый старт");
    person.tap("Назад");
    person.tap("Новый аккаунт");
    person.type("e-mail", "new@example.com");
    person.type("пароль", "secret");
    person.tap("Я согласен с политикой конфиденциальности и условиями обслуживания");
    person.tap("Далее");
    person.see(
        "Вы должны согласиться с Политикой конфиденциальности и Условиями обслуживания для регистрации.");
    EXPECT_THAT(requests(), IsEmpty());
    person.closeAlert();
    person.tap("Я согласен с политикой конфиденциальности и условиями обслуживания");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Далее");
    person.see("Имя персонажа");
    EXPECT_THAT(requests(), Not(HasSubstr("createGuest")));
}

TEST_F(Login, LeavesAnAccountWithALongAddress) {
    person.start();
    person.tap("Новый аккаунт");
    person.type("e-mail", std::string(60, 'm') + "@example.com");
    person.type("пароль", "secret");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Назад");
    person.tap("Выход");
    person.see("Политика конфиденциальности");
}

TEST_F(Login, TakesAnAddressWithoutTheBlankThatAKeyboardAdds) {
    person.start();
    person.tap("Новый аккаунт");
    person.type("e-mail", "New@example.com ");
    person.type("пароль", "secret ");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Назад");
    person.tap("Выход");
    person.tap("Назад");
    person.logIn("new@example.com", "secret ");
    person.see("Выберите фракцию и пол");
}

TEST_F(Login, LeavesNoPasswordBehind) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.tap("Выход");
    person.see("Ваш пароль");
    person.play(0.5);  // nobody taps a button that has just appeared
    person.tap("Войти в игру");
    person.seeExactly("Wrong e-mail or password");
    person.closeAlert();

    person.tap("Новый аккаунт");
    person.type("e-mail", "new@example.com");
    person.type("пароль", "secret");
    person.tap("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Назад");
    person.tap("Выход");
    person.see("Политика конфиденциальности");
    EXPECT_FALSE(person.seesExactly("secret"));
}

TEST_F(Login, KeepsTheNameWhileAnotherServerIsChosen) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.tap("Создать персонажа");
    person.tap("Далее");
    person.type("имя", "Fernanda");
    person.tap("Изменить");
    person.tapExactly("Still Water");
    person.tap("Далее");
    person.seeExactly("Still Water");
    person.tap("Далее");
    person.seeGame();
    EXPECT_THAT(requests(), HasSubstr("Fernanda"));
}

TEST_F(Login, RegistersAGuestWithTheSocialNetwork) {
    beAGuest();

    person.start();
    person.tap("Регистрация");
    person.see("Ваш пароль");
    World::sharedInstance()->gui()->getLoginFrameIntrusivePtr()->guestPostRegisterFacebookStep0();
    person.play(0.1);
    EXPECT_FALSE(person.sees("Ваш пароль"));
    person.type("имя", "Saffron");
    person.tap("Далее");
    person.seeGame();
    EXPECT_THAT(requests(), AllOf(HasSubstr(R"("appCode": "fbMob")"), HasSubstr("player@example.com")));
}

TEST_F(Login, KeepsTheLineOfAStepThatIsTriedAgain) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.tapExactly("Sorrel");
    server.control("error?kind=file&times=3");
    person.tap("Войти в игру");
    person.see("Востановить");
    server.control("late?kind=file&seconds=3");
    person.answerAlert();
    person.play(0.5);
    const std::vector<std::string> lines = GameStage::texts(World::sharedInstance()->gui());
    EXPECT_EQ(std::ranges::count_if(
                  lines, [](auto& line) { return line.starts_with(TRANSLATE("Загружается") + ":"); }),
              1);
    EXPECT_EQ(std::ranges::count_if(
                  lines, [](auto& line) { return line.starts_with(TRANSLATE("Загружено") + ":"); }),
              0);
    person.seeGame();
}

TEST_F(Login, LetsUpdatesWait) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.enterAs("Sorrel");
    person.seeGame();
    person.end();

    person.start();
    person.see("Создать персонажа");
    server.control("received");
    server.control("late?kind=file&seconds=0.5&times=30");
    person.enterAs("Sorrel");
    person.tap("Загрузить обновления позже");
    person.seeGame();
    const std::string files = server.control("received?kind=file");
    EXPECT_THAT(files, HasSubstr("clothes/"));
    EXPECT_THAT(files, Not(HasSubstr("looks/"))) << "the rest was to come later";
}

namespace {

/// A server that is gone at the wrong moment costs a message and another try, and makes nothing twice.
class Outage : public Login {
protected:
    /// He presses while nobody listens, and again when somebody does.
    void tapTwice(const std::string& button) {
        server.control("down?seconds=1");
        person.tap(button);
        person.see("Ошибка соединения");
        person.closeAlert();
        person.play(1.5);
        person.tap(button);
    }
    /// What the server tells arrives, however often he has to restore the connection.
    void hearNews(long level) {
        server.control("player", "{\"level\": " + std::to_string(level) + "}");
        const auto end = engine::Clock::now() + std::chrono::seconds(30);
        while (World::sharedInstance()->user()->level != level) {
            ASSERT_LT(engine::Clock::now(), end) << "no news";
            if (person.sees("Востановить")) person.answerAlert();
            person.play(0.05);
        }
    }
    /// How often something was asked for.
    static size_t count(const std::string& requests, const std::string& action) {
        size_t times = 0;
        for (size_t at = requests.find(action); at != std::string::npos; at = requests.find(action, at + 1))
            ++times;
        return times;
    }
};

}  // namespace

TEST_F(Outage, AtAnyStepOfANewAccountMakesOneAccountAndOneHero) {
    person.start();
    person.tap("Новый аккаунт");
    person.type("e-mail", "new@example.com");
    person.type("пароль", "secret");
    tapTwice("Далее");
    person.see("Выберите фракцию и пол");
    person.tap("Далее");
    person.type("имя", "Newcomer");
    tapTwice("Далее");
    person.see("Загружается");
    server.control("down?seconds=2");
    person.see("Востановить");
    person.play(2.5);
    person.answerAlert();
    person.seeGame();
    hearNews(7);
    const std::string asked = requests();
    EXPECT_EQ(count(asked, "createAccount"), 1u);
    EXPECT_EQ(count(asked, "createUser"), 1u);

    const auto end = engine::Clock::now() + std::chrono::seconds(60);
    while (!person.sees("Востановить")) {
        ASSERT_LT(engine::Clock::now(), end) << "half of the news is missing, and nobody notices";
        server.control("cut?kind=poll");
        server.control("event?evt=chatMessage");
        person.play(1);
    }
    person.answerAlert();
    hearNews(8);
}

TEST_F(Outage, MakesOneGuest) {
    person.start();
    person.tap("Быстрый старт");
    tapTwice("Далее");
    person.seeGame();
    hearNews(2);
    EXPECT_EQ(count(requests(), "createGuest"), 1u);
}

TEST_F(Outage, LeavesAWayOnHoweverTheServerRefuses) {
    const auto isBack = [] {
        return VeskoServer::shared()->getSession() && World::sharedInstance()->user()->level;
    };
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.tapExactly("Sorrel");
    server.control("refuse?kind=command&cmd=enter&error=Not%20today");
    person.tap("Войти в игру");
    person.seeExactly("Not today");
    person.tap("Востановить");
    person.waitFor("the game", isBack);

    server.control("event?evt=newLogin");
    person.see("Потеряно соединение с сервером. Нажмите восстановить.");
    server.control("refuse?error=Unauthorized%20request");
    person.tap("Востановить");
    person.see("Не удалось авторизоваться");
    person.tap("Заново войти в игру");
    person.see("Создать персонажа");
}

TEST_F(Outage, BringsBackTheHeroWhoWasPlayed) {
    person.start();
    person.logIn("rowan@example.com", "rowan");
    person.tapExactly("Sorrel");
    server.control("refuse?error=Banned");
    person.tap("Войти в игру");
    person.seeExactly("Banned");
    person.closeAlert();
    person.tap("Создать персонажа");
    person.tap("Далее");
    person.type("имя", "Fernanda");
    person.tap("Далее");
    const auto isBack = [] { return !World::sharedInstance()->user()->nick.empty(); };
    person.waitFor("the game", isBack);
    World::sharedInstance()->user()->nick.clear();
    server.control("event?evt=newLogin");
    person.tap("Востановить");
    person.waitFor("the game", isBack);
    EXPECT_EQ(World::sharedInstance()->user()->nick, "Fernanda");
}
