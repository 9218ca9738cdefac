#include "game/windows/character/reputations/reputation_rows.h"

#include "game/app/world.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

const World& world() { return *World::sharedInstance(); }

std::string pointsOf(const Gui::Reputations::ReputationParameters& it) {
    const std::string points = std::to_string(it.getCurrentReputationRankValue());
    const ReputationRank* const next = it.getNextReputationRank();
    return next ? points + "/" + std::to_string(next->attrValue) : points;
}

GUIFrame* createProgress(const Gui::Reputations::ReputationParameters& it, int width) {
    const ReputationRank* const rank =
        it.getNextReputationRank() ? it.getNextReputationRank() : it.getCurrentReputationRank();
    const engine::Rgb color =
        Gui::Reputations::ReputationParameters::getProgressBarColor(rank ? rank->id : 0);
    auto* const bar = GUIProgressBar::progressSmallWithLeftRightDecor(float(width), color);
    bar->setProgress(it.getCurrentReputationRankProgress());
    GUIFrame* const frame = GUIFrame::column(2, Place::CentreX | Place::Top);
    stack(frame, {createLabel(pointsOf(it), Brown, Font::small()), bar});
    return frame;
}

}  // namespace

GUIFrame* Gui::Reputations::Detail::getReputationProgressFrame(long reputationId) {
    const ReputationParameters parameters(world().reputations.get(reputationId));
    GUIFrame* const frame = createProgress(parameters, 100);
    frame->setIsVisible(parameters.getIsInitialized());
    return frame;
}

Gui::Reputations::Detail::InfoItem::InfoItem(int width, long itemTplId, bool isReached) {
    setWidth(width);
    setIsAutoHeight(true)->setClientMargin(5, 5, 5, 5);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel_light_yellow"));
    const ItemTpl* const item = world().itemTpls.get(itemTplId);
    if (!item) return;
    GUIItemCell* const cell =
        GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", ItemPlace::Reputations);
    cell->setCell(itemTplId);
    const bool isSkilled = World::sharedInstance()->user()->getLevel() >= item->level;
    GUIWidget* offers = nullptr;
    if (isSkilled && isReached)
        offers = createGuiItemVariantButtonFrame(itemTplId, cell->getNpcItem(), ItemPlace::Reputations);

    const int textWidth = getClientWidth() - cell->getWidth() - 70;
    const Quality* const quality = world().qualities.get(item->quality);
    const ItemKind* const kind = world().itemKinds.get(item->kindId);
    GUILabel* const title = createText(item->title, textWidth, GUIWidget::Left, Font::normalBold());
    if (quality) title->setColor(engine::Rgb(quality->getColor()));
    GUILabel* level = nullptr;
    if (!isSkilled) {
        level = createText(TRANSLATE("Требуемый уровень") + ": " + std::to_string(item->level), textWidth,
                           GUIWidget::Left, Font::normalBold());
        level->setColor(Red);
    }
    GUIFrame* const texts = GUIFrame::frame(textWidth, 0);
    texts->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    stack(texts, {title, kind ? createText(kind->title, textWidth, GUIWidget::Left, Font::normal()) : nullptr,
                  level});
    addWidget(cell, 0, 0, true)->addWidget(texts, 0, 0, true)->addWidget(offers, 0, 0, true);
}

Gui::Reputations::List::GroupItem::GroupItem(int width, int height, const ReputationParameters& parameters)
    : reputationId(parameters.getReputationId()) {
    setWidthAndHeight(width, height);
    setClientMargin(10, 0, 10, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    const Reputation* const reputation = parameters.getReputation();
    if (!reputation) return;
    const ReputationRank* const rank = parameters.getCurrentReputationRank();
    GUIFrame* const texts = GUIFrame::column(0, Place::Left | Place::CentreY);
    stack(texts, {createText(reputation->title, width - 190, GUIWidget::Left, Font::normalBold()),
                  createLabel(rank ? rank->title : TRANSLATE("Нейтральное"), Brown, Font::small())});
    addWidget(
        createRow(getClientWidth(), {GUILazySprite::lazySprite(reputation->icon, Image::m_retina), texts},
                  {createProgress(parameters, 90)}, 6),
        0, 0, true);
}

Gui::Reputations::List::Item::Item(const ReputationRank& rank, int width, int height, int progress)
    : rankId(rank.id), progress(progress) {
    setWidthAndHeight(width, height);
    setClientMargin(10, 0, 10, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    const std::string state = progress >= 100 ? TRANSLATE("Получено")
                              : progress <= 0 ? TRANSLATE("Не получено")
                                              : TRANSLATE("Прогресс") + ": " + std::to_string(progress) + "%";
    GUIWidget* const tick =
        progress >= 100 ? GUISprite::spriteWithName("static/data/gui/checkbox.png") : nullptr;
    addWidget(createRow(getClientWidth(),
                        {createText(rank.title, width - 140, GUIWidget::Left, Font::normalBold())},
                        {createLabel(state, Brown, Font::small()), tick}, 4),
              0, 0, true);
}
