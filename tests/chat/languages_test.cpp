// The chat in the game's languages, on the smallest screen: build/pictures/chat/
#include "engine/data.h"
#include "game/chat/tabs/tab_settings_panel.h"
#include "game/events/party.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/resting_frame.h"
#include "game/model/hero_clan.h"
#include "game/model/hero_raid.h"
#include "tests/chat/chat_stage.h"

using namespace testing;

namespace {

void speak(GameStage& stage, const std::string& language) {
    const auto file = engine::adopt(
        engine::Data::fromFile("static/precache/shared/mob/" + language +
                               "/translation.amf?ux=" + (language == "ru" ? "1362227929" : "1365421668")));
    ASSERT_TRUE(file);
    ASSERT_EQ(stage.world.install("translation", file->text().data(), file->size()), "");
    stage.screen.setState(MainGUI::Login);
    stage.screen.setState(MainGUI::Normal);
    stage.enter();
    stage.run(0.2f);
    stage.screen.hideLoader();
    stage.screen.window(MainGUI::Window::DailyBonus)->close();
}

void expectInside(const GUIWidget* widget) {
    const engine::Point middle = widget->getWorldCenter();
    EXPECT_GE(middle.x - widget->getWidth() / 2, 0);
    EXPECT_GE(middle.y - widget->getHeight() / 2, 0);
    EXPECT_LE(middle.x + widget->getWidth() / 2, 1024);
    EXPECT_LE(middle.y + widget->getHeight() / 2, 600);
}

}  // namespace

class ChatLanguages : public TestWithParam<const char*> {};

TEST_P(ChatLanguages, FitTheSmallestScreen) {
    GameStage stage(MainGUI::Normal, 1024, 600);
    const std::string language = GetParam(), folder = "chat/" + language + "/";
    speak(stage, language);
    GUIChatPanel& chat = *stage.screen.getChatPanel();
    chat.openChat();
    const auto player = [](const char* nick, bool leader) {
        return rows({{"nick", nick},
                     {"level", 5},
                     {"kind", 1},
                     {"leader", leader},
                     {"online", true},
                     {"injured", true}});
    };
    const core::Amf group =
        rows({{"id", "g"}, {"members", rows({{"1", player("Rowan", true)}, {"2", player("Vasya", false)}})}});
    const core::Amf clan =
        rows({{"id", 5}, {"title", "Ash Watch"}, {"members", rows({{"1", player("Rowan", true)}})}});
    stage.hear("userInfo", {{"party", group}, {"raid", group}, {"clan", clan}});
    stage.hear("chatUsers", {{"users", rows({{"7", player("Vasya", false)}})}});

    for (const int type : {1, 2, 3, 4}) {
        GUIWidget* const tabs = GameStage::findIn<GUITabPanel>(
            &chat, [](GUITabPanel& it) { return !dynamic_cast<GUIChannelTabPanel*>(&it); });
        chat.addWidgetAction(tabs, 0, GUIWidget::SelectionChanged, type);
        stage.run(0.1f);
        GUIChatUsersList& list = *chat.getUsersList(type);
        stage.picture(folder + "list" + std::to_string(type));
        EXPECT_LE(GameStage::findIn<GUIRestingFrame>(&list)->getWidth(), list.getWidth());
    }
    GUIChatUsersList& party = *chat.getUsersList(GUIChatUsersList::Party);
    chat.addWidgetAction(GameStage::findIn<GUITabPanel>(
                             &chat, [](GUITabPanel& it) { return !dynamic_cast<GUIChannelTabPanel*>(&it); }),
                         0, GUIWidget::SelectionChanged, GUIChatUsersList::Party);
    stage.run(0.1f);
    party.selectUser(party.userByNick("Vasya"));
    stage.reply("getUserPubData", {{"user", player("Vasya", false)}});
    stage.run(0.1f);
    expectInside(stage.screen.getUserMenu<GUIWidget>());
    stage.picture(folder + "menu");
    party.selectUser(nullptr);

    chat.getChannelTabs()->getChannelTabs().front()->showSettingsPanel(false);
    stage.run(0.1f);
    expectInside(GameStage::findIn<GUITabSettingsPanel>(stage.screen.getTabSettingsPopup()));
    stage.picture(folder + "settings");
}

INSTANTIATE_TEST_SUITE_P(All, ChatLanguages, Values("ru", "en", "de"),
                         [](const auto& it) { return it.param; });
