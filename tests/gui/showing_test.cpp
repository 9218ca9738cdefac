#include "game/gui/kit/showing.h"

#include <gmock/gmock.h>

#include "game/core/events.h"
#include "game/gui/kit/parts.h"
#include "game/gui/kit/rows.h"
#include "game/gui/widgets/label.h"
#include "tests/stage/gui_stage.h"

using testing::ElementsAre;

namespace {

class Board : public Gui::Showing<GUIFrame> {
public:
    Board() : Showing(300, 200) { follow({EvtBagChanged, EvtItemChanged}); }
    void fill() override { ++fills; }
    void onNews(Evt evt, const EventParams&) override { heard.push_back(evt); }

    int fills = 0;
    std::vector<Evt> heard;
};

struct Thing {
    long id;
    std::string name;
};

class Showing : public testing::Test {
protected:
    void tellOften() {
        for (int i = 0; i < 30; ++i) Model::sharedInstance()->scheduleEvent(EvtBagChanged);
        stage.frame();
    }

    GuiStage stage;
};

TEST_F(Showing, FollowsManyNewsOnceAFrameAndNoneWhileItIsClosed) {
    const engine::intrusive_ptr<Board> board(engine::create<Board>());
    stage.root.addWidget(board.get());
    stage.frame();
    EXPECT_EQ(board->fills, 1) << "it came into sight";
    tellOften();
    EXPECT_EQ(board->fills, 2);
    stage.frame();
    EXPECT_EQ(board->fills, 2) << "nothing new";

    board->close();
    tellOften();
    EXPECT_EQ(board->fills, 2);
    EXPECT_EQ(board->heard.size(), 60u) << "what only events tell isn't lost";
    board->open();
    EXPECT_EQ(board->fills, 3) << "before it is drawn";
}

TEST_F(Showing, APanelIsOpenOnlyWhileItsWindowIs) {
    GUIFrame* const window = GUIFrame::frame(400, 300);
    const engine::intrusive_ptr<Board> panel(engine::create<Board>());
    window->addWidget(panel.get());
    stage.root.addWidget(window);
    window->close();
    tellOften();
    EXPECT_EQ(panel->fills, 0);
    window->open();
    stage.frame();
    EXPECT_EQ(panel->fills, 1);
}

TEST_F(Showing, RecordsKeepTheirRows) {
    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(200, 100);
    stage.root.addWidget(list);
    Gui::Rows<GUILabel> rows(list);
    const auto row = [](const Thing& thing, GUILabel* old) -> GUILabel* {
        if (thing.name.empty()) return nullptr;
        if (!old) return Gui::Kit::createLabel(thing.name);
        old->setString(thing.name);
        return old;
    };
    const auto shown = [&] {
        std::vector<std::string> names;
        for (int i = list->getListSize(); i-- > 0;)
            names.push_back(dynamic_cast<GUILabel&>(*list->getListItem(i)).getString());
        return names;
    };
    rows.show(std::vector<Thing>{{1, "sword"}, {2, "bread"}, {3, "rope"}}, row);
    EXPECT_THAT(shown(), ElementsAre("sword", "bread", "rope"));
    GUILabel* const rope = rows.get(3);
    list->getContent()->captureWidget(rope);

    const auto byName = [](const Thing& a, const Thing& b) { return a.name < b.name; };
    rows.show(std::vector<Thing>{{3, "old rope"}, {2, ""}, {4, "apple"}, {1, "sword"}}, row, byName);
    EXPECT_THAT(shown(), ElementsAre("apple", "old rope", "sword"));
    EXPECT_EQ(rows.get(3), rope);
    EXPECT_EQ(list->getContent()->getCapturedWidget(), rope) << "the finger is still on it";
    EXPECT_EQ(rows.get(2), nullptr);
    EXPECT_EQ(*rows.keyOf(rope), 3);
}

TEST_F(Showing, WhatStandsAtTheBottomStaysThere) {
    GUIFrame* const page = GUIFrame::frame(300, 200);
    page->setLayout(GUIFrame::Column, 10)->setLayoutAnchor(Place::CentreX | Place::Top);
    GUIWidget *const title = GUIFrame::frame(100, 20), *const text = GUIFrame::frame(100, 30),
                     *const button = GUIFrame::frame(100, 40);
    Gui::Kit::stack(page, {title, text}, {button});
    stage.root.addWidget(page);
    stage.frame();
    EXPECT_EQ(title->getTop(), 199);
    EXPECT_EQ(text->getTop(), 169);
    EXPECT_EQ(button->getBottom(), 0);
    text->setHeight(60);
    EXPECT_EQ(text->getTop(), 169);
    EXPECT_EQ(button->getBottom(), 0);
}

#ifndef NDEBUG
TEST(EventParams, OfTheWrongKindStopTheSender) {
    const auto tell = [](const char* key, const boost::any& value) {
        Model::sharedInstance()->scheduleEvent(EvtUserLevelChanged, {{key, value}});
    };
    EXPECT_DEATH(tell("level", 5), "EvtUserLevelChanged carries \"level\" as int instead of long");
    EXPECT_DEATH(tell("levels", 5L), "carries \"levels\" .long., which nobody expects");
}
#endif

}  // namespace
