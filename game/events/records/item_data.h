#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"
#include "game/data/forward.h"

struct ItemInfo;

/// How many pieces of an item lie where: {"bag": 3, "belt": 2}.
struct ItemPlaceType {
    ItemPlaceType() = default;
    explicit ItemPlaceType(const core::Amf& place);

    bool isStockable() const { return stockable; }

    std::map<std::string, long> counts;
    bool stockable = false;  // told as counts; a single thing has just the name of its place
};

struct EnchantsInfo {
    RECORD(EnchantsInfo)
    FIELD(AmfMap<long>, enchants)
    FIELD(AmfMap<long>, enchants2)
    FIELD(long, quality)
};

/// The player whose name is on an item.
struct ItemTarget {
    RECORD(ItemTarget)
    FIELD(std::string, nick)
    FIELD(long, level)
    FIELD(long, kind)
};

/// What changes in the life of an item, and what news about it repeat.
struct ItemState {
    RECORD(ItemState)
    PROPERTY(long, Slot, "slot")  // mask of the equipment slot that it is worn in
    PROPERTY(ItemPlaceType, Place, "place")
    PROPERTY(double, CreateTime, "createTime")
    PROPERTY(double, ExpireTime, "expireTime")  // 0: never
    PROPERTY(long, Durability, "durability")
    PROPERTY(long, Charge, "charge")
    PROPERTY(bool, Broken, "broken")
    PROPERTY(bool, BindOnEquip, "bindOnEquip")
    PROPERTY(long, ClanItem, "clanItem")
    PROPERTY(EnchantsInfo, EnchantsInfo, "enchantsInfo")
};

/// An item that somebody owns: a single thing, or a stack whose pieces may lie in several places.
struct ItemData : ItemState {
    RECORD(ItemData)
    explicit ItemData(const ItemInfo& news);
    void updateWithItemInfo(const ItemInfo& news);
    void clear();
    bool isEmpty() const { return m_Id.empty(); }

    PROPERTY(std::string, Id, "id")
    MADE_PROPERTY(const ItemTpl*, Article)  // null when the tables don't know the item
    MADE_PROPERTY(bool, Tradable)
    PROPERTY(long, Trade, "trade")
    PROPERTY(ItemTarget, Target, "target")
    MADE_PROPERTY(bool, SkipSpellCountChange)  // the fight has already taken off what was used

    void refreshArticle(long itemTplId);
    /// Broken items wear out sooner.
    long getArticleMaxDurability() const;

    long getPlaceCount(const std::string& place) const;
    /// Both change only places that the item has.
    void setPlaceCount(const std::string& place, long count);
    void changePlaceCount(const std::string& place, long difference);
    /// The first place with pieces; empty when there is none.
    std::string getMyPlace() const;
};
