#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "desktop/java_vm.h"
#include "engine/screen.h"
#include "game/app/vesko_platforms.h"
#include "game/assets/asset_services.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/gui/dialogs/action_menu.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/dialogs/web_view.h"
#include "game/gui/dialogs/web_window.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/game_services.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "paths.h"
#include "tests/net/game_session.h"
#include "tests/stage/gui_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;
using W = GUIWidget;

namespace {

class Dialogs : public testing::Test {
protected:
    template <class T>
    T* add(T* widget) {
        stage.root.addWidget(widget);
        return widget;
    }
    GUILabel* label(const std::string& text) {
        return stage.find<GUILabel>([&](GUILabel& it) { return it.getString() == text; });
    }

    GuiStage stage;
    engine::intrusive_ptr<Listener> listener = engine::adopt(new Listener);
};

class Alerts : public Dialogs {
protected:
    Alerts() { alert->setDelegate(listener.get(), 0); }
    void show(const std::string& text, const std::list<GUIAlertButtonWithTag>& buttons = {},
              bool blocking = false) {
        alert->openAlertWindow(text, text, buttons, blocking);
        stage.frame();
    }
    /// From the left: they are pictures, without captions to look for.
    GUIWidget* buttonAt(int index) {
        return stage.find<GUISetButton>([&](GUISetButton& it) { return it.getDelegateId() == index; });
    }
    void press(int index) { stage.tap(buttonAt(index)); }
    /// Tags that were reported.
    std::vector<int> answers() {
        listener->update(0);
        std::vector<int> tags;
        for (const auto& it : listener->heard) {
            if (it.action == W::AlertAnswered) tags.push_back(it.id);
        }
        listener->heard.clear();
        return tags;
    }

    GUIAlert* alert = add(GUIAlert::alertWindow());
};

GUIAlertButtonWithTag button(const boost::function<void()>& callback) {
    GUIAlertButtonWithTag made("Да", "Red");
    made.callback = callback;
    return made;
}

}  // namespace

TEST_F(Alerts, AButtonReportsItsTagOrRunsItsCallback) {
    bool called = false;
    show("Продать?", {{"Да", "Green", 5}, button([&] { called = true; })});
    press(0);
    EXPECT_THAT(answers(), ElementsAre(5));
    EXPECT_TRUE(alert->getIsOpen()) << "until the owner has done what the tag means";
    press(1);
    EXPECT_TRUE(called);
    EXPECT_FALSE(alert->getIsOpen());
    EXPECT_THAT(answers(), IsEmpty());
}

TEST_F(Alerts, AnAnswerMayShowTheNextAlert) {
    const GUIAlertButtonWithTag last("Понятно", "Green", 7);
    show("Первый", {button([&] { show("Второй", {last}, true); })}, true);
    press(0);
    EXPECT_TRUE(alert->getIsOpen());
    EXPECT_EQ(alert->getTitle(), "ВТОРОЙ");
    alert->answer([&] { show("Третий", {last}); });
    EXPECT_EQ(alert->getTitle(), "ТРЕТИЙ");
    alert->answer({});
    EXPECT_FALSE(alert->getIsOpen());
}

TEST_F(Alerts, OnlyABlockingAlertHoldsItsPlace) {
    show("Первый", {{"Да", "Green", 1}});
    show("Второй", {{"Да", "Green", 2}}, true);
    show("Третий", {{"Да", "Green", 3}});
    EXPECT_EQ(alert->getTitle(), "ВТОРОЙ");
}

TEST_F(Alerts, ALateTouchDoesntAnswerTheNextAlert) {
    bool sold = false;
    show("Закрыть?", {{"Да", "Green", 1}});
    alert->addWidgetAction(buttonAt(0), 0, W::Click, 0);
    alert->openAlertWindow("Продать всё?", "", {button([&] { sold = true; })}, false);
    stage.frame();
    EXPECT_FALSE(sold);
    EXPECT_TRUE(alert->getIsOpen());
}

TEST_F(Dialogs, TheTextEntryTellsHowItWasLeft) {
    auto* const window = add(Gui::Message::GUIEditTextWnd::createGuiEditTextWnd());
    std::string log;
    Gui::Message::GUIEditTextWndDef def;
    def.onText = [&](const std::string& text) { log += "text:" + text + " "; };
    def.onNo = [&] { log += "no "; };
    def.onClose = [&] { log += "closed "; };
    const auto open = [&] {
        window->openWithDef(def);
        stage.frame();
        stage.tap(stage.find<GUITextEdit>());
        stage.type("Ёж 7");
        EXPECT_TRUE(stage.find<GUITextEdit>()->getIsAttached());
    };
    open();
    stage.tap(label("Да"));
    EXPECT_EQ(engine::TextField::attached(), nullptr) << "the keyboard leaves with the window";
    open();
    stage.tap(label("Нет"));
    open();
    window->close();
    EXPECT_EQ(log, "text:Ёж 7 no closed ");

    log.clear();
    def.onText = [&](const std::string&) {
        def.onText.clear();
        open();
    };
    open();
    stage.tap(label("Да"));
    EXPECT_TRUE(window->getIsOpen()) << "it asks again";
    stage.tap(label("Да"));
    EXPECT_EQ(log, "closed ") << "nobody wanted the text";
}

TEST_F(Dialogs, APopupTouchesItsTarget) {
    GUIWidget* const target = GUIWidget::widget();
    target->setWidthAndHeight(60, 40);
    target->setPosition(500, 400, Place::BottomLeft);
    add(target);
    auto* const popup = add(Gui::Popup::create());
    const auto open = [&](int side, bool centre = false) {
        popup->open(GUIFrame::frame(100, 80), target, side, centre);
    };
    open(Place::Left | Place::CentreY);
    EXPECT_EQ(popup->getLeft(), 560);
    EXPECT_EQ(popup->getY(), 420);
    open(Place::Left | Place::CentreY, true);
    EXPECT_EQ(popup->getLeft(), 530);
    open(Place::CentreX | Place::Bottom);
    EXPECT_EQ(popup->getBottom(), 440);
    EXPECT_EQ(popup->getX(), 530);
    open(Place::Right | Place::Top);
    EXPECT_EQ(popup->getRight(), 500);
    EXPECT_EQ(popup->getTop(), 420 + 28 / 2 + 6);

    open(Place::Centre);
    EXPECT_EQ(popup->getWidgetCount(), 0) << "not a side";

    int closed = 0;
    popup->onCloseCallback = [&] { ++closed; };
    popup->close();
    open(Place::Right | Place::Top);
    popup->close();
    EXPECT_EQ(closed, 1);
    open(Place::Right | Place::Top);
    popup->onCloseCallback = [&] { open(Place::Left | Place::Top); };
    popup->close();
    EXPECT_TRUE(popup->getIsVisible()) << "it shows the next content";
}

TEST_F(Dialogs, TheActionMenuReportsChoices) {
    auto* const menu = add(GUIPopup::create());
    menu->close();
    menu->setPosition(500, 400, Place::Centre);
    menu->setHandler(listener.get());
    menu->open();
    for (int i = 0; i < 20; ++i) menu->addButton("Выбор " + std::to_string(i), 120 + i, "", {});
    stage.frame();
    EXPECT_LE(menu->getHeight(), stage.root.getHeight()) << "the rest scrolls";
    stage.tap(label("Выбор 1"));
    listener->update(0);
    ASSERT_EQ(listener->heard.size(), 1u);
    EXPECT_EQ(listener->heard[0].id, 121);

    listener->heard.clear();
    menu->closeOnTouch();
    EXPECT_THAT(listener->actions(), ElementsAre(W::Closed));
    EXPECT_EQ(menu->getHandler(), nullptr);
    menu->setHandler(listener.get());
    listener = nullptr;
    EXPECT_EQ(menu->getHandler(), nullptr);
}

TEST_F(Dialogs, QuestionsAboutWaysAreTheMainScreens) {
    auto* const dialog = add(GUIActionDialog::actionDialog());
    ActionDialogData question;
    question.title = "Принять?";
    question.confirmationId = 12;
    long asked = 0;
    Gui::game().confirmWay = [&](const ActionDialogData& data) { asked = data.confirmationId; };
    dialog->openWithData({{"data", question}});
    EXPECT_EQ(asked, 12);
    EXPECT_FALSE(dialog->getIsOpen());
    question.confirmationId = 0;
    dialog->openWithData({{"data", question}});
    EXPECT_TRUE(dialog->getIsOpen());
    EXPECT_ANY_THROW(dialog->openWithData({}));
}

class ActionDialog : public GameSession {
protected:
    ActionDialog() {
        engine::Files::setPackage({server.package(), PACKAGE_DIR});  // the stage has its own
        stage.root.addWidget(dialog);
    }
    void ask(const std::string& token) {
        ActionDialogData question;
        question.token = token;
        question.title = "Принять?";
        dialog->openWithData({{"data", question}});
    }
    engine::Point button(int index) {
        return stage.find<GUISetButton>([&](GUISetButton& it) { return it.getDelegateId() == index; })
            ->getWorldCenter();
    }
    void tap(int index) {
        stage.tap(button(index).x, button(index).y);
        stage.frame();
    }

    GuiStage stage;
    GUIActionDialog* dialog = GUIActionDialog::actionDialog();
};

TEST_F(ActionDialog, AppliesOnlyWhatThePlayerHasSeen) {
    play();
    received("command");
    ask("first");
    stage.frame();
    stage.touch(engine::TouchPhase::Began, button(0));
    stage.frame();
    ask("second");
    stage.touch(engine::TouchPhase::Ended, button(0));
    stage.frame();
    stage.frame();
    EXPECT_TRUE(dialog->getIsOpen());
    tap(1);
    EXPECT_FALSE(dialog->getIsOpen());
    ask("third");
    tap(0);
    EXPECT_FALSE(dialog->getIsOpen());
    std::vector<std::string> sent;
    soon([&] {
        sent = received("command");
        return !sent.empty();
    });
    EXPECT_THAT(sent, ElementsAre("processAction token='third'"));
}

TEST_F(Dialogs, WebPagesComeFromTheWebOrTheGamesSite) {
    const auto expect = [](const char* site, const char* url, const char* page) {
        assetServices().domains = [=] { return AssetServices::Domains{site, ""}; };
        EXPECT_EQ(GUIWebWindow::correctUrl(url), page) << url << " on " << site;
    };
    for (const char* const site : {"info.example.com", "http://info.example.com/"}) {
        expect(site, "ratings", "http://info.example.com/ratings");
        expect(site, " /ratings?a=http://b ", "http://info.example.com/ratings?a=http://b");
        expect(site, "javascript:alert('http://')", "http://info.example.com/javascript:alert('http://')");
        expect(site, "@evil.com", "http://info.example.com/@evil.com");
    }
    expect("https://info.example.com", "a", "https://info.example.com/a");
    expect("info.example.com", "https://example.com", "https://example.com");
    expect("info.example.com", "  ", "");
    expect("", "http://example.com ", "http://example.com");
    expect("", "file:///data/secret", "");
    assetServices() = AssetServices();
}

TEST(Phones, CountInPixels) {
    ASSERT_TRUE(desktop::Activity::start());
    const Stage stage(64, 64);
    engine::Screen& screen = engine::Screen::shared();
    screen.setRetinaSupport(true);
    screen.open(2400, 1080);
    EXPECT_EQ(screen.windowSize(), (engine::Size{1333, 600}));
    desktop::Activity::setVisibleSize(2400, 1080);
    EXPECT_EQ(VeskoPlatforms::getVisibleWidth(), 1333);
    EXPECT_EQ(VeskoPlatforms::getVisibleHeight(), 600) << "there is no keyboard";
    desktop::Activity::setVisibleSize(1024, 768);
    desktop::Activity::takeCalls();
    const GUIWebView page({1333, 600}, {0, 600}, nullptr);
    EXPECT_THAT(desktop::Activity::takeCalls(),
                ElementsAre("webViewSetPos(0, 0)", "webViewSetSize(2400, 1080)"));
}

TEST_F(Dialogs, TheWebViewCoversItsWindow) {
    ASSERT_TRUE(desktop::Activity::start());
    auto* const window = add(engine::create<GUIWebWindow>("Портал"));
    window->setWidthAndHeight(600, 400);
    desktop::Activity::takeCalls();
    window->openUrl("Закрыто", "http://example.com");
    window->open();
    const int left = window->getLeft() + window->getClientLeft();
    const int top = 768 - (window->getBottom() + window->getClientBottom() + window->getClientHeight());
    const auto call = [](const char* name, int a, int b) {
        return std::string(name) + "(" + std::to_string(a) + ", " + std::to_string(b) + ")";
    };
    const std::string size = call("webViewSetSize", window->getClientWidth(), window->getClientHeight());
    EXPECT_THAT(desktop::Activity::takeCalls(), ElementsAre(call("webViewSetPos", left, top), size));
    window->openUrl("Рейтинги", "http://example.com");
    EXPECT_THAT(desktop::Activity::takeCalls(),
                ElementsAre("closeWebView()", "webViewLoadRequest(http://example.com)", "openWebView()"));

    window->setPosition(window->getX() + 10, window->getY(), window->getPlaceFlags());
    stage.frame();
    EXPECT_THAT(desktop::Activity::takeCalls(), ElementsAre(call("webViewSetPos", left + 10, top), size));
    window->close();
    EXPECT_THAT(desktop::Activity::takeCalls(), ElementsAre("closeWebView()"));
}
