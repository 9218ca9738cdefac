#pragma once

#include <string>

#include "game/events/records/item_data.h"
#include "game/gui/widgets/frame.h"

class GUICustomRichTextView;
class GUILabel;
class GUIProgressBar;

/// How worn a thing is: a bar from 0 to what it can bear, with the number below.
class GUIDurabilityWidget : public GUIFrame {
public:
    static GUIDurabilityWidget* createDurabilityWidget(const ItemData& item, const std::string& caption,
                                                       float width, const engine::Point& position);
    GUIDurabilityWidget(const ItemData& item, const std::string& caption, float width,
                        const engine::Point& position);

    void setItem(const ItemData& newItem);
    void refreshProgress();
    /// 0 without an item.
    int getArticleMaxDurability() const;

private:
    std::string getDurabilityTextLabel() const;

    ItemData item;
    GUIProgressBar* front;
    GUICustomRichTextView* text;
    GUILabel* maximum;
};
