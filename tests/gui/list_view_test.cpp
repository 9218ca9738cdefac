#include "game/gui/lists/list_view.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/kit/look.h"
#include "game/gui/text/list_view_rich_text_view.h"
#include "game/gui/widgets/tileset.h"
#include "tests/stage/gui_stage.h"

using engine::Point;
using engine::TouchPhase;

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

    GuiStage stage;
    GUIListView* list = nullptr;
};

}  // namespace

TEST_F(ListView, Picture) {
    Messages messages(10000);
    stage.root.addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelDarkYellow()));
    show(messages);
    stage.save("list_top");
    list->stickToEnd(true);
    stage.frame();
    stage.save("list_end");
}
