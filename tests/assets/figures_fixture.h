#pragma once

#include "engine/files.h"
#include "game/assets/figures/battle_sprite.h"
#include "game/assets/figures/binary_battle_manager.h"
#include "game/assets/figures/figure_caches.h"
#include "game/core/background_tasks.h"
#include "game/core/tables.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"
#include "game/model/user_looks.h"
#include "tests/assets/server_fixture.h"
#include "tests/stage/stage.h"

/// The playground's world with its figures, and a stage to show them on.
class FiguresTest : public DownloadTest {
protected:
    FiguresTest() {
        for (const char* name : {"enum", "settings", "skeletons", "itemTpls", "slots", "parts", "looks", "lookGroups", "mountTpls"}) {
            const auto file = engine::adopt(engine::Data::fromFile("static/tables/" + std::string(name) + ".amf?ux=0"));
            const std::string bytes = file->text();
            EXPECT_EQ(tables.install(name, bytes.data(), bytes.size()), "");
        }
        worldTables = &tables;
    }
    ~FiguresTest() override {
        BinaryBattleManager::sharedInstance()->clear();
        BackgroundTasks::resetSharedInstance();
        SkeletonDecorationManager::sharedInstance()->clear();
        SkeletonAnimationManager::sharedInstance()->clear();
        worldTables = nullptr;
    }

    engine::intrusive_ptr<BattleSprite> figure(engine::Canvas* canvas = nullptr) {
        const auto made = engine::adopt(BattleSprite::battleSpriteThreadSafe(canvas));
        made->setAnchorPoint({0.5, 0});
        return made;
    }
    static UserLooks looks(std::vector<long> ids) {
        core::Amf outward;
        for (size_t i = 0; i < ids.size(); ++i) outward["looks"][std::to_string(i + 1)] = ids[i];
        return UserLooks(outward);
    }
    /// The slot mask of each item.
    static AmfLongMap<long> parts(const std::map<long, long>& worn) {
        AmfLongMap<long> result;
        result.insert(worn.begin(), worn.end());
        return result;
    }

    void frame(float dt = BattleSprite::FIGHT_FRAME_TIME * 1.001f) {
        FilesTest::frame();
        if (auto* tasks = BackgroundTasks::getInstance()) tasks->update(dt);
        stage.frame(dt);
    }
    void load(BattleSprite& sprite) {
        runUntil([&] {
            frame(0);
            return sprite.getLoadState() != BattleSprite::Empty;
        });
    }

    Tables tables;
    Stage stage{1024, 768};
};
