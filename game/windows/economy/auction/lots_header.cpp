#include "game/windows/economy/auction/lots_header.h"

#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/tileset.h"
#include "game/windows/economy/auction/auction_base_page.h"

namespace {

constexpr int HeaderHeight = 40, HeaderId = -52;
constexpr int LineWidth = 3;  // between the columns

}  // namespace

// A column

GUIColumnHeader* GUIColumnHeader::columnHeader(const LotColumn& column, int height) {
    return engine::create<GUIColumnHeader>(column, height);
}

GUIColumnHeader::GUIColumnHeader(const LotColumn& column, int height) : key(column.key) {
    setWidthAndHeight(column.width, height);
    addTileset(Tileset::tilesetWithColumn(0, "static/data/gui/panels/panel11B.png",
                                          "static/data/gui/panels/panel11C.png",
                                          "static/data/gui/panels/panel11T.png"));
    GUILabel* const label = GUILabel::labelWithString(column.title, Gui::Default::Font::invert());
    if (label->getWidth() > getWidth() - 2 * LineWidth) label->setString(column.shortTitle);
    label->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    addChild(label, 1);
    refreshLook();
}

void GUIColumnHeader::setIsSelected(bool selected) {
    GUIWidget::setIsSelected(selected);
    refreshLook();
}

void GUIColumnHeader::setIsTouched(bool touched) {
    GUIWidget::setIsTouched(touched);
    refreshLook();
}

void GUIColumnHeader::refreshLook() {
    getTileset(0)->setOpacity(getIsSelected() || getIsTouched() ? 255 : 128);
}

// All of them

GUILotsHeader* GUILotsHeader::lotsHeader(GUIAuctionBasePage* page, const std::vector<LotColumn>& columns,
                                         const std::string& selectedKey) {
    return engine::create<GUILotsHeader>(page, columns, selectedKey);
}

GUILotsHeader::GUILotsHeader(GUIAuctionBasePage* page, const std::vector<LotColumn>& columns,
                             const std::string& selectedKey)
    : GUIFrame(0, HeaderHeight), page(page) {
    setIsAutoWidth(true)->setLayout(Row);
    for (const LotColumn& column : columns) {
        const int x = getWidth();
        GUIColumnHeader* const header = createTitleColumn(column, getClientHeight());
        addWidget(header);
        if (column.key == selectedKey) selectWidget(header);
        if (x == 0) continue;
        GUISeparator* const line = GUISeparator::createWithImage(
            "static/data/gui/separators/vertical_yellow.png", getClientHeight(), true);
        line->setIsPined(true);
        line->setPosition(x, getClientBottom(), Place::BottomLeft);
        addWidget(line, 1);
    }
}

GUIColumnHeader* GUILotsHeader::createTitleColumn(const LotColumn& column, int height) {
    GUIColumnHeader* const header = GUIColumnHeader::columnHeader(column, height);
    header->setDelegate(this, HeaderId);
    return header;
}

void GUILotsHeader::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    const auto* const header = dynamic_cast<GUIColumnHeader*>(sender);
    if (id != HeaderId || action != Click || !header || header->getIsSelected()) return;
    selectWidget(sender);
    page->setLotsOrder(header->getKey());
}
