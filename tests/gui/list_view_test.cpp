#include "game/gui/lists/list_view.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/core/events.h"
#include "game/core/model.h"
#include "game/events/chat.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/lists/list_view_cells.h"
#include "game/gui/text/list_view_rich_text_view.h"
#include "tests/stage/gui_stage.h"

using engine::Point;
using engine::TouchPhase;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// Messages of one to three lines, as the chat has them.
struct Messages : IListViewData {
    struct Message {
        std::string text;
        long hash, height = -1;
    };

    explicit Messages(int count) {
        while (int(messages.size()) < count) add();
    }
    void add() { add("Сообщение " + std::to_string(lastHash)); }
    void add(std::string text) {
        if (lastHash % 3 == 1) text += ", в котором слов столько, что они не помещаются на одной строке";
        if (lastHash % 7 == 1) text += ", а иногда даже и на двух, потому что люди любят поговорить";
        messages.push_back({text, lastHash++});
    }

    long listView_Count() override { return long(messages.size()); }
    long listView_RowHeight(long row) override { return messages.at(row).height; }
    void listView_SetRowHeight(long row, long height) override { messages.at(row).height = height; }
    long listView_RowHash(long row) override { return messages.at(row).hash; }
    void* listView_CellData(long row, long column, std::set<std::string>&) override {
        ++cells;
        cell = column == 0 ? "12:" + std::to_string(10 + messages.at(row).hash % 50) : messages.at(row).text;
        return cell.data();
    }

    std::vector<Message> messages;
    std::string cell;
    long lastHash = 1;
    int cells = 0;  // handed out so far
};

class ListView : public testing::Test {
protected:
    GUIListView* show(Messages& messages) {
        const TextDecoration style(false, Gui::Default::Font::normal(), {73, 51, 26});
        list = GUIListView::listView({400, 300}, {100, 100});
        list->addColumn(GUIListViewColumn::column("Time", 38, new ListViewRichTextViewFactory(style)));
        list->addColumn(GUIListViewColumn::column("Message", 350, new ListViewRichTextViewFactory(style)));
        list->setDataSource(&messages);
        stage.root.addWidget(list);
        stage.frame();
        return list;
    }
    /// The rows' indexes from the top.
    std::vector<int> rows() {
        std::vector<int> ids;
        for (const auto& row : list->getContent()->getWidgets()) ids.push_back(row->getId());
        std::sort(ids.begin(), ids.end());
        return ids;
    }

    GUIFrame& frameOf(int row) { return *static_cast<GUIFrame*>(list->getContent()->getWidgetById(row)); }
    /// Of a row, above the list's lower edge.
    int bottom(int row) { return frameOf(row).getBottom(); }
    int top(int row) { return bottom(row) + frameOf(row).getHeight(); }

    GuiStage stage;
    GUIListView* list = nullptr;
};

}  // namespace

TEST_F(ListView, OfTenThousandRowsOnlyThoseInSightAreAlive) {
    Messages messages(10000);
    show(messages);
    const int widgets = list->getTotalWidgets();
    EXPECT_THAT(rows(), testing::SizeIs(testing::Le(20)));
    EXPECT_LE(messages.cells, 2 * 20) << "the others were never made";

    // From end to end, and with the finger in small steps.
    for (const float place : {0.3f, 0.99f, 0.5f, 0.01f}) {
        list->setScrollPosition(place * list->maxScroll());
        messages.cells = 0;
        for (int i = 0; i < 5; ++i) stage.drag({300, 150}, {300, 350}, 4);
        stage.run(1);
        EXPECT_LE(messages.cells, 2 * 400) << "each row is made once when it comes into sight";
        EXPECT_LT(list->getTotalWidgets(), 2 * widgets);
    }
}

TEST_F(ListView, ShowsTheRowsAtTheScrollPosition) {
    Messages messages(100);
    for (auto& it : messages.messages) it.height = 20;
    show(messages);
    EXPECT_THAT(rows(), testing::SizeIs(16));
    list->setScrollPosition(30);
    EXPECT_EQ(rows().front(), 1);
    EXPECT_EQ(rows().back(), 16);
    EXPECT_EQ(top(1), 310) << "half of it is above the list";
    list->setScrollPosition(1e6);
    EXPECT_EQ(list->getScrollPosition(), 100 * 20 - 300);
    list->setScrollPosition(-5);
    EXPECT_EQ(list->getScrollPosition(), 0);
    EXPECT_EQ(list->itemByXY({50, 290}), 0);
    EXPECT_EQ(list->itemByXY({50, 270}), 1);
    EXPECT_EQ(list->itemByXY({50, 1e6}), -1);
    list->setClientMargin(0, 15, 0, 0);
    EXPECT_EQ(list->itemByXY({50, 290}), 0);
    EXPECT_EQ(list->itemByXY({50, 282}), 0) << "the rows stand above the margin";
    EXPECT_EQ(list->itemByXY({50, 278}), 1);
    list->setClientMargin(0, 0, 0, 0);

    messages.messages.resize(2);
    list->refresh();
    EXPECT_THAT(rows(), ElementsAre(0, 1));
    EXPECT_EQ(list->itemByXY({50, 100}), -1);
    list->setDataSource(nullptr);
    EXPECT_THAT(rows(), IsEmpty());
    stage.drag({300, 150}, {300, 250});
}

TEST_F(ListView, RowsThatTurnOutHigherDontMoveWhatIsSeen) {
    Messages messages(500);
    show(messages);
    list->stickToEnd(true);
    stage.touch(TouchPhase::Began, {300, 350});
    stage.touch(TouchPhase::Moved, {300, 340});
    stage.frame();
    for (int y = 340; y > 150; y -= 30) {
        const int row = rows()[3], before = top(row);
        stage.touch(TouchPhase::Moved, {300, float(y - 30)});
        stage.frame();
        EXPECT_EQ(top(row), before - 30) << "it follows the finger";
    }
}

TEST_F(ListView, WhatOneReadsStaysWhereItIsWhenTheOldestRowsGo) {
    Messages messages(70);
    show(messages);
    list->setScrollPosition(list->maxScroll() / 2.f);
    const int row = rows()[3], before = top(row);
    messages.messages.erase(messages.messages.begin());
    messages.add();
    list->refresh();
    EXPECT_EQ(top(row - 1), before);
}

TEST_F(ListView, SticksToTheEndUntilThePlayerScrolls) {
    Messages messages(50);
    show(messages);
    list->stickToEnd(true)->setStickAgainAtEnd(true);
    const auto newMessage = [&] {
        messages.add();
        list->refresh();
        stage.frame();
    };
    newMessage();
    EXPECT_EQ(rows().back(), 50);
    EXPECT_EQ(bottom(50), 0);

    stage.drag({300, 350}, {300, 300});
    stage.run(1);
    EXPECT_FALSE(list->getIsStuckToEnd());
    const float position = list->getScrollPosition();
    newMessage();
    EXPECT_EQ(list->getScrollPosition(), position) << "he reads older ones";

    stage.drag({300, 150}, {300, 390});
    EXPECT_TRUE(list->getIsStuckToEnd());
    newMessage();
    EXPECT_EQ(bottom(52), 0);

    list->stickToEnd(false)->setScrollPosition(list->maxScroll() - 300);
    stage.drag({300, 150}, {300, 350}, 4);
    stage.run(1);
    EXPECT_EQ(list->getScrollPosition(), list->maxScroll());
    EXPECT_FALSE(list->getIsStuckToEnd()) << "it came there by itself";
}

TEST_F(ListView, ARowThatGrowsMakesRoom) {
    Messages messages(50);
    show(messages);
    const auto grow = [&](int index) {
        GUIFrame& row = frameOf(index);
        row.addWidget(GUIFrame::frame(10, 100));  // a picture has come
        stage.frame();
        stage.frame();
    };
    const int before = top(2);
    grow(1);
    EXPECT_EQ(messages.messages[1].height, 100);
    EXPECT_EQ(top(2), before - 100 + 16);

    list->stickToEnd(true);
    grow(49);
    EXPECT_EQ(bottom(49), 0);
}

TEST_F(ListView, AFlungListCoastsAndStopsAtTheEndOrUnderAFinger) {
    Messages messages(10000);
    show(messages);
    const auto fling = [&](float from, float to) { stage.drag({300, from}, {300, to}, 4); };
    fling(150, 350);
    const float released = list->getScrollPosition();
    stage.run(0.2f);
    const float later = list->getScrollPosition();
    EXPECT_GT(later, released + 100);
    stage.run(1);
    EXPECT_GT(list->getScrollPosition(), later);
    const float atRest = list->getScrollPosition();
    stage.run(1);
    EXPECT_EQ(list->getScrollPosition(), atRest);

    fling(150, 350);
    stage.touch(TouchPhase::Began, {300, 200});
    stage.frame();
    const float held = list->getScrollPosition();
    stage.run(0.5f);
    EXPECT_EQ(list->getScrollPosition(), held);
    stage.touch(TouchPhase::Moved, {300, 260});
    stage.run(0.5f);
    stage.touch(TouchPhase::Ended, {300, 260});
    const float moved = list->getScrollPosition();
    stage.run(0.5f);
    EXPECT_EQ(list->getScrollPosition(), moved) << "a finger that rests first flings nothing";

    list->setScrollPosition(30);
    fling(350, 150);
    stage.run(0.5f);
    EXPECT_EQ(list->getScrollPosition(), 0);
}

TEST_F(ListView, TapsReachTheRowsAndTheirOwner) {
    struct Owner : ListViewDelegate {
        void listView_itemPushed(GUIWidget*, long row, long) override { pushed.push_back(row); }
        std::vector<long> pushed;
    } owner;
    Messages messages(50);
    messages.messages[0].text = "{user Вася}";
    show(messages);
    list->setDelegate(&owner);
    std::string addressee;
    Gui::game().writeTo = [&](const std::string& nick) { addressee = nick; };
    const Point nick{155, 392};
    stage.tap(nick.x, nick.y);
    stage.frame();
    EXPECT_EQ(addressee, "Вася");
    stage.tap(155, 380);
    EXPECT_THAT(owner.pushed, ElementsAre(0, 1));

    addressee.clear();
    stage.drag(nick, nick - Point{0, 30});
    stage.drag(nick + Point{60, 0}, nick);
    stage.frame();
    list->setIsVisible(false);
    stage.tap(nick.x, nick.y);
    stage.frame();
    EXPECT_THAT(owner.pushed, testing::SizeIs(2)) << "neither dragged nor hidden lists are tapped";
    EXPECT_EQ(addressee, "");
}

TEST_F(ListView, ASecondFingerChangesNothing) {
    Messages messages(100);
    show(messages);
    stage.touch(TouchPhase::Began, {300, 150}, 0);
    stage.touch(TouchPhase::Moved, {300, 200}, 0);
    stage.frame();
    stage.touch(TouchPhase::Began, {300, 390}, 1);
    stage.touch(TouchPhase::Moved, {300, 210}, 0);
    stage.frame();
    EXPECT_EQ(list->getScrollPosition(), 60);
}

TEST_F(ListView, LabelsAndPicturesAreCellsToo) {
    struct Goods : IListViewData {
        long listView_Count() override { return 1000; }
        long listView_RowHeight(long) override { return -1; }
        void listView_SetRowHeight(long, long) override {}
        long listView_RowHash(long row) override { return row; }
        void* listView_CellData(long, long column, std::set<std::string>&) override {
            if (column == 0) return &label;
            return picture;
        }
        ListViewLabelData label{"Меч", {73, 51, 26}};
        char picture[60] = "static/data/gui/icons/checkBigIcon.png";
    } goods;
    list = GUIListView::listView({400, 300}, {100, 100});
    list->addColumn(GUIListViewColumn::column("Name", 100, nullptr));
    list->addColumn(GUIListViewColumn::column("", 40, new ListViewImageFactory({})));
    list->setDataSource(&goods);
    stage.root.addWidget(list);
    stage.frame();
    EXPECT_THAT(rows(), testing::SizeIs(300 / 32 + 1));
    EXPECT_EQ(frameOf(0).getWidgetCount(), 2);
}

TEST_F(ListView, RowsOfOneHashAreShownOnce) {
    Messages messages(5);
    messages.messages[3].hash = messages.messages[1].hash;
    show(messages);
    EXPECT_THAT(rows(), ElementsAre(0, 1, 2, 4));
}

TEST_F(ListView, TheTimeOfAMessageLeadsToAComplaint) {
    std::vector<ChatMessage> chat(3);
    chat[0].setFrom("Вася");
    chat[0].setMsg("<b>обидно");
    chat[1].setFrom("SYSTEM");
    chat[1].setFilter(1);
    Gui::game().chatMessage = [&](int row) { return &chat.at(row); };
    Gui::Message::MessageDef question;
    int questions = 0, complaints = 0;
    Gui::game().ask = [&](const Gui::Message::MessageDef& def, bool modal) {
        EXPECT_TRUE(modal);
        question = def;
        ++questions;
    };
    Gui::game().complain = [&](const ChatMessage& message) {
        EXPECT_EQ(message.getMsg(), "<b>обидно");
        return 70 + ++complaints;
    };
    std::string printed;
    Gui::game().printInChat = [&](const std::string& line) { printed += line; };
    const auto reply = [](long sequence, bool status) {
        Model::sharedInstance()->dispatchEvent(EvtComplainReply, {{"seq", sequence}, {"status", status}});
    };

    Messages messages(3);
    for (auto& it : messages.messages) it.height = 16;
    show(messages);
    for (const int row : {1, 2, 0}) {
        stage.tap(110, 392 - row * 16);
        stage.frame();
    }
    EXPECT_EQ(questions, 1) << "not about the game's lines, and not about nobody's";
    EXPECT_EQ(complaints, 0);

    question.onYes();
    reply(70, true);
    EXPECT_EQ(printed, "");
    reply(71, true);
    EXPECT_EQ(printed, "Жалоба на сообщение Вася отправлена.");
    question.onYes();
    reply(72, false);
    EXPECT_EQ(printed, "Жалоба на сообщение Вася отправлена.") << "the server didn't take this one";

    stage.root.removeAllWidgets();
    stage.frame();
    question.onYes();
    EXPECT_EQ(complaints, 2) << "the chat is gone";
}
