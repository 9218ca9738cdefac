#include "tests/assets/movie_fixture.h"

using namespace engine;

namespace {

class MoviePlayerNode : public MovieTest {
protected:
    static swf::SpriteInstance* clipOf(TSWFPlayer* player) { return player->GetAnimation()->GetClip(); }
    static int frameOf(TSWFPlayer* player) { return clipOf(player)->frame(); }
};

class MovieUsers : public MovieTest {
protected:
    TAnimationsManager& manager = *TAnimationsManager::GetSharedInstance();
    bool isKept(const std::string& name) {
        stage.frame();  // lets go of what only the pool held
        manager.RemoveUnusedDefenitions();
        return manager.GetDefinitionByName(name) != nullptr;
    }
};

}  // namespace

TEST_F(MoviePlayerNode, RunsAtTheRateThatItsOwnerGives) {
    auto* player = play("timeline", "object");
    stage.frame();
    run(97);
    EXPECT_EQ(frameOf(player), 3);
    run(5000);  // a late frame counts as a tenth of a second
    EXPECT_EQ(frameOf(player), 6);
    player->update(0.5f);
    run(65);
    EXPECT_EQ(frameOf(player), 7);
    player->Pause();
    run(97);
    EXPECT_EQ(frameOf(player), 7);
    EXPECT_EQ(pixel(8, 5).a, 255);
}

TEST_F(MoviePlayerNode, ShowsNothingUntilItPlaysAndAfterItStopped) {
    auto* player = TSWFPlayer::swfPlayer(open("layers"), "Loc", "button", "");
    stage.add(player, 100, 100);
    const auto isDrawn = [&] {
        stage.frame();
        return stage.pixel(110, 90) == Rgba{255, 0, 0};
    };
    EXPECT_FALSE(isDrawn());
    EXPECT_TRUE(player->Play("", true, false));
    EXPECT_TRUE(isDrawn());
    player->Stop();
    EXPECT_FALSE(isDrawn());
    EXPECT_FALSE(player->Play("no such label", true, false));
    EXPECT_FALSE(isDrawn());
}

TEST_F(MoviePlayerNode, JumpsToLabels) {
    auto* player = play("timeline", "object", "ticker");
    EXPECT_TRUE(player->Play("middle", true, false));
    EXPECT_EQ(frameOf(player), 5);
    const auto* clip = clipOf(player);
    EXPECT_TRUE(player->Play("middle", false, false));
    EXPECT_EQ(clipOf(player), clip) << "the same label doesn't start anew";

    std::vector<std::string> labels;
    EXPECT_TRUE(player->GetAnimation()->GetLabelsVector(&labels));
    EXPECT_EQ(labels, (std::vector<std::string>{"start", "middle"}));
}

TEST_F(MoviePlayerNode, MeasuresTheSelectedObject) {
    auto* player = play("layers", "Loc", "button");
    TSWFAnimation& animation = *player->GetAnimation();
    Size size;
    Point origin;
    animation.GetSize(size);
    animation.GetOrigin(origin);
    EXPECT_EQ(size, (Size{20, 20}));
    EXPECT_EQ(origin, (Point{0, 0}));

    EXPECT_FALSE(player->SetObject("no such object"));
    EXPECT_TRUE(animation.GetObject()->asButton());
    EXPECT_TRUE(player->SetObject(""));
    animation.GetSize(size);
    EXPECT_EQ(size, (Size{100, 100})) << "the first nameless one is the ground";
}

TEST_F(MoviePlayerNode, GoesOnWithItsObjectWhenAskedForWhatIsMissing) {
    auto* player = play("layers", "Loc", "button");
    EXPECT_FALSE(player->SetObject("no such object"));
    EXPECT_FALSE(player->Play("no such label", true, false));
    stage.frame();
    EXPECT_EQ(pixel(55, 55), (Rgba{255, 0, 0}));
    EXPECT_EQ(pixel(5, 5), (Rgba{0, 0, 0})) << "the rest of the clip stays hidden";
}

TEST_F(MovieUsers, KeepAMovieUntilTheLastOneHasGone) {
    auto* player = play("pictures", "Loc");
    intrusive_ptr<TSWFPlayer> second = play("pictures", "Loc");
    EXPECT_GT(get_bitmap_count(), 0u);
    player->removeFromParent();
    EXPECT_TRUE(isKept("pictures.swf"));
    second->removeFromParent();
    manager.GetDefinitionByName("pictures.swf")->SetMarkAsRemoved(true);
    EXPECT_TRUE(isKept("pictures.swf")) << "marked, but in use";
    manager.Reset();
    second->draw();
    second = nullptr;
    EXPECT_FALSE(isKept("pictures.swf"));
    EXPECT_EQ(get_bitmap_count(), 0u);
    EXPECT_EQ(TextureStore::shared().find("pictures_1"), nullptr);
}

TEST_F(MovieUsers, AskWhatAMovieHolds) {
    TSWFDefinition* movie = open("timeline");
    std::set<std::string> names;
    movie->GetObjectsSet("object", &names);
    EXPECT_EQ(names, (std::set<std::string>{"ticker"}));
    movie->GetObjectsSet("no such clip", &names);
    EXPECT_EQ(names.size(), 1u);
    EXPECT_EQ(movie->GetSize("object", "ticker"), (Size{10, 10}));
    EXPECT_EQ(movie->GetSize("object", "no such object"), Size{});

    movie = open("wide");
    Texture* texture = movie->GetFirstTextureForObject("Loc", "back", "");
    EXPECT_EQ(texture, TextureStore::shared().find("wide_1"));
    EXPECT_EQ(open("timeline")->GetFirstTextureForObject("object", "ticker", ""), nullptr);
    EXPECT_TRUE(isKept("wide.swf")) << "a question is no use";
}

TEST_F(MovieUsers, ShareTexturesToSaveMemory) {
    const auto textures = [&](bool skipOdd, bool dubFirst) {
        manager.Reset();
        auto* movie = read("three");
        movie->PrepareTextures(skipOdd, dubFirst);
        movie->PrepareTextures(false, false);  // only the first call counts
        std::vector<Texture*> drawn;
        for (const auto& entry : movie->GetMovie()->bitmaps()) {
            drawn.push_back(dynamic_cast<EngineTextureBitmap&>(*entry.bitmap).texture());
        }
        const std::set<Texture*> different(drawn.begin(), drawn.end());
        EXPECT_EQ(drawn[0] == drawn[1], skipOdd || dubFirst);
        return different.size();
    };
    EXPECT_EQ(textures(false, false), 3u);
    EXPECT_EQ(textures(true, false), 2u);
    EXPECT_EQ(textures(false, true), 1u);
}
