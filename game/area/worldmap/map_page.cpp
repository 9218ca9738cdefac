#include "game/area/worldmap/map_page.h"

#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/tileset.h"

namespace Font = Gui::Default::Font;

GUIMapPage::GUIMapPage(const std::string& icon, const std::string& caption, GUIPropertySheet* sheet)
    : Showing("static/data/gui/userInfo/" + icon, false, ""),
      caption(caption),
      sheet(sheet),
      list(GUIListPanel::listPanel(false)) {
    const GUIFrame* const room = sheet->getPageContainer();
    setWidthAndHeight(room->getClientWidth(), room->getClientHeight());
    setLayoutAnchor(Place::Top | Place::Left)->setLayout(Column);
    list->setWidthAndHeight(getClientWidth(), getClientHeight());
    addWidget(list);
}

void GUIMapPage::onLoad() {
    GUIFrame* const band = sheet->getCaptionFrame();
    GUILabel* const label = GUILabel::labelWithString(caption, Font::large());
    label->setColor(TextColor);
    band->removeAllWidgets();
    band->setLayoutAnchor(Place::Centre)->setLayout(Row, 10);
    band->addWidget(label);
    if (GUIWidget* const button = createCaptionButton()) band->addWidget(button);
    list->refreshListItemVisible();
}

GUILabel* GUIMapPage::createLine(const std::string& text, int width, const engine::Rgb& color) {
    GUILabel* const line = GUILabel::labelWithString(text, Font::normal(), width);
    line->setColor(color);
    return line;
}

void GUIMapPage::setupRow(GUIFrame* row, bool isChosen) {
    row->removeTileset(0);
    row->addTileset(Tileset::tilesetWithPattern(
        0, isChosen ? "static/data/gui/panels/panel11" : "static/data/gui/panels/panel10"));
    row->setClientMargin(10, 5, 10, 5);
    row->setWidth(RowWidth);
    row->setIsAutoHeight(true);
}
