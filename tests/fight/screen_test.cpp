// What a player sees and does in a fight, against the playground's server.

#include <algorithm>

#include "game/data/spells.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/fight/view/controls/fight_vurodu_control.h"
#include "game/fight/view/scene/model_mc.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/windows/items/cells/cell.h"
#include "paths.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

const std::function<ModelMc*()> realFigures = ModelMc::maker();

class FightScreen : public OnTheServer {
protected:
    FightScreen() { ModelMc::maker() = realFigures; }

    bool playUntil(const std::function<bool()>& isTrue) {
        return OnTheServer::playUntil(
            isTrue, 0.05f, [] {}, 250);
    }
    void play(float seconds) {
        for (; seconds > 0; seconds -= 0.04f) frame(0.04f);
    }

    template <class T>
    static T* find(engine::Node* node, const std::function<bool(const T&)>& fits) {
        const auto* const widget = dynamic_cast<GUIWidget*>(node);
        if (!node->getIsVisible() || (widget && (widget->getIsHidden() || !widget->getIsEnabled())))
            return nullptr;
        if (T* const found = dynamic_cast<T*>(node); found && fits(*found)) return found;
        for (const auto& child : node->children())
            if (T* const found = find<T>(child.get(), fits)) return found;
        return nullptr;
    }
    template <class T>
    static T* find() {
        return find<T>(world().gui(), [](const T&) { return true; });
    }
    /// What can be read and pressed.
    static GUIWidget* text(const std::string& key) {
        const std::string shown = world().translate(key);
        return find<GUIWidget>(world().gui(), [&](const GUIWidget& it) {
            const auto* const button = dynamic_cast<const GUISetButton*>(&it);
            const auto* const label = dynamic_cast<const GUILabel*>(&it);
            return (label && label->getString() == shown) ||
                   (button && button->getContent() &&
                    GameStage::texts(button->getContent()) == std::vector{shown});
        });
    }

    static GUIWidget* prey() { return text(world().translate("Тушки животных") + ":"); }

    void tap(const engine::Node* node) {
        ASSERT_TRUE(node);
        const engine::Size size = node->getContentSize();
        const engine::Point at =
            engine::Screen::shared().toView(node->toWorld({size.width / 2, size.height / 2}));
        engine::Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
        frame();
        engine::Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
        play(0.1f);
    }
    /// As soon as it is there: on a slow machine a turn can pass meanwhile.
    template <class T>
    void press() {
        ASSERT_TRUE(playUntil([] { return find<T>() != nullptr; }));
        tap(find<T>());
    }
    void press(const std::string& key) {
        ASSERT_TRUE(playUntil([&] { return text(key) != nullptr; })) << key;
        play(0.6f);  // he sees it first
        tap(text(key));
    }
    void picture(const std::string& name) {
        frame();
        host->savePicture(std::string(SOURCE_DIR) + "/build/pictures/fight_" + name + ".png");
    }

    /// What the fight's screen says, but for numbers and stances: those depend on who strikes first.
    static std::vector<std::string> words() {
        auto texts = GameStage::texts(world().gui()->window(MainGUI::Window::FightWidgets));
        std::erase_if(texts, [](const std::string& text) {
            return text.find_first_of("0123456789") != text.npos ||
                   std::ranges::any_of(world().stands,
                                       [&](const auto& it) { return it.second.title == text; });
        });
        return texts;
    }

    /// Strikes until the fight is over. Answers how often.
    int fightOn() {
        int blows = 0;
        const auto canStrike = [&] { return !fight.inFight() || find<GUIPersAttackButton>(); };
        while (fight.inFight() && blows < 60 && playUntil(canStrike) && fight.inFight()) {
            tap(find<GUIPersAttackButton>());
            ++blows;
        }
        return blows;
    }
    void change(long fighter, const std::string& how) {
        server.control("fighter?id=" + std::to_string(fighter), how);
    }
};

/// The last fight goes on after a lost connection, and none of them changes what the next one looks like.
TEST_F(FightScreen, ThePlayerWinsThreeTimesSkinsTheWolvesAndWalksOn) {
    enter();
    const auto hisTurn = [] { return screen() == MainGUI::Fight && find<GUIPersAttackButton>(); };
    std::vector<std::string> first;
    for (int number = 1; number <= 3; ++number) {
        server.control("clock?forward=31");  // the next wolf
        attackWolf();
        ASSERT_TRUE(playUntil(hisTurn));
        play(1);
        picture("turn_" + std::to_string(number));
        if (number == 3) {
            server.control("event", R"({"evt": "newLogin"})");
            press("Востановить");
            ASSERT_TRUE(playUntil(hisTurn));
            play(1);
            picture("turn_after_reconnection");
        }
        const auto shown = words();
        if (number == 1) first = shown;
        EXPECT_EQ(shown, first);

        press<GUIPersAttackButton>();
        play(0.8f);
        picture("blow");
        EXPECT_GT(fightOn(), 0);
        ASSERT_TRUE(playUntil([] { return prey() != nullptr; }));
        play(0.5f);
        picture("results");
        tap(find<GUICell>(world().gui()->window(MainGUI::Window::FightResults),
                          [](const GUICell& it) { return it.getPlace().empty(); }));
        ASSERT_TRUE(playUntil([] { return !prey(); }));
        picture("skinned");
        press("Закрыть");
        EXPECT_EQ(screen(), MainGUI::Normal);
    }
    EXPECT_THAT(complaints, IsEmpty());
}

/// Nobody tells them again.
TEST_F(FightScreen, ALostLineDoesntCostTheResults) {
    enter();
    for (const bool isReading : {false, true}) {
        server.control("clock?forward=31");  // the next wolf
        attackWolf();
        ASSERT_TRUE(playUntil([] { return find<GUIPersAttackButton>(); }));
        change(-1, R"({"hp": 1})");
        press<GUIPersAttackButton>();
        ASSERT_TRUE(playUntil([&] { return isReading ? prey() != nullptr : fight.getPrepareFinish(); }));
        play(0.2f);
        EXPECT_EQ(fight.inFight(), !isReading) << "the last blow is still shown";
        server.control("event", R"({"evt": "newLogin"})");
        play(1);
        press("Востановить");
        play(3);
        EXPECT_TRUE(prey());
        picture(isReading ? "results_kept" : "results_after_reconnection");
        world().gui()->window(MainGUI::Window::FightResults)->close();
        play(0.1f);
        EXPECT_EQ(screen(), MainGUI::Normal);
    }
}

TEST_F(FightScreen, WhoLeavesInTheMiddleOfABlowComesBackIntoTheFight) {
    enter();
    attackWolf();
    ASSERT_TRUE(playUntil([] { return find<GUIPersAttackButton>(); }));
    change(-1, R"({"hp": 900, "maxHp": 900})");
    server.control("late?seconds=2&cmd=castSpell");
    press<GUIPersAttackButton>();
    play(0.3f);
    world().resetForLogin();
    logIn(Rowan);
    ASSERT_TRUE(playUntil([] { return find<GUIPersAttackButton>(); }));
    EXPECT_EQ(screen(), MainGUI::Fight);
    EXPECT_THAT(complaints, IsEmpty());
}

class WhileTheArenaLoads : public FightScreen {
protected:
    void breakTheLine() {
        enter();
        play(1);  // the files of the moor are here
        server.control("late?seconds=8&kind=file&times=20");
        attackWolf();
        ASSERT_TRUE(playUntil([this] { return fight.getStarted(); }));
        server.control("event", R"({"evt": "newLogin"})");
    }
    static bool isHeld() { return world().gui()->window(MainGUI::Window::LoaderGear)->getIsOpen(); }
    void restore() {
        press("Востановить");
        play(20);
    }
};

TEST_F(WhileTheArenaLoads, ALostLineLeadsBackIntoTheFight) {
    breakTheLine();
    restore();
    EXPECT_EQ(screen(), MainGUI::Fight);
    press<GUIPersAttackButton>();
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(WhileTheArenaLoads, ALostLineLeadsBackIntoTheAreaWhenTheFightIsOver) {
    breakTheLine();
    change(Rowan, R"({"hp": 0})");
    server.control("as?nick=Rowan", R"({"cmd": "fightUnbind"})");
    restore();
    EXPECT_EQ(screen(), MainGUI::Normal);
    picture("over_before_its_arena");
    EXPECT_THAT(complaints, IsEmpty());
}

/// He is attacked while the last blow of another fight is shown, and loses.
TEST_F(WhileTheArenaLoads, NobodyWaitsForThatOfAFightThatIsOverBeforeItsTurn) {
    enter();
    attackWolf();
    ASSERT_TRUE(playUntil([] { return find<GUIPersAttackButton>(); }));
    change(-1, R"({"hp": 1})");
    press<GUIPersAttackButton>();
    ASSERT_TRUE(playUntil([&] { return fight.getPrepareFinish(); }));
    server.control("late?seconds=20&kind=file&times=20");
    for (const char* const hero : {"Rowan", "Pebble"})
        server.control(std::string("player?nick=") + hero, R"({"areaId": 6})");
    server.control("as?nick=Pebble", R"({"cmd": "attackUser", "nick": "Rowan"})");
    for (const char* const hero : {"Rowan", "Pebble"})
        server.control(std::string("as?nick=") + hero, R"({"cmd": "fightReady"})");
    change(Rowan, R"({"hp": 1})");
    server.control("as?nick=Pebble", R"({"cmd": "castSpell", "srcId": 1, "srcType": 6, "targetId": 101})");
    const std::string first = fight.getId();
    ASSERT_TRUE(playUntil([&] { return fight.getId() != first && !queue.getCommandCount(); }));
    EXPECT_FALSE(fight.inFight());
    EXPECT_FALSE(isHeld());
}

/// The loader takes all touches. And when the arena comes, it opens no empty fight.
TEST_F(WhileTheArenaLoads, WhoseFightIsOverWaitsForItNoLonger) {
    enter();
    play(1);
    server.control("late?seconds=20&kind=file&times=20");
    server.control("late?seconds=5&cmd=fightReady");
    attackWolf();
    ASSERT_TRUE(playUntil([this] { return fight.getStarted(); }));
    EXPECT_TRUE(isHeld());
    change(-1, R"({"hp": 1})");
    server.control("as?nick=Rowan", R"({"cmd": "fightReady"})");
    server.control("as?nick=Rowan", R"({"cmd": "castSpell", "srcId": 1, "srcType": 6, "targetId": -1})");
    play(1);
    EXPECT_FALSE(isHeld());
    EXPECT_THAT(GameStage::texts(world().gui()->window(MainGUI::Window::NotificationItems)),
                Contains(HasSubstr("Rowan and Moor wolf")))
        << "how it ended";
    play(22);
    EXPECT_EQ(screen(), MainGUI::Normal);
}

/// He falls, steers his dragon, and leaves when that has fallen, too.
TEST_F(FightScreen, TheDeadHaveAWayOn) {
    enter(600);
    attackWolf();
    ASSERT_TRUE(playUntil([] { return find<GUIPersAttackButton>() != nullptr; }));
    change(fight.getEnemyInfo()->getId(), R"({"hp": 900, "maxHp": 900})");
    press("призвать дракона");
    ASSERT_TRUE(playUntil([&] { return fight.getObsInfo() != nullptr; }));
    play(3);
    picture("dragon_600");
    change(Rowan, R"({"hp": 1})");
    press<GUIPersAttackButton>();
    ASSERT_TRUE(playUntil([] { return text("управлять драконом") != nullptr; }));
    play(1);
    picture("dead_600");
    press("управлять драконом");
    ASSERT_TRUE(playUntil([] { return find<GUIVuroduAttackButton>() != nullptr; }));
    play(1);
    picture("vurodu_600");
    change(fight.getSelfInfo()->getId(), R"({"hp": 1})");
    press<GUIVuroduAttackButton>();
    ASSERT_TRUE(playUntil([] { return text("выйти из боя") || text("Закрыть"); }));
    play(1);
    picture("fallen_600");
    if (GUIWidget* const leave = text("выйти из боя")) tap(leave);
    ASSERT_TRUE(playUntil([] { return text("Закрыть") != nullptr; }));
    play(1);
    picture("left_600");
    press("Закрыть");
    EXPECT_EQ(screen(), MainGUI::Normal);
    EXPECT_THAT(complaints, IsEmpty());
}
