/*
 * Draws windows and buttons into pictures and checks how GUIWindow2 behaves. The picture tests
 * build a stage of their own, fill it, let it run briefly and then require that nothing sticks out
 * of its frame. The Windows tests share a fixture whose add() puts a window on the stage, sizes it
 * and opens it, and they check title bands, window buttons, stacking, touches and closing.
 */
#include "game/gui/widgets/window.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/game_services.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "tests/stage/gui_stage.h"

namespace Button = Gui::Default::Button;
namespace Font = Gui::Default::Font;

namespace {

const std::string Picture = "static/data/gui/icons/icon_npc_active.png";

// The name goes into the picture's file name; the test's own name is put together separately from
// the height and the retina flag.
struct Screen {
    int height;
    bool retina;
    const char* name;
};

// Compares each child with its own frame and descends into children that are frames themselves. A
// child may start at 0, but its right and top must stay below the frame's size. The checks do not
// abort, so one run reports several offenders. Hidden widgets are measured too.
void expectAllInside(const GUIFrame& frame) {
    for (const auto& widget : frame.getWidgets()) {
        EXPECT_TRUE(widget->getLeft() >= 0 && widget->getRight() < frame.getWidth() &&
                    widget->getBottom() >= 0 && widget->getTop() < frame.getHeight())
            << typeid(*widget).name() << " sticks out of " << typeid(frame).name();
        if (const auto* inner = dynamic_cast<const GUIFrame*>(widget.get())) expectAllInside(*inner);
    }
}

class WindowTour : public testing::TestWithParam<Screen> {};

class Windows : public testing::Test {
protected:
    // The window is created closed, so a test that needs the state before opening looks at it
    // before calling this.
    GUIWindow2* add(GUIWindow2* window) {
        stage.root.addWidget(window);
        window->setWidthAndHeight(400, 300);
        window->open();
        return window;
    }
    /// The widget with this text in it, as wide as its frame.
    GUIWidget* band(const std::string& text) {
        // Searches by the text as displayed, so titles have to be given in capitals. The result is
        // null when no such label exists.
        auto* label = stage.find<GUILabel>([&](GUILabel& it) { return it.getString() == text; });
        return label ? label->getParentFrame() : nullptr;
    }

    GuiStage stage;
};

}  // namespace

TEST_P(WindowTour, ShowsWindowsAndButtons) {
    GuiStage stage(1024, GetParam().height, GetParam().retina);
    stage.root.addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelDarkYellow()));
    auto* big = GUIWindow2::window(GUIWindow2::BigTitled);
    stage.root.addWidget(big);
    big->setDefaultSizeAndPlace();
    big->setSuperTitle("Аукцион");
    big->setTitle("Последние лоты", GUIWidget::Centre);
    big->addWindowButton("Обновить", [] {});
    big->addWindowButton("Мои лоты", [] {});
    big->open();

    big->setLayout(GUIFrame::Row, 20)->setLayoutAnchor(Place::Left | Place::Top);
    // Kept in a variable so it can be checked once it stands in the window. The picture then has
    // it next to "С картинкой", the same kind of button left unchecked.
    auto* checked = Button::createThinCheckboxWithImageAndText(Picture, "Отмечено");
    const std::vector<GUIWidget*> columns[] = {
        {Button::createThinButtonFrame("Тонкая кнопка"),
         Button::createActiveThinButtonFrame("Главная кнопка"),
         Button::Detail::createThinButtonFrame(Button::Detail::thinButtonNormalTilesetPatternName(),
                                               Button::Detail::thinButtonPressedTilesetPatternName(),
                                               "Шириной 200", {}, 200),
         Button::createThinCheckboxWithImageAndText(Picture, "С картинкой"), checked},
        {Button::createHugeGuiButtonFrame("Большая кнопка", {}),
         Button::createLightGuiButtonFrame("Светлая кнопка", {}),
         Button::createLinkGuiButtonFrame("Ссылка", {}),
         Button::createThinCheckboxWithImageAndTextH44(Picture, "Высокая")}};
    for (const auto& widgets : columns) {
        GUIFrame* const column = GUIFrame::column(8, Place::Left | Place::Top);
        int order = 0;
        // The rising order number keeps the buttons in the order of the list above.
        for (GUIWidget* const widget : widgets) column->addWidget(widget, 0, ++order);
        big->addWidget(column);
    }
    checked->setIsChecked(true);

    auto* small = GUIWindow2::windowWithTitleAndSize(GUIWindow2::Titled, "Информация", 360, 240);
    // Centred at 800, 300 with a size of 360 by 240, it covers 620 to 980 across and 180 to 420
    // upwards, which fits the 600 screen too.
    small->setPosition(800, 300, Place::Centre);
    small->setCastShadow(true);
    stage.root.addWidget(small);
    small->open();
    // Lets the layout settle before the picture is taken and the positions are measured.
    stage.run(0.1);
    stage.save(std::string("windows ") + GetParam().name);
    expectAllInside(stage.root);
}

INSTANTIATE_TEST_SUITE_P(, WindowTour,
                         testing::Values(Screen{768, false, "768"}, Screen{600, false, "600"},
                                         Screen{768, true, "768@2x"}, Screen{600, true, "600@2x"}),
                         [](const auto& info) {
                             // GoogleTest accepts only letters, digits and underscores in these
                             // names, so "768@2x" cannot be used and becomes At768Retina.
                             return "At" + std::to_string(info.param.height) +
                                    (info.param.retina ? "Retina" : "");
                         });

// Whoever needs a button looks at build/pictures/all_buttons.png: its factory and its skin stand below each.
TEST(ButtonPicture, NamesFactoryAndSkinOfEach) {
    GuiStage stage;
    stage.root.addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelDarkYellow()));
    namespace Skin = Gui::Default::Tileset::Button;
    // Factory and skin are plain text written beside the call, not read from the button. When a
    // factory changes its skin, its entry below has to change as well, or the picture names the
    // wrong one.
    struct Sample {
        const char* factory;
        std::string skin;
        GUIWidget* button;
    };
    std::vector<Sample> samples{
        {"createYellowButton", Skin::lightYellowGradientShadowH34(),
         Gui::Kit::createYellowButton("Взять", {})},
        {"createGreenButton", Skin::lightGreenGradientShadowH34(), Gui::Kit::createGreenButton("Взять", {})},
        {"createYellowButton44", Skin::lightYellowGradientShadowH44(),
         Gui::Kit::createYellowButton44("Взять", {})},
        {"createGreenButton44", Skin::lightGreenGradientShadowH44(),
         Gui::Kit::createGreenButton44("Взять", {})},
        {"createThinButtonFrame", Skin::lightYellowGradientShadowH34(),
         Button::createThinButtonFrame("Взять")},
        {"createActiveThinButtonFrame", Skin::lightGreenGradientShadowH34(),
         Button::createActiveThinButtonFrame("Взять")},
        {"createWindowGuiButtonFrame", Skin::greenH39(), Button::createWindowGuiButtonFrame("Взять", {})},
        {"createHugeGuiButtonFrame", Skin::greenGreenShadowH42(),
         Button::createHugeGuiButtonFrame("Взять", {})},
        {"createLightGuiButtonFrame", "button_light_yellow", Button::createLightGuiButtonFrame("Взять", {})},
        {"createLinkGuiButtonFrame", "tabpanel_caption_button",
         Button::createLinkGuiButtonFrame("Взять", {})},
        {"createThinCheckboxWithImageAndText", Skin::lightYellowGradientShadowH34(),
         Button::createThinCheckboxWithImageAndText(Picture, "Взять")},
        {"createThinCheckboxWithImageAndTextH44", Skin::lightYellowGradientShadowH44(),
         Button::createThinCheckboxWithImageAndTextH44(Picture, "Взять")}};
    // These take their skin from tilesetForButton, so their captions follow the colour table by
    // themselves. They bring the samples to 17.
    for (const ButtonColor color :
         std::initializer_list<ButtonColor>{"Yellow", "Green", "Blue", "Red", "DarkGreen"})
        samples.push_back(
            {"createColorButton", tilesetForButton(color), Gui::Kit::createColorButton("Взять", color, {})});

    // Three columns of 330 starting at 17 end at 1007. The 17 samples fill six rows, the lowest at
    // 760 - 720 = 40, with one cell to spare; a 19th sample would start a row at -80 and fail the
    // check at the end.
    constexpr int Columns = 3, Width = 330, Height = 120;
    for (size_t i = 0; i < samples.size(); ++i) {
        const Sample& it = samples[i];
        GUIFrame* const place = GUIFrame::column(4, Place::CentreX | Place::Bottom);
        place->setWidthAndHeight(Width, Height);
        // Keeps what follows the last slash. Without a slash rfind gives npos, and adding 1 wraps
        // it to 0, so a name like "button_light_yellow" stays whole.
        const std::string skin = it.skin.substr(it.skin.rfind('/') + 1);
        Gui::Kit::stack(place, {it.button, Gui::Kit::createLabel(it.factory, Gui::Kit::Brown, Font::small()),
                                Gui::Kit::createLabel(skin, Gui::Kit::ButtonBrown, Font::small())});
        stage.root.addWidget(place);
        // Fills the grid row by row from the top: sample 4 is in column 1 of row 1, so it stands
        // at 17 + 330 = 347 and 760 - 240 = 520.
        place->setPosition(17 + static_cast<int>(i) % Columns * Width,
                           760 - (static_cast<int>(i) / Columns + 1) * Height, Place::Left | Place::Bottom);
    }
    stage.run(0.1);
    stage.save("all_buttons");
    expectAllInside(stage.root);
}

TEST_F(Windows, TitlesStandInTheirBands) {
    GUIWindow2* const window = add(GUIWindow2::window(GUIWindow2::BigTitled));
    window->setTitle("Ёлка");
    window->setSuperTitle("Праздник");
    // The title is stored in capitals, Cyrillic "ё" included.
    EXPECT_EQ(window->getTitle(), "ЁЛКА");
    // Stops the test if a band is missing, as the lines below use the pointers unchecked.
    ASSERT_TRUE(band("ЁЛКА") && band("ПРАЗДНИК"));
    // The band does not grow in step with the window: it has 376 of 400 here, but 450 of 900
    // below.
    EXPECT_EQ(band("ПРАЗДНИК")->getWidth(), 376);
    window->setWidth(900);
    EXPECT_EQ(band("ПРАЗДНИК")->getWidth(), 450);

    // Both widths are read while the close button is still there. Hiding it must give exactly its
    // width to the title, and the two new buttons then take away what getRightButtonsWidth reports
    // for them.
    const int before = band("ЁЛКА")->getWidth(), closeButton = window->getRightButtonsWidth();
    window->setIsCloseButton(false);
    EXPECT_EQ(band("ЁЛКА")->getWidth(), before + closeButton);
    EXPECT_EQ(window->addWindowButton("Один", [] {}), 0);
    EXPECT_EQ(window->addWindowButton("Два", [] {}), 1);
    EXPECT_LT(window->getWindowButtonByIndex(0)->getX(), window->getWindowButtonByIndex(1)->getX());
    EXPECT_EQ(band("ЁЛКА")->getWidth(), before + closeButton - window->getRightButtonsWidth());

    // A plain window has no title, so setting one leaves getTitle empty.
    GUIWindow2* const plain = add(GUIWindow2::window(GUIWindow2::Plain));
    plain->setTitle("Нет");
    EXPECT_EQ(plain->getTitle(), "");
}

TEST_F(Windows, WaitClosedComeOnTopTakeTouchesAndCloseByTheirButton) {
    std::vector<bool> buffs;
    // Records each call in order, so the final comparison catches an extra call as well as a
    // missing one. Creating a window must not cause one, and neither may the titled window.
    Gui::game().setBuffsVisible = [&](bool visible) { buffs.push_back(visible); };
    // Lies under both windows and covers the area of the drag, so a touch that got through them
    // would reach the listener.
    auto* below = GUIWidget::widget();
    below->setWidthAndHeight(1024, 768);
    auto* listener = engine::create<Listener>();
    below->setDelegate(listener, 1);
    stage.root.addWidget(below)->addWidget(listener);

    GUIWindow2* const big = GUIWindow2::window(GUIWindow2::Big);
    EXPECT_FALSE(big->getIsOpen());
    EXPECT_FALSE(big->getIsVisible());
    EXPECT_TRUE(buffs.empty());
    add(big);
    GUIWindow2* const small = add(GUIWindow2::window(GUIWindow2::Titled));
    EXPECT_EQ(stage.root.getTopWidget(), small);

    // Both ends lie within the 400 by 300 of the upper window. Its left edge must stay at 0, so
    // dragging does not move it.
    stage.drag({200, 150}, {300, 200});
    EXPECT_TRUE(listener->actions().empty());
    EXPECT_EQ(small->getLeft(), 0);
    small->close();
    // The small window has just been closed, so asking for an open parent frame passes over its
    // button and finds the one of the big window.
    stage.tap(
        stage.find<GUISpriteButton>([](GUISpriteButton& it) { return it.getParentFrame()->getIsOpen(); }));
    EXPECT_FALSE(big->getIsOpen());
    EXPECT_EQ(buffs, (std::vector<bool>{false, true}));
}
