#include "game/gui/widgets/tileset.h"

#include <GLES/gl.h>
#include <gtest/gtest.h>

#include "game/core/image.h"
#include "game/gui/kit/look.h"
#include "tests/stage/gui_stage.h"

using namespace engine;
namespace Skins = Gui::Default::Tileset;

namespace {

constexpr Rgb Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, White, Grey{128, 128, 128}, Black{0, 0, 0};

/// A texture "test.png" of coloured stripes, and pictures cut from it.
class OwnSkin : public testing::Test {
protected:
    OwnSkin() {
        // Row by row: red, green, blue, white, then four columns each of red and green.
        constexpr int Size = 32;
        std::vector<Rgb> pixels;
        for (int y = 0; y < Size; ++y) {
            for (int x = 0; x < Size; ++x) {
                const Rgb plain[] = {Red, Green, Blue, White};
                pixels.push_back(y < 16 ? plain[y / 4] : x / 4 % 2 ? Green : Red);
            }
        }
        const auto picture = adopt(new Picture);
        picture->initWithImageData(pixels.data(), int(pixels.size() * 3), Picture::Format::Raw, Size, Size);
        texture = Image::createTextureFromImage(picture.get(), "test.png");
        texture->setSmooth(false);
    }

    /// trimmed: so many clear pixels were around the picture, on each side.
    void cut(const std::string& name, int x, int y, int width, int height, int trimmed = 0) {
        const auto frame = adopt(new Dictionary);
        const auto put = [&](const char* key, int value) {
            frame->set(key, adopt(new String(std::to_string(value))).get());
        };
        put("x", x);
        put("y", y);
        put("width", width);
        put("height", height);
        put("originalWidth", width + 2 * trimmed);
        put("originalHeight", height + 2 * trimmed);
        put("offsetX", trimmed);
        put("offsetY", trimmed);
        const auto frames = adopt(new Dictionary), atlas = adopt(new Dictionary);
        frames->set("skin_" + name + ".png", frame.get());
        atlas->set("frames", frames.get());
        Image::addSpriteFramesFromDictionary(atlas.get(), texture);
    }

    GUIWidget* show(Tileset* skin, int x, int y, int width, int height) {
        GUIWidget* const widget = GUIWidget::widget();
        widget->setWidthAndHeight(width, height);
        widget->setPosition(x, y, Place::BottomLeft);
        widget->addTileset(skin);
        stage.root.addWidget(widget);
        return widget;
    }

    Rgb pixel(int x, int y) {
        const Rgba colour = stage.pixel(x + 0.5f, y + 0.5f);
        return {colour.r, colour.g, colour.b};
    }

    GuiStage stage{128, 128};
    Texture* texture;
};

}  // namespace

TEST_F(OwnSkin, CornersKeepTheirSizeEdgesAndBodyFillTheRest) {
    for (const char* corner : {"TL", "TR", "BL", "BR"}) cut(corner, 0, 0, 4, 4);  // red
    cut("B", 0, 4, 4, 4);                                                         // green, stretched
    cut("T", 0, 8, 12, 4);                                                        // blue, repeated
    cut("L", 0, 12, 4, 4);                                                        // white
    cut("R", 0, 12, 4, 4);
    cut("C", 0, 16, 16, 16);  // red and green columns, repeated
    auto* skin = Tileset::tilesetWithPattern(0, "skin_", "test.png");
    EXPECT_EQ(skin->getTilesetWidth(), 4 + 16 + 4);
    GUIWidget* const widget = show(skin, 10, 10, 40, 30);
    stage.frame();
    const auto at = [&](int x, int y) { return pixel(10 + x, 10 + y); };
    for (const int x : {0, 3, 36, 39}) {
        for (const int y : {0, 3, 26, 29}) EXPECT_EQ(at(x, y), Red) << x << " " << y;
    }
    for (const int x : {4, 20, 35}) {
        EXPECT_EQ(at(x, 0), Green);
        EXPECT_EQ(at(x, 29), Blue);
    }
    EXPECT_EQ(at(0, 15), White);
    EXPECT_EQ(at(39, 25), White);
    for (int x = 4; x < 36; ++x) EXPECT_EQ(at(x, 25), (x - 4) / 4 % 2 ? Green : Red) << x;
    EXPECT_EQ(at(-1, 15), Black);
    EXPECT_EQ(at(40, 15), Black);

    skin->setClipRect({0, 0, 20, 30});
    stage.frame();
    EXPECT_EQ(at(19, 0), Green);
    EXPECT_EQ(at(20, 0), Black);
    skin->unsetClipRect();

    skin->setTile(Tileset::Body, "");
    skin->setColor(Grey);
    widget->setWidthAndHeight(6, 6);  // smaller than its corners
    stage.frame();
    EXPECT_EQ(at(0, 0), (Rgb{128, 0, 0}));
    skin->setOuter(true);
    widget->setWidthAndHeight(20, 20);
    stage.frame();
    EXPECT_EQ(at(10, 10), Black);
    EXPECT_EQ(at(-1, 10), Grey);
    EXPECT_EQ(at(-5, 10), Black);
    EXPECT_EQ(at(23, 23), (Rgb{128, 0, 0}));
}

TEST_F(OwnSkin, RepeatedEdgesEndWithTheUpperPartOfTheirTile) {
    cut("L", 0, 0, 4, 12);  // red above green above blue
    show(Tileset::tilesetWithPattern(0, "skin_", "test.png"), 10, 10, 40, 28);
    stage.frame();
    const Rgb upwards[] = {Blue, Green, Red, Blue, Green, Red, Red, Black};
    for (int i = 0; i < int(std::size(upwards)); ++i) EXPECT_EQ(pixel(10, 11 + 4 * i), upwards[i]) << i;
}

TEST_F(OwnSkin, TrimmedPicturesKeepTheirClearBorder) {
    cut("TR", 0, 0, 4, 4, 3);
    cut("B", 0, 4, 4, 4, 1);  // stretched, its border with it
    auto* skin = Tileset::tilesetWithPattern(0, "skin_", "test.png");
    EXPECT_EQ(skin->getTilesetTop(), 10);
    show(skin, 10, 10, 40, 30);
    stage.frame();
    const auto at = [&](int x, int y) { return pixel(10 + x, 10 + y); };
    EXPECT_EQ(at(32, 22), Black);
    EXPECT_EQ(at(33, 23), Red);
    EXPECT_EQ(at(36, 26), Red);
    EXPECT_EQ(at(37, 27), Black);
    EXPECT_EQ(at(15, 0), Black);
    EXPECT_EQ(at(4, 1), Black);
    EXPECT_EQ(at(5, 1), Green);
    EXPECT_EQ(at(24, 4), Green);
    EXPECT_EQ(at(25, 4), Black);
}

/// Over a ground that no skin has a colour of.
class HouseSkins : public testing::TestWithParam<bool> {
protected:
    struct Ground : Node {
        void draw() override {
            glColor4f(1, 0, 1, 1);
            Image::fillRect(0, 0, 1024, 768);
        }
    };

    HouseSkins() { stage.root.addChild(create<Ground>(), -1); }

    GuiStage stage{1024, 768, GetParam()};
};

TEST_P(HouseSkins, HaveNoGaps) {
    constexpr int Corner = 10;
    const std::string patterns[] = {
        Skins::Window::general(),          Skins::Window::bigGeneral(),
        Skins::Window::titlePanel(),       Skins::General::panelYellow(),
        Skins::General::panelDarkYellow(), Skins::General::panelYellowOrangeNoise(),
        Skins::EditField::editChat(),      Skins::Button::greenH39(),
    };
    constexpr int Heights[] = {73, 107, 150, 301};
    std::vector<GUIWidget*> widgets;
    int x = 5;
    for (const std::string& pattern : patterns) {
        const int width = 100 + int(widgets.size()) % 7;
        int y = 5;
        for (const int height : Heights) {
            GUIWidget* const widget = GUIWidget::widget();
            widget->addTileset(Tileset::tilesetWithPattern(0, pattern));
            widget->setWidthAndHeight(width, height);
            widget->setPosition(x, y, Place::BottomLeft);
            widget->setCastShadow(pattern == Skins::Window::general());
            stage.root.addWidget(widget);
            widgets.push_back(widget);
            y += height + 20;
        }
        x += width + 20;
    }
    stage.frame();
    stage.save(GetParam() ? "skins@2x" : "skins");
    for (size_t i = 0; i < widgets.size(); ++i) {
        const GUIWidget& widget = *widgets[i];
        const auto expectCovered = [&](int x, int y) {
            const Rgba colour = stage.pixel(widget.getLeft() + x + 0.5f, widget.getBottom() + y + 0.5f);
            EXPECT_NE(colour, (Rgba{255, 0, 255}))
                << patterns[i / std::size(Heights)] << " at " << x << ", " << y;
        };
        for (int x = Corner; x < widget.getWidth() - Corner; ++x) {
            for (const int y : {0, 1, widget.getHeight() / 2, widget.getHeight() - 1}) expectCovered(x, y);
        }
        for (int y = Corner; y < widget.getHeight() - Corner; ++y) {
            for (const int x : {0, 1, widget.getWidth() / 2, widget.getWidth() - 1}) expectCovered(x, y);
        }
    }
}

INSTANTIATE_TEST_SUITE_P(, HouseSkins, testing::Bool(),
                         [](const auto& info) { return info.param ? "Retina" : "Plain"; });
