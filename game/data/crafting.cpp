#include "game/data/crafting.h"

Prof::Prof(const core::Amf& row) { core::readRecord(*this, row); }
Recipe::Recipe(const core::Amf& row) { core::readRecord(*this, row); }
RecipeGroup::RecipeGroup(const core::Amf& row) { core::readRecord(*this, row); }
RecipeIngredient::RecipeIngredient(const core::Amf& row) { core::readRecord(*this, row); }
