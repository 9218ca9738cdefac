#include "game/gui/lists/list_view_simple.h"

GUIListViewSimple* GUIListViewSimple::listView(const engine::Size& size) {
    return engine::create<GUIListViewSimple>(size);
}

GUIListViewSimple::GUIListViewSimple(const engine::Size& size) : GUIListPanel(false) {
    setIsClipChildren(true, true);
    setWidthAndHeight(int(size.width), int(size.height));
}

void GUIListViewSimple::addItem(GUILoadableFrame* item) {
    insertListItem(item, 0);
    item->onLoad();
}

void GUIListViewSimple::removeItem(GUILoadableFrame* item) {
    item->onUnload();
    removeListItem(item);
}

void GUIListViewSimple::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    GUIListPanel::onWidgetAction(sender, id, action, param);
    if (sender != getContent()) return;
    if (action == TouchEnded) stopInertiaAction();
    if (action == Resized) setScrollPosition(0);
}
