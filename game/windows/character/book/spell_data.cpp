#include "game/windows/character/book/spell_data.h"

#include <algorithm>
#include <map>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/model/user_vo.h"

namespace {

std::vector<const SpellRank*> sortedRanks() {
    std::vector<const SpellRank*> ranks;
    for (const auto& [id, rank] : world().spellRanks) ranks.push_back(&rank);
    std::ranges::stable_sort(ranks, {}, &SpellRank::attr);
    return ranks;
}

}  // namespace

std::string Gui::Book::Detail::arabToRim(int n) {
    static const char* const numerals[] = {"",   "I",   "II",   "III", "IV", "V",
                                           "VI", "VII", "VIII", "IX",  "X",  "XI"};
    return numerals[std::clamp(n, 0, 11)];
}

Gui::Book::Detail::SpellProgressData Gui::Book::Detail::getSpellProgressData(const DmgType& school) {
    const double value = user().getAttr(school.attr);
    const std::vector<const SpellRank*> ranks = sortedRanks();
    for (size_t i = 1; i < ranks.size(); ++i) {
        if (ranks[i]->attr <= value) continue;
        const SpellRank& current = *ranks[i - 1];
        SpellProgressData progress;
        progress.rank = current.rank;
        progress.rankPoints = int(ranks[i]->attr - current.attr);
        progress.points = int(value - double(current.attr));
        const int64_t whole = std::max(progress.rankPoints, 1);
        progress.percent = int(std::clamp<int64_t>(int64_t(progress.points) * 100 / whole, 0, 100));
        return progress;
    }
    return {};
}

long Gui::Book::Detail::getMasteryRank(const DmgType& school) {
    const double value = user().getAttr(school.attr);
    long reached = 0;
    for (const SpellRank* const rank : sortedRanks()) {
        if (double(rank->attr) <= value) reached = rank->rank;
    }
    return reached;
}

std::vector<Gui::Book::Detail::SpellForSort> Gui::Book::Detail::getSortedSpells(const DmgType& school) {
    std::map<long, SpellForSort> groups;  // by their first spells
    for (const auto& [id, spell] : world().spells) {
        if (spell.dmgType == school.code && id == spell.firstSpellId)
            groups[id] = {spell.order, nullptr, &spell};
    }
    for (const long id : user().getSpellIds()) {
        const Spell* const known = world().spells.get(id);
        const auto group = known ? groups.find(known->firstSpellId) : groups.end();
        if (group == groups.end() || group->second.spell) continue;
        group->second = {known->order, known, world().spells.get(known->nextSpellId)};
    }
    std::vector<SpellForSort> sorted;
    for (const auto& [id, spell] : groups) sorted.push_back(spell);
    std::ranges::stable_sort(sorted, {}, &SpellForSort::order);
    return sorted;
}

std::vector<const DmgType*> Gui::Book::Detail::getSchools() {
    std::vector<const DmgType*> schools;
    for (const auto& [id, school] : world().dmgTypes) {
        if (!school.attr.empty()) schools.push_back(&school);
    }
    return schools;
}

bool Gui::Book::Detail::isOwnSchool(const DmgType& school) { return school.trends & user().trend; }

Gui::Book::Detail::Knowledge Gui::Book::Detail::getKnowledge() {
    Knowledge known{user().getLevel(), user().trend, user().getSpellIds(), {}};
    for (const DmgType* const school : getSchools()) known.mastery.push_back(user().getAttr(school->attr));
    return known;
}

bool Gui::Book::Detail::isNeedToShowTrendPages() {
    return !user().getSpellIds().empty() &&
           std::ranges::any_of(getSchools(), [](const DmgType* school) { return isOwnSchool(*school); });
}
