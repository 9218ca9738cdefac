// A new hero's way, against a real server.

#include "game/data/bots.h"
#include "game/data/collections.h"
#include "game/data/vurodu.h"
#include "game/events/base_event.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/net/vesko_server.h"
#include "game/net/vesko_server_listener.h"
#include "game/screens/login/frame.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/book/book_window.h"
#include "game/windows/character/book/spell_data.h"
#include "game/windows/character/collections/collection_ready_window.h"
#include "game/windows/character/collections/collections_window.h"
#include "game/windows/character/user_info_frame.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"
#include "game/windows/character/vurodu/vurodu_rename_window.h"
#include "game/windows/items/cells/item_cell.h"
#include "tests/app/phone.h"
#include "tests/stage/game_stage.h"
#include "tests/stage/server.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

/// Waits for one event among many.
struct Mark final : VeskoServerListener {
    void onServerEvent(BaseEvent* event, engine::Array*) override {
        came = came || event->getFromAmf("mark").isset("here");
    }
    void onServerError(long, const std::string&) override {}

    bool came = false;
};

class NewHero : public Phone {
protected:
    using Clock = engine::Clock;

    void play() {
        start({server.package(), PACKAGE_DIR});
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto frame = logIn();
        using namespace Modules::Login;
        frame->actionCreateUser("Bracken", Kind::Korim, Gender::Man, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !user().nick.empty(); }));
        rest();
        const GUIWidget* const loader = gui().window(MainGUI::Window::LoaderTimer);
        ASSERT_TRUE(soon([&] { return !loader->getIsOpen(); })) << "nothing can be touched before";
    }
    engine::intrusive_ptr<Modules::Login::Frame> logIn() {
        const auto frame = gui().getLoginFrameIntrusivePtr();
        frame->actionLogin("rowan@example.com", "rowan");
        EXPECT_TRUE(soon([&] { return frame->getLoginAccount().getUserAmfLongMap().size() > 0; }));
        return frame;
    }
    void comeAgain() {
        world().resetForLogin();
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto frame = logIn();
        for (const auto& [id, hero] : frame->getLoginAccount().getUserAmfLongMap()) {
            if (hero.nick == "Bracken") return enter(*frame, id);
        }
        FAIL() << "he is gone";
    }
    void enter(Modules::Login::Frame& frame, long id) {
        frame.actionEnter(id, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !user().nick.empty(); }));
    }
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }

    /// As play would have changed him. news: more members of his record.
    void become(const std::string& changes, const std::string& news = "") {
        Mark mark;
        VeskoServer::shared()->addListener(&mark);
        server.control("player?nick=Bracken", changes);
        server.control("event?nick=Bracken", R"({"evt": "userInfo", "mark": {"here": 1})" + news + "}");
        EXPECT_TRUE(soon([&] { return mark.came; }));
        rest();
    }
    void rest() {
        for (int i = 0; i < 5; ++i) frame(0.2f);
    }
    /// Or it would be a double click.
    void restFinger() {
        EXPECT_TRUE(soon([&] { return Clock::now() > lastTouch + std::chrono::milliseconds(600); }));
    }
    void touch(const engine::Node* node, int times = 1) {
        ASSERT_NE(node, nullptr);
        restFinger();
        const engine::Size size = node->getContentSize();
        const engine::Point at =
            engine::Screen::shared().toView(node->toWorld({size.width / 2, size.height / 2}));
        for (int i = 0; i < times; ++i) {
            engine::Screen::shared().touch(engine::TouchPhase::Began, 0, at.x, at.y);
            frame();
            engine::Screen::shared().touch(engine::TouchPhase::Ended, 0, at.x, at.y);
            for (int k = 0; k < 3; ++k) frame();
        }
        lastTouch = Clock::now();
        rest();
    }
    /// The highest one on the screen.
    static const GUILabel* label(const std::string& russian) {
        const std::string text = world().translate(russian);
        const GUILabel* highest = nullptr;
        GameStage::findIn<GUILabel>(&gui(), [&](GUILabel& it) {
            if (it.getString() != text) return false;
            if (!highest || it.getWorldCenter().y > highest->getWorldCenter().y) highest = &it;
            return false;
        });
        return highest;
    }
    void tap(const std::string& text) {
        EXPECT_TRUE(soon([&] { return label(text); })) << text;
        touch(label(text));
    }
    /// Three times, before the server answers.
    void tapHastily(const std::string& text) {
        EXPECT_TRUE(soon([&] { return label(text); })) << text;
        restFinger();
        server.control("silent");
        touch(label(text), 3);
        server.control("speak");
    }
    int sent(const std::string& command) {
        const std::string all = server.control("received?kind=command");
        int count = 0;
        for (size_t at = 0; (at = all.find("\"cmd\": \"" + command + "\"", at)) != std::string::npos; ++at)
            ++count;
        return count;
    }

    Server server;
    Clock::time_point lastTouch{};
};

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

TEST_F(NewHero, PaysOnceForADragonASpellAndACollection) {
    play();
    // A dragon
    const VuroduVO& dragon = user().vurodu;
    become(R"({"level": 5, "items": {"233": 2}})");
    tap("Продолжить");
    gui().onUserInfoClick(GUIHeroWindowModeVurodu);
    rest();
    touch(GameStage::findIn<GUIVuroduAvatar>(&gui()));
    tapHastily("Выбрать дракона");
    EXPECT_SOON(dragon.getArticle() != nullptr);
    EXPECT_EQ(sent("vuroduLevelUp"), 1);
    EXPECT_EQ(countItems(233, "bag"), 1);

    gui().openVuroduRenameWindow();
    rest();
    touch(GameStage::findIn<GUITextEdit>(gui().getVuroduRenameWindow()));
    for (size_t i = 0; i < dragon.getArticle()->title.size(); ++i)
        engine::Screen::shared().press(engine::Screen::Key::Backspace);
    engine::Screen::shared().type("Soot");
    frame();
    tapHastily("Переименовать");
    EXPECT_SOON(dragon.getNick() == "Soot");
    EXPECT_EQ(sent("vuroduRename"), 1);

    const DmgType* const kind = world().dmgTypes.get(dragon.getArticle()->dmgType);
    ASSERT_NE(kind, nullptr);
    const std::string essence = std::to_string(kind->substanceItemTplId);
    become(R"({"attrs": {"vuroduExp": 100}, "items": {"235": 2, ")" + essence + R"(": 9}})");
    tap("Тренировка");
    tapHastily("Улучшить");
    EXPECT_SOON(dragon.getArticle()->level == 2);
    EXPECT_EQ(sent("vuroduLevelUp"), 1);
    EXPECT_EQ(countItems(235, "bag"), 1);
    EXPECT_EQ(countItems(kind->substanceItemTplId, "bag"), 5);

    // A spell: of the fire, with its first rank known
    become(R"({"book": [1], "attrs": {"fireMastery": 60}, "items": {"236": 9, "222": 3}})",
           R"(, "trend": 1)");
    gui().getBookWindow()->open();
    rest();
    gui().getBookWindow()->selectPage(world().dmgTypes.get(4));
    rest();
    tapHastily("Изучить");
    EXPECT_SOON(user().getSpellIds().size() == 1 && user().getSpellIds().front() == 2);
    EXPECT_EQ(sent("learnSpell"), 1);
    EXPECT_EQ(countItems(222, "bag"), 2);

    // A collection
    become(R"({"items": {"257": 3, "261": 3}})");
    gui().getCollectionsWindow()->showUsingCollectionId(2, false);
    rest();
    tapHastily("Собрать");
    EXPECT_SOON(gui().getCollectionReadyWindow()->getIsOpen());
    EXPECT_EQ(sent("exchangeCollection"), 1);
    EXPECT_EQ(countItems(257, "bag"), 2);
    EXPECT_EQ(countItems(231, "bag"), 1);

    comeAgain();
    ASSERT_TRUE(soon([] { return user().vurodu.getArticle() != nullptr; }));
    EXPECT_EQ(user().vurodu.getNick(), "Soot");
    EXPECT_EQ(user().vurodu.getArticle()->level, 2);
    EXPECT_EQ(user().getSpellIds().size(), 1u);
    EXPECT_TRUE(user().collections.contains(2));
    EXPECT_EQ(countItems(231, "bag"), 1);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(NewHero, LosesNothingByARefusalOrABrokenLine) {
    play();
    become(R"({"items": {"257": 2, "261": 2}})");
    gui().getCollectionsWindow()->showUsingCollectionId(2, false);
    rest();
    server.control("refuse?kind=command&cmd=exchangeCollection&error=Joss%20sleeps");
    tap("Собрать");
    EXPECT_SOON(gui().window(MainGUI::Window::Alert)->getIsOpen());
    EXPECT_THAT(GameStage::texts(gui().window(MainGUI::Window::Alert)), Contains(HasSubstr("Joss sleeps")));
    EXPECT_FALSE(gui().getCollectionReadyWindow()->getIsOpen());
    EXPECT_EQ(countItems(257, "bag"), 2);
    gui().window(MainGUI::Window::Alert)->close();
    rest();

    server.control("drop?kind=command&cmd=exchangeCollection");
    tap("Собрать");
    EXPECT_SOON(countItems(257, "bag") == 1);
    rest();
    EXPECT_EQ(countItems(257, "bag"), 1) << "the game asks again, and the server has noted the number";
    EXPECT_SOON(gui().getCollectionReadyWindow()->getIsOpen());
}

}  // namespace
