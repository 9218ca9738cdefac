#pragma once

#include <gtest/gtest.h>

#include <thread>

#include "game/assets/swf/animations_manager.h"
#include "game/assets/swf/swf_bitmap.h"
#include "game/assets/swf/swf_player.h"
#include "game/core/background_tasks.h"
#include "paths.h"
#include "tests/stage/stage.h"

/// A stage of 200 x 200 points and a clock that only the test moves.
class MovieTest : public testing::Test {
protected:
    MovieTest() {
        clock = 1000;
        swf::setTicks([] { return clock; });
    }
    ~MovieTest() override { swf::setTicks(nullptr); }

    static engine::intrusive_ptr<engine::Data> file(const std::string& name) {
        return engine::adopt(engine::Data::fromFile(MOVIES_DIR "/" + name + ".swf"));
    }
    /// When the worker has read it.
    static TSWFDefinition* read(const std::string& name) {
        auto* definition =
            TAnimationsManager::GetSharedInstance()->AddDefinition(file(name).get(), name + ".swf");
        while (!definition->IsLoaded()) {
            std::this_thread::yield();
            BackgroundTasks::sharedInstance()->update(0);
        }
        return definition;
    }
    static TSWFDefinition* open(const std::string& name) {
        auto* definition = read(name);
        definition->PrepareTextures(false, false);
        return definition;
    }
    /// Plays in the middle of the stage, at the movie's own speed.
    TSWFPlayer* play(const std::string& movie, const std::string& clip, const std::string& object = {}) {
        auto* player = TSWFPlayer::swfPlayer(open(movie), clip, object, "");
        player->Play("", true, false);
        player->update(1);
        player->GetAnimation()->GetMovieSize(movieSize);
        return stage.add(player, 100, 100);
    }
    void run(uint32_t milliseconds) {
        clock += milliseconds;
        stage.frame();
    }
    /// From the top left corner of the movie that plays, y down.
    engine::Rgba pixel(float x, float y) {
        return stage.pixel(100 - movieSize.width / 2 + x, 99 + movieSize.height / 2 - y);
    }

    static inline uint32_t clock;
    engine::Size movieSize;
    Stage stage{200, 200};
};
