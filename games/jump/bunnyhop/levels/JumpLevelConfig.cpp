/*
 * Rates runs by the scoring schemes of a level, and finds the next goal and the next level for the
 * player.
 */
#include "games/jump/bunnyhop/levels/JumpLevelConfig.h"

#include <algorithm>
#include <cmath>

namespace BunnyHop {

float JumpLevelConfig::CalculateStars(BunnyHopEndCause endCause, float completionTime, int noOfFruit) const {
    if (endCause == BunnyHopEndCause::RanOutOfTime || endCause == BunnyHopEndCause::ManualStop)
        return 0;

    float stars = 0;
    // Relies on the order from easy to hard. With needs of 0, 6 and 10 fruits, a run with 7 that
    // is quick enough for all three gets 2 stars.
    for (const JumpScoringScheme& scheme : scoringScheme) {
        if (completionTime > scheme.completionTime || noOfFruit < scheme.fruits)
            break;
        stars = scheme.stars;
    }
    return stars;
}

std::optional<JumpScoringScheme> JumpLevelConfig::GetNextLevelScoringScheme(
    const std::optional<JumpLevelRecord>& record) const {
    // Without a record the first scheme is the goal; at() throws if there is none.
    if (!record)
        return scoringScheme.at(0);

    std::optional<JumpScoringScheme> next;
    for (const JumpScoringScheme& scheme : scoringScheme) {
        // A record below one star counts as one, so the goal is then 2 stars. Schemes with a
        // fraction of a star are passed over, and after the highest there is no goal.
        const bool isGoal =
            scheme.stars > std::max(1.0f, record->stars) && scheme.stars == std::floor(scheme.stars);
        if (isGoal && (!next || scheme.stars < next->stars))
            next = scheme;
    }
    return next;
}

LevelRef JumpLevelSeries::NextLevel(const LevelRef& level) const {
    // Compares pointers, so another config with the same id is not found. In an empty series
    // begin() equals end(), which gives null.
    const auto found = std::ranges::find(levels, level);
    const auto next = found == levels.end() ? levels.begin() : found + 1;
    return next == levels.end() ? nullptr : *next;
}

} // namespace BunnyHop
