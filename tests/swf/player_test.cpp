#include "swf/player.h"
#include "paths.h"

#include <gtest/gtest.h>

using namespace swf;
using engine::adopt;
using engine::Data;

namespace {

intrusive_ptr<Data> file(const std::string& name) {
    return adopt(Data::fromFile(MOVIES_DIR "/" + name + ".swf"));
}

class MoviePlayer : public testing::Test {
protected:
    MoviePlayer() {
        setFileOpener(Data::fromFile);
        setLog([this](const std::string&, bool isError) { errors += isError; });
        player->forceRealtime(true);
    }
    ~MoviePlayer() override { setLog(nullptr); }

    Movie* open(const std::string& name) { return player->createMovie(file(name).get(), name + ".swf"); }

    const intrusive_ptr<Player> player = adopt(new Player);
    int errors = 0;
};

/// The clip of the "timeline" movie: a ticker at depth 1 that moves a pixel each frame.
class Timeline : public MoviePlayer {
protected:
    Timeline() : root(open("timeline")->createRoot()), clip(root->sprite()->find("main")->asSprite()) {
        root->setFrameRate(10);
    }
    int position() const { return int(clip->find("ticker")->matrix.tx / TwipsPerPixel); }
    int tickerFrame() const { return clip->find("ticker")->asSprite()->frame(); }

    const intrusive_ptr<Root> root;
    SpriteInstance* const clip;
};

}  // namespace

TEST_F(MoviePlayer, ReadsAFileOnceForEachName) {
    Movie* movie = open("timeline");
    ASSERT_TRUE(movie);
    EXPECT_EQ(movie->width(), 100);
    EXPECT_EQ(movie->height(), 100);
    EXPECT_EQ(movie->version(), 8);
    EXPECT_EQ(movie->frameRate(), 31);
    ASSERT_EQ(movie->exports().size(), 1u);
    EXPECT_EQ(movie->exports()[0].first, "object");
    EXPECT_EQ(movie->findExport("Object"), -1);
    EXPECT_EQ(open("timeline"), movie);
    EXPECT_EQ(player->createMovie(MOVIES_DIR "/missing.swf"), nullptr);
    EXPECT_EQ(errors, 1);
}

TEST_F(MoviePlayer, RefusesWhatIsNoMovieAndForgetsIt) {
    const auto whole = file("timeline");
    const auto cut = adopt(new Data(whole->bytes(), whole->size() - 20));
    for (const auto& data :
         {cut, adopt(new Data("FWS")), adopt(new Data("")), adopt(new Data("<html></html>"))}) {
        EXPECT_EQ(player->createMovie(data.get(), "a.swf"), nullptr);
    }
    EXPECT_TRUE(player->createMovie(whole.get(), "a.swf"));
}

TEST_F(MoviePlayer, LeavesOutWhatWouldTakeForever) {
    Movie* movie = open("greedy");
    ASSERT_TRUE(movie);
    EXPECT_EQ(movie->character(movie->findExport("tangle")), nullptr);
    // A thousand million squares, if nobody counted.
    EXPECT_TRUE(movie->createRoot()->sprite()->add(movie->character(movie->findExport("sprites")), 1));
    EXPECT_EQ(errors, 2);
    EXPECT_EQ(open("vast"), nullptr);
}

TEST_F(MoviePlayer, NamesTexturesAfterTheFile) {
    const auto nameOf = [&](const std::string& path) {
        return player->createMovie(file("timeline").get(), path)->textureName(7);
    };
    EXPECT_EQ(nameOf("static/mobs/bot.swf"), "bot_7");
    EXPECT_EQ(nameOf("/shared/mobs/elf.swf?ux=1364292764"), "elf_7");
    EXPECT_EQ(nameOf("a/fx"), "fx_7");
    EXPECT_EQ(nameOf("a/.s"), ".s_7");
}

TEST_F(Timeline, RunsAllFramesThatAreDue) {
    root->advance(0.05f);
    EXPECT_EQ(position(), 0);
    root->advance(0.05f);
    EXPECT_EQ(position(), 1);
    root->advance(0.35f);
    EXPECT_EQ(position(), 4);
    player->forceRealtime(false);
    root->advance(0.35f);
    EXPECT_EQ(position(), 5);
}

TEST_F(Timeline, GoesOnAtItsEndAsToldTo) {
    clip->gotoFrame(9);
    root->advance(0.1f, false);
    EXPECT_EQ(position(), 9);
    root->advance(0.1f, true);
    EXPECT_EQ(position(), 0);
    clip->gotoFrame(9);
    clip->setSkipOdd(true);
    root->advance(0.1f, true);
    EXPECT_EQ(position(), 1);
    clip->setPlaying(false);
    root->advance(0.1f, true);
    EXPECT_EQ(position(), 1);
}

TEST_F(Timeline, LetsInnerClipsRunOnWhenItStartsAgain) {
    root->advance(1.1f);
    EXPECT_EQ(position(), 1);
    EXPECT_EQ(tickerFrame(), 11 % 3);
}

TEST_F(Timeline, ShowsInEveryFrameWhatBelongsThere) {
    const auto guest = [&] { return clip->displayList().size() > 1; };
    EXPECT_TRUE(clip->gotoLabel("middle"));
    EXPECT_EQ(position(), 5);
    EXPECT_TRUE(guest());
    EXPECT_FALSE(clip->gotoLabel("Middle"));
    EXPECT_EQ(position(), 5);
    clip->gotoFrame(8);
    EXPECT_FALSE(guest());
    clip->gotoFrame(6);
    EXPECT_TRUE(guest());
    EXPECT_EQ(position(), 6);
    clip->gotoFrame(1000);
    EXPECT_EQ(position(), 9);
    EXPECT_FALSE(guest());
}

TEST_F(Timeline, MeasuresFromTheStage) {
    clip->gotoLabel("middle");
    EXPECT_EQ(clip->bounds(), (Box{0, 0, 15 * TwipsPerPixel, 55 * TwipsPerPixel}));
    clip->matrix = Matrix::translation(100, 0);
    EXPECT_EQ(clip->find("ticker")->bounds(), (Box{200, 0, 400, 200}));
    while (!clip->displayList().empty()) clip->remove(clip->displayList().front().get());
    EXPECT_EQ(clip->bounds(), (Box{100, 0, 100, 0}));
}

TEST_F(MoviePlayer, AndItsMoviesMayGoInAnyOrder) {
    auto other = adopt(new Player);
    const auto root = other->createMovie(file("timeline").get(), "a.swf")->createRoot();
    {
        const auto current = root->movie()->createRoot();
        other->setRoot(current.get());
    }
    EXPECT_EQ(other->root(), nullptr);
    other->setRoot(root.get());
    other = nullptr;
    root->advance(1);
}
