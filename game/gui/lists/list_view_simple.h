#pragma once

#include "game/gui/lists/list_panel.h"
#include "game/gui/lists/loadable_frame.h"

/// A list of entries that hold their content only while they are listed. The newest stands on top, and the
/// list returns to it whenever an entry comes or goes. It doesn't coast.
class GUIListViewSimple : public GUIListPanel {
public:
    static GUIListViewSimple* listView(const engine::Size& size);
    explicit GUIListViewSimple(const engine::Size& size);

    virtual void addItem(GUILoadableFrame* item);
    virtual void removeItem(GUILoadableFrame* item);
    /// Without unloading the entries.
    virtual void clear() { clearList(); }

    void onWidgetAction(GUIWidget* sender, int id, int action, int param) override;
    void updateClient() override {}  // wide entries are cut
};
