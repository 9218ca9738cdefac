#pragma once

#include <string>

#include "game/gui/widgets/frame.h"

class GUITab;
class GUITabPanel;

/// A page of a window that shows one page at a time. It builds its content in onLoad and may drop it in
/// onUnload, so that only the page on show costs anything.
class GUIPropertyPage : public GUIFrame {
public:
    /// Either may be empty. retinaIcon: the picture has two pixels in a point.
    GUIPropertyPage(const std::string& iconName, bool retinaIcon, const std::string& title);

    /// The page comes into sight, or its window opens again.
    virtual void onLoad() {}
    virtual void onUnload() {}
    void load() { onLoad(); }
    void unload() { onUnload(); }

    // For the page's tab.
    virtual void setIconName(const std::string& name) { iconName = name; }
    virtual const std::string& getIconName() const { return iconName; }
    virtual void setRetinaIcon(bool value) { retinaIcon = value; }
    virtual bool getRetinaIcon() const { return retinaIcon; }
    void setTitle(const std::string& text) { title = text; }
    const std::string& getTitle() const { return title; }

private:
    std::string iconName, title;
    bool retinaIcon;
};

/// Pages below tabs.
///
///     GUIPropertySheet* const sheet =
///         GUIPropertySheet::propertySheet({getClientWidth(), getClientHeight()}, true, 0, 0);
///     sheet->addPage(engine::create<SearchPage>());
///     sheet->addPage(engine::create<MyLotsPage>());
///
/// A window that keeps its pages only while it is open calls load() in onOpen and unload() in onClose.
class GUIPropertySheet : public GUIFrame {
public:
    /// withCaption: a band between tabs and pages. The offsets keep the tabs away from the edges.
    static GUIPropertySheet* propertySheet(const engine::Size& size, bool withCaption, int leftOffset,
                                           int rightOffset);
    GUIPropertySheet(const engine::Size& size, bool withCaption, int leftOffset, int rightOffset);

    /// The first page is shown at once. labelWidth: where the tab's title wraps, 0 for nowhere.
    void addPage(GUIPropertyPage* page, int labelWidth = 0);
    /// It is shown when the player chooses it, or with load().
    void addPageWithoutLoading(GUIPropertyPage* page, int labelWidth = 0);
    /// The first of the others takes its place.
    void removePage(GUIPropertyPage* page);
    void removeAllPages();
    int getPagesCount() const;
    /// Null outside the sheet.
    GUIPropertyPage* getPageByIndex(long index) const;

    /// As if the player had touched its tab.
    void selectPage(GUIPropertyPage* page);
    /// Leaves the tabs as they are.
    void setCurrentPage(GUIPropertyPage* page);
    GUIPropertyPage* getCurrentPage() const { return current.get(); }
    /// Loads the current page; without one, shows the first.
    void load();
    void unload();

    GUITab* tabByPage(const GUIPropertyPage* page) const;
    GUITabPanel* getTabPanel() const { return tabs; }
    /// Null without a caption.
    GUIFrame* getCaptionFrame() const { return caption; }
    GUIFrame* getPageContainer() const { return pages; }
    void setTabPanelButtonOffset(int left, int right);
    void movePagesOnTop() { moveWidgetOnTop(pages); }

    void setWidthAndHeight(int width, int height) override;
    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;

private:
    GUITabPanel* tabs;
    GUIFrame* caption = nullptr;
    GUIFrame* pages;
    engine::intrusive_ptr<GUIPropertyPage> current;
};
