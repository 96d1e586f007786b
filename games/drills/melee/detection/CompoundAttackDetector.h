#pragma once

#include "games/drills/melee/detection/SlayingAttackDetector.h"

#include <map>

namespace Game::SlayAttack {

// Reports strokes that come together as one move.
class CompoundAttackDetector : public AttackDetector {
public:
    // Set by the scene
    std::vector<Ref<SlayingAttackDetector>> subDetectors;
    std::int64_t maxDiffMs = 500; // between neighbours in that list

protected:
    void OnCreated() override;

private:
    void SignalDetected(AttackActionType type);

    std::map<AttackActionType, std::int64_t> signalDetectionTimeDict_; // in Unix milliseconds
};

} // namespace Game::SlayAttack
