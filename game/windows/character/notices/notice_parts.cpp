#include "game/windows/character/notices/notice_parts.h"

#include <algorithm>
#include <vector>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/gui/kit/default_buttons.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/notices/item_pack.h"

namespace Packing = Gui::Item::Packing;

namespace {

/// width: where it wraps, 0 for nowhere.
GUIWidget* createRichText(const std::string& markup, int width, const std::string& font,
                          const engine::Rgb& color) {
    auto* const text = GUICustomRichTextView::customRichText({width, 0});
    text->setIsAutoWidth(!width);
    text->pushDecoration({false, font, color});
    text->setText(markup);
    return text;
}

}  // namespace

GUIWidget* Gui::Notices::createLine(const std::string& markup, const std::string& font,
                                    const engine::Rgb& color) {
    return createRichText(markup, 0, font, color);
}

GUIFrame* Gui::Notices::createHeader(const std::string& markup, GUIWidget* link, int maxWidth) {
    constexpr int Space = 5;
    const int room = maxWidth - (link ? link->getWidth() + Space : 0);
    GUIWidget* text = createLine(markup);
    if (text->getWidth() > room) text = createRichText(markup, room, Default::Font::large(), HeaderBrown);
    GUIFrame* const header = GUIFrame::row(Space);
    header->addWidget(text);
    if (link) header->addWidget(link);
    return header;
}

GUIWidget* Gui::Notices::createLink(const std::string& title, const std::string& url) {
    if (url.empty()) return nullptr;
    return Default::Button::createLinkGuiButtonFrame(
        TRANSLATE("Подробнее"), [title, url] { World::sharedInstance()->gui()->showWebWindow(title, url); });
}

GUIListPanel* Gui::Notices::createItemPacks(const AmfLongMap<long>& itemTplIds, int width, int maxHeight) {
    std::vector<const ItemTpl*> items;
    for (const auto& [position, id] : itemTplIds) {
        if (const ItemTpl* const item = World::sharedInstance()->itemTpls.get(id)) items.push_back(item);
    }
    if (items.empty()) return nullptr;
    auto* const list = GUIListPanel::listPanel(false);
    list->setListSpace(4);
    list->setWidthAndHeight(width, maxHeight);
    Packing::ItemGroupPtrToItemTplPtrsPacker pack(
        Packing::Detail::getItemGroupPtrByItemTplPtr,
        [list](const ItemGroup* group, const Packing::ItemTplPtrRange& range) {
            return Levelup::setupItemPack(list, group, range);
        });
    pack(items);
    list->setWidthAndHeight(width, std::min(list->getContentHeight(), maxHeight));
    return list;
}
