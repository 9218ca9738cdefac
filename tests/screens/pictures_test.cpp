// What the main screen says and asks, as a player sees it: build/pictures/screen_*.png
#include <gtest/gtest.h>

#include "game/gui/dialogs/alert.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/screens/main/notifications/item_frame.h"
#include "tests/stage/game_stage.h"

using Window = MainGUI::Window;

namespace {

class ScreenPictures : public testing::TestWithParam<int> {
protected:
    /// Whatever stands there, at any size of the screen.
    void save(const std::string& name, Window shown) {
        const GUIWidget& window = *stage.screen.window(shown);
        EXPECT_TRUE(window.getIsOpen()) << name;
        EXPECT_GE(window.getLeft(), 0) << name;
        EXPECT_GE(window.getBottom(), 0) << name;
        EXPECT_LT(window.getRight(), 1024) << name;
        EXPECT_LT(window.getTop(), GetParam()) << name;
        stage.save("screen_" + name + "_" + std::to_string(GetParam()));
    }

    GameStage stage{MainGUI::Normal, 1024, GetParam()};
    MainGUI& screen = stage.screen;
};

GUILabel* label(const std::string& text) {
    GUILabel* const made = GUILabel::labelWithString(text, Gui::Default::Font::normalBold());
    made->setColor(engine::Rgb{73, 51, 26});
    return made;
}

/// A notice with a line of text.
class News : public Gui::Notification::Item::Frame {
public:
    explicit News(const std::string& text) : Frame("static/data/gui/icons/notification/i_quests.png") {
        getNotificationItemInnerFrame()->addWidget(label(text));
    }
};

}  // namespace

TEST_P(ScreenPictures, Loader) {
    stage.clock = 100;
    screen.showLoader("Выполнение действия", 130);
    stage.run(1.5f);
    save("loader", Window::LoaderTimer);
}

TEST_P(ScreenPictures, Alert) {
    screen.showAlert("Банк", "У вас не хватает денег для покупки. Хотите <b>пополнить</b> счёт?",
                     {{"Банк", "Green", MainGuiEventId::Bank}, {"Закрыть", "Red"}});
    stage.run(0.1f);
    save("alert", Window::Alert);
}

TEST_P(ScreenPictures, Questions) {
    Gui::Message::MessageDef question;
    question.content = label("Исключить игрока Vasya из группы?");
    screen.showMsgWindow(question);
    stage.run(0.1f);
    save("question", Window::Message);
    screen.closeMsgWindow();

    screen.showInfoWindow("Сундук",
                          "Оставайтесь в игре, и через десять минут здесь появится подарок для вас.");
    stage.run(0.1f);
    save("info", Window::Info);
    screen.window(Window::Info)->close();

    Gui::Message::GUIEditTextWndDef invitation;
    invitation.title = "Пригласить в группу";
    screen.showGUIEditTextWnd(invitation);
    stage.run(0.1f);
    save("entry", Window::EditText);
    screen.window(Window::EditText)->close();

    screen.showNumpad(&screen, "Количество", "", 12, 100, {900, 300});
    stage.run(0.1f);
    save("numpad", Window::Numpad);
}

TEST_P(ScreenPictures, Notices) {
    for (const char* text :
         {"Задание выполнено: Рыба для кузнеца", "Ваш меч сломан", "Вы получили 15 золотых",
          "Vasya приглашает вас в группу", "На вашу ферму напали!", "Рецепт изучен"})
        screen.addNotificationItem(engine::create<News>(text));
    stage.run(0.2f);
    save("notices", Window::NotificationItems);
}

INSTANTIATE_TEST_SUITE_P(, ScreenPictures, testing::Values(768, 600), testing::PrintToStringParamName());
