// Lists, tabs, text fields and dialogs as a player meets them: build/pictures/tour_*.png
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "game/gui/dialogs/alert.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "tests/stage/gui_stage.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset;

namespace {

class Tour : public testing::TestWithParam<int> {
protected:
    Tour() { stage.root.addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelDarkYellow())); }

    void save(const std::string& name) {
        stage.run(0.1f);
        stage.save("tour_" + name + std::to_string(GetParam()));
    }
    GUILabel* label(const std::string& text) {
        GUILabel* const made = GUILabel::labelWithString(text, Font::normalBold());
        made->setColor(engine::Rgb{73, 51, 26});
        return made;
    }

    GuiStage stage{1024, GetParam()};
    int height = GetParam();
};

}  // namespace

TEST_P(Tour, First) {
    auto* window = GUIWindow2::windowWithTitleAndSize(GUIWindow2::Titled, "Поля", 500, 400);
    window->setPosition(20, 20, Place::BottomLeft);
    stage.root.addWidget(window);
    window->setLayout(GUIFrame::Column, 10);
    window->open();
    const auto edit = [&](bool multi, const char* text, int h) {
        auto* made =
            GUITextEdit::textEdit({300, float(h)}, true, multi, {false, Font::normalBold(), {0, 0, 0}});
        made->setNormalTileset(Tileset::tilesetWithPattern(0, Skin::EditField::editSmallNormal()));
        made->setActiveTileset(Tileset::tilesetWithPattern(1, Skin::EditField::editSmallSelected()));
        made->setWString(engine::toWide(text));
        window->addWidget(made);
        return made;
    };
    edit(true,
         "Несколько слов, которые не помещаются на одной строке, но зато тут можно писать сколько угодно",
         100);
    edit(false, "Одна строка", 28);
    auto* holder = edit(false, "", 28);
    holder->setPlaceHolder(L"пароль");
    auto* tabs = GUITabPanel::tabPanelDefault(480);
    for (const char* text : {"Оружие", "Доспехи", "Зелья", "Рыба и грибы", "Чертежи", "Разное", "Остальное"})
        tabs->addTab(label(text), 0);
    window->addWidget(GUITabPanel::tabPanelCaptionFrameDefault(480));
    window->addWidget(tabs);
    auto* options = GUIOptionButtons::create(128, 40);
    options->addItem("Снаряжение", "");
    options->addItem("Характеристики", "");
    window->addWidget(options);

    auto* list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(250, 300);
    list->setPosition(600, 20, Place::BottomLeft);
    stage.root.addWidget(list);
    for (int i = 0; i < 30; ++i) list->addListItem(label("Строка " + std::to_string(i)));
    save("first");
    stage.drag({700, 100}, {700, 200});
    save("second");

    auto* alert = GUIAlert::alertWindow();
    stage.root.addWidget(alert);
    alert->openAlertWindow("Внимание", "Вы <b>действительно</b> хотите продать этот меч?",
                           {{"Да", "Green", 5}, {"Нет, конечно", "Red"}}, true);
    save("alert");
}

INSTANTIATE_TEST_SUITE_P(, Tour, testing::Values(768, 600), testing::PrintToStringParamName());
