#pragma once

#include <string>

#include "game/core/expression_tree.h"
#include "game/core/record.h"

struct Npc {
    RECORD(Npc)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, icon, "iconMobile", "iconRetina")
    FIELD(std::string, picture)
    FIELD(std::string, description)
    FIELD(std::string, helloText)
    FIELD(long, eventId)
    FIELD(std::string, sharedPicture)
    FIELD(bool, showRing)
    FIELD(std::string, shopDescr)  // empty for an NPC without a shop of its own
    FIELD(long, locShopRozed)      // the area of the shop, for each faction
    FIELD(long, locShopZuved)
    FIELD(bool, isCropPicture)
};

/// One offer of an NPC's shop.
struct NpcItem {
    RECORD(NpcItem)
    FIELD(long, id)
    FIELD(long, npcId)
    FIELD(long, itemTplId)
    FIELD(long, price)
    FIELD(long, moneyType)
    FIELD(long, npcItemGroupId)
    FIELD(long, cluster)
    FIELD(ExpressionTree, condVisible)
    FIELD(ExpressionTree, condBuy)
    FIELD(bool, hidden)
    FIELD(bool, autoUse)
    FIELD(long, badge)
    FIELD(bool, bestdeal)
    FIELD(std::string, restricted)  // why it can't be bought
    FIELD(std::string, key)
    FIELD(bool, single)
};

/// Offers of which a player may take only so many.
struct NpcItemGroup {
    RECORD(NpcItemGroup)
    PROPERTY(long, Id, "id")
    PROPERTY(long, MaxCnt, "maxCnt")
    PROPERTY(std::string, Title, "title")
};
