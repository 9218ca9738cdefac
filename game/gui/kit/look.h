#pragma once

#include <string>

// The game's look by name: fonts, and patterns of skins for Tileset::tilesetWithPattern.

#define NAMED(name, text)                      \
    inline const std::string& name() {         \
        static const std::string value = text; \
        return value;                          \
    }

namespace Gui::Default {

namespace Font {
NAMED(area, "static/data/font/area.fnt")
NAMED(huge, "static/data/font/huge.fnt")
NAMED(hugeBold, "static/data/font/huge_bold.fnt")
NAMED(hugeOutlined, "static/data/font/huge_outlined.fnt")
NAMED(invert, "static/data/font/invert.fnt")
NAMED(large, "static/data/font/large.fnt")
NAMED(largeBold, "static/data/font/large_bold.fnt")
NAMED(largeOutlined, "static/data/font/large_outlined.fnt")
NAMED(loginLarge, "static/data/font/login_large.fnt")
NAMED(loginMedium, "static/data/font/login_normal.fnt")
NAMED(loginSmall, "static/data/font/login_small.fnt")
NAMED(microOutlined, "static/data/font/micro_outlined.fnt")
NAMED(normal, "static/data/font/normal.fnt")
NAMED(normalBold, "static/data/font/normal_bold.fnt")
NAMED(normalGradient, "static/data/font/normal_gradient.fnt")
NAMED(normalOutlined, "static/data/font/normal_outlined.fnt")
NAMED(small, "static/data/font/small.fnt")
NAMED(smallBold, "static/data/font/small_bold.fnt")
NAMED(smallGradient, "static/data/font/small_gradient.fnt")
NAMED(smallOutlined, "static/data/font/small_outlined.fnt")
}  // namespace Font

namespace Tileset {

namespace AreaLinks {
NAMED(locBack, "static/data/gui/tilesets/arealinks/loc_back_")
NAMED(locList, "static/data/gui/tilesets/arealinks/loc_list_")
}  // namespace AreaLinks

namespace Bottom {
NAMED(weightBack, "static/data/gui/tilesets/bottom/weight_back_")
NAMED(weightEmpty, "static/data/gui/tilesets/bottom/weight_empty_")
NAMED(weightFull, "static/data/gui/tilesets/bottom/weight_full_")
}  // namespace Bottom

namespace Button {
NAMED(darkGreenGradientShadowH34, "static/data/gui/tilesets/general/buttons/btn_light_dark_green_shadow_h34_")
NAMED(greenGreenShadowH42, "static/data/gui/tilesets/general/buttons/btn_green_green_h42_")
NAMED(greenH39, "static/data/gui/tilesets/general/buttons/btn_green_")
NAMED(lightBlueGradientShadowH34, "static/data/gui/tilesets/general/buttons/btn_light_blue_shadow_h34_")
NAMED(lightGreen, "static/data/gui/tilesets/general/buttons/btn_light_green_")
NAMED(lightGreenGradientH64, "static/data/gui/tilesets/general/buttons/btn_light_green_h64_")
NAMED(lightGreenGradientPressedH34, "static/data/gui/tilesets/general/buttons/btn_light_green_pressed_h34_")
NAMED(lightGreenGradientPressedH44, "static/data/gui/tilesets/general/buttons/btn_green_green_pressed_h44_")
NAMED(lightGreenGradientPressedH54, "static/data/gui/tilesets/general/buttons/btn_light_green_pressed_h54_")
NAMED(lightGreenGradientPressedH74, "static/data/gui/tilesets/general/buttons/btn_light_green_pressed_h74_")
NAMED(lightGreenGradientShadowH34, "static/data/gui/tilesets/general/buttons/btn_light_green_shadow_h34_")
NAMED(lightGreenGradientShadowH44, "static/data/gui/tilesets/general/buttons/btn_light_green_shadow_h44_")
NAMED(lightGreenPressedH38, "static/data/gui/tilesets/general/buttons/btn_light_green_pressed_h38_")
NAMED(lightRedGradientShadowH34, "static/data/gui/tilesets/general/buttons/btn_light_red_shadow_h34_")
NAMED(lightYellowGradientH64, "static/data/gui/tilesets/general/buttons/btn_light_yellow_h64_")
NAMED(lightYellowGradientPressedH34, "static/data/gui/tilesets/general/buttons/btn_light_yellow_pressed_h34_")
NAMED(lightYellowGradientPressedH44, "static/data/gui/tilesets/general/buttons/btn_light_yellow_pressed_h44_")
NAMED(lightYellowGradientShadowH34, "static/data/gui/tilesets/general/buttons/btn_light_yellow_shadow_h34_")
NAMED(lightYellowGradientShadowH44, "static/data/gui/tilesets/general/buttons/btn_light_yellow_shadow_h44_")
NAMED(lightYellowGradientShadowH54, "static/data/gui/tilesets/general/buttons/btn_light_yellow_shadow_h54_")
NAMED(lightYellowGradientShadowH74, "static/data/gui/tilesets/general/buttons/btn_light_yellow_shadow_h74_")
NAMED(lightYellowShadowH38, "static/data/gui/tilesets/general/buttons/btn_light_yellow_shadow_h38_")
NAMED(redShadowH32, "static/data/gui/tilesets/general/buttons/btn_red_h32_shadow_")
NAMED(yellowGradient, "static/data/gui/tilesets/general/buttons/btn_yellow_gradient_")
NAMED(yellowGradient2, "static/data/gui/tilesets/general/buttons/btn_yellow_gradient2_")
}  // namespace Button

namespace EditField {
NAMED(editChat, "static/data/gui/tilesets/general/edit_fields/edit_chat_")
NAMED(editSmallNormal, "static/data/gui/tilesets/general/edit_fields/edit_small_normal_")
NAMED(editSmallSelected, "static/data/gui/tilesets/general/edit_fields/edit_small_selected_")
}  // namespace EditField

namespace General {
NAMED(panelDarkYellow, "static/data/gui/tilesets/general/frames/panel_dark_yellow_")
NAMED(panelYellow, "static/data/gui/tilesets/general/frames/panel_yellow_")
NAMED(panelYellowOrangeNoise, "static/data/gui/tilesets/general/frames/panel_yellow_orange_noise_")
NAMED(panelYellowTopWithLine, "static/data/gui/tilesets/general/frames/panel_yellow_top_with_line_")
}  // namespace General

namespace Login {
NAMED(buttonBigBlue, "static/data/gui/tilesets/login/btn_blue_big_")
NAMED(buttonBigLightBlue, "static/data/gui/tilesets/login/btn_light_blue_big_")
NAMED(buttonBigLightRed, "static/data/gui/tilesets/login/btn_light_red_big_")
NAMED(buttonBigRed, "static/data/gui/tilesets/login/btn_red_big_")
}  // namespace Login

namespace ProgressBar {
NAMED(fightBackHP, "static/data/gui/tilesets/fight/progress_back_hp_")
NAMED(fightBackMana, "static/data/gui/tilesets/fight/progress_back_mana_")
NAMED(fightFillHP, "static/data/gui/tilesets/fight/progress_fill_hp_")
NAMED(fightFillMana, "static/data/gui/tilesets/fight/progress_fill_mana_")
}  // namespace ProgressBar

namespace Scroller {
NAMED(horizScrollerBg, "static/data/gui/tilesets/scroll/horizScrollerBg_")
NAMED(horizScrollerPageSlot, "static/data/gui/tilesets/scroll/horizScrollerPageSlot_")
NAMED(horizScrollerSeek, "static/data/gui/tilesets/scroll/horizScrollerSeek_")
}  // namespace Scroller

namespace TabPanel {
NAMED(background, "static/data/gui/tilesets/tabpanel/background_")
NAMED(bigCaptionPanel, "static/data/gui/tilesets/tabpanel/big_caption_panel")
NAMED(bigSelected, "static/data/gui/tilesets/tabpanel/big_select_")
NAMED(bigUnselected, "static/data/gui/tilesets/tabpanel/big_unselect_")
NAMED(smallSelected, "static/data/gui/tilesets/tabpanel/small_select_")
NAMED(smallUnselected, "static/data/gui/tilesets/tabpanel/small_unselect_")
}  // namespace TabPanel

namespace TopPanel {
NAMED(backHealthLeft, "static/data/gui/tilesets/toppanel2/back_health_left_")
NAMED(backHealthRight, "static/data/gui/tilesets/toppanel2/back_health_right_")
NAMED(backMoney, "static/data/gui/tilesets/toppanel2/back_money_")
NAMED(backReal, "static/data/gui/tilesets/toppanel2/back_real_")
NAMED(bottomLeftBackground, "static/data/gui/tilesets/toppanel2/top_bottom_left_")
NAMED(bottomRightBackground, "static/data/gui/tilesets/toppanel2/top_bottom_right_")
NAMED(fillHealthLeft, "static/data/gui/tilesets/toppanel2/fill_health_left_")
NAMED(fillHealthRight, "static/data/gui/tilesets/toppanel2/fill_health_right_")
NAMED(fillManaRight, "static/data/gui/tilesets/toppanel2/fill_mana_right_")
NAMED(middleBackground, "static/data/gui/tilesets/toppanel2/top_middle_")
NAMED(topBackground, "static/data/gui/tilesets/toppanel2/top_top_")
}  // namespace TopPanel

namespace Window {
NAMED(bigGeneral, "static/data/gui/tilesets/windows/big_general_")
NAMED(general, "static/data/gui/tilesets/windows/general_")
NAMED(superTitle, "static/data/gui/tilesets/windows/super_title_")
NAMED(titlePanel, "static/data/gui/tilesets/windows/title_panel_")
}  // namespace Window

}  // namespace Tileset

}  // namespace Gui::Default

#undef NAMED
