#include "game/windows/economy/store_filters.h"

#include <algorithm>

#include "game/core/image.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/windows/economy/item_filters.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Skins = Gui::Default::Tileset;

namespace {

enum { NormalSkin, SelectedSkin };
constexpr int LabelMargin = 4, LabelDepth = 2, FilterWidth = 80, TabTitleX = 60, TabIconX = 10;
const std::string YellowSkin = "static/data/gui/tilesets/auction/yellow_small";

void addSkins(GUIWidget& widget, const std::string& normal, const std::string& selected) {
    widget.addTileset(Tileset::tilesetWithPattern(NormalSkin, normal));
    if (!selected.empty()) widget.addTileset(Tileset::tilesetWithPattern(SelectedSkin, selected));
    widget.hideTileset(SelectedSkin);
}

void showSkin(GUIWidget& widget, bool selected) {
    widget.showTileset(selected ? SelectedSkin : NormalSkin);
    widget.hideTileset(selected ? NormalSkin : SelectedSkin);
}

GUILabel* addCaption(GUIWidget& widget, const std::string& text, const engine::Rgb& color) {
    GUILabel* const label =
        createText(text, widget.getWidth() - LabelMargin, GUIWidget::Centre, Font::normal());
    label->setColor(color);
    label->setLineSpace(-4);
    label->setPosition(widget.getWidth() / 2, widget.getHeight() / 2, Place::Centre);
    widget.addChild(label, LabelDepth);
    return label;
}

}  // namespace

// Switches

GUIStoreFilter* GUIStoreFilter::storeFilter(const std::string& text, GUIWidget* owner, long reportId,
                                            long id) {
    auto* const filter = engine::create<GUIStoreFilter>(text);
    filter->setId(int(id));
    filter->setDelegate(owner, int(reportId));
    return filter;
}

GUIStoreFilter::GUIStoreFilter(const std::string& text) {
    addSkins(*this, Skins::Button::lightYellowGradientShadowH44(),
             Skins::Button::lightGreenGradientPressedH44());
    setWidthAndHeight(FilterWidth, getTileset(NormalSkin)->getTilesetHeight());
    label = addCaption(*this, text, ButtonBrown);
}

void GUIStoreFilter::setString(const std::string& text) {
    label->setStringWithAlign(text, getWidth() - LabelMargin, Centre);
}

void GUIStoreFilter::setIsSelected(bool selected) {
    GUIWidget::setIsSelected(selected);
    setMeaning(selected);
    showSkin(*this, selected);
}

// Tabs

GUIStoreItemSubType* GUIStoreItemSubType::storeItemSubType(const ItemSubType& subType) {
    return engine::create<GUIStoreItemSubType>(subType);
}

GUIStoreItemSubType::GUIStoreItemSubType(const ItemSubType& subType)
    : normal(GUISprite::spriteWithName("static/data/gui/store/type_normal.png")),
      chosen(GUISprite::spriteWithName("static/data/gui/store/type_select.png")) {
    setId(int(subType.getId()));
    setWidthAndHeight(normal->getWidth(), normal->getHeight());
    chosen->setIsVisible(false);
    GUILabel* const title = createText(subType.getTitle(), getWidth() - 64, Left, Font::normalBold());
    title->setPosition(TabTitleX, getHeight() / 2, Place::Left | Place::CentreY);
    GUILazySprite* const icon = GUILazySprite::lazySprite(subType.getPicture(), Image::m_retina);
    icon->setPosition(TabIconX, getHeight() / 2, Place::Left | Place::CentreY);
    addWidget(normal)->addWidget(chosen)->addWidget(title, LabelDepth)->addWidget(icon, LabelDepth);
}

void GUIStoreItemSubType::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    chosen->setIsVisible(selected);
    normal->setIsVisible(!selected);
}

bool subTypeSortFunc(const ItemSubType& a, const ItemSubType& b) { return a.getOrder() < b.getOrder(); }

// Qualities

GUIQualityFiltersButton* GUIQualityFiltersButton::qualityFiltersButton() {
    return engine::create<GUIQualityFiltersButton>();
}

GUIQualityFiltersButton::GUIQualityFiltersButton()
    : qualities(GUIFilterQualities::filterQualities(false, true)) {
    addSkins(*this, YellowSkin, "static/data/gui/tilesets/auction/yellow_green_small");
    setWidthAndHeight(2 * FilterWidth, getTileset(NormalSkin)->getTilesetHeight());
    GUILabel* const caption = addCaption(*this, TRANSLATE("Качество предметов"), Brown);
    setHeight(std::max(getHeight(), caption->getHeight() + qualities->getHeight() + 4));
    caption->setPosition(getWidth() / 2, getHeight() - 2, Place::CentreX | Place::Top);
    qualities->setPosition(getWidth() / 2, 2, Place::CentreX | Place::Bottom);
    addWidget(qualities);
}

void GUIQualityFiltersButton::setQuality(const std::list<long>& codes) { qualities->setFilter(codes); }

void GUIQualityFiltersButton::setIsSelected(bool selected) {
    GUIFrame::setIsSelected(selected);
    setMeaning(selected);
    showSkin(*this, selected);
}

GUIQualityFilterAll* GUIQualityFilterAll::qualityFilterAll() { return engine::create<GUIQualityFilterAll>(); }

GUIQualityFilterAll::GUIQualityFilterAll() {
    addSkins(*this, YellowSkin, "");
    setWidthAndHeight(FilterWidth, getTileset(NormalSkin)->getTilesetHeight());
    addCaption(*this, TRANSLATE("Любое качество"), Brown);
}

void GUIQualityFilterAll::setIsTouched(bool touched) {
    GUIFrame::setIsTouched(touched);
    getTileset(NormalSkin)->setColor(touched ? engine::Rgb{192, 192, 192} : engine::Rgb());
}

GUIQualityFiltersFrame* GUIQualityFiltersFrame::qualityFiltersFrame(GUIWidget* owner) {
    return engine::create<GUIQualityFiltersFrame>(owner);
}

GUIQualityFiltersFrame::GUIQualityFiltersFrame(GUIWidget* listener)
    : owner(listener->getWeak()),
      qualities(GUIFilterQualities::filterQualities(false, false)),
      allButton(GUIQualityFilterAll::qualityFilterAll()) {
    qualities->setFilterDelegate(this);
    allButton->setDelegate(this, 0);
    GUIFrame* const panel = column(4);
    panel->addTileset(Tileset::tilesetWithPattern(0, Skins::General::panelYellowOrangeNoise()));
    panel->setClientMargin(8, 8, 8, 8);
    panel->setIsTransparent(false);
    GUIFrame* const choice = row();
    choice->addWidget(qualities)->addWidget(allButton);
    stack(panel, {createLabel(TRANSLATE("Выберите предметы какого качества показывать") + ":", ButtonBrown),
                  choice});
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    addWidget(panel);
    GUISprite* const arrow = GUISprite::spriteWithName("static/data/gui/map/back_teleport_arrow_up.png");
    arrow->setIsPined(true);
    arrow->setPosition(getWidth() - 80, getHeight() - 1, Place::CentreX | Place::Bottom);
    addWidget(arrow);
}

const std::list<long>& GUIQualityFiltersFrame::getQuality() const { return qualities->getFilter(); }

void GUIQualityFiltersFrame::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click || (sender != qualities && sender != allButton)) return;
    if (sender == allButton) qualities->reset();
    if (const auto listener = owner.lock())
        listener->addWidgetAction(this, GUIFilterQualities::Changed, Click, 1);
}
