#pragma once

#include "engine/sprite.h"
#include "game/app/end_game.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/assets/figures/binary_battle_manager.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/amf_map.h"
#include "game/core/background_tasks.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/events/records/user_looks.h"
#include "paths.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

/// Pictures of the stage side by side, in rows, to look at.
class Film {
public:
    void startRow() { rows.emplace_back(); }
    void add(const engine::Picture& picture) { rows.back().emplace_back(&picture); }
    void save(const std::string& name) const {
        constexpr int Pixel = 3;
        const size_t columns = rows[0].size(), height = rows[0][0]->height(), width = rows[0][0]->width();
        std::vector<uint8_t> pixels;
        for (const auto& row : rows)
            for (size_t y = 0; y < height; ++y)
                for (const auto& frame : row) {
                    const uint8_t* const line = frame->pixels() + y * width * Pixel;
                    pixels.insert(pixels.end(), line, line + width * Pixel);
                }
        engine::Picture strip;
        ASSERT_TRUE(strip.initWithImageData(pixels.data(), int(pixels.size()), engine::Picture::Format::Raw,
                                            int(columns * width), int(rows.size() * height)));
        std::filesystem::create_directories(SOURCE_DIR "/build/pictures");
        ASSERT_TRUE(strip.savePng(SOURCE_DIR "/build/pictures/" + name + ".png"));
    }

private:
    std::vector<std::vector<engine::intrusive_ptr<const engine::Picture>>> rows;
};

/// The playground's figures and clothes on a meadow of one colour.
class FiguresTest : public DownloadTest {
protected:
    FiguresTest() {
        for (const std::string name : {"enum", "settings", "skeletons", "itemTpls", "slots", "parts", "looks",
                                       "lookGroups", "mountTpls"}) {
            const std::string table = server.file("tables/" + name + ".amf");
            EXPECT_EQ(tables.install(name, table.data(), table.size()), "") << name;
        }
        worldTables = &tables;

        const auto colour = engine::adopt(new engine::Texture);
        const engine::Rgba pixel{Meadow.r, Meadow.g, Meadow.b};
        colour->initWithRgba(&pixel, 1, 1);
        stage.add(engine::create<engine::Sprite>(colour.get()))->setScale(5000);
    }
    ~FiguresTest() override { endGame(); }  // while there still are tables

    /// Stands in the middle of the stage.
    engine::intrusive_ptr<BattleSprite> addFigure() {
        const auto figure = engine::adopt(BattleSprite::battleSpriteThreadSafe(nullptr));
        figure->setAnchorPoint({0.5, 0});
        return stage.add(figure.get(), Feet.x, Feet.y);
    }
    static UserLooks looks(const std::vector<long>& ids) {
        core::Amf outward;
        for (const long id : ids) outward["looks"][std::to_string(id)] = id;
        return UserLooks(outward);
    }
    /// By item template, the slot mask.
    static AmfLongMap<long> worn(const std::map<long, long>& masks) {
        AmfLongMap<long> parts;
        parts.insert(masks.begin(), masks.end());
        return parts;
    }

    void frame() override {
        DownloadTest::frame();
        if (auto* const tasks = BackgroundTasks::getInstance()) tasks->update(0);
    }
    /// Until the figure is there, or can't be had.
    BattleSprite::LoadState load(const BattleSprite& figure) {
        runUntil([&] {
            frame();
            return figure.getLoadState() != BattleSprite::Empty;
        });
        return figure.getLoadState();
    }
    /// Until its first picture shows.
    void load(VideoSprite& video, const std::string& bundle) {
        video.loadVideoExt(bundle);
        video.playVideo(true, -1);
        runUntil([&] {
            frame();
            video.update(1);
            return video.getIsVisible();
        });
    }

    static constexpr engine::Rgb Meadow{110, 140, 100};
    static constexpr engine::Point Feet{150, 60};
    Tables tables;
    Stage stage{300, 300};
};
