#include "game/windows/items/info/item_info_buttons.h"

#include <map>
#include <utility>

#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/windows/items/item_place.h"

namespace Skin = Gui::Default::Tileset::Button;

void ItemInfoButtons::add(ItemInfoButton id, const std::string& title, const std::string& icon, Color color) {
    buttons.push_back({id, title, "static/data/gui/iteminfo/buttons/" + icon, color});
}

/// Of the green buttons the one with the lowest number is the first; two of the same number exclude each
/// other.
int ItemInfoButtons::priority(const BtnParams& button, int sequence) const {
    constexpr int AfterAllOthers = 100;
    switch (button.id) {
        case ButtonToBelt:
        case ButtonToMoroksBelt: return -2;
        case ButtonToBag: return ItemPlace::isBelt(place) ? 0 : 4;
        case ButtonRepair: return 1;
        case ButtonUse: return 2;
        case ButtonEquip: return 3;
        case ButtonSearch: return 5;
        case ButtonToChest: return 6;
        case ButtonFromChest: return 7;
        case ButtonConfirm:
            if (place == ItemPlace::Store) return -1;
            [[fallthrough]];
        default: return AfterAllOthers + sequence;
    }
}

std::vector<ItemInfoButtons::BtnParams> ItemInfoButtons::arranged() const {
    std::map<int, BtnParams> green;
    std::vector<BtnParams> yellow, red;
    for (int i = 0; i < int(buttons.size()); ++i) {
        const BtnParams& button = buttons[i];
        if (button.color == ColorGreen) green.insert_or_assign(priority(button, i), button);
        if (button.color == ColorYellow) yellow.push_back(button);
        if (button.color == ColorRed) red.push_back(button);
    }

    std::vector<BtnParams> all;
    const auto addYellow = [&all](BtnParams button) {
        button.color = ColorYellow;
        all.push_back(std::move(button));
    };
    if (!green.empty()) all.push_back(green.begin()->second);
    for (const BtnParams& button : yellow) addYellow(button);
    for (auto it = green.begin(); it != green.end(); ++it) {
        if (it != green.begin()) addYellow(it->second);
    }
    for (size_t i = 1; i < red.size(); ++i) addYellow(red[i]);
    if (!red.empty()) all.push_back(red.front());
    return all;
}

GUIWidget* createItemInfoButton(const ItemInfoButtons::BtnParams& params, GUIWidget* owner) {
    const bool isRed = params.color == ItemInfoButtons::ColorRed;
    const std::string& skin = isRed ? Skin::lightRedGradientShadowH34()
                              : params.color == ItemInfoButtons::ColorGreen
                                  ? Skin::lightGreenGradientShadowH34()
                                  : Skin::lightYellowGradientShadowH34();
    GUILabel* const title =
        isRed ? GUILabel::labelWithString(params.title, Gui::Default::Font::smallGradient())
              : Gui::Kit::createLabel(params.title, Gui::Kit::Brown, Gui::Default::Font::normal());
    GUIFrame* const content = GUIFrame::row(3);
    content->setClientMargin(5, 0, 5, 0);
    content->addWidget(GUISprite::spriteWithName(params.icon))->addWidget(title);
    GUISetButton* const button = GUISetButton::createWithWidget(skin, content);
    button->setDelegate(owner, params.id);
    return button;
}

bool isActionFitEvent(const std::string& action, int id) {
    if (action == "use") return id == ButtonEquip || id == ButtonUse;
    if (action == "buy") return id == ButtonBuy || id == ButtonBuyFromNpcs;
    if (action == "drop") return id == ButtonDrop;
    if (action == "search") return id == ButtonSearch;
    if (action == "enchants") return id == ButtonEnchants;
    if (action == "autouse") return id == ButtonAutoOn;
    if (action == "link") return id == ButtonToMoroksBelt || id == ButtonToPanel || id == ButtonToBelt;
    return false;
}
