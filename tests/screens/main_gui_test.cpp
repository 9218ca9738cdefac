#include "game/screens/main/main_gui.h"

#include <gmock/gmock.h>

#include "engine/files.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/data/interface.h"
#include "game/data/quests.h"
#include "game/events/records/quest_data.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/values/numpad.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/net/net_services.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/screens/main/notifications/item_frame.h"
#include "game/screens/main/notifications/items_frame.h"
#include "tests/data/table_files.h"
#include "tests/stage/game_stage.h"

using testing::HasSubstr;
using Window = MainGUI::Window;
using Notice = Gui::Notification::Item::Frame;
namespace Id = MainGuiEventId;

namespace {

class MainScreen : public testing::Test {
protected:
    void click(int id) {
        stage.screen.addWidgetAction(&stage.screen, id, GUIWidget::Click, 0);
        stage.frame();
    }
    bool isOpen(Window name) const { return stage.screen.window(name)->getIsOpen(); }
    void open(Window name) { stage.screen.window(name)->open(); }
    /// What can be read there, from below.
    std::string texts(Window name) { return texts(*screen.window<GUIFrame>(name)); }
    static std::string texts(const GUIFrame& frame) {
        std::string all;
        for (const auto& widget : frame.getWidgets()) {
            if (!widget->getIsVisible()) continue;
            if (auto* label = dynamic_cast<GUILabel*>(widget.get())) all += label->getString() + "|";
            if (auto* inner = dynamic_cast<GUIFrame*>(widget.get())) all += texts(*inner);
        }
        return all;
    }
    /// The alert's only button.
    void answer() {
        stage.tap(stage.find<GUISetButton>([&](GUISetButton& it) {
            return it.getParentFrame() &&
                   it.getParentFrame()->getParentFrame() == screen.window(Window::Alert);
        }));
        stage.frame();
    }
    bool isAlertOpen() const { return isOpen(Window::Alert); }

    GameStage stage{MainGUI::Normal};
    MainGUI& screen = stage.screen;
};

}  // namespace

TEST_F(MainScreen, FightsLeaveTheWindowsAndTheLoginTakesThem) {
    std::vector<engine::intrusive_ptr<GUIWidget>> before;
    for (int i = 0; i < int(Window::Count); ++i) before.push_back(screen.window(Window(i)));
    EXPECT_THAT(before, testing::Each(testing::NotNull()));
    EXPECT_FALSE(screen.getLoginFrameIntrusivePtr());
    open(Window::Map);

    screen.setState(MainGUI::Fight);
    EXPECT_TRUE(screen.isFightMode());
    const int menu = screen.window(Window::ButtonPanel)->getWidth();
    EXPECT_EQ(screen.getClientWidth(), 1024 - 2 * (menu + 2)) << "windows leave the menu free";
    EXPECT_GT(screen.getClientTop(), screen.getTopPanelHeight());
    EXPECT_TRUE(isOpen(Window::FightWidgets));
    EXPECT_FALSE(isOpen(Window::MainArea));
    EXPECT_FALSE(isOpen(Window::Map));
    screen.setState(MainGUI::Normal);
    EXPECT_FALSE(isOpen(Window::FightWidgets));
    EXPECT_TRUE(isOpen(Window::MainArea));
    for (int i = 0; i < int(Window::Count); ++i) EXPECT_EQ(screen.window(Window(i)), before[i]) << i;

    screen.selectedMountId = 5;
    screen.setState(MainGUI::Login);
    EXPECT_TRUE(screen.getLoginFrameIntrusivePtr());
    EXPECT_EQ(screen.selectedMountId, 0);
    EXPECT_EQ(screen.getWidgetCount(), 2) << "the login and its alert";
}

TEST_F(MainScreen, AlertsStayUntilTheyAreAnswered) {
    int answered = 0;
    GUIAlertButtonWithTag button("Продать", "Red");
    button.callback = [&] { ++answered; };
    screen.showAlert("Продажа", "Продать?", {button});
    screen.showAlert("Банк", "Не хватает", {{"Открыть банк", "Green", Id::Bank}});
    answer();
    EXPECT_FALSE(isAlertOpen());
    EXPECT_TRUE(isOpen(Window::Bank));
    EXPECT_EQ(answered, 0);

    core::services().showAlert({"Связь", "Потеряна", "Заново", "Green", 12345, true});
    screen.showAlert("Продажа", "Продать?", {button});
    EXPECT_THAT(texts(Window::Alert), HasSubstr("СВЯЗЬ"));
    answer();
    EXPECT_FALSE(isAlertOpen());
    screen.showAlert("Продажа", "Продать?", {button});
    answer();
    EXPECT_EQ(answered, 1);
    EXPECT_FALSE(isAlertOpen());
}

TEST_F(MainScreen, ThePlayerCanLeaveForTheLogin) {
    stage.user().level = 7;
    open(Window::Map);
    core::services().showAlert({"", "", "Заново войти", "Green", NetServices::ReloginTag, true});
    answer();
    EXPECT_LE(screen.getState(), MainGUI::Login) << "its pictures can be here at once";
    EXPECT_FALSE(screen.window(Window::Map));
    EXPECT_EQ(stage.user().level, 0);
    stage.waitFor(MainGUI::Login);
    screen.showAlert("Ошибка", "Неверный пароль");
    EXPECT_TRUE(isAlertOpen());
}

TEST_F(MainScreen, TheLoginWarnsOfWhatTheDeviceLacks) {
    const auto logInAnew = [this] {
        screen.setState(MainGUI::LoadLogin);
        screen.setState(MainGUI::Login);
        return texts(Window::Alert);
    };
    logInAnew();
    EXPECT_FALSE(isAlertOpen());
    const std::string home = engine::Files::writablePath();
    engine::Files::setWritablePath("/proc");  // no room there
    EXPECT_THAT(logInAnew(), HasSubstr("WARNING"));
    EXPECT_TRUE(screen.getLoginFrameIntrusivePtr());
    engine::Files::setWritablePath(home);

    engine::Screen::shared().setSupportedDevice(false);
    EXPECT_THAT(logInAnew(), HasSubstr("ВНИМАНИЕ"));
    EXPECT_FALSE(screen.getLoginFrameIntrusivePtr());
    screen.showAlert("Связь", "Потеряна");
    EXPECT_THAT(texts(Window::Alert), HasSubstr("ВНИМАНИЕ")) << "nothing else matters";
}

TEST_F(MainScreen, AnAlertEndsTheVisitToAWebPage) {
    stage.world.urls["ratings"].url = "http://example.com/ratings";
    click(Id::Ratings);
    EXPECT_TRUE(isOpen(Window::Web));
    EXPECT_EQ(screen.getWebWindow()->getTitle(), "РЕЙТИНГИ");
    screen.showAlert("Связь", "Потеряна");
    EXPECT_FALSE(isOpen(Window::Web)) << "it would cover the alert";
}

TEST_F(MainScreen, TheBeltIsAsThePlayerLeftIt) {
    const auto load = [this] {
        Model::sharedInstance()->scheduleEvent(EvtCustomSettingsLoaded,
                                               {{"key", std::string("bottomPanelSettingsMobile")}});
        stage.frame();
        return stage.user().getCurrentBelt();
    };
    EXPECT_EQ(load(), "belt");
    stage.user().bottomPanelSettings["belt"] = "belt2";
    EXPECT_EQ(load(), "belt2");
    stage.user().bottomPanelSettings = rows({{"sliderLeftX", 100}});
    EXPECT_EQ(load(), "belt2");
    click(Id::SwitchBelt);
    EXPECT_EQ(stage.user().getCurrentBelt(), "belt");
}

TEST_F(MainScreen, TheLoaderCountsDownToAnEnd) {
    int calls = 0;
    stage.clock = 100;
    screen.showLoader("Рыбалка", 106.5, [&] {
        ++calls;
        screen.showLoader("Рыбалка", 200, [&] { calls += 10; });
    });
    stage.run(1.1f);
    EXPECT_EQ(texts(Window::LoaderTimer), "(5 сек.)|Рыбалка|");
    stage.clock = 105;
    stage.run(1.1f);
    EXPECT_EQ(calls, 1);
    EXPECT_TRUE(isOpen(Window::LoaderGear)) << "the next one has begun";

    screen.hideLoader();
    EXPECT_FALSE(isOpen(Window::LoaderGear));
    stage.clock = 300;
    stage.run(1.1f);
    screen.showLoader("Авторизация");
    stage.run(1.1f);
    EXPECT_EQ(texts(Window::LoaderTimer), "(еще чуть-чуть)|Авторизация|");
    EXPECT_TRUE(isOpen(Window::LoaderGear)) << "nobody knows its end";
    EXPECT_EQ(calls, 1);

    screen.showLoader("Рыбалка", 302);
    stage.clock = 313;
    stage.run(1.1f);
    EXPECT_FALSE(isOpen(Window::LoaderGear)) << "the server's word is lost";
}

TEST_F(MainScreen, TheNewestNoticesAreShownAndWaitForTheEndOfAFight) {
    stage.run(11, 1);
    screen.getNotificationItemsFrame()->removeAllWidgets();  // of his own things
    std::vector<engine::intrusive_ptr<Notice>> notices;
    const auto shown = [&] {
        std::string all;
        for (size_t i = 0; i < notices.size(); ++i)
            if (notices[i]->getIsVisible() && notices[i]->getParentFrame()) all += std::to_string(i);
        return all;
    };
    int declined = 0;
    for (int i = 0; i < 7; ++i) {
        notices.push_back(engine::create<Notice>(
            "", [&] { ++declined; }, i == 6 ? 15.f : std::optional<float>()));
        screen.addNotificationItem(notices.back().get());
    }
    EXPECT_EQ(shown(), "23456");
    EXPECT_GT(notices[6]->getBottom(), notices[5]->getBottom());

    stage.run(10, 1);
    screen.setState(MainGUI::Fight);
    EXPECT_EQ(shown(), "");
    stage.run(20, 1);
    screen.setState(MainGUI::Normal);
    stage.run(10, 1);
    EXPECT_EQ(shown(), "23456") << "the time of a notice begins anew when it is shown again";
    stage.run(6, 1);
    EXPECT_EQ(shown(), "12345");

    stage.tap(notices[5]->getWidget(notices[5]->getWidgetCount() - 1));
    stage.frame();
    EXPECT_EQ(shown(), "01234");
    EXPECT_EQ(declined, 1);
}

TEST_F(MainScreen, AGuestsTimeEndsAfterHisFight) {
    screen.setState(MainGUI::Fight);
    stage.hear("guestExceeded");
    stage.run(0.1f);
    EXPECT_FALSE(isOpen(Window::GuestRegistration));
    screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_TRUE(isOpen(Window::GuestRegistration));
    screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_TRUE(isOpen(Window::GuestRegistration)) << "somebody has attacked him";
}

TEST_F(MainScreen, QuestsUnlockWhatTheyNeed) {
    MenuButton& bag = stage.world.menuButtons["bag"];
    bag.level = 10;
    stage.user().level = 9;
    EXPECT_TRUE(screen.isInterfaceAvailable("unknown", "Окно"));
    EXPECT_FALSE(screen.isInterfaceAvailable("bag", ""));
    EXPECT_FALSE(isAlertOpen());
    click(Id::Bag);
    EXPECT_FALSE(isOpen(Window::Pers));
    EXPECT_THAT(texts(Window::Alert), HasSubstr("РЮКЗАК"));

    stage.user().level = 10;
    click(Id::Bag);
    EXPECT_TRUE(isOpen(Window::Pers));
    click(Id::Bag);
    EXPECT_FALSE(isOpen(Window::Pers));

    stage.user().level = 1;
    stage.world.taskGoals[3].setTaskId(1);
    stage.world.taskGoals[3].setHilights("{type:interface, subType:findInBag}");
    const auto task = [](bool reached) {
        return TaskData(
            rows({{"taskId", 1}, {"goals", rows({{"3", rows({{"taskGoalId", 3}, {"reached", reached}})}})}}));
    };
    stage.user().updateTask(task(false));
    stage.user().setFollowGoal(3);
    stage.frame();
    EXPECT_TRUE(screen.isInterfaceAvailable("bag", ""));
}

TEST_F(MainScreen, PopupsCloseWhenSomethingElseIsTouched) {
    auto* const target = stage.screen.window(Window::TopPanel);
    const auto show = [&](Gui::Popup* popup) {
        popup->open(GUIFrame::frame(100, 100), target, Place::CentreX | Place::Bottom);
        popup->setPosition(300, 300, Place::BottomLeft);
    };
    show(screen.getChatFilterPopup());
    show(screen.getPopup());
    stage.tap(350, 350);
    EXPECT_TRUE(isOpen(Window::ChatFilterPopup));
    EXPECT_TRUE(isOpen(Window::Popup));

    screen.showNumpad(&screen, "Уровень", "", 1, 60, {1000, 700});
    GUIWidget* const pad = screen.window(Window::Numpad);
    EXPECT_EQ(pad->getRight() + 3, 1024) << "beside the edge";
    EXPECT_EQ(pad->getTop(), 680) << "below the point";
    stage.tap(pad);
    EXPECT_TRUE(isOpen(Window::ChatFilterPopup)) << "the number is for the filter";
    EXPECT_FALSE(isOpen(Window::Popup));

    screen.hideNumpad();
    stage.tap(20, 20);
    EXPECT_FALSE(isOpen(Window::ChatFilterPopup));
}

TEST_F(MainScreen, TheChatComesBackWhenNoWindowWantsItsPlace) {
    auto& chat = *screen.window<ChatView>(Window::ChatPanel);
    click(Id::Chat);
    EXPECT_TRUE(chat.isChatOpen());
    GUIWidget *const map = screen.window(Window::Map), *const quests = screen.window(Window::Quests);
    for (GUIWidget* window : {map, quests}) window->setIsHideChat(true);
    map->open();
    stage.frame();
    EXPECT_FALSE(chat.isChatOpen());
    map->close();
    quests->open();
    stage.frame();
    EXPECT_FALSE(chat.isChatOpen()) << "one window has replaced the other";

    screen.setState(MainGUI::Fight);
    stage.frame();
    EXPECT_TRUE(chat.isChatOpen());
    screen.showTaskWindow(stage.user().tasks.begin()->first);
    screen.setState(MainGUI::Normal);
    stage.frame();
    EXPECT_TRUE(isOpen(Window::Task));
    EXPECT_FALSE(chat.isChatOpen()) << "the quest has waited for the end of the fight";
    screen.closeTaskWindow();
    stage.frame();
    EXPECT_TRUE(chat.isChatOpen());
    click(Id::Chat);
    EXPECT_FALSE(chat.isChatOpen());
}

TEST_F(MainScreen, WhatOpensUnderTheFingerStays) {
    GUIWidget* const results = screen.window(Window::FightResults);
    stage.touch(engine::TouchPhase::Began, {500, 500});
    stage.frame();
    results->open();
    stage.touch(engine::TouchPhase::Ended, {500, 500});
    stage.frame();
    EXPECT_TRUE(results->getIsOpen());
}
