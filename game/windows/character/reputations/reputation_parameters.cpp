/*
 * Works out where the player's points place him among a reputation's ranks, and turns that into
 * percentages and colours. The constructor picks the current and the next rank once, while the
 * points are read from the user at each call. An object kept while the points change therefore has
 * old ranks beside new points, so callers should make a new one.
 */
#include "game/windows/character/reputations/reputation_parameters.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/html_color.h"
#include "game/data/item_classes.h"
#include "game/model/user_vo.h"

namespace {

constexpr engine::Rgb Grey{128, 128, 128};

// Null for an unknown rank as well as for an unknown quality; both colour getters then fall back
// to Grey.
const Quality* qualityOf(long rankId) {
    const ReputationRank* const rank = Gui::Reputations::ReputationParameters::getReputationRank(rankId);
    return rank ? world().qualities.get(rank->quality) : nullptr;
}

}  // namespace

Gui::Reputations::ReputationParameters::ReputationParameters(const Reputation* reputation)
    : reputation(reputation) {
    if (!reputation) return;
    const long points = getCurrentReputationRankValue();
    // Relies on ascending thresholds. With ranks at 100, 500 and 2000 and 700 points, current
    // moves on to 500 and next stops at 2000. Negative points reach no rank, so next is the first
    // one.
    for (const ReputationRank& rank : getRanks()) {
        if (points >= 0 && rank.attrValue <= points) {
            current = &rank;
        } else if (!next) {
            next = &rank;
        }
    }
}

const std::list<ReputationRank>& Gui::Reputations::ReputationParameters::getRanks() const {
    // Static, because the method returns a reference that must outlive the call.
    static const std::list<ReputationRank> none;
    const auto ranks = world().reputationRanks.ranksByRepId.find(getReputationId());
    return ranks == world().reputationRanks.ranksByRepId.end() ? none : ranks->second;
}

const ReputationRank* Gui::Reputations::ReputationParameters::getReputationRank(long rankId) {
    return world().reputationRanks.get(rankId);
}

boost::optional<long> Gui::Reputations::ReputationParameters::getCurrentReputationRankIdOptional() const {
    return current ? boost::make_optional(current->id) : boost::none;
}

bool Gui::Reputations::ReputationParameters::getIsReached(const ReputationRank& rank) const {
    return current && rank.attrValue <= current->attrValue;
}

boost::optional<long> Gui::Reputations::ReputationParameters::getNextReputationRankValueOptional() const {
    return next ? boost::make_optional(next->attrValue) : boost::none;
}

long Gui::Reputations::ReputationParameters::getCurrentReputationRankValue() const {
    return reputation ? long(World::sharedInstance()->user()->getAttr(reputation->attr)) : 0;
}

long Gui::Reputations::ReputationParameters::getNextReputationRankValue(long rankId) const {
    const auto& ranks = getRanks();
    const auto rank = std::ranges::find(ranks, rankId, &ReputationRank::id);
    // For an unknown rank, percentOf() gets 0 and answers 100 unless the points are negative.
    if (rank == ranks.end()) return 0;
    return std::next(rank) == ranks.end() ? rank->attrValue : std::next(rank)->attrValue;
}

int Gui::Reputations::ReputationParameters::percentOf(long threshold) const {
    // 64 bits keep the product from overflowing where long has 32.
    const int64_t points = getCurrentReputationRankValue();
    if (points >= threshold) return 100;
    // Counted from zero, not from the current rank's threshold: 700 of 2000 gives 35. Thresholds
    // below 1 are caught before the division, and negative points are raised to 0.
    return threshold < 1 ? 0 : int(std::max<int64_t>(points * 100 / threshold, 0));
}

int Gui::Reputations::ReputationParameters::getCurrentReputationRankProgress() const {
    return next ? percentOf(next->attrValue) : 100;
}

int Gui::Reputations::ReputationParameters::getReputationRankProgress(long rankId) const {
    return percentOf(getNextReputationRankValue(rankId));
}

engine::Rgb Gui::Reputations::ReputationParameters::getColor(long rankId) {
    const Quality* const quality = qualityOf(rankId);
    return quality ? engine::Rgb(quality->getColor()) : Grey;
}

engine::Rgb Gui::Reputations::ReputationParameters::getProgressBarColor(long rankId) {
    const Quality* const quality = qualityOf(rankId);
    return quality ? engine::Rgb(HtmlColor(quality->getRepRankColor())) : Grey;
}
