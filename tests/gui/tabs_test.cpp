#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <functional>

#include "game/gui/tabs/page_switcher.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/tileset.h"
#include "tests/stage/gui_stage.h"

using engine::create;
using testing::ElementsAre;
using testing::IsEmpty;
using W = GUIWidget;

namespace {

GUIWidget* body(int width = 60) {
    GUIWidget* const made = GUIWidget::widget();
    made->setWidthAndHeight(width, 20);
    return made;
}

class Tabs : public testing::Test {
protected:
    template <class T>
    T* add(T* widget, int y = 100) {
        widget->setPosition(100, y, Place::BottomLeft);
        stage.root.addWidget(widget);
        return widget;
    }
    /// Ids of the tabs in sight.
    static std::vector<int> seen(const GUITabPanel& panel) {
        std::vector<int> ids;
        for (const auto& tab : panel.getTabs()) {
            if (tab->getIsVisible()) ids.push_back(tab->getId());
        }
        return ids;
    }
    /// What was reported of choices, as pairs of action and parameter.
    std::vector<std::pair<int, int>> choices() {
        listener->update(0);
        std::vector<std::pair<int, int>> found;
        for (const auto& it : listener->heard) {
            if (it.action == W::SelectionChanged || it.action == W::TabChosenAgain) {
                found.push_back({it.action, it.param});
            }
        }
        listener->heard.clear();
        return found;
    }

    GuiStage stage;
    engine::intrusive_ptr<Listener> listener = engine::adopt(new Listener);
};

struct Page : GUIPropertyPage {
    Page(const std::string& title, std::string& log) : GUIPropertyPage("", false, title), log(log) {}
    void onLoad() override { log += "+" + getTitle(); }
    void onUnload() override { log += "-" + getTitle(); }
    std::string& log;
};

struct RestlessPage : GUIPropertyPage {
    explicit RestlessPage(const std::function<void()>& onShow)
        : GUIPropertyPage("", false, "?"), onShow(onShow) {}
    void onLoad() override { onShow(); }
    std::function<void()> onShow;
};

}  // namespace

TEST_F(Tabs, OneOptionIsSelected) {
    GUIOptions* const options = add(GUIOptionButtons::create(100, 40));
    options->setDelegate(listener.get(), 7);
    const engine::intrusive_ptr<GUIOptionItem> first = options->addItem("Первая", "");
    GUIOptionItem* const second = options->addItem("Вторая", "");
    EXPECT_EQ(choices().size(), 1u);
    EXPECT_EQ(options->getSelectedItem(), first);

    stage.tap(second);
    EXPECT_EQ(options->getSelectedItem(), second);
    EXPECT_FALSE(first->isSelected());
    EXPECT_TRUE(second->getTileset(1)->getIsVisible());
    EXPECT_EQ(choices().size(), 1u);
    stage.tap(second);
    EXPECT_THAT(choices(), IsEmpty());
    options->setCanSelectNone(true);
    stage.tap(second);
    EXPECT_EQ(options->getSelectedItem(), nullptr);

    options->removeItem(first.get());
    add(first.get(), 300);
    stage.tap(first.get());
    EXPECT_EQ(options->getSelectedItem(), nullptr) << "it has left the group";
    options->clear();
    EXPECT_EQ(options->itemById(0), nullptr);
}

TEST_F(Tabs, TouchingATabSelectsIt) {
    GUITabPanel* const panel = add(GUITabPanel::tabPanelDefault(600));
    panel->setDelegate(listener.get(), 9);
    for (int i = 0; i < 3; ++i) panel->addTab(body(), 0);
    GUITab* const second = panel->getTabById(1);
    EXPECT_TRUE(panel->getTabById(0)->getIsSelected());
    EXPECT_THAT(choices(), IsEmpty());

    stage.tap(second);
    stage.tap(second);
    EXPECT_THAT(choices(), ElementsAre(std::pair(W::SelectionChanged, 1), std::pair(W::TabChosenAgain, 1)));
    EXPECT_FALSE(panel->getTabById(0)->getIsSelected());
    panel->selectTabById(2);
    EXPECT_THAT(choices(), IsEmpty()) << "only the player's choices are reported";

    panel->setTabsEnabled(false);
    stage.tap(second);
    EXPECT_FALSE(panel->selectTabById(1));
    panel->setTabsEnabled(true);
    EXPECT_TRUE(panel->getTabById(2)->getIsSelected());
    panel->removeTab(panel->getTabById(2));
    EXPECT_EQ(panel->getSelectedTab(), nullptr);
    EXPECT_EQ(panel->selectFirstTab()->getId(), 0);
}

TEST_F(Tabs, TabsWithoutRoomScroll) {
    GUITabPanel* const panel = add(GUITabPanel::tabPanelDefault(340));
    for (int i = 0; i < 6; ++i) panel->addTab(body(), 10 + i);
    stage.frame();
    EXPECT_THAT(seen(*panel), ElementsAre(10, 11, 12));
    const auto tapArrow = [&](int x) {
        stage.clock += 1;
        stage.tap(100 + x, 120);
        stage.frame();
    };
    tapArrow(10);
    EXPECT_THAT(seen(*panel), ElementsAre(10, 11, 12)) << "nothing there";
    const int right = panel->getTabById(12)->getParentFrame()->getRight() + 10;
    for (int i = 0; i < 2; ++i) tapArrow(right);
    EXPECT_THAT(seen(*panel), ElementsAre(12, 13, 14));
    for (int i = 0; i < 3; ++i) tapArrow(right);
    EXPECT_THAT(seen(*panel), ElementsAre(13, 14, 15));

    panel->selectTabById(11);
    EXPECT_THAT(seen(*panel), ElementsAre(11, 12, 13));
    for (int i = 0; i < 2; ++i) tapArrow(right);
    panel->scrollTabs(-2);
    EXPECT_TRUE(panel->getTabById(11)->getIsSelected()) << "also after it was out of sight";

    panel->addTab(body(160), 16);
    panel->selectTabById(16);
    EXPECT_THAT(seen(*panel), testing::Contains(16)) << "a wide one needs the room of two";
    EXPECT_TRUE(panel->getTabById(16)->getIsSelected());
    panel->removeTab(panel->getTabById(16));
    EXPECT_THAT(seen(*panel), ElementsAre(13, 14, 15));

    panel->setWidthAndHeight(800, panel->getHeight());
    EXPECT_THAT(seen(*panel), testing::SizeIs(6));
    GUITabPanel* const growing = add(GUITabPanel::tabPanelDefault(-1), 300);
    for (int i = 0; i < 20; ++i) growing->addTab(body(), 0);
    EXPECT_THAT(seen(*growing), testing::SizeIs(20));
}

TEST_F(Tabs, ASheetLoadsThePageOnShow) {
    std::string log;
    GUIPropertySheet* const sheet = add(GUIPropertySheet::propertySheet({500, 300}, true, 0, 0));
    GUIPropertyPage* pages[4];
    for (int i = 0; i < 4; ++i) {
        pages[i] = create<Page>(std::string(1, char('a' + i)), log);
        sheet->addPage(pages[i]);
    }
    EXPECT_EQ(log, "+a");
    EXPECT_EQ(pages[0]->getHeight(),
              300 - sheet->getTabPanel()->getHeight() - sheet->getCaptionFrame()->getHeight());
    stage.tap(sheet->tabByPage(pages[2]));
    stage.tap(sheet->tabByPage(pages[2]));
    EXPECT_EQ(log, "+a-a+c");
    EXPECT_FALSE(pages[0]->getIsVisible());
    EXPECT_TRUE(pages[2]->getIsOpen());
    sheet->unload();
    sheet->load();
    EXPECT_EQ(log, "+a-a+c-c+c");

    log.clear();
    sheet->removePage(pages[0]);
    sheet->addPage(create<Page>("e", log));
    stage.tap(sheet->tabByPage(pages[3]));
    EXPECT_EQ(log, "-c+d") << "ids follow the pages";
    EXPECT_EQ(sheet->getPageByIndex(3)->getTitle(), "e");
    sheet->removePage(pages[3]);
    EXPECT_EQ(log, "-c+d+b");
    EXPECT_EQ(sheet->getTabPanel()->getSelectedTab(), sheet->tabByPage(pages[1]));
    sheet->removeAllPages();
    EXPECT_EQ(sheet->getCurrentPage(), nullptr);
    EXPECT_EQ(sheet->getPageByIndex(0), nullptr);
}

TEST_F(Tabs, APageMaySendThePlayerToAnotherOrLeave) {
    std::string log;
    GUIPropertySheet* const sheet = add(GUIPropertySheet::propertySheet({500, 300}, false, 0, 0));
    GUIPropertyPage* const first = create<Page>("a", log);
    GUIPropertyPage* const second = create<Page>("b", log);
    GUIPropertyPage* const guide = create<RestlessPage>([&] { sheet->selectPage(second); });
    GUIPropertyPage* leaving = nullptr;
    leaving = create<RestlessPage>([&] { sheet->removePage(leaving); });
    for (GUIPropertyPage* const page : {first, second, guide, leaving}) sheet->addPage(page);
    const auto expectShown = [&](GUIPropertyPage* page) {
        EXPECT_EQ(sheet->getCurrentPage(), page);
        EXPECT_TRUE(page->getIsOpen());
        EXPECT_EQ(sheet->getTabPanel()->getSelectedTab(), sheet->tabByPage(page));
    };
    sheet->selectPage(guide);
    expectShown(second);
    EXPECT_FALSE(guide->getIsOpen());
    sheet->selectPage(leaving);
    expectShown(first);
    EXPECT_EQ(sheet->getPagesCount(), 3);

    stage.tap(sheet->tabByPage(second));
    sheet->removePage(second);
    stage.frame();
    expectShown(first);
}

TEST_F(Tabs, ASheetLoadedLateShowsItsFirstTab) {
    std::string log;
    GUIPropertySheet* const sheet = add(GUIPropertySheet::propertySheet({500, 300}, false, 0, 0));
    for (const char* const title : {"a", "b", "c"}) sheet->addPageWithoutLoading(create<Page>(title, log), 0);
    sheet->removePage(sheet->getPageByIndex(0));
    EXPECT_EQ(log, "");
    sheet->load();
    EXPECT_EQ(log, "+b");
    EXPECT_EQ(sheet->getTabPanel()->getSelectedTab(), sheet->tabByPage(sheet->getCurrentPage()));
}

TEST_F(Tabs, APageThatIsShownAtOnceIsMarkedEvenWhenOthersWait) {
    std::string log;
    GUIPropertySheet* const sheet = add(GUIPropertySheet::propertySheet({500, 300}, false, 0, 0));
    GUIPropertyPage* const pages[] = {create<Page>("a", log), create<Page>("b", log)};
    sheet->addPageWithoutLoading(pages[0]);
    sheet->addPage(pages[1]);
    EXPECT_EQ(log, "+b");
    stage.tap(sheet->tabByPage(pages[0]));
    stage.frame();
    EXPECT_EQ(log, "+b-b+a");
}

TEST_F(Tabs, ASwitcherHoldsThePageOfItsOption) {
    std::string log;
    GUIOptions* const options = add(GUIOptionButtons::create(100, 40), 500);
    GUIPageSwitcher* const switcher = add(GUIPageSwitcher::create(300, 200, options));
    GUIPropertyPage* const pages[] = {create<Page>("a", log), create<Page>("b", log)};
    for (GUIPropertyPage* const page : pages) switcher->addPage(page);
    stage.frame();
    EXPECT_EQ(log, "+a");
    stage.tap(options->itemById(1));
    stage.frame();
    EXPECT_EQ(log, "+a-a+b");
    EXPECT_EQ(switcher->getWidgetCount(), 1);
    EXPECT_EQ(switcher->getWidget(0), pages[1]);

    switcher->removePage(pages[0]);
    EXPECT_EQ(options->itemsCount(), 1);
    switcher->removeAllPages();
    EXPECT_EQ(switcher->getWidgetCount(), 0);
}
