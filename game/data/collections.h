#pragma once

#include <string>

#include "game/core/amf_map.h"
#include "game/core/record.h"

/// Items to gather; whoever has them all gets the target item.
struct Collection {
    RECORD(Collection)
    FIELD(AmfMap<long>, activators)  // counts, by item template
    FIELD(long, collectionType)
    FIELD(long, id)
    FIELD(std::string, impactDesc)
    FIELD(AmfMap<long>, items)  // item templates, in the order of the window
    FIELD(long, targetItem)
    FIELD(long, targetItemCnt)
    FIELD(std::string, title)
    FIELD(bool, adminOnly)
    FIELD(std::string, description)
    FIELD(std::string, gcAchievement)
};

/// A page of collections.
struct CollectionType {
    RECORD(CollectionType)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, bigPicture, "bigPicture", "bigPictureRetina")
    FIELD(long, order)
    FIELD(std::string, picture)
    FIELD(long, repId)  // 0 without a reputation
    FIELD(std::string, url)
};
