#pragma once

#include <map>
#include <string>

#include "game/core/amf_map.h"
#include "game/core/html_color.h"
#include "game/core/record.h"

// How items are sorted, worn, repaired and enchanted.

/// An item's kind names its subtype and its category, the subtype names the type.
struct ItemKind {
    RECORD(ItemKind)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, subtypeId)
    FIELD(long, categoryId)
    FIELD(long, groupId)
};

struct ItemType {
    RECORD(ItemType)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Order, "order")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Picture, "bigPicture", "bigPictureRetina")
};

struct ItemSubType {
    RECORD(ItemSubType)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Order, "order")
    PROPERTY(long, TypeId, "typeId")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Picture, "bigPicture", "bigPictureRetina")
};

/// Unlike other tables these two read names loosely ("3a" is 3) and keep the first record of a number.
struct ItemTypes : std::map<long, ItemType> {
    ItemTypes() = default;
    explicit ItemTypes(const core::Amf& table);
};

struct ItemSubTypes : std::map<long, ItemSubType> {
    ItemSubTypes() = default;
    explicit ItemSubTypes(const core::Amf& table);
};

struct ItemCategory {
    RECORD(ItemCategory)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, Picture, "bigPicture", "bigPictureRetina")
};

/// Under which heading item lists show it.
struct ItemGroup {
    RECORD(ItemGroup)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, order)
};

struct Quality {
    RECORD(Quality)
    PROPERTY(long, Id, "id")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, Code, "code")
    PROPERTY(HtmlColor, Color, "color")
    PROPERTY(std::string, RepRankColor, "repRankColor")
};

/// A character class; its code is one bit.
struct Trend {
    RECORD(Trend)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Code, "code")
    PROPERTY(std::string, Title, "title")
};

/// A place for equipment. Each mask is 0 when the hero, the dragon or the mount has no such place.
struct Slot {
    RECORD(Slot)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Mask, "mask")
    PROPERTY(long, VuroduMask, "vuroduMask")
    PROPERTY(long, MountMask, "mountMask")
    PROPERTY(long, Parts, "parts")
    PROPERTY(std::string, Title, "title")
    PROPERTY(std::string, EmptyDescr, "emptyDescr")
};

/// A part of the body that equipment covers; its code is one bit of a slot's parts.
struct Part {
    RECORD(Part)
    PROPERTY(long, Id, "id")
    PROPERTY(long, Code, "code")
    PROPERTY(bool, Above, "above")
    PROPERTY(bool, Pair, "pair")
    PROPERTY(bool, Replacement, "replacement")
};

struct RepairType {
    RECORD(RepairType)
    PROPERTY(double, CostRate, "costRate")
    PROPERTY(long, Id, "id")
    PROPERTY(long, ItemDmg, "itemDmg")
    PROPERTY(std::string, Title, "title")
    PROPERTY(long, Type, "type")
};

struct EnchantSlot {
    RECORD(EnchantSlot)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, code)
    FIELD(long, order)
    FIELD(std::string, backPicture)
};

struct EnchantSlotGroup {
    RECORD(EnchantSlotGroup)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(AmfLongMap<std::string>, slots)  // codes, in the order of the window

    bool checkSlot(const std::string& code) const;
};

/// Two one-handed items make a two-handed one: `from` with `upgrade` gives `to`.
struct DoubleHandUpgrade {
    RECORD(DoubleHandUpgrade)
    FIELD(long, id)
    FIELD(long, upgrade)
    FIELD(long, from)
    FIELD(long, to)
};
