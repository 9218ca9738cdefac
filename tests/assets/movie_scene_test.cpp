#include <filesystem>

#include "paths.h"
#include "tests/assets/movie_fixture.h"

using namespace engine;

namespace {

/// The movies that the playground draws for its areas.
class AreaMovies : public testing::Test {
protected:
    static std::vector<std::string> list(const std::string& folder) {
        std::vector<std::string> paths;
        for (const auto& file : std::filesystem::directory_iterator(Movies + folder))
            paths.push_back(file.path());
        std::sort(paths.begin(), paths.end());
        return paths;
    }
    TSWFPlayer* show(const std::string& path, const std::string& clip, const std::string& object, float x,
                     float y) {
        auto* movie = TAnimationsManager::GetSharedInstance()->AddDefinition(path);
        if (!movie) return nullptr;
        movie->PrepareTextures(false, false);
        auto* player = TSWFPlayer::swfPlayer(movie, clip, object, "");
        if (!player) return nullptr;
        player->Play("", true, false);
        player->update(1);
        return stage.add(player, x, y);
    }

    static inline const std::string Movies = PACKAGE_DIR "/downloads/movies/";
    Stage stage{1024, 700};
};

}  // namespace

TEST_F(AreaMovies, ShowAWholeArea) {
    ASSERT_TRUE(show(Movies + "areas/rowanford.swf", "Loc", "back", 0, 700));
    float x = 70;
    for (const auto& path : list("objects")) {
        EXPECT_TRUE(show(path, "object", "obj", x, 420)) << path;
        EXPECT_TRUE(show(path, "object", "selector", -500, 0)) << path;
        x += 72;
    }
    x = 70;
    for (const auto& path : list("bots")) {
        int row = 0;
        for (const char* object : {"idledown", "idleup", "movedown", "moveup"}) {
            EXPECT_TRUE(show(path, "Bot", object, x, 270 - 80 * row++)) << path;
        }
        x += 100;
    }
    stage.frame();
    stage.save("movies_of_an_area");
}

TEST_F(AreaMovies, TellWhereThingsStand) {
    const std::string path = Movies + "areas/rowanford_front.swf";
    TSWFDefinition* movie = TAnimationsManager::GetSharedInstance()->AddDefinition(path);
    ASSERT_TRUE(movie);
    movie->PrepareTextures(false, false);
    std::set<std::string> parts;
    movie->GetSubObjectsSet("Loc", "maps", &parts);
    EXPECT_EQ(parts, (std::set<std::string>{"market"}));

    TSWFAnimation animation(movie, true);
    ASSERT_TRUE(animation.SetMovieClip("Loc", true) && animation.SetObject("maps") &&
                animation.SetSubObject("market"));
    const Point part = animation.GetAbsoluteOrigin();
    ASSERT_TRUE(animation.SetSubObject("back"));
    Point corner;
    animation.GetOrigin(corner);
    EXPECT_EQ(part + corner, Point{}) << "the shade covers the ground from its corner";
    ASSERT_TRUE(animation.GetFirstTextureForObject());
    EXPECT_EQ(animation.GetFirstTextureForObject()->size(), (Size{1344, 700}));

    auto* post = TSWFButtonPlayer::swfButtonPlayer(movie, "Loc", "objects", "");
    ASSERT_TRUE(post && post->SetSubObject("object1"));
    post->Play("", true, false);
    stage.add(post, 100, 100);
    stage.frame();
    const Rgba released = stage.pixel(100, 155);
    post->SetButtonState(swf::ButtonInstance::Down);
    stage.frame();
    EXPECT_NE(stage.pixel(100, 155), released);
}
