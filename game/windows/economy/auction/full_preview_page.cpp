#include "game/windows/economy/auction/full_preview_page.h"

#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/separator.h"
#include "game/windows/economy/auction/auction_base_page.h"
#include "game/windows/economy/auction/filter_catagories.h"
#include "game/windows/economy/auction_button.h"
#include "game/windows/economy/item_filters.h"

using namespace Gui::Kit;
namespace Skin = Gui::Default::Tileset::Button;

namespace {

// From the top: a row of filters, a line, another row, a line, and the lots.
constexpr int FirstLine = 60, FiltersHeight = 120, CategoriesWidth = 220, Space = 8, ActionWidth = 100;

GUIAuctionButton* createAction(const std::string& text, const std::string& skin) {
    return GUIAuctionButton::buttonSmallWithLabel(ActionWidth, text, skin,
                                                  Skin::lightGreenGradientPressedH44());
}

}  // namespace

GUIFullPreviewPage* GUIFullPreviewPage::fullPreviewPage() { return engine::create<GUIFullPreviewPage>(); }

GUIFullPreviewPage::GUIFullPreviewPage()
    : GUIPropertyPage("", false, inTwoLines(TRANSLATE("Просмотр аукциона"))) {}

void GUIFullPreviewPage::onLoad() {
    if (lots) return;
    createFilters();
    const int left = getClientLeft(), bottom = getClientBottom(), height = getClientHeight() - FiltersHeight;
    categories = GUIFilterCatagories::filterCatagories(CategoriesWidth);
    categories->setWidthAndHeight(CategoriesWidth, height);
    lots = GUIAuctionBasePage::auctionBasePage(
        engine::Size(float(getClientWidth() - CategoriesWidth), float(height)), "");
    place(categories, left, bottom, Place::BottomLeft);
    place(lots, left + CategoriesWidth, bottom, Place::BottomLeft);
}

void GUIFullPreviewPage::createFilters() {
    const int left = getClientLeft(), right = left + getClientWidth(),
              top = getClientBottom() + getClientHeight();
    qualities = GUIFilterQualities::filterQualities(true, false);
    name = GUIFilterName::filterName(getClientWidth() - 3 * Space - qualities->getWidth());
    place(name, left + Space, top - Space, Place::Left | Place::Top);
    place(qualities, right - Space, top - Space, Place::Right | Place::Top);
    place(createSeparator(getWidth() - 4), 2, top - FirstLine, Place::BottomLeft);

    levels = GUIFilterLevel::filterLevel(nullptr);
    trends = GUIFilterTrends::filterTrends();
    GUISeparator* const line = GUISeparator::createWithImage("static/data/gui/separators/vertical_yellow.png",
                                                             levels->getHeight(), true);
    place(levels, left, top - FirstLine + 4, Place::Left | Place::Top);
    place(line, left + CategoriesWidth, top - FirstLine, Place::Right | Place::Top);
    place(trends, line->getLeft(), top - FiltersHeight + 4, Place::BottomLeft);

    searchButton = createAction(TRANSLATE("Искать"), Skin::lightGreenGradientShadowH44());
    resetButton =
        createAction(inTwoLines(TRANSLATE("Сбросить параметры")), Skin::lightYellowGradientShadowH44());
    const int y = top - FiltersHeight + Space;
    place(searchButton, right - Space, y, Place::Right | Place::Bottom)->setDelegate(this, 0);
    place(resetButton, right - 2 * Space - ActionWidth, y, Place::Right | Place::Bottom)
        ->setDelegate(this, 0);
    place(createSeparator(getWidth() - 4), 2, top - FiltersHeight, Place::BottomLeft);
}

GUIWidget* GUIFullPreviewPage::place(GUIWidget* widget, int x, int y, int placeFlags) {
    widget->setPosition(x, y, placeFlags);
    addWidget(widget);
    return widget;
}

void GUIFullPreviewPage::search() {
    if (!lots) return;
    lots->search(name->getFilter(), int(levels->getMinLevel()), int(levels->getMaxLevel()),
                 int(categories->getKind()), int(categories->getCategory()), qualities->getFilter(),
                 trends->getFilter());
}

void GUIFullPreviewPage::searchByName(const std::string& title) {
    if (!lots) return;
    reset();
    name->setFilter(title);
    search();
}

void GUIFullPreviewPage::reset() {
    if (!lots) return;
    name->reset();
    qualities->reset();
    trends->reset();
    levels->reset(false);
    categories->reset();
}

void GUIFullPreviewPage::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || !sender) return;
    if (sender == resetButton) reset();
    if (sender == searchButton) search();
}
