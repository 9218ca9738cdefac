#include "game/gui/widgets/tileset.h"

#include <gtest/gtest.h>

#include "game/gui/kit/look.h"
#include "tests/stage/gui_stage.h"

namespace Skins = Gui::Default::Tileset;

class SkinSheet : public testing::TestWithParam<bool> {};

TEST_P(SkinSheet, Draw) {
    GuiStage stage(1024, 768, GetParam());
    int x = 20, y = 20;
    for (const std::string& pattern :
         {Skins::Window::general(), Skins::Window::bigGeneral(), Skins::Window::superTitle(),
          Skins::Window::titlePanel(), Skins::Button::greenH39(), Skins::Button::lightYellowGradientShadowH34(),
          Skins::Button::lightYellowGradientPressedH34(), Skins::General::panelYellowOrangeNoise(),
          Skins::General::panelDarkYellow(), Skins::EditField::editChat(), Skins::TabPanel::bigSelected()}) {
        for (const auto& [w, h] : {std::pair{100, 34}, {153, 57}, {233, 111}}) {
            auto* widget = GUIWidget::widget();
            widget->addTileset(Tileset::tilesetWithPattern(0, pattern));
            widget->setWidthAndHeight(w, h);
            widget->setPosition(x, y, Place::BottomLeft);
            stage.root.addWidget(widget);
            y += h + 10;
        }
        if (y > 600) { y = 20; x += 250; }
    }
    auto* widget = GUIWidget::widget();
    widget->addTileset(Tileset::tilesetWithPattern(0, Skins::Window::general()));
    widget->setWidthAndHeight(200, 300);
    widget->setPosition(780, 400, Place::BottomLeft);
    widget->setCastShadow(true);
    stage.root.addTileset(Tileset::tilesetWithPattern(0, Skins::General::panelYellow()));
    stage.root.addWidget(widget);
    stage.frame();
    stage.save(GetParam() ? "skins@2x" : "skins");
}

INSTANTIATE_TEST_SUITE_P(, SkinSheet, testing::Bool());
