#include "game/fight/view/scene/flight_symbols.h"

#include "game/gui/widgets/lazy_sprite.h"
#include "tests/stage/game_stage.h"

/// Its picture has twice the pixels there.
TEST(FlightSymbols, ASchoolsIconIsNoLargerOnARetinaScreen) {
    constexpr long Fire = 4;
    GameStage stage(MainGUI::Normal, 1024, 768, true);
    FlightSymbols* const text =
        FlightSymbols::flightSymbols(core::Amf(GameStage::Row{{"dmgType", Fire}, {"mastery", true}}), 1, 100);
    stage.screen.addWidget(text);
    stage.load();
    auto* const icon = GameStage::findIn<GUILazySprite>(text);
    ASSERT_TRUE(icon);
    EXPECT_EQ(icon->getWidth(), 32);
}
