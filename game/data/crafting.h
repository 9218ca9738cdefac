#pragma once

#include <optional>
#include <string>

#include "game/core/record.h"

struct Prof {
    RECORD(Prof)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(std::string, type)  // "farm" gathers, "craft" makes
    FIELD(std::string, picture)
    FIELD(long, order)
    FIELD(long, reputationId)
    FIELD(long, maxActivePointsFarmId)
    FIELD(std::string, activatorTitle)
    FIELD(std::string, activeDescription)
    FIELD(std::string, tabPicture)
    FIELD(std::string, description)
    FIELD(std::string, descriptionPicture)
    FIELD(std::string, link)
    FIELD(long, collectionId)
    FIELD(std::string, tabBigPicture, "tabBigPicture", "tabBigPictureRetina")

    /// How many farm points a player may work at once.
    long maxActivePoints() const;
};

struct Recipe {
    RECORD(Recipe)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(long, order)
    FIELD(long, itemTplId)  // what it makes
    FIELD(long, itemCnt)
    FIELD(long, recipeGroupId)
    FIELD(long, profId)
    FIELD(long, level)
    FIELD(long, mastery)
    FIELD(long, price)
    FIELD(long, moneyType)
    FIELD(double, process)   // seconds that the work takes
    FIELD(double, cooldown)  // seconds before the next one
    FIELD(std::string, description)
    FIELD(std::optional<std::string>, learnDescription)
    FIELD(long, activatorTplId)  // the scheme that teaches it
    FIELD(bool, hideMissing)
    FIELD(bool, admin)
};

struct RecipeGroup {
    RECORD(RecipeGroup)
    FIELD(long, id)
    FIELD(std::string, title)
    FIELD(double, order)
};

struct RecipeIngredient {
    RECORD(RecipeIngredient)
    FIELD(long, id)
    FIELD(long, recipeId)
    FIELD(long, order)
    FIELD(long, itemTplId)
    FIELD(long, amount)
};
