#pragma once

#include <vector>

#include "game/windows/items/info/item_info_buttons.h"
#include "game/windows/items/info/item_info_state.h"

struct ItemTpl;
struct ShownItem;
struct Slot;

/// What the player can do with the item, there where he looks at it.
std::vector<ItemInfoButtons::BtnParams> itemInfoButtons(const ShownItem& shown, GUIItemInfoState state);
/// Whether the player could wear something better in the item's slot.
bool hasAdviceFor(const ItemTpl& article);
bool hasAdviceFor(const std::vector<const Slot*>& slots);
/// Who sells the item to him; an NPC with several offers more than once.
std::vector<long> sellersOf(const ShownItem& shown);
