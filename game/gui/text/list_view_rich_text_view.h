#pragma once

#include "game/gui/lists/list_view_item.h"
#include "game/gui/text/custom_rich_text_view.h"

/// A cell with rich text. Its data is a text that ends with a zero; null is an empty one.
class ListViewRichTextView : public BaseListViewItem<GUICustomRichTextView> {
public:
    explicit ListViewRichTextView(const TextDecoration& decoration) { pushDecoration(decoration); }

    void setItemData(void* data) override { setText(data ? static_cast<const char*>(data) : ""); }
    /// The text, until the next one.
    void* getItemData() override { return const_cast<char*>(getText().c_str()); }
};

class ListViewRichTextViewFactory : public IListViewItemFactory {
public:
    explicit ListViewRichTextViewFactory(const TextDecoration& decoration) : decoration(decoration) {}
    IListViewItem* createNew(GUIListViewBase* /*listView*/) override {
        return engine::create<ListViewRichTextView>(decoration);
    }

private:
    TextDecoration decoration;
};
