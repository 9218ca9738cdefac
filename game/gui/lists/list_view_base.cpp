#include "game/gui/lists/list_view_base.h"

#include "game/gui/kit/look.h"
#include "game/gui/lists/list_view_cells.h"

GUIListViewColumn* GUIListViewColumn::column(const std::string& title, long width,
                                             IListViewItemFactory* factory) {
    return new GUIListViewColumn(title, width, factory);
}

GUIListViewColumn::GUIListViewColumn(const std::string& title, long width, IListViewItemFactory* factory)
    : title(title), width(width), factory(factory) {
    if (!factory) setFactory(new ListViewLabelFactory("", Gui::Default::Font::small()));
}

void GUIListViewHeader::addColumn(GUIListViewColumn* column, long index) {
    const auto place = index < 0 || index > columnsCount() ? columns.end() : columns.begin() + index;
    columns.emplace(place, column);
}

GUIListViewColumn* GUIListViewHeader::removeColumn(long index) {
    GUIListViewColumn* const removed = columns.at(index).release();
    columns.erase(columns.begin() + index);
    return removed;
}

void GUIListViewHeader::setViewHeight(long height) {
    removeAllWidgets(false);
    setLayout(Row)->setIsAutoWidth(true)->setIsAutoHeight(true);
    for (const auto& column : columns) addWidget(frame(int(column->getWidth()), int(height)));
}

GUIListViewBase::GUIListViewBase(const engine::Size& size)
    : header(engine::create<GUIListViewHeader>()), viewport(GUIFrame::frame()), content(GUIFrame::frame()) {
    viewport->setIsTransparent(false);
    viewport->setIsClipChildren(true, true);
    viewport->addWidget(content);
    addWidget(header)->addWidget(viewport);
    setWidthAndHeight(int(size.width), int(size.height));
}

GUIListViewBase* GUIListViewBase::addColumn(GUIListViewColumn* column, long index) {
    header->addColumn(column, index);
    return this;
}

void GUIListViewBase::updateClient() {
    const int height = getClientHeight() - header->getHeight();
    viewport->setWidthAndHeight(getClientWidth(), height);
    viewport->setPosition(getClientLeft(), getClientBottom(), Place::BottomLeft);
    content->setWidthAndHeight(viewport->getWidth(), viewport->getHeight());
    header->setPosition(getClientLeft(), getClientBottom() + height, Place::BottomLeft);
}
