#pragma once

#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/windows/character/reputations/reputations_frame.h"

struct Prof;

namespace Gui::Professions {

class Window;

namespace Farm {

/// The trades that gather, the active one first.
class Frame : public Reputations::Frame {
public:
    Frame(const std::vector<const Prof*>& profs, int width, int height,
          const boost::function<void()>& onChange);

    std::vector<ReputationGroupPack> getFarmProfessionsReputationGroupPacks() const;

protected:
    void onExpandGroupItemFrameSetIsExpanded(Gui::Expand::GroupItem::Frame* group) override;
};

/// All that can be gathered. A player has one such profession at a time, and can change it.
class Page : public Gui::Showing<GUIPropertyPage> {
public:
    Page(Window* window, const std::vector<const Prof*>& farmProfs, int width, int height);

    const std::vector<const Prof*>& getFarmProfPtrs() const { return farmProfPtrs; }
    void onLoad() override { updateHeader(); }

protected:
    void fill() override { frame->updateWidgets(); }

private:
    void updateHeader();

    Window* window;
    std::vector<const Prof*> farmProfPtrs;
    Frame* frame;
};

}  // namespace Farm

}  // namespace Gui::Professions
