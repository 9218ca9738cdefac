#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/label.h"
#include "game/core/image.h"
#include "game/data/bots.h"
#include "game/data/chat.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/data/levels.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/text/list_view_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "tests/stage/gui_stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class RichText : public testing::Test {
protected:
    RichText() {
        tables.itemTpls[5].id = 5;
        tables.itemTpls[5].title = "Sword";
        tables.itemTpls[6].id = 6;
        tables.itemTpls[6].title = "again {item 6}{item 6}{item 6}";
        tables.levels[1].level = 30;
        tables.levels[1].link = "levels/30";
        tables.ranks[3].title = "Guard";
        tables.qualities[2];
        tables.reputations[4].title = "Forest";
        tables.reputationRanks[1].title = "Friend";
        tables.reputationRanks[1].quality = 2;
        tables.reputationRanks[2].title = "Foe";
        tables.botTpls[9].id = 9;
        tables.botTpls[9].level = 12;
        tables.smiles["(smile)"].picture = "smile.png";
        tables.settings.fightResultURI = "fights/%s";
        tables.settings.eventResultURI = "events/%s";

        Gui::GameServices& game = Gui::game();
        game.tables = [this]() -> const Tables& { return tables; };
        game.openPage = [this](const std::string& title, const std::string& address) {
            followed.push_back(title + ": " + address);
        };
        game.showItem = [this](long item, const std::string& own) {
            followed.push_back("item " + std::to_string(item) + own);
        };
        game.findInAuction = [this](long item) { followed.push_back("auction " + std::to_string(item)); };
        game.toggleBank = [this] { followed.push_back("bank"); };
        game.writeTo = [this](const std::string& nick) { followed.push_back("to " + nick); };

        view = GUICustomRichTextView::customRichText({200, 0});
        stage.root.addWidget(view);
    }

    std::vector<GUILabel*> words() const {
        std::vector<GUILabel*> found;
        stage.find<GUILabel>([&](GUILabel& label) {
            found.push_back(&label);
            return false;
        });
        return found;
    }
    engine::Rgb lastColour() const {
        return dynamic_cast<engine::Label&>(*words().back()->children().front()).color();
    }
    /// What the player reads, without the blanks.
    std::string shown(const std::string& markup) {
        view->setText(markup);
        std::string text;
        for (const GUILabel* word : words()) text += word->getString();
        std::erase(text, ' ');
        return text;
    }
    /// Where a touch on the word leads.
    std::vector<std::string> tap(const std::string& word) {
        followed.clear();
        stage.frame();
        GUILabel* const label = stage.find<GUILabel>(
            [&](GUILabel& it) { return it.getString().find(word) != std::string::npos; });
        stage.tap(label);
        stage.frame();
        return followed;
    }

    Tables tables;
    GuiStage stage;
    GUICustomRichTextView* view;
    std::vector<std::string> followed;
};

}  // namespace

TEST_F(RichText, WrapsWordsAndAlignsThem) {
    TextDecoration style;
    style.horizontal = TextDecoration::Right;
    view->pushDecoration(style);
    view->setText("one two three four five six seven eight nine\nten " + std::string(80, 'W'));
    int lastTop = 1000, lines = 0;
    for (const GUILabel* word : words()) {
        const engine::Point origin = word->toWorld({});
        EXPECT_GE(origin.x, 0);
        EXPECT_LE(origin.x + word->getWidth(), 200);
        EXPECT_LE(origin.y, lastTop);
        if (origin.y < lastTop) ++lines;
        lastTop = int(origin.y);
    }
    EXPECT_GE(lines, 4);
    EXPECT_EQ(words().front()->getParentFrame()->getRight(), 199);
    EXPECT_EQ(view->getHeight(), view->getWidget(0)->getHeight());
}

TEST_F(RichText, WrapsAgainInAnotherWidth) {
    view->setText("one two three four five six seven eight nine");
    const int height = view->getHeight();
    view->setWidth(100);
    view->updateLines();
    EXPECT_GT(view->getHeight(), height);
    for (const GUILabel* word : words()) EXPECT_LE(word->toWorld({}).x + word->getWidth(), 100);
    view->setWidth(200);
    view->updateLines();
    EXPECT_EQ(view->getHeight(), height);
}

TEST_F(RichText, TagsStyleTheirOwnTextOnly) {
    const engine::Rgb green{0, 255, 0}, red{255, 0, 0}, black{0, 0, 0};
    TextDecoration style;
    style.color = green;
    view->pushDecoration(style);
    const std::pair<const char*, engine::Rgb> cases[] = {
        {"<font color=#ff0000>text", red},
        {"<font color=\"#ff0000\">text", black},
        {"<font color=>text", green},
        {"</font></font></b>text", green},
        {"<font size=3>text</font> more", green},
        {"<font color=#ff0000><font size=3>red</font> text", green},
        {"{sys </font></font>text}", green},
        {"{sys text, #ff0000}", red},
        {"{sys red, #ff0000} text", green},
        {"{sys <font color=#ff0000>red} text", green},
        {"{link text,page,#ff0000}", red},
        {"{link text,page, #ff0000}", black},
    };
    for (const auto& [text, expected] : cases) {
        view->setText(text);
        EXPECT_EQ(lastColour(), expected) << text;
        view->setText("next");
        EXPECT_EQ(lastColour(), green) << "after " << text;
    }
}

TEST_F(RichText, TagsThatMakeNoSenseAreText) {
    const std::pair<const char*, const char*> cases[] = {
        {"a {item 5} b", "aSwordb"},
        {"{ITEM 5}", "Sword"},
        {"{item 99}", "itemnotfound"},
        {"{aucitem 5, Axe, auc}", "Axe"},
        {"{botinfo 9, Wolf}", "Wolf[12]"},
        {"{botinfo 99, Wolf}", "Wolf"},
        {"{level 99}", "99уровень"},
        {"{user , 0, #ff0000}: hello", ":hello"},
        {"{sys}", "{sys}"},
        {"{botinfo}", "{botinfo}"},
        {"{rank 3}", "Guard"},
        {"{rank 99}", "{rank99}"},
        {"{rank 3x}", "{rank3x}"},
        {"{rep 4}", "Forest"},
        {"{rep 4,1}", "Forest(Friend)"},
        {"{rep 4, 1}", "{rep4,1}"},
        {"{rep 4,2}", "{rep4,2}"},
        {"{reprank 2}", "{reprank2}"},
        {"{img x}", "{imgx}"},
        {"{nonsense <b>1</b>}", "{nonsense1}"},
        {"{}", "{}"},
        {"{money 5", "{money5"},
        {"(smile)(frown)", "(frown)"},
        {"5 < 6", "5<6"},
        {"<>", ""},
    };
    for (const auto& [markup, expected] : cases) EXPECT_EQ(shown(markup), expected) << markup;

    view->setText("");
    stage.root.addWidget(GUIRichTextView::richTextView("a {item 5} (smile) b"));
    EXPECT_EQ(words().size(), 4) << "a plain view knows none";
}

TEST_F(RichText, TitlesThatNameThemselvesEnd) {
    view->setText("{item 6}");
    EXPECT_THAT(words().size(), testing::AllOf(testing::Gt(3), testing::Lt(5000)));
    view->setText(std::string(100000, ' '));
    EXPECT_LT(words().size(), 5000);
}

TEST_F(RichText, WhatPlayersWriteIsData) {
    for (const std::string text : {"{item5}", "<b>bold</b>", "</font>", "a,b", "{sys", "}", ">"}) {
        const std::string plain = GUIRichTextView::plainText(text);
        EXPECT_EQ(shown(plain + "{item 5}"), text + "Sword");
        EXPECT_EQ(shown("{sys " + plain + ", #00ff00}!"), text + "!") << "in a tag";
    }
    view->setText(GUIRichTextView::plainText("one\ntwo"));
    EXPECT_EQ(words()[0]->toWorld({}).y, words()[1]->toWorld({}).y);
    const std::string nick = "A,{b}";
    view->setText("{user " + GUIRichTextView::plainText(nick) + ",0,#ffffff}");
    EXPECT_THAT(tap("A"), ElementsAre("to " + nick));
}

TEST_F(RichText, LinksLeadWhereTheySay) {
    const struct {
        const char *markup, *word, *expected;
    } cases[] = {
        {"{item 5}", "Sword", "item 5"},
        {"{useritem 5, 77}", "Sword", "item 577"},
        {"{aucitem 5, auc}", "Sword", "auction 5"},
        {"{bank}", "BANK", "bank"},
        {"{user Vasya, 0, #ffffff}", "Vasya", "to Vasya"},
        {"{level 30}", "30", "Информация: levels/30"},
        {"{botinfo 9, Wolf}", "Wolf", "Информация: library/monsters/9"},
        {"{fight a/b, Fight}", "Fight", "Бой: fights/a%2Fb"},
        {"{event 7, Battle, clanwar}", "Battle", "Статистика: events/7"},
        {"{link Here, https://example.com/?a=b:c}", "Here", "Информация: https://example.com/?a=b:c"},
        {"{link Here, page?next=http://x}", "Here", "Информация: page?next=http://x"},
        {"{link Here, javascript:alert(1)//http://}", "Here", nullptr},
        {"{link Here, FILE:///data/x?http://}", "Here", nullptr},
        {"{link Here}", "Here", nullptr},
        {"{sys Here}", "Here", nullptr},
    };
    for (const auto& it : cases) {
        view->setText(std::string("some words before ") + it.markup);
        if (it.expected) {
            EXPECT_THAT(tap(it.word), ElementsAre(it.expected)) << it.markup;
        } else {
            EXPECT_THAT(tap(it.word), IsEmpty()) << it.markup;
        }
        EXPECT_THAT(tap("some"), IsEmpty());
    }
}

TEST_F(RichText, WhatALinkOpensMayChangeTheText) {
    const std::string address = "https://example.com/a/long/way";
    Gui::game().openPage = [this](const std::string&, const std::string& opened) {
        view->setText("other");
        followed.push_back(opened);
    };
    view->setText("{link Here," + address + "}");
    EXPECT_THAT(tap("Here"), ElementsAre(address));
}

TEST_F(RichText, LinksMoveWithPicturesThatComeLate) {
    view->setText("(smile){item 5}");
    const auto picture = engine::adopt(new engine::Picture);
    const std::vector<uint8_t> pixels(100 * 100 * 3);
    picture->initWithImageData(pixels.data(), int(pixels.size()), engine::Picture::Format::Raw, 100, 100);
    Image::createTextureFromImage(picture.get(), "smile.png");
    stage.find<GUILazySprite>()->setSprite("smile.png");
    EXPECT_GT(words()[0]->toWorld({}).x, 100);
    EXPECT_THAT(tap("Sword"), ElementsAre("item 5"));
}

TEST_F(RichText, ListsShowItInTheirCells) {
    TextDecoration brown;
    brown.color = {73, 51, 26};
    ListViewRichTextViewFactory factory(brown);
    IListViewItem* const cell = factory.createNew(nullptr);
    cell->asWidget()->setWidth(200);
    stage.root.addWidget(cell->asWidget());
    char text[] = "{item 5} text";
    cell->setItemData(text);
    text[0] = '?';
    EXPECT_STREQ(static_cast<const char*>(cell->getItemData()), "{item 5} text");
    EXPECT_EQ(lastColour(), brown.color);
    EXPECT_THAT(tap("Sword"), ElementsAre("item 5"));
    cell->setItemData(nullptr);
    EXPECT_THAT(words(), IsEmpty());
}
