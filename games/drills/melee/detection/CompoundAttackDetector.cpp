/*
 * Joins the strokes of several detectors into one action, by noting when each was last seen and
 * comparing those times whenever one reports.
 */
#include "games/drills/melee/detection/CompoundAttackDetector.h"

#include "engine/core/Time.h"

namespace Game::SlayAttack {

void CompoundAttackDetector::OnCreated() {
    for (const Ref<SlayingAttackDetector>& detector : subDetectors) {
        detector->attackActionObserver.Subscribe(
            *this, [this](AttackActionType type) { SignalDetected(type); });
        signalDetectionTimeDict_[detector->attackActionType] = Now().unixMilliseconds();
    }
}

void CompoundAttackDetector::SignalDetected(AttackActionType type) {
    signalDetectionTimeDict_[type] = Now().unixMilliseconds();
    const auto timeOf = [this](std::size_t index) {
        return signalDetectionTimeDict_[subDetectors[index]->attackActionType];
    };
    std::int64_t largestDifference = 0;
    // Neighbours are compared, not the first with the last: at 500 ms, strokes at 0, 400 and 800
    // ms still count as one move.
    for (std::size_t i = 1; i < subDetectors.size(); ++i)
        largestDifference = std::max(largestDifference, std::abs(timeOf(i) - timeOf(i - 1)));
    if (largestDifference < maxDiffMs)
        Notify();
}

} // namespace Game::SlayAttack
