#include "game/windows/professions/farm_page.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/crafting.h"
#include "game/data/interface.h"
#include "game/data/levels.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "game/windows/professions/farm_info.h"
#include "game/windows/professions/professions_window.h"

namespace Gui::Professions::Farm {

namespace {

/// Each stands for its profession.
std::vector<const Reputation*> getReputations(const std::vector<const Prof*>& profs) {
    std::vector<const Reputation*> reputations;
    for (const Prof* const prof : profs) {
        if (const Reputation* const it = world().reputations.get(prof->reputationId))
            reputations.push_back(it);
    }
    return reputations;
}

}  // namespace

Frame::Frame(const std::vector<const Prof*>& profs, int width, int height,
             const boost::function<void()>& onChange)
    : Reputations::Frame(
          nullptr, getReputations(profs), width, height, false,
          [&profs](int width, int height) { return engine::create<Info>(profs, width, height); }, onChange,
          [this] { return getFarmProfessionsReputationGroupPacks(); }) {}

std::vector<Frame::ReputationGroupPack> Frame::getFarmProfessionsReputationGroupPacks() const {
    const auto active = std::ranges::find_if(getReputationPtrs(),
                                             [](const Reputation* it) { return currentIsActive(it->id); });
    if (active == getReputationPtrs().end())
        return {{TRANSLATE("Список добывающих профессий"), getReputationPtrs()}};
    std::vector<const Reputation*> others;
    std::ranges::copy_if(getReputationPtrs(), std::back_inserter(others),
                         [&](const Reputation* it) { return it->id != (*active)->id; });
    return {{TRANSLATE("Активная добывающая профессия"), {*active}},
            {TRANSLATE("Другие добывающие профессии"), others}};
}

/// Only the active profession tells its ranks.
void Frame::onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) {
    const auto* const header =
        dynamic_cast<Reputations::List::GroupItem*>(group->getExpandButtonFrameInnerWidget());
    if (!header || !group->getIsExpanded() || currentIsActive(header->getReputationId()))
        return Reputations::Frame::onExpandGroupItemFrameSetIsExpanded(group);
    resetReputationInfo(world().reputations.get(header->getReputationId()));
}

Page::Page(Window* window, const std::vector<const Prof*>& farmProfs, int width, int height)
    : Showing("static/data/gui/icons/tabFarmProfs.png", false, ""),
      window(window),
      farmProfPtrs(farmProfs),
      frame(engine::create<Frame>(farmProfs, width, height, [this] { updateHeader(); })) {
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    addWidget(frame);
    follow({EvtUserEntered, EvtBagChanged, EvtRecipesChanged, EvtUserAttrsChanged, EvtUserLevelChanged,
            EvtFarmProfChanged, EvtUserMoneyChanged});
}

void Page::updateHeader() {
    const Reputation* const shown = frame->getReputation();
    const Prof* const prof = shown ? findProfession(farmProfPtrs, shown->id) : nullptr;
    const Url* const help = world().urls.get("profs");
    window->setPropertySheetHeader(shown ? shown->title : TRANSLATE("Добывающие профессии"), prof ? prof->link
                                                                                             : help
                                                                                                 ? help->url
                                                                                                 : "");
}

}  // namespace Gui::Professions::Farm
