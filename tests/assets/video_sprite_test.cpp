#include "game/assets/figures/video_sprite.h"

#include "tests/assets/figures_fixture.h"

using engine::Point;

class Videos : public FiguresTest {
protected:
    Videos() { stage.add(video.get()); }

    /// One * for each update after which it shows.
    std::string play(int updates, float dt, Film* film = nullptr) {
        std::string seen;
        for (int i = 0; i < updates; ++i) {
            video->update(dt);
            seen += video->getIsVisible() ? '*' : '.';
            if (!film || i % 3) continue;
            stage.frame();
            film->add(stage.picture());
        }
        return seen;
    }
    const engine::intrusive_ptr<VideoSprite> video = engine::adopt(new VideoSprite);
};

/// As the fight shows spells.
TEST_F(Videos, PlayOnceAfterADelay) {
    const auto man = addFigure();
    man->initFromSkeletonName("static/data/arena/ghost_man.tar");
    load(*man);
    man->stopAnim("idle");
    stage.scene().addChild(video.get());
    video->setAnchorPoint({0, 1});
    video->setScaleX(2);
    video->setFrameRate(13);
    video->setOriginPosition(Feet);

    Film film;
    for (const auto& [name, seen] :
         {std::pair("static/data/arena/magic_shield_flv.tar", ".......***********......"),
          {"videos/fire_flv.tar", ".......*************...."},
          {"videos/heal_flv.tar", ".......*************...."}}) {
        load(*video, name);
        EXPECT_EQ(video->getPosition(), (Point{Feet.x - 90, Feet.y + 185})) << name << " knows its place";
        video->stopVideo();
        video->playVideo(false, 0.5f);
        film.startRow();
        EXPECT_EQ(play(24, 0.078f, &film), seen) << name;
        EXPECT_TRUE(video->isVideoStopped());
    }
    film.save("spells");
}

TEST_F(Videos, PlayAgainAndAgain) {
    video->setOriginPosition({100, 100});
    load(*video, "static/data/flags/flag1_flv.tar");
    EXPECT_EQ(video->getPosition(), (Point{100, 100}));
    std::set<engine::AtlasFrame*> pictures;
    for (int i = 0; i < 40; ++i) {
        video->update(0.1f);  // slower than its 24 pictures a second: none is left out
        EXPECT_TRUE(video->getIsVisible());
        pictures.insert(video->frame());
    }
    EXPECT_EQ(pictures.size(), 12u);

    engine::AtlasFrame* const shown = video->frame();
    video->pauseVideo();
    EXPECT_EQ(play(5, 1), "*****");
    EXPECT_EQ(video->frame(), shown);
    video->playVideo(true, 0);
    play(1, 0);
    EXPECT_NE(video->frame(), shown);
}

TEST_F(Videos, CanBeMissing) {
    load(*video, "static/data/flags/flag1_flv.tar");
    const std::string heal = server.file("videos/heal_flv.tar");
    publish("videos/heal_flv.tar", "<html>Please log in</html>");
    for (const std::string name : {"videos/nothing_flv.tar", "videos/heal_flv.tar"}) {
        video->loadVideoExt(name);
        video->playVideo(true, -1);
        runUntil([&] {
            frame();
            EXPECT_EQ(play(1, 1), ".");
            return video->isVideoStopped();
        });
    }
    publish("videos/heal_flv.tar", heal);
    load(*video, "videos/heal_flv.tar");
}
