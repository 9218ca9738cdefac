#include "game/core/image.h"

#include <GLES/gl.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <cmath>
#include <functional>

#include "engine/files.h"
#include "engine/screen.h"
#include "engine/sprite.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "tests/stage/stage.h"

using namespace engine;
using testing::ElementsAre;

namespace {

constexpr Rgba Black{0, 0, 0}, Red{255, 0, 0}, Blue{0, 0, 255};

class ImageTest : public testing::Test {
protected:
    ImageTest() {
        Image::init();
        Screen::shared().setSeen(true);
    }
    ~ImageTest() override {
        Image::free();
        Image::m_retina = false;
        core::services() = core::Services();
    }

    struct Drawing : Node {
        explicit Drawing(std::function<void()> paint) : paint(std::move(paint)) {}
        void draw() override { paint(); }
        std::function<void()> paint;
    };
    void draw(std::function<void()> paint) {
        stage.add(create<Drawing>(std::move(paint)));
        stage.frame();
    }

    static intrusive_ptr<Data> png(const Rgb& colour) {
        const auto picture = adopt(new Picture);
        picture->initWithImageData(&colour, 3, Picture::Format::Raw, 1, 1);
        const std::string path = Files::writablePath() + "pixel.png";
        picture->savePng(path);
        return adopt(Data::fromFile(path));
    }

    Stage stage{64, 64};
};

std::vector<int> scissor() {
    std::vector<int> box(4);
    glGetIntegerv(GL_SCISSOR_BOX, box.data());
    return glIsEnabled(GL_SCISSOR_TEST) ? box : std::vector<int>();
}

}  // namespace

TEST_F(ImageTest, ClipRectanglesNest) {
    draw([] {
        glColor4f(1, 0, 0, 1);
        Image::pushClipRect({10, 10, 20, 20});
        Image::pushClipRect({20, 0, 40, 20});
        EXPECT_EQ(Image::getClipRect(), Rect(20, 10, 10, 10));
        Image::fillRect(0, 0, 64, 64);

        Image::pushClipRect({40, 40, 5, 5});
        EXPECT_EQ(Image::getClipRect().size, Size());
        Image::fillRect(0, 0, 64, 64);
        Image::popClipRect();
        EXPECT_THAT(scissor(), ElementsAre(20, 10, 10, 10));
        Image::popClipRect();
        Image::popClipRect();
        EXPECT_EQ(Image::getClipRect(), Rect(0, 0, 64, 64));
        EXPECT_THAT(scissor(), ElementsAre());

        Screen::shared().forceRetina(true);
        Image::pushClipRect({10.7, 5, 100, 50});
        EXPECT_THAT(scissor(), ElementsAre(20, 10, 200, 100));
        Image::popClipRect();
        Screen::shared().forceRetina(false);
    });
    EXPECT_EQ(stage.pixel(20, 10), Red);
    EXPECT_EQ(stage.pixel(29, 19), Red);
    for (const Point& outside : {Point{19, 15}, Point{30, 15}, Point{25, 9}, Point{25, 20}, Point{42, 42}}) {
        EXPECT_EQ(stage.pixel(outside.x, outside.y), Black) << testing::PrintToString(outside);
    }
}

TEST_F(ImageTest, ClipRectanglesMeetWhereAPointIsNoWholeNumberOfPixels) {
    Screen& screen = Screen::shared();
    screen.setRetinaSupport(true);
    screen.open(2400, 1080);
    const auto [width, height] = screen.windowSize();
    int end = 0;
    for (int x = 0; x < width; x += 31) {
        Image::pushClipRect({float(x), 0, std::min(31.f, width - x), height});
        const std::vector<int> box = scissor();
        EXPECT_THAT(box, ElementsAre(end, 0, testing::AllOf(testing::Ge(1), testing::Le(56)), 1080));
        end = box[0] + box[2];
        Image::popClipRect();
    }
    EXPECT_EQ(end, 2400);
}

TEST(ClipRectangles, FollowTheWayTheDeviceIsHeld) {
    const Rect rect(10, 20, 30, 40);
    const Size upright{300, 500}, lying{500, 300};
    EXPECT_EQ(Image::toSurface(rect, Orientation::Portrait, upright), rect);
    EXPECT_EQ(Image::toSurface(rect, Orientation::PortraitUpsideDown, upright), Rect(260, 440, 30, 40));
    EXPECT_EQ(Image::toSurface(rect, Orientation::LandscapeLeft, lying), Rect(20, 460, 40, 30));
    EXPECT_EQ(Image::toSurface(rect, Orientation::LandscapeRight, lying), Rect(240, 10, 40, 30));
}

TEST_F(ImageTest, ShapesHaveTheCurrentColourAndLeaveTheStateAsItWas) {
    auto* texture = Image::createTexture("blue.png", png({0, 0, 255}).get(), false, false);
    const auto paint = [] {
        glColor4f(1, 0, 0, 1);
        Image::fillRect(2, 2, 6, 6);
        Image::drawRect(12, 2, 7, 7, 1);
        Image::fillTriangle(22, 2, 30, 2, 22, 10);
        Image::fillArc(48, 16, 10, 16, 0, float(M_PI));
    };
    draw(paint);
    stage.add(create<Sprite>(texture), 40, 50)->setScale(8);
    const auto check = [&] {
        EXPECT_EQ(stage.pixel(2, 2), Red);
        EXPECT_EQ(stage.pixel(7, 7), Red);
        EXPECT_EQ(stage.pixel(8, 5), Black);
        EXPECT_EQ(stage.pixel(15, 5), Black);
        EXPECT_EQ(stage.pixel(23, 3), Red);
        EXPECT_EQ(stage.pixel(29, 9), Black);
        EXPECT_EQ(stage.pixel(48, 24), Red);
        EXPECT_EQ(stage.pixel(48, 12), Black);
        EXPECT_EQ(stage.pixel(40, 50), Blue);
    };
    stage.frame();
    check();
    stage.save("shapes");

    stage.loseSurface();
    stage.frame();
    check();
}

TEST_F(ImageTest, TexturesLiveUnderTheirKeys) {
    std::vector<std::string> lines;
    core::services().showLine = [&](const std::string& text) { lines.push_back(text); };
    const auto red = png({255, 0, 0});

    Texture* const kept = Image::createTexture("ui/x.png.bak", red.get(), true, true);
    ASSERT_NE(kept, nullptr);
    EXPECT_TRUE(kept->isRetina());
    EXPECT_FALSE(kept->isSmooth());
    EXPECT_EQ(Image::createTexture("ui/x.png.bak", nullptr, false, false), kept);
    ASSERT_NE(Image::createTexture("loose.png", red.get(), false, false), nullptr);
    EXPECT_NE(Image::createTexture("loose.png", red.get(), false, true), nullptr);  // too late to keep it
    EXPECT_EQ(Image::createTexture("damaged.png", adopt(new Data("x", 1)).get(), false, true), nullptr);
    EXPECT_EQ(Image::createTexture("a.gif", red.get(), false, true), nullptr);
    EXPECT_THAT(lines, ElementsAre("Image::textureFromData - unknow data fromat for file \"a.gif\"\n"));

    Image::removeUnusedTextures();
    EXPECT_EQ(Image::getTexture("loose.png"), nullptr);
    Image::renameTexture("ui/x.png.bak", "y.png");
    EXPECT_EQ(Image::getTexture("ui/x.png.bak"), nullptr);
    EXPECT_EQ(Image::getTexture("y.png"), kept);

    EXPECT_EQ(Image::restoreTexture("y.png", png({0, 0, 255}).get()), kept);
    EXPECT_EQ(Image::restoreTexture("new.png", red.get()), nullptr);
    stage.add(create<Sprite>(kept), 32, 32)->setScale(8);
    stage.frame();
    EXPECT_EQ(stage.pixel(32, 32), Blue);
}

TEST_F(ImageTest, FramesAreFoundByTheirRetinaNamesToo) {
    const std::string atlas =
        "<plist><dict><key>frames</key><dict><key>btn@2x.png</key><dict><key>width</key><real>1</real></dict>"
        "</dict></dict></plist>";
    const auto dictionary = adopt(Utils::dictionaryWithDataThreadSafe(adopt(new Data(atlas)).get()));
    Texture* const texture = Image::createTexture("atlas@2x.png", png({255, 0, 0}).get(), true, false);
    Image::addSpriteFramesFromDictionary(dictionary.get(), texture);
    Image::removeUnusedSpriteFrames();

    EXPECT_EQ(Image::getSpriteFrame("btn.png"), nullptr);
    Image::m_retina = true;
    ASSERT_NE(Image::getSpriteFrame("btn.png"), nullptr);
    EXPECT_TRUE(Image::getSpriteFrame("btn.png")->isRetina());
    EXPECT_EQ(Image::getTextureOrAtlasTexture("btn.png"), texture);

    Image::releaseSpriteFramesFromTexture(texture);
    EXPECT_EQ(Image::getSpriteFrame("btn.png"), nullptr);
}
