#pragma once

#include "game/gui/tabs/property_sheet.h"

class GUIAuctionBasePage;
class GUIAuctionButton;
class GUIFilterCatagories;
class GUIFilterLevel;
class GUIFilterName;
class GUIFilterQualities;
class GUIFilterTrends;

/// Looks for lots among all that are on sale.
class GUIFullPreviewPage : public GUIPropertyPage {
public:
    static GUIFullPreviewPage* fullPreviewPage();
    GUIFullPreviewPage();

    /// With the filters as they are. The page must have been loaded once, here and below.
    void search();
    /// By nothing but the title.
    void searchByName(const std::string& title);
    /// What was found stays.
    void reset();

    void onLoad() override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    void createFilters();
    GUIWidget* place(GUIWidget* widget, int x, int y, int placeFlags);

    GUIFilterName* name = nullptr;
    GUIFilterQualities* qualities = nullptr;
    GUIFilterLevel* levels = nullptr;
    GUIFilterTrends* trends = nullptr;
    GUIFilterCatagories* categories = nullptr;
    GUIAuctionButton* resetButton = nullptr;
    GUIAuctionButton* searchButton = nullptr;
    GUIAuctionBasePage* lots = nullptr;
};
