#pragma once

#include <gmock/gmock.h>

#include "game/chat/chat_panel.h"
#include "game/chat/players/chat_users_list.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/gui/entry/text_edit.h"
#include "tests/stage/game_stage.h"

/// The open chat on the smallest screen.
class ChatStage : public testing::Test {
protected:
    ChatStage() {
        stage.screen.hideLoader();
        stage.screen.window(MainGUI::Window::DailyBonus)->close();
        chat.openChat();
        stage.run(0.2f);
        stage.sent();
    }

    void say(const std::string& from, const std::string& text, long channel = 2,
             const std::string& kind = "") {
        stage.hear("chatMessage", {{"msg", text},
                                   {"from", from},
                                   {"channel", channel},
                                   {"msgTime", stage.clock},
                                   {"kind", 2},
                                   {"key", "m1"},
                                   {"system", kind}});
        stage.frame();
    }
    /// All that can be read there.
    static std::string textOf(const engine::Node* where) {
        std::string all;
        for (const std::string& line : GameStage::texts(where)) all += line + "|";
        return all;
    }
    std::string shown() const { return textOf(&chat); }
    void type(const std::wstring& text) {
        input().setWString(text);
        chat.sendTypedMessage();
    }
    GUITextEdit& input() const { return *GameStage::findIn<GUITextEdit>(&chat); }
    std::string current() const { return chat.getChannelTabs()->getCurrentTab()->data.id; }

    static core::Amf player(long id, const char* nick, GameStage::Row more = {}) {
        GameStage::Row row{{"id", id}, {"nick", nick}, {"level", 5}, {"kind", 2}, {"online", true}};
        more.merge(row);
        return rows(more);
    }
    /// These stand around him.
    void meet(GameStage::Row players) {
        stage.hear("chatUsers", {{"users", rows(players)}});
        stage.run(0.1f);
    }

    GameStage stage{MainGUI::Normal, 1024, 600};
    GUIChatPanel& chat = *stage.screen.getChatPanel();
};
