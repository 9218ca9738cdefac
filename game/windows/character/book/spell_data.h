#pragma once

#include <string>
#include <vector>

#include "game/data/spells.h"

/// How the player stands in the schools of magic.
namespace Gui::Book::Detail {

/// "IV"; empty for none.
std::string arabToRim(int n);

/// Towards the next rank of mastery. All 0 for who has the highest one.
struct SpellProgressData {
    int points = 0, rankPoints = 0;
    long rank = 0;
    int percent = 0;
};
SpellProgressData getSpellProgressData(const DmgType& school);
/// For what he may learn, the highest one too.
long getMasteryRank(const DmgType& school);

/// The ranks of one spell: the one that the player knows, and the one that he can learn next, or null.
struct SpellForSort {
    long order = 0;
    const Spell* spell = nullptr;
    const Spell* nextSpell = nullptr;
};
/// All spells of a school, in the order of the book.
std::vector<SpellForSort> getSortedSpells(const DmgType& school);

/// Those that have a mastery.
std::vector<const DmgType*> getSchools();
/// One of his class.
bool isOwnSchool(const DmgType& school);

/// What the pages depend on, but for the player's things: news that leave it alone leave them alone.
struct Knowledge {
    long level = 0, trend = 0;
    std::vector<long> spells;
    std::vector<double> mastery;

    bool operator==(const Knowledge&) const = default;
};
Knowledge getKnowledge();

/// The schools have pages as soon as he knows a spell and has a class.
bool isNeedToShowTrendPages();

}  // namespace Gui::Book::Detail
