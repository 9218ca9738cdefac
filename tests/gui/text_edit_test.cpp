#include "game/gui/entry/text_edit.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/files.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "tests/stage/gui_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Key = engine::Screen::Key;
using W = GUIWidget;

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::EditField;

namespace {

class TextEdit : public testing::Test {
protected:
    GUITextEdit* add(int y, bool detachOnReturn = true, bool multiLine = false, int height = 28) {
        auto* const edit = GUITextEdit::textEdit({300, float(height)}, detachOnReturn, multiLine,
                                                 {false, Font::normalBold(), {}});
        edit->setPosition(100, y, Place::BottomLeft);
        edit->setNormalTileset(Tileset::tilesetWithPattern(0, Skin::editSmallNormal()));
        edit->setActiveTileset(Tileset::tilesetWithPattern(0, Skin::editSmallSelected()));
        edit->setDelegate(listener.get(), 4);
        stage.root.addWidget(edit);
        return edit;
    }
    void tap(GUITextEdit* edit) {
        stage.tap(edit);
        stage.frame();
        heard();
    }
    /// What concerns the keyboard.
    std::vector<int> heard() {
        listener->update(0);
        auto actions = listener->actions();
        std::erase_if(actions, [](int action) { return action < W::KeyboardAttached; });
        return actions;
    }
    /// Where the text begins and ends in the field.
    std::pair<float, float> textOf(GUITextEdit* edit) {
        const auto* const field = stage.find<engine::TextField>([&](engine::TextField& it) {
            const engine::Node* node = &it;
            while (node && node != edit) node = node->parent();
            return node != nullptr;
        });
        const float start = edit->toLocal(field->toWorld({})).x;
        return {start, start + field->getContentSize().width * field->getScale()};
    }

    GuiStage stage;
    engine::intrusive_ptr<Listener> listener = engine::adopt(new Listener);
};

}  // namespace

TEST_F(TextEdit, TheFirstKeyReplacesTheOldText) {
    GUITextEdit* const edit = add(100);
    edit->setWString(L"старое");
    stage.type("до касания");
    EXPECT_EQ(edit->getWString(), L"старое");
    stage.tap(edit);
    stage.frame();
    EXPECT_THAT(heard(), ElementsAre(W::KeyboardAttached));
    stage.type("При");
    stage.type("вет, Rowan");
    EXPECT_EQ(edit->getWString(), L"Привет, Rowan");
    stage.press(Key::Backspace);
    EXPECT_EQ(edit->getWString(), L"Привет, Rowa");

    edit->detachWithIME();
    edit->attachWithIME();
    edit->setClearOnNextKey(false);
    stage.type("n");
    EXPECT_EQ(edit->getWString(), L"Привет, Rowan") << "the chat goes on after a smiley";
    edit->detachWithIME();
    edit->attachWithIME();
    stage.press(Key::Backspace);
    EXPECT_EQ(edit->getWString(), L"");

    edit->setWString(L"имя");
    edit->setString("Есть сообщения");
    EXPECT_EQ(edit->getWString(), L"имя") << "a notice is only shown";
}

TEST_F(TextEdit, ReturnIsReportedAndMayCloseTheKeyboard) {
    GUITextEdit* const name = add(100);
    tap(name);
    stage.press(Key::Return);
    EXPECT_THAT(heard(), ElementsAre(W::ReturnPressed, W::KeyboardDetached));

    GUITextEdit* const chat = add(200, false);
    tap(chat);
    stage.press(Key::Return);
    EXPECT_THAT(heard(), ElementsAre(W::ReturnPressed));
    chat->setReturnKeyType(GUITextEdit::Next);
    stage.press(Key::Return);
    EXPECT_THAT(heard(), IsEmpty());
    EXPECT_TRUE(chat->getIsAttached());
}

TEST_F(TextEdit, FieldsHandTheKeyboardOver) {
    GUITextEdit* const login = add(100);
    GUITextEdit* const password = add(200);
    password->setPasswordMode(true);
    const auto looksActive = [](GUITextEdit* edit) { return edit->getTileset(1)->getIsVisible(); };
    stage.tap(login);
    stage.frame();
    stage.type("rowan");
    EXPECT_TRUE(looksActive(login));
    stage.tap(password);
    stage.frame();
    EXPECT_THAT(heard(), ElementsAre(W::KeyboardAttached, W::KeyboardDetached, W::KeyboardAttached));
    EXPECT_FALSE(looksActive(login));
    EXPECT_TRUE(looksActive(password));
    stage.type("тайна");
    EXPECT_EQ(login->getWString(), L"rowan");
    EXPECT_EQ(password->getWString(), L"тайна");
    stage.tap(login);  // quickly
    stage.frame();
    EXPECT_TRUE(login->getIsAttached());

    stage.root.removeWidget(login);
    stage.frame();
    stage.type("nobody listens");
    stage.press(Key::Return);
}

TEST_F(TextEdit, TheKeyboardLeavesWithTheWindow) {
    GUIFrame* const window = GUIFrame::frame(400, 100);
    stage.root.addWidget(window);
    const engine::intrusive_ptr<GUITextEdit> edit(add(20));
    stage.root.removeWidget(edit.get(), false);
    window->addWidget(edit.get());
    bool isKeyboardOpen = false;
    engine::Screen::shared().onKeyboard = [&](bool open) { isKeyboardOpen = open; };
    tap(edit.get());
    EXPECT_TRUE(isKeyboardOpen);
    window->close();
    stage.frame();
    EXPECT_FALSE(isKeyboardOpen);
    EXPECT_FALSE(edit->getIsAttached());
    engine::Screen::shared().onKeyboard = nullptr;
}

TEST_F(TextEdit, ANewLookLeavesTheKeyboardOpen) {
    GUITextEdit* const edit = add(100);
    tap(edit);
    stage.type("при");
    stage.frame();
    edit->setDecoration({false, Font::smallBold(), {255, 0, 0}});
    stage.type("вет");
    stage.frame();
    EXPECT_EQ(edit->getWString(), L"привет");
    EXPECT_THAT(heard(), IsEmpty());
    edit->detachWithIME();
    EXPECT_THAT(heard(), ElementsAre(W::KeyboardDetached));
    EXPECT_FALSE(edit->getTileset(1)->getIsVisible());
}

TEST_F(TextEdit, TheEndOfTheTextStaysInSight) {
    GUITextEdit* const line = add(100);
    EXPECT_GE(textOf(line).first, 0);
    line->setWString(std::wstring(100, L'Ш'));
    EXPECT_LE(textOf(line).second, 300);
    EXPECT_GT(textOf(line).second, 280);

    GUITextEdit* const letter = add(200, false, true, 100);
    letter->setWString(std::wstring(L"Много слов. ") + std::wstring(300, L'ш'));
    EXPECT_GE(textOf(letter).first, 0) << "it wraps within the field";
    EXPECT_LE(textOf(letter).second, 300);
}

TEST_F(TextEdit, ThePromptTakesItsRoomFromTheText) {
    GUITextEdit* const edit = add(100);
    const float start = textOf(edit).first;
    GUIWidget* chips[12];
    for (GUIWidget*& chip : chips) {
        chip = GUIWidget::widget();
        chip->setWidthAndHeight(50, 20);
    }
    edit->addToPrompt(chips[0]);
    edit->addToPrompt(chips[1]);
    EXPECT_EQ(textOf(edit).first, start + 5 + 50 + 2 + 50);
    edit->removeFromPrompt(chips[2]);
    EXPECT_EQ(textOf(edit).first, start + 107) << "it was never there";
    edit->removeFromPrompt(chips[0]);
    EXPECT_EQ(textOf(edit).first, start + 55);
    EXPECT_THAT(edit->getPromptItems(), testing::SizeIs(1));

    for (GUIWidget* const chip : chips) edit->addToPrompt(chip);
    stage.frame();
    EXPECT_EQ(textOf(edit).first, 300 - 35) << "there is always room to type";
    const float lastChip = edit->toLocal(chips[11]->toWorld({})).x;
    EXPECT_LE(lastChip + 50, 265) << "of many the last are seen";
    edit->clearPrompt();
    EXPECT_EQ(textOf(edit).first, start);
}

TEST_F(TextEdit, CarriesTheButtonsOfTheChat) {
    Tables tables;
    std::vector<unsigned char> file;
    engine::Files::read("static/tables/enum.amf?ux=0", file);
    tables.install("enum", reinterpret_cast<const char*>(file.data()), file.size());
    Gui::game().tables = [&]() -> const Tables& { return tables; };
    GUITextEdit* const edit = add(100, false);
    const float start = textOf(edit).first;
    edit->setCurLangBit(1);
    EXPECT_EQ(textOf(edit).first, start + 28);
    edit->setCurLangBit(64);
    EXPECT_EQ(textOf(edit).first, start) << "no such language";

    edit->addChatButtons(listener.get());
    edit->addChatButtons(nullptr);
    stage.tap(edit->getLockButton());
    listener->update(0);
    EXPECT_EQ(listener->heard.front().id, -157);
    EXPECT_LT(edit->getOnlyMyMessagesButton()->getRight(), 300);
}

TEST(TextEditRetina, TheTextIsAsLargeAsALabel) {
    GuiStage stage(1024, 768, true);
    auto* const edit = GUITextEdit::textEdit({300, 28}, true, false, {false, Font::normalBold(), {}});
    stage.root.addWidget(edit);
    edit->setWString(L"Привет");
    const auto* const field = stage.find<engine::TextField>();
    const GUILabel* const label = GUILabel::labelWithString("Привет", Font::normalBold());
    EXPECT_EQ(int(field->getContentSize().width * field->getScale()), label->getWidth());
}
