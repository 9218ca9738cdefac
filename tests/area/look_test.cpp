#include <gmock/gmock.h>

#include "game/area/screen/main_area_frame.h"
#include "tests/area/area_stage.h"

TEST(Look, Others) {
    AreaStage stage(MainGUI::Normal, 1024, 600);
    stage.arrive(AreaStage::HighFell);
    stage.meet({{7, {7, ""}}, {8, {8, ""}}});
    stage.settleDown();
    stage.picture("fell_high");
    stage.arrive(AreaStage::LowFell);
    stage.meet({{9, {9, ""}}});
    stage.settleDown();
    stage.picture("fell_low");
    stage.arrive(AreaStage::Harbour);
    stage.settleDown();
    stage.picture("harbour_preloader");
    stage.tap("Продолжить");
    stage.picture("harbour");
    stage.screen.openTeleportItemBuyDialog(4, false, false, true, false);
    stage.picture("buy_600");
    stage.screen.openUniqueItemBuyWindow({4}, 130);
    stage.picture("unique_600");
}
