/*
 * Builds the pieces that show reputations: a caption bar, a reward, a reputation's header and a
 * rank's row. The standing comes from ReputationParameters, and the widgets keep what they need to
 * be refreshed in place. Headers and rank rows are filled in their constructors and later changed
 * through the same setters. A reward instead stores its new data and waits with the filling until
 * it is visible.
 */
#include "game/windows/character/reputations/reputation_rows.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offer_buttons.h"
#include "game/windows/items/item_place.h"

using namespace Gui::Kit;
using Gui::Reputations::ReputationParameters;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Grey{128, 128, 128}, Green{108, 110, 48}, Pale{210, 159, 120};

/// The player's points, and those at which the next rank begins.
std::string pointsOf(const ReputationParameters& it) {
    // 700 points with the next rank at 2000 give "700/2000"; at the highest rank only the points
    // remain.
    const auto next = it.getNextReputationRankValueOptional();
    return std::to_string(it.getCurrentReputationRankValue()) + (next ? "/" + std::to_string(*next) : "");
}

}  // namespace

void Gui::Reputations::Detail::getReputationRankParameters(const ReputationRank*& current,
                                                           const ReputationRank*& next, long& value,
                                                           long reputationId) {
    const ReputationParameters parameters(world().reputations.get(reputationId));
    if (!parameters.getIsInitialized()) return;
    // The points are given even for a reputation without ranks. After that, current may be
    // overwritten with null, while next is written only if there is a higher rank and otherwise
    // keeps the caller's value.
    value = parameters.getCurrentReputationRankValue();
    if (parameters.getRanks().empty()) return;
    current = parameters.getCurrentReputationRank();
    if (parameters.getNextReputationRankExist()) next = parameters.getNextReputationRank();
}

GUIFrame* Gui::Reputations::Detail::getReputationProgressFrame(long reputationId) {
    const ReputationParameters parameters(world().reputations.get(reputationId));
    // The bar takes the colour of the rank being worked towards, or of the current one once there
    // is no higher. Without a rank or a quality it is black.
    const ReputationRank* const shown = parameters.getNextReputationRankExist()
                                            ? parameters.getNextReputationRank()
                                            : parameters.getCurrentReputationRank();
    const Quality* const quality = shown ? world().qualities.get(shown->quality) : nullptr;
    auto* const bar = GUIProgressBar::progressSmallWithLeftRightDecor(
        100, quality ? engine::Rgb(HtmlColor(quality->getRepRankColor())) : engine::Rgb{0, 0, 0});
    bar->setProgress(parameters.getCurrentReputationRankProgress());
    GUIFrame* const frame = GUIFrame::column(5, Place::CentreX | Place::Top);
    stack(frame, {createLabel(pointsOf(parameters), Brown, Font::small()), bar});
    // An unknown reputation still yields a frame, so the caller can add the result without a null
    // check.
    frame->setIsVisible(parameters.getIsInitialized());
    return frame;
}

// A reward

Gui::Reputations::Detail::InfoItem::InfoItem(int width, long itemTplId, bool isReached)
    : itemTplId(itemTplId), isReached(isReached) {
    using namespace Gui::Item;
    cell = GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", ItemPlace::Reputations);
    titleLabel = createLabel("", Brown, Font::normalBold());
    kindLabel = createLabel("", Brown, Font::normal());
    levelLabel = createLabel("", Red, Font::normalBold());
    textFrame = GUIFrame::column(0, Place::Left | Place::Top);
    // The width is set in fill(), from the room there is, and not from the texts.
    textFrame->setIsAutoWidth(false);
    // Two buttons of one kind, told apart by their filter: this one takes store offers, the other
    // auction offers. Both start without an item and get their data in fill().
    buyButton = engine::create<VariantButton::Frame>(0, NpcItem(), ItemPlace::Reputations,
                                                     VariantButton::Frame::StoreOnly);
    auctionButton = engine::create<VariantButton::Frame>(0, NpcItem(), ItemPlace::Reputations,
                                                         VariantButton::Frame::AuctionOnly);
    stack(textFrame, {titleLabel, kindLabel, levelLabel});
    // Starts hidden with needsUpdate set, so no item is looked up here; the first
    // setIsHidden(false) does the filling.
    setIsHidden(true);
    setWidth(width);
    setIsAutoHeight(true)->setClientMargin(5, 5, 5, 5);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/panel_light_yellow"));
    addWidget(cell)->addWidget(textFrame)->addWidget(auctionButton)->addWidget(buyButton);
}

void Gui::Reputations::Detail::InfoItem::setIsHidden(bool hidden) {
    GUIFrame::setIsHidden(hidden);
    // The flag keeps repeated showing cheap: the widgets are filled again only if updateWidgets()
    // has run since the last time.
    if (!hidden && needsUpdate) fill();
}

void Gui::Reputations::Detail::InfoItem::updateWidgets(int width, long newItemTplId, bool isNowReached) {
    setWidth(width);
    itemTplId = newItemTplId;
    isReached = isNowReached;
    needsUpdate = true;
    // While hidden, only the data is stored. Several updates in a row then cost a single fill()
    // when the reward is shown.
    if (!getIsHidden()) fill();
}

void Gui::Reputations::Detail::InfoItem::fill() {
    needsUpdate = false;
    const ItemTpl* const item = world().itemTpls.get(itemTplId);
    // An unknown template leaves the widgets as they were. The flag is already cleared, so the
    // next attempt comes with the next updateWidgets().
    if (!item) return;
    const bool isSkilled = World::sharedInstance()->user()->getLevel() >= item->level;
    const Quality* const quality = world().qualities.get(item->quality);
    const ItemKind* const kind = world().itemKinds.get(item->kindId);
    using Gui::Item::VariantButton::Frame;
    // Switched on again at the end of the method; a return added in between would leave it off.
    setInstanceLayout(false);
    // Must come before the buttons, which take their NpcItem from the cell.
    cell->setCell(itemTplId);
    buyButton->setData(itemTplId, cell->getNpcItem(), ItemPlace::Reputations, Frame::StoreOnly);
    // Three conditions: the player's level suffices, the reward is reached and the button has an
    // offer. isEmpty() is asked after setData(), so that it speaks of the new item.
    buyButton->setIsVisible(isSkilled && isReached && !buyButton->isEmpty());
    auctionButton->setData(itemTplId, cell->getNpcItem(), ItemPlace::Reputations, Frame::AuctionOnly);
    auctionButton->setIsVisible(isSkilled && isReached && !auctionButton->isEmpty());

    // Settles the width to which the labels below are aligned, so it has to come before them.
    Gui::Layout::setWidgetWidthToMax(textFrame);
    const int width = textFrame->getClientWidth();
    titleLabel->setStringWithAlign(item->title, width, Left);
    titleLabel->setColor(quality ? engine::Rgb(quality->getColor()) : Brown);
    kindLabel->setStringWithAlign(kind ? kind->title : "", width, Left);
    levelLabel->setStringWithAlign(TRANSLATE("Требуемый уровень") + ": " + std::to_string(item->level), width,
                                   Left);
    // Shown only if the level is too low. For an item of level 10, a player of level 8 sees this
    // line and neither button; at level 10 the line goes.
    levelLabel->setIsVisible(!isSkilled);
    setInstanceLayout(true);
}

// The rows of the list

Gui::Reputations::List::GroupItem::GroupItem(int width, int height, const ReputationParameters& parameters)
    : progressBar(GUIProgressBar::progressSmallWithLeftRightDecor(115, Grey)),
      progressLabel(createLabel("", Brown, Font::small())) {
    setWidthAndHeight(width, height);
    setClientMargin(10, 0, 0, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 8);
    const Reputation* const reputation = parameters.getReputation();
    GUIFrame* const progress = row(6, Place::Left | Place::CentreY);
    progress->addWidget(progressBar)->addWidget(progressLabel);
    GUIFrame* const texts = column(4, Place::Left | Place::Top);
    stack(texts, {createLabel(reputation ? reputation->title : "", Brown, Font::normalBold()), progress});
    addWidget(GUILazySprite::lazySprite(reputation ? reputation->icon : "", Image::m_retina));
    addWidget(texts);
    // The later refresh goes through the same call, so a new header and an updated one can't
    // differ.
    setReputationParameters(parameters);
}

void Gui::Reputations::List::GroupItem::setReputationParameters(const ReputationParameters& parameters) {
    reputationId = parameters.getReputationId();
    // Only ids are kept; the parameters object itself isn't needed after the call.
    currentRankId = parameters.getCurrentReputationRankIdOptional();
    setProgressData(parameters);
}

void Gui::Reputations::List::GroupItem::setProgressData(const ReputationParameters& parameters) {
    const ReputationRank* const rank = parameters.getCurrentReputationRank();
    // Without a rank the colour isn't touched, so a new header keeps the Grey it was made with.
    if (rank) progressBar->setFillTilesetColor(ReputationParameters::getProgressBarColor(rank->id));
    progressBar->setProgress(parameters.getCurrentReputationRankProgress());
    // The label reads like "700/2000 (title)"; without a current rank, a word for neutral stands
    // in for the title.
    progressLabel->setString(pointsOf(parameters) + " (" + (rank ? rank->title : TRANSLATE("Нейтральное")) +
                             ")");
}

Gui::Reputations::List::Item::Item(const ReputationRank* rank, int width, int height, int progress)
    : reputationRank(rank),
      stateLabel(createLabel("", Brown, Font::normalBold())),
      tick(GUISprite::spriteWithName("static/data/gui/userInfo/userinfo_v.png")) {
    setWidthAndHeight(width, height);
    setClientMargin(14, 0, 14, 0)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row);
    // The argument hides the member of the same name, which is still -1 here. So even a progress
    // of 0 differs from it and gets its text and colour.
    setReputationRankButtonProgressWidgets(progress);
    addWidget(createRow(getClientWidth(), {createLabel(rank->title, Brown, Font::normalBold())},
                        {stateLabel, tick}, 8));
}

void Gui::Reputations::List::Item::setReputationRankButtonProgressWidgets(int newProgress) {
    // Spares the label and the tick when a refresh brings the same value.
    if (progress == newProgress) return;
    progress = newProgress;
    // Three states: 0 is pale and not received, 100 is green with the tick, and anything between
    // is green with its percentage, such as 35%, and no tick.
    stateLabel->setColor(progress == 0 ? Pale : Green);
    stateLabel->setString(progress == 100 ? TRANSLATE("Получено")
                          : progress == 0 ? TRANSLATE("Не получено")
                                          : TRANSLATE("Прогресс") + ": " + std::to_string(progress) + "%");
    tick->setIsVisible(progress == 100);
}
