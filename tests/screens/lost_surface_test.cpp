#include "tests/stage/game_stage.h"

namespace {

std::vector<uint8_t> pixelsOf(GameStage& stage) {
    stage.frame(0);
    const engine::Picture& picture = stage.picture();
    return {picture.pixels(),
            picture.pixels() + picture.width() * picture.height() * picture.bytesPerPixel()};
}

}  // namespace

/// A driver that begins anew tells nobody beforehand. The windows cover what moves by itself.
TEST(LostSurface, LeavesThePictureAsItWasEvenWithoutAPause) {
    GameStage stage;
    for (const MainGUI::Window window : {MainGUI::Window::Auction, MainGUI::Window::Pers}) {
        stage.screen.window(window)->open();
        stage.run(1);
        stage.picture("surface_before");
        const auto before = pixelsOf(stage);
        stage.loseSurface(true);
        const bool isSame = pixelsOf(stage) == before;
        EXPECT_TRUE(isSame) << "see " << stage.picture("surface_after");
        stage.screen.window(window)->close();
    }
}
