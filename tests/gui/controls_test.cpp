#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/entry/check_box.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/lists/expand.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/values/progress_indicator.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "tests/stage/gui_stage.h"

using engine::create;
using engine::Rgba;
using testing::ElementsAre;
using testing::IsEmpty;
using W = GUIWidget;

namespace {

class Controls : public testing::Test {
protected:
    template <class T>
    T* add(T* widget) {
        widget->setPosition(100, 100, Place::BottomLeft);
        stage.root.addWidget(widget);
        return widget;
    }
    std::vector<int> chosen() {
        listener->update(0);
        std::vector<int> params;
        for (const auto& it : listener->heard) {
            if (it.action == W::ScrollChosen) params.push_back(it.param);
        }
        listener->heard.clear();
        return params;
    }

    GuiStage stage;
    engine::intrusive_ptr<Listener> listener = engine::adopt(new Listener);
};

}  // namespace

TEST_F(Controls, AScrollBarShowsItsPosition) {
    GUIScroll* const bar = add(GUIScroll::createScroll(true, false));
    bar->setWidthAndHeight(12, 200);
    bar->setScrollLength(1000);
    const GUIWidget* const slider = bar->getWidget(0);
    EXPECT_GT(slider->getHeight(), 10) << "large enough for a finger";
    EXPECT_EQ(slider->getTop(), 199);
    bar->setScrollPosition(5000);
    EXPECT_EQ(bar->getScrollPosition(), 999);
    EXPECT_EQ(slider->getBottom(), 0);
    bar->setScrollLength(0);
    EXPECT_EQ(bar->getScrollPosition(), 0);

    bar->setScrollMode(GUIScroll::AutoHide);
    EXPECT_TRUE(bar->getIsHidden());
    bar->setScrollLength(10);
    stage.run(0.9f);
    EXPECT_FALSE(bar->getIsHidden());
    stage.run(0.2f);
    EXPECT_TRUE(bar->getIsHidden());
}

TEST_F(Controls, PagesAreTurnedWithArrowsAndSlots) {
    GUIArrowScroll* const pages = add(GUIArrowScroll::crearteArrowScroll(false, true));
    pages->setDelegate(listener.get(), 0);
    pages->setWidthAndHeight(300, pages->getHeight());
    pages->setScrollLength(4);
    const float left = 120, right = 380, y = 125;
    stage.tap(left, y);
    EXPECT_THAT(chosen(), IsEmpty()) << "there is no page before the first";
    for (int i = 0; i < 2; ++i) stage.tap(right, y);  // quickly
    stage.frame();
    EXPECT_THAT(chosen(), ElementsAre(1, 2));
    stage.tap(170, y);
    EXPECT_THAT(chosen(), ElementsAre(0));
    stage.drag({170, y}, {270, y});
    stage.frame();
    stage.frame();
    EXPECT_THAT(chosen(), ElementsAre(2)) << "the slider snaps to a page";
    EXPECT_TRUE(stage.find<GUILabel>([](GUILabel& it) { return it.getString() == "Страница 3 из 4"; }));
}

TEST_F(Controls, ABarIsFilledFromTheLeft) {
    GUIProgressBar* const bar = add(GUIProgressBar::progressBar({150, 20}));
    bar->addTileset(Tileset::tilesetWithBody(0, "static/data/gui/tilesets/progressbars/whiteH19C.png"));
    bar->setFillTileset(Tileset::tilesetWithBody(0, "static/data/gui/tilesets/progressbars/whiteH19C.png"));
    bar->setFillTilesetColor({255, 0, 0});
    const auto filledTo = [&] {
        stage.frame();
        int width = 0;
        while (width < bar->getWidth() && stage.pixel(100 + width, 110).g < 100) ++width;
        return width;
    };
    bar->setProgress(33);
    EXPECT_EQ(filledTo(), 49);
    bar->setWidthAndHeight(300, 20);
    EXPECT_EQ(filledTo(), 99);
    bar->setProgress(150);
    EXPECT_EQ(bar->getProgress(), 100);
    bar->setProgress(-5);
    EXPECT_EQ(filledTo(), 0);
}

TEST_F(Controls, TheIndicatorFillsLikeAClock) {
    auto* const clock = add(create<GUIProgressIndicator>());
    clock->setIsEnabled(false);
    stage.frame();  // nothing to show yet
    clock->setIsEnabled(true);
    clock->init("static/data/gui/loader/loader_gear.png", "static/data/gui/loader/loader_empty.png", "",
                {255, 0, 0});
    clock->setProgress(0.25f);
    const engine::Point middle = clock->getWorldCenter();
    const auto isRed = [&](int x, int y) {
        return stage.pixel(middle.x + x, middle.y + y) == Rgba{255, 0, 0};
    };
    stage.frame();
    EXPECT_TRUE(isRed(8, 8) && !isRed(8, -8) && !isRed(-8, 8));
    clock->staticMode = true;
    stage.frame();
    EXPECT_TRUE(isRed(-8, 8) && !isRed(8, 8));
}

TEST_F(Controls, ACheckBoxTicksItselfUnlessAnOwnerDecides) {
    GUICheckBox* const box =
        add(GUICheckBox::createGuiCheckBox("", "static/data/gui/icons/checkBigIcon.png"));
    box->setText("Запомнить", Gui::Default::Font::normal());
    EXPECT_EQ(box->getWidth(), box->fullWidth());
    stage.tap(box);
    EXPECT_TRUE(box->isChecked());
    stage.tap(box);
    EXPECT_FALSE(box->isChecked());
    box->setDelegate(listener.get(), 3);
    stage.tap(box);
    EXPECT_FALSE(box->isChecked());
}

TEST_F(Controls, OneGroupOfAListIsOpen) {
    using namespace Gui::Expand;
    struct Owner : List::Observer {
        void onExpandGroupItemFrameSetIsExpanded(GroupItem::Frame* group) override {
            log += name(group) + (group->getIsExpanded() ? "+" : "-");
        }
        void onExpandItemFrameSetIsSelected(Item::Frame* item) override {
            log += "(" + std::to_string(item->getInnerWidget()->getId()) + ")";
        }
        static std::string name(GroupItem::Frame* group) {
            return std::to_string(group->getExpandButtonFrameInnerWidget()->getId());
        }
        std::string take() { return std::exchange(log, ""); }
        std::string log;
    } owner;
    const auto content = [](int id) {
        GUIWidget* const made = GUIWidget::widget();
        made->setId(id);
        return made;
    };
    auto* const list = add(create<List::Frame>(&owner, 300, 600));
    list->addTitleItem("Группы");
    for (const int id : {1, 2}) {
        auto* const group = list->addGroupItem(content(id));
        EXPECT_TRUE(group->getIsItemFrameRangeEmpty());
        for (int i = 1; i <= 3; ++i) group->addItem(content(id * 10 + i));
    }
    stage.frame();
    const auto groups = list->getGroupItemFrameRange();
    ASSERT_EQ(groups.size(), 2u);
    const auto tapHeader = [&](int index) { stage.tap(groups[index]->getExpandButtonFrameInnerWidget()); };
    tapHeader(0);
    EXPECT_EQ(owner.take(), "1+");
    const auto items = groups[0]->getItemFrameRange();
    for (const int index : {0, 2}) stage.tap(items[index]);
    EXPECT_EQ(owner.take(), "(11)(13)");
    EXPECT_EQ(items[0]->getState(), Item::Frame::Normal);
    EXPECT_EQ(items[2]->getState(), Item::Frame::Selected);
    tapHeader(1);
    EXPECT_EQ(owner.take(), "1-2+");
    EXPECT_EQ(items[2]->getState(), Item::Frame::Normal);
    list->expand(groups[0]);
    EXPECT_EQ(owner.take(), "2-1+");
    tapHeader(0);
    EXPECT_EQ(owner.take(), "1-");
    list->clearItems();
    EXPECT_THAT(list->getGroupItemFrameRange(), IsEmpty());
}

TEST_F(Controls, PointersSwingBesideTheirTarget) {
    const struct {
        int direction;
        float time;
        engine::Point place;
    } cases[] = {{ActionPointer::Right, 0.25f, {0, 0}},   {ActionPointer::Right, 0.75f, {-20, 0}},
                 {ActionPointer::Left, 1 / 6.f, {-2, 0}}, {ActionPointer::Down, 1 / 6.f, {0, 18}},
                 {ActionPointer::Down, 0.75f, {0, 0}},    {7, 1 / 6.f, {0, 0}}};
    for (const auto& it : cases) {
        ActionPointer* const arrow = ActionPointer::actionPointer(it.direction);
        arrow->playAnim();
        arrow->update(it.time);
        EXPECT_EQ(arrow->getWidget(0)->getPosition(), it.place) << it.direction << " after " << it.time;
    }
}

TEST_F(Controls, PointersBobAndFade) {
    ActionPointer* const arrow = add(ActionPointer::actionPointer(ActionPointer::Down));
    const GUIWidget* const picture = arrow->getWidget(0);
    arrow->playAnim();
    arrow->update(0.25f);
    EXPECT_EQ(picture->getBottom(), 20);
    arrow->stopAnim();
    arrow->update(0.25f);
    EXPECT_EQ(picture->getBottom(), 20);

    bool fight = true;
    Gui::game().isFightMode = [&] { return fight; };
    TaskListActionPointer* const quest = add(TaskListActionPointer::taskListActionPointer());
    quest->showPointer(5, "", "Новое задание", 2);
    stage.run(3);
    EXPECT_FALSE(quest->getIsOpen());
    const engine::Rgba before = stage.pixel(145, 120);
    fight = false;
    stage.frame();
    EXPECT_TRUE(quest->getIsOpen());
    EXPECT_EQ(stage.pixel(145, 120), before) << "it doesn't flash up before it fades in";
    stage.run(1.9f);
    EXPECT_TRUE(quest->getIsOpen());
    stage.run(0.3f);
    EXPECT_FALSE(quest->getIsOpen());
    EXPECT_EQ(quest->getWidgetCount(), 0);
}
