#pragma once

#include <string>

#include "game/events/records/result_data.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"
#include "game/gui/widgets/window.h"
#include "game/screens/main/game_window.h"

class GUIItemCell;
class GUINegativeDamagedItems;
class GUISprite;

/// What the player has received, section by section.
class GUIAwardsFrame : public GUIFrame {
public:
    GUIAwardsFrame(const ProcessResultsData& results, int width);
    /// The bag has changed. What he has used or sold since then isn't shown any more.
    void refreshItems();

private:
    GUIFrame* createAndAddSubFrame();
    void addMoney(const Money& money);

    const AmfMap<long> received;
    AmfMap<long> most;  // that he has had of each thing since he received it
    GUIListPanel* items = nullptr;
    Gui::Rows<GUIItemCell, std::string> cells;
};

/// Tells what a harvest, a battleground and the like have brought. Harvests add up while it is open.
class GUIProcessResults : public Gui::Showing<GUIWindow2>, public GameWindow {
public:
    static GUIProcessResults* createGuiProcessResults();
    GUIProcessResults();

    void openWithResults(const ProcessResultsData& news);
    /// What has come during a fight.
    void openDelayed();
    void setFightMode(bool fight) override;

protected:
    void fill() override;
    void onNews(Evt evt, const EventParams& params) override;

private:
    void showAwards();
    int heightForAwards() const;
    void showDamagedItems();
    void place();
    void fillHeader();
    void buildHeader(const std::string& ribbon, const std::string& text, const std::string& icon);

    ProcessResultsData results, delayedResults;
    bool isDelayed = false;
    GUIListPanel* list;
    GUIAwardsFrame* awards = nullptr;
    GUINegativeDamagedItems* damaged = nullptr;
    engine::intrusive_ptr<GUISprite> header;
};
