/*
 * Keeps a board filled up to a quota that starts from the level's settings and rises with points
 * won. Each freed place triggers a recount of all places, and new numbers go out only when there
 * is room for a pair.
 */
#include "games/drills/teamflow/TwoPlayerOrderedReactionGameSurvivalRule.h"

#include "engine/core/Random.h"

#include <fmt/format.h>

namespace TeamFlow {

constexpr int largestQuota = 8;
constexpr int refillCount = 2;

void TwoPlayerOrderedReactionGameSurvivalRule::SetupOrderedTargetSlots() {
    // Set before the base class sets up the places, so the quota is ready by then. Two numbers for
    // each of two players give 4.
    numOfTargetQuota_ = level().numOfOrderedTargetsPerPlayer * int(players.size());
    OrderedBoardRule::SetupOrderedTargetSlots();
}

void TwoPlayerOrderedReactionGameSurvivalRule::HandlePointsWon(int) {
    if (IsSurvival())
        numOfTargetQuota_ = std::min(numOfTargetQuota_ + 1, largestQuota);
}

void TwoPlayerOrderedReactionGameSurvivalRule::HandleSlotAvailable(Slot&) {
    Slots empty = SlotsIn(orderedTargetSlots_, Slot::State::Empty);
    const int occupiedCount = int(SlotsIn(orderedTargetSlots_, Slot::State::Occupied).size());
    Log(LogLevel::Line,
        fmt::format("numOfTargetQuota = {}, NumOfOccupiedSlots = {}, NumOfEmptySlots = {}", numOfTargetQuota_,
            occupiedCount, empty.size()));
    if (empty.empty())
        FinishPlay();
    // With a quota of 4 and 3 places occupied there is room for one, so nothing happens; at 2
    // occupied, a pair is placed.
    if (numOfTargetQuota_ - occupiedCount < refillCount || int(empty.size()) < refillCount)
        return;
    // Shuffling before the cut makes it a random pair, which need not include the place that just
    // became free.
    Rng().Shuffle(empty);
    empty.resize(refillCount);
    for (const Ref<Slot>& slot : empty)
        PlaceNextNumber(*slot);
}

} // namespace TeamFlow
