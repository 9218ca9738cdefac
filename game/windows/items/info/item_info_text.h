#pragma once

#include <string>

#include "game/windows/items/info/item_info_state.h"

class GUIFrame;
struct ShownItem;

// What the item window tells, from the top down. Each is as wide as that, and null when there is nothing to
// tell.

std::string itemInfoTitle(const ShownItem& shown, GUIItemInfoState state);
/// Level, class, kind, price, weight, how long it lives, and whose it is.
GUIFrame* createItemFacts(const ShownItem& shown, int width);
GUIFrame* createItemSkills(const ShownItem& shown, int width);
GUIFrame* createItemEnchants(const ShownItem& shown, int width);
GUIFrame* createItemDescription(const ShownItem& shown, int width);
GUIFrame* createItemDurability(const ShownItem& shown, int width);
/// What it costs to be rid of a buff, when it ends, and whose work it is.
GUIFrame* createBuffFacts(const ShownItem& shown, int width);
GUIFrame* createItemCharge(const ShownItem& shown, int width);
