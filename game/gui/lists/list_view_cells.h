#pragma once

#include <string>

#include "game/gui/lists/list_view_item.h"
#include "game/gui/widgets/frame.h"
#include "game/gui/widgets/text_decoration.h"

class GUILabel;

/// What a label cell shows.
class ListViewLabelData {
public:
    ListViewLabelData() = default;
    explicit ListViewLabelData(const std::string& text, const engine::Rgb& color = {0, 0, 0})
        : text(text), color(color) {}

    const std::string& getText() const { return text; }
    void setText(const std::string& value) { text = value; }
    const engine::Rgb& getColor() const { return color; }
    void setColor(const engine::Rgb& value) { color = value; }

private:
    std::string text;
    engine::Rgb color{0, 0, 0};
};

/// A cell with a line of text. Its data is a ListViewLabelData.
class ListViewLabel : public BaseListViewItem<GUIFrame> {
public:
    ListViewLabel(const std::string& text, const TextDecoration& decoration);
    void setItemData(void* data) override;
    void* getItemData() override { return nullptr; }

private:
    GUILabel* label;
};

/// A cell with a picture. Its data is the picture's name, ended by a zero.
class ListViewImage : public BaseListViewItem<GUIFrame> {
public:
    explicit ListViewImage(const TextDecoration& decoration);
    void setItemData(void* data) override;
    void* getItemData() override { return const_cast<char*>(name.c_str()); }

private:
    std::string name;
};

/// text: what cells show until they get their data.
class ListViewLabelFactory : public IListViewItemFactory {
public:
    ListViewLabelFactory(const std::string& text, const std::string& font)
        : ListViewLabelFactory(text, TextDecoration(false, font, {})) {}
    ListViewLabelFactory(const std::string& text, const TextDecoration& decoration)
        : text(text), decoration(decoration) {}
    IListViewItem* createNew(GUIListViewBase*) override {
        return engine::create<ListViewLabel>(text, decoration);
    }

private:
    std::string text;
    TextDecoration decoration;
};

/// Only the alignments of the decoration count.
class ListViewImageFactory : public IListViewItemFactory {
public:
    explicit ListViewImageFactory(const TextDecoration& decoration) : decoration(decoration) {}
    IListViewItem* createNew(GUIListViewBase*) override { return engine::create<ListViewImage>(decoration); }

private:
    TextDecoration decoration;
};
