#pragma once

#include <string>

struct ItemData;

/// Cells and the item window know a place by its name, and the name decides what can be done with an item
/// there. A name that isn't listed here brings no buttons of its own.
namespace ItemPlace {

// Where items lie. The server counts their pieces under these names, and under that of a house's chest.
inline constexpr char Bag[] = "bag";
inline constexpr char Belt[] = "belt";
inline constexpr char Belt2[] = "belt2";
inline constexpr char MoroksBelt[] = "moroksBelt";
inline constexpr char Slots[] = "slots";    // worn by the hero
inline constexpr char Vurodu[] = "vurodu";  // worn by his dragon
inline constexpr char Collections[] = "collections";
inline constexpr char Trade[] = "trade";
/// Worn by that mount.
std::string mount(long mountTplId);

// Where the player looks at them. These names exist only here: commands use the place where an item lies.
inline constexpr char LinkedCells[] = "linkedCells";  // shortcuts
inline constexpr char Attack[] = "attack";
inline constexpr char BestAmunit[] = "bestAmunit";
inline constexpr char Store[] = "store";
inline constexpr char Auction[] = "auction";
inline constexpr char Lot[] = "lot";  // what to put up for auction
inline constexpr char Levelup[] = "levelup";
inline constexpr char Reputations[] = "reputations";
inline constexpr char Spells[] = "spells";
inline constexpr char CurrentSpells[] = "currentSpells";
inline constexpr char NextSpells[] = "nextSpells";
inline constexpr char Professions[] = "professions";
inline constexpr char ProfessionsActivator[] = "professionsActivator";
inline constexpr char Prof[] = "prof";
inline constexpr char RepUp[] = "repUp";
inline constexpr char HonorUp[] = "honorUp";
inline constexpr char Targets[] = "targets";
inline constexpr char EnchantBag[] = "enchant_bag";
inline constexpr char EnchantSlot[] = "enchant_slot";
inline constexpr char Buff[] = "buff";
inline constexpr char Chat[] = "chat";         // a link to what the player hasn't got: no buttons at all
inline constexpr char Empty[] = "emptyPlace";  // no buttons at all

bool isBelt(const std::string& place);
bool isMount(const std::string& place);
/// Of the hero, the dragon or a mount.
bool isWorn(const std::string& place);
/// Where the pieces lie that the player sees at a place: where he looks, or in the bag, or wherever they are.
std::string of(const ItemData& item, const std::string& place);

}  // namespace ItemPlace
