// A window full of widgets: what a frame costs on the processor before the driver draws it.

#include <benchmark/benchmark.h>

#include "desktop/window.h"
#include "engine/data.h"
#include "engine/files.h"
#include "engine/loop.h"
#include "engine/quads.h"
#include "engine/screen.h"
#include "game/core/image.h"
#include "game/core/utils.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/lists/list_view.h"
#include "game/gui/text/list_view_rich_text_view.h"

using namespace engine;

namespace {

/// Rows of buttons with captions.
struct Window {
    // The surface is static, so each later Window in the process draws on the same one, while the
    // images are loaded anew and given back by the destructor.
    explicit Window(int widgets) {
        static desktop::Window surface(1024, 768, true);
        Screen::shared().open(surface.width(), surface.height());
        Files::setPackage({PACKAGE_DIR});
        Image::init();
        const auto picture = adopt(Data::fromFile("static/data/atlas_gui.png"));
        const auto list = adopt(Data::fromFile("static/data/atlas_gui.plist"));
        Image::addSpriteFramesFromDictionary(
            Utils::dictionaryWithData(list.get()),
            Image::createTexture(Tileset::ATLAS1, picture.get(), false, true));

        root->addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Window::general()));
        root->setLayout(GUIFrame::Column, 2)->setIsAutoWidth(true)->setIsAutoHeight(true);
        // The total is tested only before a whole row of ten is added, so it may end up somewhat
        // above what was asked for.
        while (root->getTotalWidgets() < widgets) {
            row = GUIFrame::row(2);
            root->addWidget(row);
            for (int i = 0; i < 10; ++i) row->addWidget(button(i));
        }
        // One frame of no length passes here, so that whatever the first frame has to do is over
        // before a benchmark starts to measure.
        Loop::shared().run(root.get());
        Loop::shared().frame(0);
    }
    // This runs before the members go: the loop lets go of its root first, then the images are
    // freed, and root drops its own reference last.
    ~Window() {
        Loop::shared().reset();
        Image::free();
    }

    GUIWidget* button(int i) {
        return Gui::Default::Button::createThinButtonFrame("Кнопка " + std::to_string(i));
    }

    intrusive_ptr<GUIFrame> root = adopt(new GUIFrame);
    // The row added last, from which layoutChange takes its widget. It isn't owned here and relies
    // on root holding it.
    GUIFrame* row = nullptr;
};

void frameOfWidgets(benchmark::State& state) {
    Window window(int(state.range(0)));
    Image::pushClipRect({});  // nothing is rasterised
    for (auto _ : state) {
        window.root->update(1 / 60.f);
        // It has to exist before visit and lives until the end of the turn, so each turn collects
        // into a fresh one.
        const QuadCollector collector;
        window.root->visit();
    }
    // Undoes the push above, or the benchmarks after this one would inherit the empty rectangle.
    Image::popClipRect();
}

// The same update as in frameOfWidgets but without the visit, so the difference between the two is
// what visiting and collecting cost.
void updateWidgets(benchmark::State& state) {
    Window window(int(state.range(0)));
    for (auto _ : state) window.root->update(1 / 60.f);
}

/// A caption grows: its row and the window are laid out again.
void layoutChange(benchmark::State& state) {
    Window window(int(state.range(0)));
    GUIWidget* const changed = window.row->getWidget(0);
    int width = 80;
    // The width goes 81, 80, 81 and so on. Setting an equal width twice might change nothing, and
    // then there would be no layout to measure.
    for (auto _ : state) changed->setWidth(width ^= 1);
}

void makeButtons(benchmark::State& state) {
    Window window(1);
    for (auto _ : state) {
        // The buttons are added to no row, so each turn has a pool of its own around those it
        // makes.
        Pool pool;
        for (int i = 0; i < state.range(0); ++i) window.button(i);
    }
}

struct Messages : IListViewData {
    // A height stays -1 until the list stores another through listView_SetRowHeight.
    explicit Messages(long count) : heights(count, -1) {}
    long listView_Count() override { return long(heights.size()); }
    long listView_RowHeight(long row) override { return heights[row]; }
    void listView_SetRowHeight(long row, long height) override { heights[row] = height; }
    long listView_RowHash(long row) override { return row; }
    void* listView_CellData(long, long, std::set<std::string>&) override { return text; }

    std::vector<long> heights;
    // An array that can be written to, since listView_CellData hands it out as a plain void
    // pointer for every row. In UTF-8 the text takes 93 bytes and its closing zero, so a longer
    // one may need more room.
    char text[100] = "Rowan: кто идёт на дракона? Нужны двое, лучше с зельями";
};

/// The chat under a finger: a new row comes into sight each frame.
void scrollList(benchmark::State& state) {
    Window window(1);
    // Declared before the list, which is given its address, and so destroyed after it.
    Messages messages(state.range(0));
    const intrusive_ptr<GUIListView> list = GUIListView::listView({300, 200}, {});
    list->addColumn(GUIListViewColumn::column("", 280, new ListViewRichTextViewFactory({})));
    list->setDataSource(&messages);
    list->stickToEnd(true)->stickToEnd(false);
    float way = -20;
    for (auto _ : state) {
        Pool pool;
        // The position moves by minus way. At the list's end the first test turns -20 into 20, and
        // the list goes back by 20 a turn; below 20 the sign flips again and it goes forward.
        // Starting at the top would flip it the wrong way.
        if (list->getScrollPosition() < 20 || list->getScrollPosition() > list->maxScroll() - 20) way = -way;
        list->setScrollPosition(list->getScrollPosition() - way);
    }
}

}  // namespace

// The same scrolling over ever longer lists shows whether a turn gets dearer with the number of
// rows.
BENCHMARK(scrollList)->Arg(100)->Arg(10000)->Arg(1000000)->Unit(benchmark::kMicrosecond);
BENCHMARK(makeButtons)->Arg(100)->Unit(benchmark::kMicrosecond);
BENCHMARK(frameOfWidgets)->Arg(400)->Unit(benchmark::kMicrosecond);
BENCHMARK(updateWidgets)->Arg(400)->Unit(benchmark::kMicrosecond);
BENCHMARK(layoutChange)->Arg(400)->Arg(4000)->Unit(benchmark::kMicrosecond);
