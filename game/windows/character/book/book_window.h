#pragma once

#include <string>
#include <vector>

#include "game/gui/kit/showing.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"

struct DmgType;

namespace Gui::Book {

/// The spell book: an overview, and a page for each school of magic.
class Window : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    Window();

    // For its pages.
    void setPropertySheetHeader(const std::string& title, const std::string& url);
    void selectPage(const DmgType* school);

    void onOpen() override;
    void setGoalHilight(const TargetObjectVO& target) override;
    void removeGoalHilight() override { goalSpellIds.clear(); }

protected:
    void fill() override;

private:
    void setupPropertySheet(const std::vector<const DmgType*>& schools);
    void selectGoalPage();

    GUIPropertySheet* sheet = nullptr;
    std::vector<const DmgType*> shownSchools;  // of the pages after the overview
    std::vector<long> goalSpellIds;
};

}  // namespace Gui::Book
