/*
 * Measures labels, reads their pixels from a small stage and types into text fields, all with a
 * font written at run time whose round numbers let sizes be worked out by hand. The fixture writes
 * the page and the font before a test makes its first label. Typed text and keys go through Stage
 * to the one field that TextField::attached() names; the field asks its delegate, and Listener
 * records the calls in order and answers with refuse.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/containers.h"
#include "engine/files.h"
#include "engine/font.h"
#include "engine/text_field.h"
#include "tests/stage/stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

/// All letters are 10 wide, the blank is 4; "AV" stand closer. The page is white.
struct TextTest : testing::Test {
    Stage stage{200, 100};
    const std::string font = Files::writablePath() + "test font.fnt";

    TextTest() {
        auto* page = create<Picture>();
        const std::vector<uint8_t> white(8 * 8 * 4, 255);
        page->initWithImageData(white.data(), int(white.size()), Picture::Format::Raw, 8, 8);
        page->savePng(Files::writablePath() + "the page.png");
        std::ofstream file(font);
        // The parser has to cope with \r\n and with a blank inside the quoted page name.
        file << "info face=\"none\" size=12\r\n"
                "common lineHeight=12 base=10 scaleW=8 scaleH=8 pages=1\r\n"
                "page id=0 file=\"the page.png\"\r\n"
                "char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance=4\r\n"
                "kerning first=65 second=86 amount=-2\r\n";
        for (wchar_t letter : std::wstring(L"ABVabcdefghijklmnopqrstuvwxyz*1жЁ")) {
            file << "char id=" << int(letter)
                 << " x=0 y=0 width=8 height=8 xoffset=1 yoffset=2 xadvance=10\r\n";
        }
    }
    Label* label(const std::string& text, float width = 0, int alignment = Label::Left,
                 bool breakWords = false) {
        return Label::create(text, font, width, alignment, breakWords);
    }
};

struct Listener : TextFieldDelegate {
    std::vector<std::string> heard;
    bool refuse = false;
    // These run before the call is noted, so a test can change the field from within a callback.
    // onInsert serves insertions and deletions alike.
    std::function<void(TextField*)> onInsert = [](TextField*) {}, onDetach = [](TextField*) {};

    bool note(const std::string& what) {
        heard.push_back(what);
        return refuse;
    }
    bool onTextFieldAttachWithIME(TextField*) override { return note("attach"); }
    bool onTextFieldDetachWithIME(TextField* field) override {
        onDetach(field);
        return note("detach");
    }
    bool onTextFieldInsertText(TextField* field, const std::wstring& text, int length) override {
        onInsert(field);
        return note("insert " + toUtf8(text) + std::to_string(length));
    }
    bool onTextFieldDeleteBackward(TextField* field, wchar_t letter) override {
        onInsert(field);
        return note("delete " + toUtf8({letter}));
    }
    bool onReturnPressed(TextField*) override { return note("return"); }
    bool onTabPressed(TextField*) override { return note("tab"); }
};

}  // namespace

TEST_F(TextTest, SizeIsRightAtOnce) {
    // Widths add up the advances: "word " is 4 * 10 + 4 = 44, "AV" is 20 - 2 = 18. At 64, "abc
    // abc" is 30 + 4 + 30 and just fits, so three words make two lines of 12. "abcdefgh" needs 80:
    // uncut, it widens the label to 80 on three lines; cut at 40, it becomes "abcd" and "efgh",
    // which makes four lines.
    const struct {
        const char* text;
        float width;
        bool breakWords;
        Size size;
    } cases[] = {
        {"", 0, false, {0, 0}},
        {"word ", 0, false, {44, 12}},          // the blank keeps words of rich text apart
        {"жЁ日", 0, false, {20, 12}},           // an unknown character has no width
        {"AV", 0, false, {18, 12}},             // kerning
        {"a\n\nabc", 0, false, {30, 36}},       // empty lines count
        {"abc abc abc", 64, false, {64, 24}},   // two words fit exactly
        {"abc   abc ", 40, false, {34, 24}},    // blanks at a break are gone, at the end they stay
        {"a abcdefgh b", 40, false, {80, 36}},  // a long word has a line of its own
        {"a abcdefgh b", 40, true, {40, 48}},   // or is cut
        {"abc", 1, true, {10, 36}},             // narrower than a letter
    };
    for (const auto& [text, width, breakWords, size] : cases) {
        EXPECT_EQ(label(text, width, Label::Left, breakWords)->getContentSize(), size) << text;
    }
    EXPECT_EQ(Label::create("a", "no/such.fnt"), nullptr);

    Label* spaced = label("a\na\na");
    spaced->setLineSpace(-2);
    // Three lines of 12 with two gaps of -2 between them: 36 - 4 = 32.
    EXPECT_EQ(spaced->getContentSize(), (Size{10, 32}));
}

TEST_F(TextTest, LinesAreAlignedWithinTheWidest) {
    const auto firstLineStartsAt = [&](int alignment) {
        Label* text = stage.add(label("a\nabc", 0, alignment));
        stage.frame();
        // Row 16 counts from the bottom and crosses the first of the two lines, which lies between
        // 12 and 24. Its letter is 10 wide in a label of 30, so it starts at 0, 10 or 20, plus the
        // xoffset of 1.
        int x = 0;
        while (x < 199 && stage.pixel(x, 16) == Rgba{0, 0, 0}) ++x;
        text->removeFromParent();
        return x;
    };
    EXPECT_EQ(firstLineStartsAt(Label::Left), 1);
    EXPECT_EQ(firstLineStartsAt(Label::Centre), 11);
    EXPECT_EQ(firstLineStartsAt(Label::Right), 21);
}

TEST_F(TextTest, KeyboardChangesHandsAndTellsOnlyWhoIsConcerned) {
    Listener first, second;
    auto* a = stage.add(create<TextField>("", 0, 0, font));
    auto* b = stage.add(create<TextField>("", 0, 0, font));
    a->setDelegate(&first);
    b->setDelegate(&second);
    std::vector<bool> keyboard;
    Screen::shared().onKeyboard = [&](bool open) { keyboard.push_back(open); };

    // b isn't attached yet, so its delegate must hear nothing; what second hears further down
    // starts with "attach".
    b->detach();
    a->attach();
    a->attach();
    EXPECT_THAT(first.heard, ElementsAre("attach"));
    EXPECT_THAT(keyboard, ElementsAre(true, true)) << "the second opens it again";

    // The nested detach() must neither recurse nor be announced again: "detach" is heard once.
    first.onDetach = [](TextField* field) { field->detach(); };  // an owner that closes what is closing
    b->attach();
    EXPECT_THAT(first.heard, ElementsAre("attach", "detach"));
    EXPECT_THAT(second.heard, ElementsAre("attach"));
    EXPECT_EQ(TextField::attached(), b);
    stage.type("abc");
    EXPECT_EQ(a->content(), L"");
    EXPECT_EQ(b->content(), L"abc");

    Screen::shared().closeKeyboard();
    EXPECT_THAT(second.heard, ElementsAre("attach", "insert abc3", "detach"));
    EXPECT_FALSE(keyboard.back());

    second.refuse = true;
    EXPECT_FALSE(b->attach());
    EXPECT_EQ(TextField::attached(), nullptr);
    second.refuse = false;
    b->attach();
    second.heard.clear();
    b->removeFromParent();
    stage.frame();
    EXPECT_EQ(TextField::attached(), nullptr);
    EXPECT_THAT(second.heard, ElementsAre()) << "a destroyed field lets go silently";
}

TEST_F(TextTest, DelegateIsAskedBeforeEachChange) {
    Listener listener;
    auto* field = stage.add(create<TextField>("hint", 0, 0, font));
    EXPECT_EQ(field->getContentSize().width, 40);
    field->setContent(L"old");
    field->setDelegate(&listener);
    field->attach();
    listener.heard.clear();
    // Emptying the field in the callback happens before the letters go in, so "old" and "ж" vanish
    // in turn and only "ab" is left. Letters between control characters arrive as one insertion.
    listener.onInsert = [](TextField* typed) { typed->setContent(L""); };
    stage.type("ж\nab\t");
    EXPECT_THAT(listener.heard, ElementsAre("insert ж1", "return", "insert ab2", "tab"));
    EXPECT_EQ(field->content(), L"ab");

    // The hook runs for deletions too, so nothing is left when the field goes to remove the
    // letter; it must look at its content again after asking.
    stage.press(Screen::Key::Backspace);
    EXPECT_EQ(field->content(), L"") << "the delegate emptied it first";
    EXPECT_EQ(field->label()->text(), L"hint");

    listener.onInsert = [](TextField*) {};
    listener.refuse = true;
    stage.type("a");
    EXPECT_EQ(field->content(), L"");
}

TEST_F(TextTest, PasswordShowsItsNewestLetterForASecond) {
    auto* field = stage.add(create<TextField>("", 0, 0, font));
    field->setPasswordMode(true);
    field->setContent(L"ab");
    EXPECT_EQ(field->label()->text(), L"**");
    field->attach();
    stage.type("c");
    EXPECT_EQ(field->label()->text(), L"**c");
    field->update(0.5);
    EXPECT_EQ(field->label()->text(), L"**c");
    // 0.5 + 0.6 s passes the second. Only the typed letter was ever shown, as setContent() masks
    // at once.
    field->update(0.6);
    EXPECT_EQ(field->label()->text(), L"***");
    EXPECT_EQ(field->content(), L"abc");
}
