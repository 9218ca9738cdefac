/*
 * Holds fight results by fight id and hands each one on after a short countdown. Whether it gets a
 * window is settled when it arrives, not when the countdown ends. Results stay stored after that,
 * so they can be looked up until they are removed.
 */
#include "game/model/fight_results_cl.h"

#include "game/core/events.h"
#include "game/core/services.h"
#include "game/model/player_services.h"

namespace {

constexpr double Wait = 0.5;          // seconds
constexpr double ClosingTime = 0.75;  // of whatever covers the place of the window
constexpr long FinalRound = 7;

}  // namespace

void FightResultsCL::addResult(const FightResultVO& result) {
    // A second result for the same fight replaces the first and starts the wait anew.
    results[result.getFightId()] = {result, belongsToScreen(result), Wait};
    if (!result.getSkinnerProducts().empty()) skinnerFightId = result.getFightId();
}

/// Whether the player still looks at that fight. Of a tournament only the end is worth a window.
bool FightResultsCL::belongsToScreen(const FightResultVO& result) {
    const auto fight = playerServices().shownFight();
    if (!fight) return result.getFightId().empty();
    // A fight without a round counts as final, so ordinary fights pass; one in round 5 doesn't.
    if (fight->tournamentRound.value_or(FinalRound) != FinalRound) return false;
    return result.getNextFightId().empty() && result.getFightId() == fight->id;
}

void FightResultsCL::removeResult(const std::string& fightId) { results.erase(fightId); }

const FightResultVO& FightResultsCL::getResult(const std::string& fightId) const {
    static const FightResultVO none;
    const auto entry = results.find(fightId);
    return entry == results.end() ? none : entry->second.result;
}

bool FightResultsCL::skinProductsExpired(const FightResultVO& result) const {
    // A time of 0 sets no limit, but the result must still be of the last fight that left
    // products.
    const double until = result.getSkinnerProductsTime();
    return (until && until <= core::services().serverTime()) || result.getFightId() != skinnerFightId;
}

void FightResultsCL::update(float dt) {
    for (auto& [fightId, entry] : results) {
        // A delay of 0 or less marks a result already handed on. With frames of 0.2 seconds, 0.5
        // falls to 0.3, 0.1 and then below 0, so the third frame dispatches it, once.
        if (entry.delay <= 0) continue;
        entry.delay -= dt;
        if (entry.delay <= 0) dispathResult(entry.result, entry.showWindow);
    }
}

void FightResultsCL::dispathResult(const FightResultVO& result, bool showWindow) {
    PlayerServices& services = playerServices();
    if (!showWindow)
        return services.dispatchFightEvent(EvtFightResults,
                                           {{"type", std::string("fightresults")}, {"vo", result}});
    const bool covered = !services.shownFight() && result.getFightId().empty();
    services.showFightResult(result, covered ? ClosingTime : 0);
}
