#pragma once

#include <string>
#include <vector>

#include "game/gui/tabs/options.h"

class GUISpriteButton;

/// A tab: two skins around any widget. Its widget id is its id in the panel.
class GUITab : public GUIFrame {
public:
    static GUITab* tabEmpty();
    static GUITab* tabWithBody(GUIWidget* body);
    GUITab();

    void setBody(GUIWidget* widget);
    void setTilesets(const std::string& normalPattern, const std::string& selectedPattern);
    /// What the tab stands for: the owner's business.
    void setTabUserData(void* value) { userData = value; }
    void* getTabUserData() const { return userData; }

    void setIsSelected(bool selected) override;
    void setIsEnabled(bool enabled) override;

private:
    GUIWidget* body = nullptr;
    void* userData = nullptr;
};

/// A strip of tabs that overlap. Of more tabs than fit it shows some, with arrows to the others.
///
///     GUITabPanel* const tabs = GUITabPanel::tabPanelDefault(getClientWidth());
///     tabs->addTab(label("Оружие"), WeaponTab);
///     tabs->setDelegate(this, TabsId);
///
/// Its delegate hears SelectionChanged or TabChosenAgain with the tab's id when the player touches a tab, not
/// when the game selects one.
class GUITabPanel : public GUIFrame {
public:
    static GUITabPanel* tabPanelDefault(int width);
    static GUITabPanel* tabPanelSmall(int width);
    /// The band below a default panel, for a caption.
    static GUIFrame* tabPanelCaptionFrameDefault(int width);
    static GUITabPanel* tabPanel(const std::string& normalPattern, const std::string& selectedPattern,
                                 int width, GUISpriteButton* scrollLeft, GUISpriteButton* scrollRight,
                                 GUISpriteButton* scrollLeftActive, GUISpriteButton* scrollRightActive);
    /// Skins of the tabs. With a negative width, or without arrows, the panel is as wide as its tabs. The
    /// active arrows are shown while there are more tabs on their side.
    GUITabPanel(const std::string& normalPattern, const std::string& selectedPattern, int width,
                GUISpriteButton* scrollLeft, GUISpriteButton* scrollRight, GUISpriteButton* scrollLeftActive,
                GUISpriteButton* scrollRightActive);

    /// The id 0 stands for the tab's position. The first tab is selected, and every one that comes selected.
    void addTab(GUITab* tab, int id);
    void addTab(GUIWidget* body, int id) { addTab(GUITab::tabWithBody(body), id); }
    /// Afterwards no tab is selected if this one was.
    void removeTab(GUITab* tab);
    void removeAllTabs();
    int getTabCount() const { return int(tabs.size()); }
    const std::vector<engine::intrusive_ptr<GUITab>>& getTabs() const { return tabs; }
    /// Null, and -1, when there is none.
    GUITab* getTabById(long id) const;
    int getTabIndexById(long id) const;

    /// False when there is no such tab, or a disabled one.
    bool selectTabById(long id);
    GUITab* selectFirstTab();
    GUITab* getSelectedTab() const { return selected; }
    void setTabsEnabled(bool enabled);

    // The tabs that are seen: a number of them from some position on, or all for the number 0.
    void setVisibleTabs(int first, int count);
    int getFirstVisible() const { return firstVisible; }
    int getVisibleCount() const { return visibleCount; }
    void scrollTabs(int tabs);
    // Until the panel places its tabs anew. The positions end before the second one.
    void setTabsIsVisible(unsigned from, unsigned to, bool visible);
    void setAllTabsIsVisible(bool visible) { setTabsIsVisible(0, getTabCount(), visible); }
    /// How many fit into a width, from the first one on.
    int getMaxTotalTabs(int width) const { return tabsThatFit(0, width); }
    /// Shows as many tabs as there is room for, and the arrows if that isn't all.
    void updateScrollButtons();

    void setTabAligment(int layout, int space) { row->setLayout(layout, space); }
    /// Room at both ends.
    void setButtonOffset(int start, int end);

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    struct Arrow {
        GUISpriteButton* normal;
        GUISpriteButton* active;
    };

    void addArrow(const Arrow& arrow);
    static void showArrow(const Arrow& arrow, bool visible, bool hasMore);
    int tabsThatFit(int first, int width) const;
    void showTabs(int first, int count);
    void markSelectedTab();
    void onTabTouched(const GUITab& tab);

    std::string normalPattern, selectedPattern;
    std::vector<engine::intrusive_ptr<GUITab>> tabs;
    GUITab* selected = nullptr;
    GUIFrame* row;
    Arrow left, right;
    int firstVisible = 0, visibleCount = 0;
};

/// An option that looks like a tab.
class GUITabOption : public GUIOptionItem {
public:
    static GUITabOption* create(const std::string& title, int width = 0);
    explicit GUITabOption(const std::string& title, int width = 0);

    void onLoad() override { onStateChanged(isSelected()); }
    void onStateChanged(bool selected) override;
};

/// The dark strip that such options stand on.
class GUITabOptions : public GUIOptions {
public:
    static GUITabOptions* create();
    GUITabOptions();
};
