/*
 * Reads professions, recipes and their ingredients from Amf rows, and looks up a profession's
 * limit of farm points in the farms table.
 */
#include "game/data/crafting.h"

#include "game/core/amf_map.h"
#include "game/data/farms.h"
#include "game/data/table_reader.h"
#include "game/data/tables.h"
#include "game/data/world_queries.h"

Prof::Prof(const core::Amf& row) { core::readRecord(*this, row); }
Recipe::Recipe(const core::Amf& row) { core::readRecord(*this, row); }
RecipeGroup::RecipeGroup(const core::Amf& row) { core::readRecord(*this, row); }
RecipeIngredient::RecipeIngredient(const core::Amf& row) { core::readRecord(*this, row); }

long Prof::maxActivePoints() const {
    // The limit belongs to the farm that the profession names. It is 0 while there are no world
    // tables, or when they have no such farm.
    const Farm* farm = worldTables ? worldTables->farms.get(maxActivePointsFarmId) : nullptr;
    return farm ? farm->maxActivePointsCnt : 0;
}

TABLE_READER(AmfLongMap<Prof>)
TABLE_READER(AmfLongMap<Recipe>)
TABLE_READER(AmfLongMap<RecipeGroup>)
TABLE_READER(AmfLongMap<RecipeIngredient>)
