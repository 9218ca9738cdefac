#include <gmock/gmock.h>

#include "desktop/java_vm.h"
#include "game/data/money.h"
#include "game/windows/economy/chest_bonus_icon.h"
#include "game/windows/economy/daily_bonus_window.h"
#include "tests/windows/economy/reading.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

TEST(OnlineBonus, IsTakenWhenItsTimeHasCome) {
    GameStage stage;
    GUIChestBonusIcon& chest = *stage.screen.getChestBonusIcon();
    stage.hear("userInfo", {{"onlineBonus", rows({{"id", 2L}, {"time", stage.clock + 61.5}})}});
    EXPECT_THAT(GameStage::texts(&chest), ElementsAre("1 мин. 1 сек."));
    stage.picture("chest_waiting");
    stage.tap(&chest);
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("вы получите щедрую награду")));
    EXPECT_THAT(stage.sent(), IsEmpty());
    stage.screen.window(MainGUI::Window::Info)->close();

    stage.clock += 61;
    stage.run(0.1f);
    EXPECT_THAT(GameStage::texts(&chest), ElementsAre("Можно собрать"));
    stage.picture("chest_ready");
    stage.tap(&chest);
    EXPECT_THAT(stage.sent(), ElementsAre("getBonus type=online"));
    EXPECT_FALSE(chest.getIsOpen());
    stage.reply("getBonus", {{"status", false}, {"error", "Рано"}});
    EXPECT_TRUE(chest.getIsOpen()) << "a refusal costs nothing";

    stage.screen.setState(MainGUI::Fight);
    stage.hear("userInfo", {{"onlineBonus", rows({{"id", 3L}, {"time", stage.clock}})}});
    EXPECT_FALSE(chest.getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_TRUE(chest.getIsOpen());

    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.run(0.5f);
    stage.tap(&chest);
    stage.reply("getBonus");
    stage.hear("userInfo", {{"onlineBonus", rows({{"id", 4L}, {"time", stage.clock + 60}})}});
    stage.run(0.5f);
    ASSERT_TRUE(chest.getIsOpen());
    stage.tapAtOnce(&chest);
    EXPECT_FALSE(stage.screen.window(MainGUI::Window::Info)->getIsOpen()) << "he wanted the reward";
}

TEST(DailyBonus, WaitsForTheEndOfAFight) {
    GameStage stage;
    GUIDailyBonusWindow& gift = *stage.screen.getDailyBonusWindow();
    const auto due = [&](long day) {
        stage.hear("userInfo", {{"dailyBonus", rows({{"id", day}, {"time", stage.clock - 1}})}});
        stage.run(0.1f);
    };
    gift.close();
    stage.screen.setState(MainGUI::Fight);
    due(2);
    EXPECT_FALSE(gift.getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_TRUE(gift.getIsOpen());
    stage.screen.setState(MainGUI::Fight);
    stage.screen.setState(MainGUI::Normal);
    EXPECT_TRUE(gift.getIsOpen()) << "nobody has taken it yet";
    stage.tap("Забрать бонус");
    EXPECT_THAT(stage.sent(), Contains("getDailyBonus"));
    EXPECT_FALSE(gift.getIsOpen());
    stage.reply("getDailyBonus", {{"status", false}, {"error", "Сервер занят"}});
    EXPECT_TRUE(gift.getIsOpen()) << "a refusal costs nothing";
    stage.picture("daily_refused");
    EXPECT_THAT(stage.texts(stage.screen.window(MainGUI::Window::Alert)),
                Contains(HasSubstr("Сервер занят")));
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.tap("Забрать бонус");
    stage.reply("getDailyBonus");
    EXPECT_FALSE(gift.getIsOpen());

    due(99);
    EXPECT_TRUE(gift.getIsOpen());
    EXPECT_THAT(GameStage::texts(&gift), Contains(HasSubstr("1 день"))) << "no such day";
}

TEST(DailyBonus, IsOfferedWhenItFallsDue) {
    GameStage stage;
    GUIDailyBonusWindow& gift = *stage.screen.getDailyBonusWindow();
    gift.close();
    stage.hear("userInfo", {{"dailyBonus", rows({{"id", 2L}, {"time", stage.clock + 100}})}});
    stage.run(1);
    EXPECT_FALSE(gift.getIsOpen());
    stage.clock += 100;
    stage.run(0.1f);
    EXPECT_TRUE(gift.getIsOpen());
}

TEST(DailyBonus, CanBeReadOnEveryScreen) {
    for (const int height : {768, 600}) {
        GameStage stage(MainGUI::Normal, 1024, height);
        for (const std::string language : {"ru", "en", "de"}) {
            speak(stage, language);
            stage.hear("userInfo", {{"dailyBonus", rows({{"id", 3L}, {"time", stage.clock - 1}})}});
            const std::string name = "daily_" + language + "_" + std::to_string(height);
            stage.picture(name);
            EXPECT_THAT(textsOutside(*stage.screen.getDailyBonusWindow()), IsEmpty()) << name;
            stage.screen.getDailyBonusWindow()->close();
            stage.hear("userInfo", {{"dailyBonus", rows({{"id", 6L}, {"time", stage.clock - 1}})}});
            stage.picture(name + "_day6");
        }
    }
}

}  // namespace
