#include "game/gui/lists/list_view_simple.h"

GUIListViewSimple* GUIListViewSimple::listView(const engine::Size& size) {
    return engine::create<GUIListViewSimple>(size);
}

GUIListViewSimple::GUIListViewSimple(const engine::Size& size) : GUIListPanel(false) {
    setIsClipChildren(true, true);
    setWidthAndHeight(int(size.width), int(size.height));
}

void GUIListViewSimple::addItem(GUILoadableFrame* item) {
    addListItem(item);
    item->onLoad();
}

void GUIListViewSimple::removeItem(GUILoadableFrame* item) {
    item->onUnload();
    removeListItem(item);
}
