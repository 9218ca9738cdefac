// What a player sees and does in a fight, against the playground's server.

#include "game/fight/fight_model.h"
#include "game/fight/fight_user_vo.h"
#include "game/fight/view/controls/fight_pers_control.h"
#include "game/fight/view/results/fight_results.h"
#include "game/gui/widgets/label.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/login/frame.h"
#include "tests/app/phone.h"
#include "tests/stage/server.h"

using testing::IsEmpty;

/// Rowan on the moor.
class FightScreen : public Phone {
protected:
    static constexpr long Rowan = 101;

    void enter(int width = 1024, int height = 768) {
        desktop::Options options;
        options.offScreen = true;
        options.packages = {server.package(), PACKAGE_DIR};
        options.home = home.path;
        options.width = width;
        options.height = height;
        host.emplace(options);
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Login; }, 0.1f));
        const auto frame = world().gui()->getLoginFrameIntrusivePtr();
        frame->actionLogin("rowan@example.com", "rowan");
        ASSERT_TRUE(soon([&] { return frame->getLoginAccount().getUserAmfLongMap().size() > 0; }));
        frame->actionEnter(Rowan, "mobile");
        ASSERT_TRUE(soon([] { return screen() == MainGUI::Normal && !world().user()->nick.empty(); }));
        server.control("player?nick=Rowan", R"({"areaId": 2})");
    }

    /// Until it comes true, or nothing more is to be expected.
    bool playUntil(const std::function<bool()>& isTrue) {
        for (int i = 0; i < 600 && !isTrue(); ++i) {
            for (int k = 0; k < 4; ++k) frame(0.05f);
            server.control("clock?forward=0.2");
        }
        return isTrue();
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
    static GUILabel* text(const std::string& key) {
        const std::string shown = world().translate(key);
        return find<GUILabel>(world().gui(), [&](const GUILabel& it) { return it.getString() == shown; });
    }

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
    void picture(const std::string& name) {
        frame();
        host->savePicture(std::string(SOURCE_DIR) + "/build/pictures/fight_" + name + ".png");
    }

    Server server;
    FightModel& fight = *FightModel::shared();
};

TEST_F(FightScreen, AWolfIsBeatenAndThePlayerWalksOn) {
    enter();
    Vesko::Network::Default::Request::processLink(15, false);
    ASSERT_TRUE(playUntil([] { return screen() == MainGUI::Fight; }));
    int blows = 0;
    while (fight.inFight() && blows < 60) {
        if (!playUntil([&] { return !fight.inFight() || find<GUIPersAttackButton>(); })) break;
        if (!fight.inFight()) break;
        if (blows == 0) {
            play(2);
            picture("turn");
        }
        tap(find<GUIPersAttackButton>());
        if (++blows == 1) {
            play(0.8f);
            picture("blow");
        }
    }
    EXPECT_GT(blows, 0);
    ASSERT_TRUE(playUntil([] { return world().gui()->isFightResultOpen() && text("Закрыть"); }));
    play(0.5f);
    picture("results");
    tap(text("Закрыть"));
    EXPECT_EQ(screen(), MainGUI::Normal);
    play(1);
    picture("area");
    EXPECT_THAT(complaints, IsEmpty());
}
