#include <GLES/gl.h>

#include <cmath>

#include "engine/canvas.h"
#include "tests/assets/movie_fixture.h"

using namespace engine;

namespace {

constexpr Rgba Red{255, 0, 0}, Green{0, 255, 0}, Blue{0, 0, 255}, White{255, 255, 255}, Black{0, 0, 0};

struct Spot {
    const char* what;
    float x, y;
    Rgba colour;
};

class MovieDrawing : public MovieTest {
protected:
    void look(const std::vector<Spot>& spots) {
        stage.frame();
        for (const auto& [what, x, y, colour] : spots) {
            // JPEGs and gradients are never quite exact.
            const Rgba drawn = pixel(x, y);
            const auto isNear = [](int a, int b) { return std::abs(a - b) < 8; };
            EXPECT_TRUE(isNear(drawn.r, colour.r) && isNear(drawn.g, colour.g) && isNear(drawn.b, colour.b))
                << what << " is " << testing::PrintToString(drawn);
        }
    }
};

}  // namespace

TEST_F(MovieDrawing, Pictures) {
    play("pictures", "Loc");
    look({{"JPEG, top left", 10, 15, Red},
          {"JPEG, top right", 40, 15, Green},
          {"JPEG, bottom left", 10, 45, Blue},
          {"JPEG, clear part", 40, 45, Black},
          {"lossless, top left", 60, 15, Red},
          {"lossless, bottom left", 60, 45, Blue},
          {"lossless, clear part", 90, 45, Black},
          {"inside the triangle", 10, 60, Red},
          {"outside the triangle", 32, 73, Black}});
    stage.save("movie_pictures");

    for (const bool withoutPause : {false, true}) {
        stage.loseSurface(withoutPause);
        look({{"JPEG in a new context", 10, 15, Red},
              {"JPEG, clear part", 40, 45, Black},
              {"lossless in a new context", 60, 15, Red}});
    }
}

TEST_F(MovieDrawing, WholePicturesInPlaceOfShapes) {
    play("pictures", "Loc")->SetSimpleRect(true);
    look({{"inside the triangle", 10, 60, Red}, {"outside the triangle", 32, 73, Green}});
}

TEST_F(MovieDrawing, PicturesInUnusualForms) {
    play("odd_pictures", "Loc");
    look({{"colour table, top left", 3, 3, Red},
          {"colour table, top right", 17, 3, Green},
          {"colour table, clear part", 3, 17, Black},
          {"15 bits, top left", 28, 3, Red},
          {"15 bits, bottom left", 28, 17, Black},
          {"JPEG with a stray end in front", 55, 5, Green},
          {"PNG", 80, 5, Green},
          {"a kind that nobody reads", 105, 5, Black},
          {"JPEG with its tables elsewhere", 130, 5, Green}});
}

TEST_F(MovieDrawing, MasksBlendModesAndButtons) {
    auto* player = play("layers", "Loc");
    const Rgba ground{0, 0, 128};
    look({{"inside one mask only", 15, 15, ground},
          {"inside both masks", 25, 15, Red},
          {"inside the other mask only", 35, 15, ground},
          {"after the masks", 55, 15, {100, 0, 228}},
          {"multiplied", 80, 15, Black},
          {"half clear", 15, 55, {127, 127, 191}},
          {"button, up", 55, 55, Red}});
    stage.save("movie_layers");

    auto* button = player->GetAnimation()->GetClip()->find("button")->asButton();
    button->setMouseState(swf::ButtonInstance::Down);
    look({{"button, down", 55, 55, Green}});
    button->setMouseState(swf::ButtonInstance::Over);
    look({{"button, over", 55, 55, White}});
}

TEST_F(MovieDrawing, Outlines) {
    play("drawings", "Loc");
    look({{"ring", 10, 10, Red},
          {"hole in the ring", 25, 25, Black},
          {"left of the common border", 73, 25, Blue},
          {"right of the common border", 76, 25, Green},
          {"disc", 125, 10, White},
          {"line around the disc", 125, 5, Red},
          {"beside the disc", 107, 7, Black},
          {"gradient, left", 6, 75, {249, 0, 6}},
          {"gradient, right", 43, 75, {9, 0, 246}},
          {"round gradient, middle", 75, 75, {250, 0, 5}},
          {"round gradient, corner", 57, 57, Blue},
          {"lower layer", 110, 60, Red},
          {"upper layer", 125, 75, Green}});
    stage.save("movie_drawings");
    stage.loseSurface(true);
    look({{"gradient in a new context", 6, 75, {249, 0, 6}}});
}

TEST_F(MovieDrawing, ShapesWiderThanSixteenBits) {
    auto* player = play("wide", "Loc", "back");
    Size size;
    player->GetSize(size);
    EXPECT_EQ(size, (Size{2400, 2400}));
    player->setPosition({150 - 2400, 100});
    movieSize = {200, 200};
    look({{"top right corner", 149, 101, Green},
          {"beyond it", 151, 101, Black},
          {"above it", 149, 98, Black}});
}

TEST_F(MovieDrawing, TakesColoursAndBlendingFromItsOwner) {
    auto* player = play("layers", "Loc");
    player->SetColorForMultiplication({0.5f, 1, 1, 1});
    look({{"red at half strength", 25, 15, {127, 0, 0}}});
    player->SetColorForMultiplication({});
    look({{"red at full strength", 25, 15, Red}});

    auto* second = play("pictures", "Loc");
    second->SetBlendParams(GL_SRC_ALPHA, GL_ONE);
    second->SetBlendParams(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    look({{"green light on a blue ground", 40, 27, {0, 255, 128}}});
}
