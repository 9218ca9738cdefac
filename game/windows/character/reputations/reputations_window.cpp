#include "game/windows/character/reputations/reputations_window.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/html_color.h"
#include "game/core/services.h"
#include "game/data/collections.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "game/windows/items/cells/item_packer.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Packing = Gui::Item::Packing;

namespace {

constexpr int ListWidth = 355, RowHeight = 50, ScrollBar = 16, ButtonBand = 40;

const World& world() { return *World::sharedInstance(); }

std::vector<const Reputation*> sortedReputations() {
    std::vector<const Reputation*> reputations;
    for (const auto& [id, reputation] : world().reputations) {
        if (!reputation.notRep) reputations.push_back(&reputation);
    }
    std::ranges::stable_sort(reputations, {}, &Reputation::order);
    return reputations;
}

GUIWidget* createRichText(const std::string& markup, int width) {
    auto* const text = GUICustomRichTextView::customRichText({width, 0});
    text->pushDecoration({false, text->getDecoration()->font, Brown});
    text->setText(markup);
    return text;
}

std::vector<const CollectionType*> collectionsOf(long reputationId) {
    std::vector<const CollectionType*> types;
    for (const auto& [id, type] : world().collectionTypes) {
        if (type.repId == reputationId) types.push_back(&type);
    }
    std::ranges::stable_sort(types, {}, &CollectionType::order);
    return types;
}

std::string describePoints(const Gui::Reputations::ReputationParameters& it, const ReputationRank& rank) {
    const long next = it.getNextReputationRankValue(rank.id);
    const std::string color = HtmlColor(Gui::Reputations::ReputationParameters::getColor(rank.id));
    return TRANSLATE("Ваша текущая репутация") + ": {sys " +
           std::to_string(it.getCurrentReputationRankValue()) + (next ? "/" + std::to_string(next) : "") +
           " (" + GUIRichTextView::plainText(rank.title) + "), " + color + "}";
}

}  // namespace

Gui::Reputations::Window::Window() : Showing(Big) {
    setIsStayAlone(true);
    setIsHideChat(true);
    setSoundForAction(Opened, "reputations.mp3");
    setSuperTitle(TRANSLATE("Репутации"));
    setDefaultSizeAndPlace();
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    GUIFrame* const caption = GUITabPanel::tabPanelCaptionFrameDefault(ListWidth);
    caption->setLayout(Row);
    caption->addWidget(createLabel(TRANSLATE("Список репутаций"), Brown, Font::largeBold()), 0, 0, true);
    auto* const observer = static_cast<Gui::Expand::List::Observer*>(this);
    list = engine::create<Gui::Expand::List::Frame>(observer, ListWidth,
                                                    getClientHeight() - caption->getHeight());
    GUIFrame* const left = GUIFrame::frame(ListWidth, getClientHeight());
    left->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    stack(left, {caption, list});
    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", getClientHeight(), true);
    info = GUIListPanel::listPanel(false);
    info->setWidthAndHeight(getClientWidth() - ListWidth - line->getWidth(), getClientHeight() - ButtonBand);
    info->setListMargin(20, 10, 20, 10);
    info->setListSpace(5);
    GUIFrame* const right = GUIFrame::column();
    stack(right, {GUIFrame::frame(info->getWidth(), ButtonBand), info});
    addWidget(left, 0, 0, true)->addWidget(line, 0, 0, true)->addWidget(right, 0, 0, true);
    follow({EvtUserEntered, EvtBagChanged, EvtUserAttrsChanged, EvtUserLevelChanged});
}

void Gui::Reputations::Window::openOnCurrentReputationRank(long reputationId) {
    open();
    const ReputationParameters parameters(world().reputations.get(reputationId));
    const ReputationRank* const rank = parameters.getCurrentReputationRank();
    openOn(reputationId, rank ? rank->id : 0);
}

void Gui::Reputations::Window::fill() {
    if (!player.update() && isFilled) return;
    isFilled = true;
    const int position = list->getListPanelScrollPosition(), read = info->getScrollPosition();
    const long reputation = shownReputation, rank = shownRank;
    list->clearItems();
    for (const Reputation* const it : sortedReputations()) {
        list->addGroupItem(
            engine::create<List::GroupItem>(ListWidth - ScrollBar, RowHeight, ReputationParameters(it)));
    }
    showInfo(0, 0);
    if (reputation) openOn(reputation, rank);
    list->setListPanelScrollPosition(position);
    info->setScrollPosition(read);
}

void Gui::Reputations::Window::openOn(long reputationId, long rankId) {
    for (Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        const auto* const header = dynamic_cast<List::GroupItem*>(group->getExpandButtonFrameInnerWidget());
        if (!header || header->getReputationId() != reputationId) continue;
        if (!group->getIsExpanded()) list->expand(group);
        for (Gui::Expand::Item::Frame* const item : group->getItemFrameRange()) {
            const auto* const row = dynamic_cast<List::Item*>(item->getInnerWidget());
            if (row && row->getRankId() == rankId) return group->select(item);
        }
        return;
    }
}

/// The ranks are made when they are first seen, the highest one on top.
void Gui::Reputations::Window::onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) {
    const auto* const header = dynamic_cast<List::GroupItem*>(group->getExpandButtonFrameInnerWidget());
    if (!header) return;
    if (!group->getIsExpanded()) return showInfo(0, 0);
    const ReputationParameters parameters(world().reputations.get(header->getReputationId()));
    if (group->getIsItemFrameRangeEmpty()) {
        const ReputationRank* const current = parameters.getCurrentReputationRank();
        const auto& ranks = parameters.getRanks();
        bool isReached = false;
        for (auto rank = ranks.rbegin(); rank != ranks.rend(); ++rank) {
            const bool isCurrent = &*rank == current;
            const int progress = isCurrent   ? parameters.getCurrentReputationRankProgress()
                                 : isReached ? 100
                                             : 0;
            isReached = isReached || isCurrent;
            group->addItem(engine::create<List::Item>(
                *rank, group->getExpandButtonFrameInnerWidgetMaxWidth() - ScrollBar, RowHeight, progress));
        }
    }
    showInfo(header->getReputationId(), 0);
}

void Gui::Reputations::Window::onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) {
    const auto* const row = dynamic_cast<List::Item*>(item->getInnerWidget());
    const ReputationRank* const rank = row ? world().reputationRanks.get(row->getRankId()) : nullptr;
    if (rank) showInfo(rank->reputationId, rank->id);
}

void Gui::Reputations::Window::showInfo(long reputationId, long rankId) {
    shownReputation = reputationId;
    shownRank = rankId;
    info->clearList();
    removeAllWindowButtons();
    const int width = info->getListClientWidth();
    const ReputationParameters parameters(world().reputations.get(reputationId));
    const Reputation* const reputation = parameters.getReputation();
    if (!reputation) {
        return info->addListItem(
            createText(TRANSLATE("Выберите нужную вам репутацию из списка репутаций в левом меню."), width,
                       Centre, Font::largeBold()));
    }
    addWindowButton(TRANSLATE("Подробнее"), [url = reputation->infoUrl] {
        World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Репутация"), url);
    });
    GUILabel* const title = createText(reputation->title, width, Left, Font::largeBold());
    title->setColor({153, 0, 0});
    info->addListItem(title);
    info->addListItem(createRichText(reputation->description, width));
    for (const CollectionType* const type : collectionsOf(reputationId)) {
        info->addListItem(createGreenButton(type->title, [id = type->id] {
            World::sharedInstance()->gui()->showCollectionWindowOnCollectionTypePage(id);
        }));
    }
    const ReputationRank* const rank = world().reputationRanks.get(rankId);
    if (rank) {
        info->addListItem(createRichText(describePoints(parameters, *rank), width));
        auto* const bar = GUIProgressBar::progressBarHugeWithLeftRightDecor(
            float(width), ReputationParameters::getProgressBarColor(rankId));
        bar->setProgress(parameters.getReputationRankProgress(rankId));
        info->addListItem(bar);
        info->addListItem(createRichText(rank->description, width));
    }
    addRewards(parameters, rank);
}

/// Those of one rank, or of all that he has reached.
void Gui::Reputations::Window::addRewards(const ReputationParameters& parameters,
                                          const ReputationRank* rank) {
    const int width = info->getListClientWidth();
    const long points = parameters.getCurrentReputationRankValue();
    std::vector<const ItemTpl*> rewards;
    for (const ReputationRank& it : parameters.getRanks()) {
        if (rank ? it.id != rank->id : it.attrValue > points) continue;
        for (const auto& [position, id] : it.items) {
            if (const ItemTpl* const item = world().itemTpls.get(id)) rewards.push_back(item);
        }
    }
    const bool isReached = !rank || rank->attrValue <= points;
    info->addListItem(
        createText(rank ? rank->title : TRANSLATE("Доступные награды"), width, Centre, Font::largeBold()));
    info->addListItem(createText(rewards.empty()
                                     ? TRANSLATE("Текущая репутация не дает доступа к предметам")
                                     : TRANSLATE("За текущую репутацию у Вас открыт доступ к") + ":",
                                 width, Left, Font::normal()));
    Packing::ItemGroupPtrToItemTplPtrsPacker pack(
        Packing::Detail::getItemGroupPtrByItemTplPtr,
        [&](const ItemGroup* group, const Packing::ItemTplPtrRange& items) {
            if (items.empty()) return false;
            if (group) info->addListItem(createLabel(group->title + ":", Brown, Font::largeBold()));
            for (const ItemTpl* const item : items)
                info->addListItem(engine::create<Detail::InfoItem>(width, item->id, isReached));
            return true;
        });
    pack(rewards);
}
