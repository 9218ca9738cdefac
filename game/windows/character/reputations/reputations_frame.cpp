/*
 * Joins an expandable list of reputations to a panel about the chosen one. Taps arrive through the
 * list's observer methods, which pass the choice to resetReputationInfo(); that updates the panel,
 * the window's button and the listener. The panel is the one place where the choice is stored, and
 * getReputation() reads it back from there. updateWidgets() refreshes the rows in place while the
 * groups are the same, and otherwise rebuilds the list and restores choice and scroll position.
 */
#include "game/windows/character/reputations/reputations_frame.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/tab_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/window.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "game/windows/character/reputations/reputations_info.h"

using namespace Gui::Kit;

namespace {

constexpr int ListWidth = 355, RowHeight = 50;

/// Null for another kind of row.
Gui::Reputations::List::GroupItem* headerOf(const Gui::Expand::GroupItem::Frame* group) {
    // The list hands out generic frames, so the cast tells a reputation's header from other
    // content.
    return dynamic_cast<Gui::Reputations::List::GroupItem*>(group->getExpandButtonFrameInnerWidget());
}
Gui::Reputations::List::Item* rankOf(const Gui::Expand::Item::Frame* item) {
    return dynamic_cast<Gui::Reputations::List::Item*>(item->getInnerWidget());
}

// With ranks at 100, 500 and 2000 and 700 points, the rows get 100, 35 and 0: the current rank
// shows the way to the next one. At the highest rank it gets 100 too.
int progressIn(const Gui::Reputations::ReputationParameters& parameters, const ReputationRank& rank) {
    if (!parameters.getIsReached(rank)) return 0;
    const bool isCurrent = parameters.getCurrentReputationRankIdOptional() == rank.id;
    return isCurrent ? parameters.getCurrentReputationRankProgress() : 100;
}

}  // namespace

Gui::Reputations::Frame::Frame(GUIWindow2* window, const std::vector<const Reputation*>& reputations,
                               int width, int height, bool withTitle)
    : Frame(window, reputations, width, height, withTitle,
            [](int width, int height) { return engine::create<Info>(width, height, true); }, {}, {}) {}

Gui::Reputations::Frame::Frame(GUIWindow2* window, const std::vector<const Reputation*>& reputations,
                               int width, int height, bool withTitle, const CreateInfo& createInfo,
                               const boost::function<void()>& onChange, const GetGroupPacks& getGroupPacks)
    : GUIFrame(width, height),
      window(window),
      reputations(reputations),
      onChange(onChange),
      getGroupPacks(getGroupPacks) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    // Without a title an empty frame takes its place, so the list's height is computed the same
    // way in both cases.
    GUIFrame* const title = withTitle ? getReputationsTitle(ListWidth) : frame();
    // Observer is a protected base, so the conversion is made here, where it is accessible, and
    // not inside engine::create.
    auto* const observer = static_cast<Gui::Expand::List::Observer*>(this);
    list = engine::create<Gui::Expand::List::Frame>(observer, ListWidth, height - title->getHeight());
    list->disableListPanelTopShadow();
    GUIFrame* const left = frame(ListWidth, height);
    left->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    stack(left, {title, list});
    GUISeparator* const line =
        GUISeparator::createWithImage("static/data/gui/panels/defaultV.png", height, true);
    // The panel gets the width that the list and the line leave. It is used without null checks
    // from here on, so createInfo has to return one.
    info = createInfo(width - ListWidth - line->getWidth(), height);
    addWidget(left)->addWidget(line)->addWidget(info);
}

GUIFrame* Gui::Reputations::Frame::getReputationsTitle(int width) const {
    GUIFrame* const caption = GUITabPanel::tabPanelCaptionFrameDefault(width);
    caption->setLayout(Row);
    caption->addWidget(createLabel(TRANSLATE("Список репутаций"), Brown, Default::Font::largeBold()));
    return caption;
}

const Reputation* Gui::Reputations::Frame::getReputation() const { return info->getReputation(); }

void Gui::Reputations::Frame::updateWidgets() {
    // The default single pack differs from the empty shownPacks even without reputations, so the
    // first call fills the list.
    const std::vector<ReputationGroupPack> packs =
        getGroupPacks ? getGroupPacks() : std::vector<ReputationGroupPack>{{"", reputations}};
    if (packs == shownPacks) return updateRows();
    // Choice and scroll position are read before fillList() clears the rows they belong to.
    const Reputation* const shown = getReputation();
    const long rankId = info->getReputationRankId();
    const int position = list->getListPanelScrollPosition();
    fillList(packs);
    // A rankId of 0 stands for the reputation as a whole: its group opens and no rank is selected.
    if (shown) openOnReputationAndReputationRank(shown->id, rankId);
    list->setListPanelScrollPosition(position);
}

void Gui::Reputations::Frame::fillList(const std::vector<ReputationGroupPack>& packs) {
    shownPacks = packs;
    list->clearItems();
    for (const ReputationGroupPack& pack : packs) {
        if (!pack.title.empty()) list->addTitleItem(pack.title);
        for (const Reputation* const reputation : pack.reputations) {
            list->addGroupItem(
                engine::create<List::GroupItem>(ListWidth, RowHeight, ReputationParameters(reputation)));
        }
    }
}

void Gui::Reputations::Frame::updateRows() {
    for (const Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        List::GroupItem* const header = headerOf(group);
        if (!header) continue;
        // Made anew for each header, because the current and the next rank are fixed at
        // construction.
        const ReputationParameters parameters(world().reputations.get(header->getReputationId()));
        header->setReputationParameters(parameters);
        for (const Gui::Expand::Item::Frame* const item : group->getItemFrameRange()) {
            if (List::Item* const row = rankOf(item))
                row->setReputationRankButtonProgressWidgets(
                    progressIn(parameters, *row->getReputationRank()));
        }
    }
    // The choice is the same as before, so only the panel is refreshed; the window's button stays
    // and onChange isn't called.
    resetReputationInfo(getReputation(), info->getReputationRankId());
}

void Gui::Reputations::Frame::openOnCurrentReputationRank(long reputationId) {
    const ReputationParameters parameters(world().reputations.get(reputationId));
    openOnReputationAndReputationRank(reputationId, parameters.getCurrentReputationRankIdOptional());
}

void Gui::Reputations::Frame::openOnReputationAndReputationRank(long reputationId,
                                                                const boost::optional<long>& rankId) {
    for (Gui::Expand::GroupItem::Frame* const group : list->getGroupItemFrameRange()) {
        const List::GroupItem* const header = headerOf(group);
        if (!header || header->getReputationId() != reputationId) continue;
        // The rank rows are made when a group is first expanded, so this has to come before the
        // search through them.
        if (!group->getIsExpanded()) list->expand(group);
        for (Gui::Expand::Item::Frame* const item : group->getItemFrameRange()) {
            const List::Item* const row = rankOf(item);
            // An empty rankId equals no id: the group is opened and nothing in it selected.
            if (row && rankId == row->getReputationRank()->id) group->select(item);
        }
    }
}

/// The ranks are made when they are first seen. Each stands above those before it: the highest one on top.
void Gui::Reputations::Frame::onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) {
    const List::GroupItem* const header = headerOf(group);
    if (!header) return;
    // Closing a group clears the choice, whichever reputation the panel was showing.
    if (!group->getIsExpanded()) return resetReputationInfo(nullptr);
    const ReputationParameters parameters(world().reputations.get(header->getReputationId()));
    // Rows made once are kept when the group closes, and updateRows() covers them too. They point
    // into the rank list of the world data, not into the local parameters.
    if (group->getIsItemFrameRangeEmpty()) {
        for (const ReputationRank& rank : parameters.getRanks()) {
            group->addItem(engine::create<List::Item>(&rank, group->getExpandButtonFrameInnerWidgetMaxWidth(),
                                                      RowHeight, progressIn(parameters, rank)));
        }
    }
    resetReputationInfo(parameters.getReputation());
}

void Gui::Reputations::Frame::onExpandItemFrameSetIsSelected(Gui::Expand::Item::Frame* item) {
    const List::Item* const row = rankOf(item);
    if (!row) return;
    const ReputationRank& rank = *row->getReputationRank();
    resetReputationInfo(world().reputations.get(rank.reputationId), rank.id);
}

void Gui::Reputations::Frame::resetReputationInfo(const Reputation* reputation, long rankId) {
    // Has to be read before setParameters(), which changes what getReputation() returns.
    const Reputation* const before = getReputation();
    const ReputationParameters parameters(reputation);
    const ReputationRank* const rank = ReputationParameters::getReputationRank(rankId);
    // With no rank chosen, the reputation as a whole counts as reached.
    info->setParameters(parameters, rankId, !rank || parameters.getIsReached(*rank));
    // Another rank of the same reputation changes the panel only.
    if (before == reputation) return;
    if (window) {
        // Takes away all of the window's buttons, including any added elsewhere. With nothing
        // chosen, none is put back.
        window->removeAllWindowButtons();
        if (reputation) {
            // The address is copied into the handler, which then doesn't depend on the reputation
            // object.
            window->addWindowButton(TRANSLATE("Подробнее"), [url = reputation->infoUrl] {
                World::sharedInstance()->gui()->showWebWindow(TRANSLATE("Репутация"), url);
            });
        }
    }
    // Comes last, so that a listener asking getReputation() gets the new choice.
    if (onChange) onChange();
}
