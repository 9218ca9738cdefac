#include "game/gui/widgets/sprite.h"

#include <GLES/gl.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <thread>

#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/push_button.h"
#include "game/gui/widgets/set_button.h"
#include "tests/stage/gui_stage.h"

using engine::Rgb;
using engine::Rgba;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {

const std::string Coin = "static/data/gui/icons/money/moneyGoldBig.png";
constexpr engine::Size Avatar{70, 70};
const std::string SmallCoin = "static/data/gui/icons/money/moneyGold.png";

class Sprites : public testing::TestWithParam<bool> {
protected:
    template <class T>
    T* add(T* widget, int x = 20, int y = 20) {
        widget->setPosition(x, y, Place::BottomLeft);
        stage.root.addWidget(widget);
        return widget;
    }
    /// What is on the screen where the widget lies, row by row from its bottom.
    std::vector<Rgba> pixels(const GUIWidget* widget) {
        std::vector<Rgba> result;
        for (int y = 0; y < widget->getHeight(); ++y) {
            for (int x = 0; x < widget->getWidth(); ++x) {
                result.push_back(stage.pixel(widget->getLeft() + x + 0.3f, widget->getBottom() + y + 0.3f));
            }
        }
        return result;
    }
    /// What ImageSet said since the last call.
    std::vector<int> reports() {
        listener->update(0);
        std::vector<int> result;
        for (const auto& it : listener->heard) {
            if (it.action == GUIWidget::ImageSet) result.push_back(it.param);
        }
        listener->heard.clear();
        return result;
    }
    /// A texture "test.png": red below, green above, one of them 4 points high.
    engine::Texture* twoColours() {
        std::vector<Rgb> rows(64, Rgb{0, 255, 0});
        std::fill(rows.begin() + 32, rows.end(), Rgb{255, 0, 0});
        const auto picture = engine::adopt(new engine::Picture);
        picture->initWithImageData(rows.data(), int(rows.size() * 3), engine::Picture::Format::Raw, 8, 8);
        return Image::createTextureFromImage(picture.get(), "test.png");
    }

    GuiStage stage{300, 200, GetParam()};
    engine::intrusive_ptr<Listener> listener = engine::create<Listener>();
};

}  // namespace

TEST_P(Sprites, AreAsLargeAsTheirPicture) {
    GUISprite* const sprite = add(GUISprite::spriteWithName(Coin));
    EXPECT_EQ(sprite->getWidthAndHeight(), (engine::Size{24, 24}));
    sprite->setSpriteScaleX(-2);
    EXPECT_EQ(sprite->getWidthAndHeight(), (engine::Size{48, 24}));
    sprite->setDelegate(listener.get(), 3);
    EXPECT_FALSE(sprite->setSprite("unknown.png"));
    EXPECT_FALSE(sprite->setSprite("unknown.png", true));
    EXPECT_TRUE(sprite->setSprite(SmallCoin, true));
    EXPECT_EQ(sprite->getWidth(), 32);
    EXPECT_THAT(reports(), ElementsAre(0, 1));
}

TEST_P(Sprites, TurnAndMirrorInsideTheirPlace) {
    GUISprite* const sprite = add(GUISprite::spriteWithClientTexture(twoColours()));
    const Rgba red{255, 0, 0}, green{0, 255, 0}, black{0, 0, 0};
    const auto column = [&] {
        stage.frame();
        std::vector<Rgba> found;
        for (const float y : {-1.f, 1.f, 6.f, 9.f}) found.push_back(stage.pixel(24, 20 + y));
        return found;
    };
    EXPECT_THAT(column(), ElementsAre(black, red, green, black));
    sprite->setSpriteScaleY(-1);
    EXPECT_THAT(column(), ElementsAre(black, green, red, black));
    sprite->setSpriteRotation(180);
    EXPECT_THAT(column(), ElementsAre(black, red, green, black));
    sprite->setSpriteColor({0, 128, 0});
    EXPECT_THAT(column(), ElementsAre(black, black, Rgba(0, 128, 0), black));
}

TEST_P(Sprites, AMaskCutsAPictureToItsShape) {
    GUISprite* const mask = add(GUISprite::spriteWithName(Coin));
    GUISprite* const picture = add(GUISprite::spriteWithClientTexture(twoColours()), 100, 50);
    picture->setSpriteScale(24.f / picture->getWidth());
    const engine::BlendFunc cut{GL_DST_ALPHA, GL_ZERO};
    EXPECT_EQ(GUISprite::mergeSprites(mask, nullptr, cut), nullptr);
    picture->setSpriteWithTexture(GUISprite::mergeSprites(mask, picture, cut));
    picture->setSpriteScale(1);
    picture->setSpriteScaleY(-1);
    EXPECT_EQ(picture->getWidthAndHeight(), (engine::Size{24, 24}));
    EXPECT_EQ(picture->getLeft(), 100);
    mask->setIsVisible(false);
    for (const char* const when : {"before", "after a lost surface"}) {
        stage.frame();
        EXPECT_EQ(stage.pixel(112, 56), (Rgba{255, 0, 0})) << when;
        EXPECT_EQ(stage.pixel(112, 68), (Rgba{0, 255, 0})) << when;
        EXPECT_EQ(stage.pixel(101, 51), (Rgba{0, 0, 0})) << "a coin has no corners, " << when;
        stage.loseSurface();
    }
}

TEST_P(Sprites, LazyOnesShowWhenTheirFileHasCome) {
    GUILazySprite* const sprite = add(GUILazySprite::lazySprite("static/data/gui/avatar/male_kind1_3.png"));
    GUILazySprite* const missing = add(GUILazySprite::lazySprite("missing.png"));
    GUILazySprite* const loaded = add(GUILazySprite::lazySprite(Coin));
    engine::create<GUILazySprite>("missing.png");  // gone before the answer
    sprite->setDelegate(listener.get(), 1);
    missing->setDelegate(listener.get(), 2);
    loaded->setDelegate(listener.get(), 3);
    stage.frame();
    EXPECT_EQ(sprite->getWidth(), 0);
    EXPECT_EQ(loaded->getWidth(), 24);

    std::vector<int> heard;
    for (int i = 0; i < 1000 && heard.size() < 2; ++i) {
        stage.frame();
        for (const int report : reports()) heard.push_back(report);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_THAT(heard, UnorderedElementsAre(0, 1));
    EXPECT_EQ(sprite->getWidthAndHeight(), Avatar) << "a retina picture has twice the pixels";
}

TEST_P(Sprites, ButtonsDarkenUnderTheFingerAndWhenDisabled) {
    twoColours();
    GUISpriteButton* const button = add(GUISpriteButton::buttonWithName("test.png"));
    button->setDelegate(listener.get(), 7);
    const auto brightness = [&] {
        stage.frame();
        return int(stage.pixel(24, 21).r);
    };
    EXPECT_EQ(brightness(), 255);
    stage.touch(engine::TouchPhase::Began, {24, 24});
    EXPECT_EQ(brightness(), 170);
    stage.touch(engine::TouchPhase::Ended, {24, 24});
    EXPECT_EQ(brightness(), 255);
    listener->update(0);
    EXPECT_THAT(listener->actions(),
                ElementsAre(GUIWidget::TouchBegan, GUIWidget::Click, GUIWidget::TouchEnded));
    button->setIsEnabled(false);
    EXPECT_EQ(brightness(), 255);
    button->setIsColored(true);
    EXPECT_EQ(brightness(), 127);
}

TEST_P(Sprites, PushButtonsShowTheirState) {
    GUIPushButton* const button = add(GUIPushButton::createWithPng(SmallCoin, Coin, true));
    EXPECT_EQ(button->getWidth(), 16);
    button->setIsTouched(true);
    EXPECT_TRUE(button->getIsPressed());
    EXPECT_EQ(button->getWidth(), 24);
    button->setIsTouched(false);
    EXPECT_FALSE(button->getIsPressed());
    button->setIsSelected(true);
    EXPECT_TRUE(button->getIsPressed());
}

TEST_P(Sprites, ThinButtonsHoldTheirContentAndComeBackAfterALostSurface) {
    GUILabel* const caption = GUILabel::labelWithString("Купить", Gui::Default::Font::normal());
    GUISetButton* const button = add(makeThinButton(caption, "Green"));
    EXPECT_EQ(button->getHeight(), 34);
    EXPECT_GT(button->getWidth(), caption->getWidth() + 10);
    stage.frame();
    const auto before = pixels(button);
    const auto isLetter = [](const Rgba& it) { return it.r < 100; };
    EXPECT_GT(std::count_if(before.begin(), before.end(), isLetter), 50);
    for (const bool withoutPause : {false, true}) {
        stage.loseSurface(withoutPause);
        stage.frame();
        EXPECT_EQ(pixels(button), before);
    }
}

TEST_P(Sprites, Sheet) {
    int y = 10;
    for (const ButtonColor color :
         std::initializer_list<ButtonColor>{"Green", "Blue", "DarkGreen", "Red", "Yellow"}) {
        add(makeThinButton("Text", color), 10, y);
        add(makeThinButton("Текст", color), 110, y);
        y += 36;
    }
    y = 10;
    for (const int kind : {0, 1, 3, 7}) {
        add(GUISplitButton::splitButton(GUILabel::labelWithString("Вкладка", Gui::Default::Font::small()),
                                        kind),
            200, y);
        y += 36;
    }
    stage.frame();
    stage.save(GetParam() ? "buttons@2x" : "buttons");
}

INSTANTIATE_TEST_SUITE_P(, Sprites, testing::Bool(),
                         [](const auto& info) { return info.param ? "Retina" : "Plain"; });
