#include "engine/film.h"

#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <thread>

#include "engine/files.h"
#include "tests/stage/stage.h"

using namespace engine;

namespace {

class FilmTest : public testing::Test {
protected:
    FilmTest() {
        // Half a second of red, then of blue.
        const std::string colour = "color=size=64x48:rate=10:duration=0.5:color=";
        const std::string command = "ffmpeg -v error -f lavfi -i '" + colour + "red[a];" + colour +
                                    "blue[b];[a][b]concat' -pix_fmt yuv420p " + path;
        EXPECT_EQ(std::system(command.c_str()), 0);
        const uint8_t green[] = {0, 255, 0};
        Picture picture;
        picture.initWithImageData(green, 3, Picture::Format::Raw, 1, 1);
        EXPECT_TRUE(picture.savePng(still));
    }

    /// The film's thread takes its time.
    bool comes(char colour) {
        for (int i = 0; i < 500 && shown() != colour; ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            stage.frame(0);
        }
        return shown() == colour;
    }
    char shown() {
        const auto [red, green, blue, alpha] = stage.pixel(1, 1);
        return red > 200 ? 'r' : green > 200 ? 'g' : blue > 200 ? 'b' : '-';
    }

    Stage stage{100, 40};  // wider than the film
    Screen& screen = Screen::shared();
    const std::string path = Files::writablePath() + "film.mp4", still = Files::writablePath() + "still.png";
};

}  // namespace

TEST_F(FilmTest, RepeatsUnderTheSceneUntilItIsStopped) {
    screen.prepareIntroVideo(path);
    screen.startIntroVideo(still);
    stage.frame(0);
    EXPECT_TRUE(comes('r'));
    for (const char colour : {'b', 'r', 'b'}) {
        stage.frame(0.5);
        EXPECT_TRUE(comes(colour));
    }
    stage.loseSurface();
    EXPECT_TRUE(comes('b'));
    screen.stopIntroVideo();
    stage.frame();
    EXPECT_EQ(shown(), '-');
}

TEST_F(FilmTest, AStillStandsInForAFilmThatCantBePlayed) {
    screen.prepareIntroVideo(still);
    screen.startIntroVideo(still);
    EXPECT_TRUE(comes('g'));
    for (int i = 0; i < 20; ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(5));
        stage.frame();
        EXPECT_EQ(shown(), 'g');
    }
}
