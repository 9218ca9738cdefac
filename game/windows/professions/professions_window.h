#pragma once

#include <boost/function.hpp>
#include <optional>
#include <string>
#include <vector>

#include "game/gui/widgets/window.h"
#include "game/model/task_vo.h"
#include "game/screens/main/game_window.h"

class GUIPropertySheet;
struct Prof;

namespace Gui::Professions {

namespace Craft {
class Page;
}

/// What the player gathers and makes: a page for all that can be gathered, and one for each craft.
class Window : public GUIWindow2, public GameWindow {
public:
    Window();

    // For its pages.
    /// What stands above the page, and a button that leads to its help. buttonTitle: of another one before
    /// it; empty for none.
    void setPropertySheetHeader(GUIWidget* content, const std::string& link,
                                const std::string& buttonTitle = "",
                                const boost::function<void()>& onButton = {});
    void setPropertySheetHeader(const std::string& title, const std::string& link,
                                const std::string& buttonTitle = "",
                                const boost::function<void()>& onButton = {});

    /// The first recipe that makes the item. Without one the window stays as it is.
    void showCraftRecipeByItemTplId(long itemTplId);

    void onOpen() override;
    void setGoalHilight(const TargetObjectVO& target) override { goalHilight = target; }
    void removeGoalHilight() override { goalHilight.reset(); }

private:
    void setupFarmProfPropertyTabs(const std::vector<const Prof*>& profs, int width, int height);
    void setupCraftProfPropertyTabs(const std::vector<const Prof*>& profs, int width, int height);
    /// Null for a profession that makes nothing.
    Craft::Page* getCraftPage(long profId) const;
    void showHilightedPageIfNeed();

    GUIPropertySheet* sheet;
    std::optional<TargetObjectVO> goalHilight;
};

}  // namespace Gui::Professions
