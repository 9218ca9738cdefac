#include "tests/assets/figures_fixture.h"

namespace {

/// Frames of one figure side by side, each action in a row of its own.
class Film {
public:
    Film(Stage& stage, engine::Rect part) : stage(stage), part(part) {}
    void take() {
        const engine::Picture& picture = stage.picture();
        frames.back().emplace_back();
        for (int y = 0; y < part.size.height; ++y)
            for (int x = 0; x < part.size.width; ++x) {
                const auto pixel = stage.pixel(part.left() + x, part.top() - 1 - y);
                for (uint8_t c : {pixel.r, pixel.g, pixel.b}) frames.back().back().push_back(c);
            }
        (void)picture;
    }
    void cut() { frames.emplace_back(); }
    void save(const std::string& name) {
        size_t columns = 0;
        for (auto& row : frames) columns = std::max(columns, row.size());
        const int w = part.size.width, h = part.size.height;
        std::vector<uint8_t> all(columns * w * frames.size() * h * 3, 90);
        for (size_t r = 0; r < frames.size(); ++r)
            for (size_t c = 0; c < frames[r].size(); ++c)
                for (int y = 0; y < h; ++y)
                    std::copy_n(&frames[r][c][y * w * 3], w * 3, &all[(((r * h + y) * columns + c) * w) * 3]);
        engine::Picture strip;
        ASSERT_TRUE(strip.initWithImageData(all.data(), all.size(), engine::Picture::Format::Raw, columns * w,
                                            frames.size() * h));
        std::filesystem::create_directories(SOURCE_DIR "/build/pictures");
        ASSERT_TRUE(strip.savePng(SOURCE_DIR "/build/pictures/" + name + ".png"));
    }

private:
    Stage& stage;
    engine::Rect part;
    std::vector<std::vector<std::vector<uint8_t>>> frames;
};

class Ground : public engine::Node {
    void draw() override {}
};

}  // namespace

class Figures : public FiguresTest {
protected:
    void film(const std::string& name, BattleSprite& sprite, std::vector<std::string> actions) {
        const auto ground = engine::adopt(new engine::Texture);
        const uint8_t grey[] = {110, 130, 110, 255};
        ground->initWithRgba(grey, 1, 1);
        auto* back = engine::create<engine::Sprite>(ground.get());
        back->setScale(2000);
        stage.add(back, 0, 0);
        stage.add(&sprite, 512, 100);
        load(sprite);
        ASSERT_EQ(sprite.getLoadState(), BattleSprite::Ready);
        Film strip(stage, {392, 60, 240, 260});
        for (const auto& action : actions) {
            strip.cut();
            EXPECT_TRUE(sprite.playAnim(action, 0, 0));
            for (int i = 0; !sprite.isAnimationEnded(); ++i) {
                if (i % 3 == 0) {
                    stage.frame(0);
                    strip.take();
                }
                sprite.update(BattleSprite::FIGHT_FRAME_TIME * 1.001f);
            }
        }
        strip.save(name);
    }
};

TEST_F(Figures, Play) {
    auto hero = figure();
    hero->initFromSkeletonName(1, looks({1, 3, 5}), parts({}), "");
    film("hero", *hero, {"idle", "attack", "wound_1", "die"});
}
