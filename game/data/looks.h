#pragma once

#include <string>

#include "game/core/html_color.h"
#include "game/core/record.h"

// What characters are drawn from.

struct Look {
    RECORD(Look)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, picture)
    FIELD(std::string, swfMobile)
    FIELD(long, lookGroupId)
    FIELD(long, gender)
    FIELD(long, cost)
    FIELD(long, moneyType)
    FIELD(bool, skin)
    FIELD(long, order)
};

struct LookGroup {
    RECORD(LookGroup)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, picture)
    FIELD(long, order)
    FIELD(long, layer)
    FIELD(bool, painted)  // in the colour of the hair
    FIELD(bool, tinted)   // in the tint of the skin
};

struct SkinTint {
    RECORD(SkinTint)
    FIELD(long, id)
    FIELD(HtmlColor, color)
    FIELD(double, order)
    FIELD(bool, defaultColor)
};

/// The movements of a gender with the weapons whose bits are in `type`.
struct SkeletonTpl {
    RECORD(SkeletonTpl)
    FIELD(long, gender)
    FIELD(long, type)
    FIELD(std::string, fileAndroid)
};
