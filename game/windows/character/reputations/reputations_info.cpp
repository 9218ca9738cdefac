#include "game/windows/character/reputations/reputations_info.h"

#include <algorithm>
#include <ranges>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/html_color.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Packing = Gui::Item::Packing;

namespace {

constexpr engine::Rgb DarkRed{153, 0, 0};
constexpr int Margin = 20;

GUICustomRichTextView* createRichText(int width) {
    auto* const text = GUICustomRichTextView::customRichText({width, 0});
    text->pushDecoration({false, text->getDecoration()->font, Brown});
    return text;
}

std::vector<const ItemTpl*> getRewards(const ReputationRank* rank) {
    std::vector<const ItemTpl*> items;
    for (const auto& [position, id] : rank->items) {
        if (const ItemTpl* const item = world().itemTpls.get(id)) items.push_back(item);
    }
    return items;
}

std::string getCurrentReputationRankTitleLabel(const Gui::Reputations::ReputationParameters& parameters,
                                               const ReputationRank& rank) {
    const long next = parameters.getNextReputationRankValue(rank.id);
    const std::string color = HtmlColor(Gui::Reputations::ReputationParameters::getColor(rank.id));
    const std::string points =
        std::to_string(parameters.getCurrentReputationRankValue()) + (next ? "/" + std::to_string(next) : "");
    return TRANSLATE("Ваша текущая репутация") + ": {sys " + points + " " +
           GUIRichTextView::plainText("(" + rank.title + ")") + ", " + color + "}";
}

}  // namespace

Gui::Reputations::ItemPacker::ItemPacker(Info* info)
    : pack(Packing::Detail::getItemGroupPtrByItemTplPtr,
           [info](const ItemGroup* group, const Packing::ItemTplPtrRange& items) {
               return info->setupReputationRankItemFrame(group ? group->title : "", items);
           }) {}

Gui::Reputations::Info::Info(int width, int height, bool withTitle)
    : Info(
          width, height, withTitle,
          TRANSLATE("Выберите нужную вам репутацию из списка репутаций в левом меню."),
          [](const Reputation* reputation) { return reputation->description; }, getCollectionTypeButtons,
          getRewards, std::make_shared<ItemPacker>(this)) {}

Gui::Reputations::Info::Info(int width, int height, bool withTitle, const std::string& hint,
                             const Description& description, const CollectionButtons& collectionButtons,
                             const Rewards& rewards, const std::shared_ptr<ItemPackerBase>& packer)
    : InfoBase(width, height),
      description(description),
      collectionButtons(collectionButtons),
      rewards(rewards),
      packer(packer) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    hintFrame = frame(width, height);
    hintFrame->setClientMargin(40, 40, 40, 40)->setLayout(Column);
    hintFrame->addWidget(createText(hint, hintFrame->getClientWidth(), Centre, Font::largeBold()));
    titleFrame = withTitle ? getReputationTitleFrame() : frame();

    list = GUIListPanel::listPanel(false);
    list->setWidthAndHeight(width, height - titleFrame->getHeight());
    list->setListMargin(Margin, 10, Margin, 10);
    list->setListSpace(5);
    list->setLowShadow(nullptr, nullptr);
    const int textWidth = list->getListClientWidth();
    descriptionView = createRichText(textWidth);
    collectionButtonsFrame = column(0, Place::CentreX | Place::Top);
    rankFrame = getCurrentReputationRankFrame(textWidth);
    rewardsTitle = createText("", textWidth, Centre, Font::largeBold());
    rewardsText = createText("", textWidth, Left, Font::normal());
    content = column(10, Place::CentreX | Place::Top);
    content->setIsAutoWidth(false)->setWidth(textWidth);
    stack(content.get(), {descriptionView, collectionButtonsFrame, rankFrame, rewardsTitle,
                          createRow(textWidth, {rewardsText})});
    list->addListItem(content.get());
    stack(this, {hintFrame, titleFrame, list});
    updateWidgets(true);
}

GUIFrame* Gui::Reputations::Info::getReputationTitleFrame() {
    GUIFrame* const band = GUITabPanel::tabPanelCaptionFrameDefault(getClientWidth());
    band->setClientMargin(10, 0, 10, 0);
    band->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Row, 10);
    icon = GUILazySprite::lazySprite("");
    titleLabel = createLabel("", DarkRed, Font::largeBold());
    band->addWidget(icon)->addWidget(titleLabel);
    return band;
}

GUIFrame* Gui::Reputations::Info::getCurrentReputationRankFrame(int width) {
    rankTitleView = createRichText(width);
    progressBar = GUIProgressBar::progressBarHugeWithLeftRightDecor(float(width), {});
    rankDescriptionView = createRichText(width);
    GUIFrame* const frame = column(10);
    stack(frame, {rankTitleView, progressBar, rankDescriptionView});
    return frame;
}

/// The smaller order is the upper one.
std::vector<GUIFrame*> Gui::Reputations::Info::getCollectionTypeButtons(long reputationId) {
    std::vector<const CollectionType*> types;
    for (const auto& [id, type] : world().collectionTypes) {
        if (type.repId == reputationId) types.push_back(&type);
    }
    std::ranges::stable_sort(types, {}, &CollectionType::order);
    std::vector<GUIFrame*> buttons;
    for (const CollectionType* const type : types) {
        buttons.push_back(Default::Button::createHugeGuiButtonFrame(type->title, [id = type->id] {
            World::sharedInstance()->gui()->showCollectionWindowOnCollectionTypePage(id);
        }));
    }
    return buttons;
}

void Gui::Reputations::Info::setParameters(const ReputationParameters& newParameters, long newRankId,
                                           bool isNowReached) {
    const bool isNewPlace = newParameters.getReputation() != getReputation() || newRankId != rankId;
    parameters = newParameters;
    rankId = newRankId;
    isReached = isNowReached;
    updateWidgets(isNewPlace);
}

void Gui::Reputations::Info::updateWidgets(bool isNewPlace) {
    const bool isChosen = parameters.getIsInitialized();
    hintFrame->setIsVisible(!isChosen);
    titleFrame->setIsVisible(isChosen);
    list->setIsVisible(isChosen);
    if (!isChosen) return;
    if (isNewPlace) updateReputationWidgets();
    updateReputationRankWidgets();
    if (isNewPlace) list->setScrollPosition(0);
}

void Gui::Reputations::Info::updateReputationWidgets() {
    const Reputation* const reputation = getReputation();
    if (icon) icon->loadImage(reputation->icon, Image::m_retina);
    if (titleLabel) titleLabel->setString(reputation->title);
    descriptionView->setText(description(reputation));
    const std::vector<GUIFrame*> buttons = collectionButtons(reputation->id);
    collectionButtonsFrame->removeAllWidgets(false);
    for (GUIFrame* const button : buttons | std::views::reverse) collectionButtonsFrame->addWidget(button);
    using namespace Gui::Layout;
    setSizeIToMax<&GUIWidget::getWidth, &GUIWidget::setWidth, &GUIFrame::setIsAutoWidth>(buttons);
    collectionButtonsFrame->setIsVisible(!buttons.empty());
}

void Gui::Reputations::Info::updateReputationRankWidgets() {
    const ReputationRank* const rank = ReputationParameters::getReputationRank(rankId);
    rankFrame->setIsVisible(rank);
    if (rank) {
        rankTitleView->setText(getCurrentReputationRankTitleLabel(parameters, *rank));
        progressBar->setProgress(parameters.getReputationRankProgress(rankId));
        progressBar->setFillTilesetColor(ReputationParameters::getProgressBarColor(rankId));
        rankDescriptionView->setText(rank->description);
    }
    setupReputationRankInfo();
}

/// The packer sorts the rewards, and hands them back group by group to setupReputationRankItemFrame(). Rows
/// are made anew only when the groups are others than before.
void Gui::Reputations::Info::setupReputationRankInfo() {
    const ReputationRank* const rank = ReputationParameters::getReputationRank(rankId);
    const std::vector<RewardGroup> before = std::exchange(groups, {});
    const bool areThere = rank ? setupReputationRankItemsFrame(rank) : setupAllReputationRankItemsFrame();
    rewardsTitle->setString(rank ? rank->title : TRANSLATE("Доступные награды"));
    rewardsText->setString(areThere ? TRANSLATE("За текущую репутацию у Вас открыт доступ к") + ":"
                                    : TRANSLATE("Текущая репутация не дает доступа к предметам"));
    if (groups != before) return showRewards();
    for (int i = 0; i < list->getListSize(); ++i) {
        auto* const row = dynamic_cast<Detail::InfoItem*>(list->getListItem(i));
        if (row) row->updateWidgets(row->getWidth(), row->getItemTplId(), isReached);
    }
}

bool Gui::Reputations::Info::setupReputationRankItemsFrame(const ReputationRank* rank) {
    return packer->apply(rewards(rank));
}

bool Gui::Reputations::Info::setupAllReputationRankItemsFrame() {
    std::vector<const ItemTpl*> all;
    for (const ReputationRank& rank : parameters.getRanks()) {
        if (parameters.getIsReached(rank)) std::ranges::copy(rewards(&rank), std::back_inserter(all));
    }
    return packer->apply(all);
}

bool Gui::Reputations::Info::setupReputationRankItemFrame(const std::string& title,
                                                          const Packing::ItemTplPtrRange& items) {
    if (items.empty()) return false;
    groups.push_back({title, {items.begin(), items.end()}});
    return true;
}

void Gui::Reputations::Info::showRewards() {
    for (int i = 0; i < list->getListSize(); ++i) releaseReputationRankItemFrame(list->getListItem(i));
    list->clearList();
    list->addListItem(content.get());
    for (const RewardGroup& group : groups) {
        if (!group.title.empty()) list->addListItem(createLabel(group.title + ":", Brown, Font::largeBold()));
        for (const ItemTpl* const item : group.items)
            list->addListItem(createReputationRankItemFrame(item->id).get());
    }
    list->refreshList();
}

engine::intrusive_ptr<Gui::Reputations::Detail::InfoItem>
Gui::Reputations::Info::createReputationRankItemFrame(long itemTplId) {
    const int width = list->getListClientWidth();
    if (spareRows.empty()) return engine::create<Detail::InfoItem>(width, itemTplId, isReached);
    const auto row = spareRows.back();
    spareRows.pop_back();
    row->updateWidgets(width, itemTplId, isReached);
    return row;
}

void Gui::Reputations::Info::releaseReputationRankItemFrame(GUIWidget* widget) {
    auto* const row = dynamic_cast<Detail::InfoItem*>(widget);
    if (!row) return;
    row->setIsHidden(true);
    spareRows.emplace_back(row);
}
